using Brightoak.Content.Configuration;
using Brightoak.Server;
using Proto;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

/// <summary>The game and its server over days, through the screens.</summary>
public sealed class FirstWeekTests : ModeFlowTest
{
    [Fact]
    public void ANewcomerFinishesTheFirstAreaInStepWithTheServer()
    {
        DebugGlobals.EnableTutorials = false;
        StartServer(SampleAccount.Newcomer);
        Server.Edit(static player => player.Inventory.StoriesSeenBitmask[0] = ulong.MaxValue);
        Launch();
        WaitForMenu();
        var levels = new[] { CampaignTable.Intro, CampaignTable.FirstArea }
            .SelectMany(static area => Player.MetaGame.GetAreaById(area)!.Levels)
            .Select(static level => level.FullLevelRef)
            .ToList();

        foreach (var today in levels.Chunk(2))
        {
            foreach (var level in today)
                Win(level);
            UpgradeHeroes();

            Server.Clock.Advance(TimeSpan.FromDays(1));
            Init.RestartGame(false);
            Calls.Clear();
            Until(() => Calls.Contains("login"));
            WaitForMenu();
            CollectLoginBonus();
        }

        Assert.True(Player.MetaGame.HasUnlockedDifficulty(MetaGameTools.DifficultyHard));
        Assert.True(Player.Inventory.Player.Level >= 5);
    }

    [Fact]
    public void ACallWhoseReplyIsLostIsRepeatedAndPaysOnce()
    {
        Start(SampleAccount.MidGame);
        var client = Player.SessionClient;
        var cookie = client.CampaignStartLevel(new() { LevelRef = CampaignTable.LevelRef(CampaignTable.FirstArea, 0), Difficulty = 1 });
        WaitUntilIdle();
        Server.Grant(new() { Keys = 50, Xp = 5000 });
        var before = Server.Player();
        // Every call loses its first reply.
        LoseReply = (_, _) => Calls.Count % 2 == 1;
        Calls.Clear();

        client.PlayerLevelUp(new() { CurrentLevel = before.Inventory.Player.Level });
        client.ConsumeReward(new());
        client.ConsumeReward(new());
        client.CampaignEndLevel(new() { Cookie = cookie.Response.Cookie, DidWin = 1 });
        WaitUntilIdle();

        var after = Server.Player();
        Assert.Equal(4, Calls.Count(static path => path == "consume_reward"));
        Assert.Equal(before.Inventory.Player.Level + 1, after.Inventory.Player.Level);
        Assert.Equal(before.Inventory.Rewards.DailyModeChestsClaimed + 2, after.Inventory.Rewards.DailyModeChestsClaimed);
        Assert.Equal(before.Progress.Campaign.Wins + 1, after.Progress.Campaign.Wins);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(7)]
    [InlineData(400)]
    public void AfterAnAbsenceAnIdleHubSendsOnlyItsPoll(int days)
    {
        DebugGlobals.EnableTutorials = false;
        StartServer(SampleAccount.Veteran);
        Server.Clock.Advance(TimeSpan.FromDays(days));
        Launch();
        WaitForMenu();
        ComeToRest();
        Calls.Clear();

        for (var second = 0; second < 90; second++)
        {
            Server.Clock.Advance(TimeSpan.FromSeconds(1));
            Seconds(1);
        }

        Assert.Equal(["get_pending_notifications"], Calls.Distinct());
        Assert.InRange(Calls.Count, 1, 10);
    }

    private void Win(string levelRef)
    {
        ComeToRest();
        var area = Player.MetaGame.GetAreaFromLevelRef(levelRef)!;
        if (area.Hidden)
        {
            Click(TutorialHelper.FindSceneObjectWithId(UIElementId.ElementMainmenuGamemodepanelCampaign)!.Get<ButtonBase>()!);
        }
        else
        {
            if (TopPanel is not MapPanel)
                Click(Show<CampaignPanel>().AreaButtons.First(static button => button.IsGlowing));
            ComeToRest();
            Click(((MapPanel)TopPanel).LevelButtons.Single(button => button.LevelDef.FullLevelRef == levelRef).Button);
        }
        ConfirmLoadout();
        WaitForBattle(GameModeType.Campaign);
        EndBattle(true);
        AssertInStep();
    }

    private void UpgradeHeroes()
    {
        while (Player.Inventory.Heroes.FirstOrDefault(Player.MetaGame.CanHeroLevelUp) is { } hero)
        {
            InspectHeroModal.Open().SetHero(hero, Modal.InspectModalViewMode.Owned);
            Click(WaitForModal<InspectHeroModal>().UpgradeButton);
            WaitForModal<CardLevelUpModal>().Close();
            AssertInStep();
        }
    }

    private void CollectLoginBonus()
    {
        if (!Player.MetaGame.IsDailyLoginBonusAvailable())
            return;
        ComeToRest();
        DailyLoginBonusModal.Open().Setup();
        var today = WaitForModal<DailyLoginBonusModal>().Boxes[Player.Inventory.Rewards.DailyBonusCollectIndex];
        Seconds(1);
        Click(today.Object.GetInChildren<ScalingButton>()!);
        AssertInStep();
        Assert.False(Player.MetaGame.IsDailyLoginBonusAvailable());
    }

    /// <summary>Level-ups and stories open a moment after the menu is back.</summary>
    private void ComeToRest()
    {
        do
        {
            Assert.DoesNotContain(typeof(ErrorMessageModal), BackToMenu());
            Seconds(3);
        } while (Root.IsModalOpen() || Root.GameActions.IsRunning);
    }

    private void AssertInStep()
    {
        ComeToRest();
        Assert.Equal($"{Server.Player().Inventory}", $"{Player.Inventory}");
    }
}
