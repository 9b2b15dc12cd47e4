using System.Text.RegularExpressions;
using Brightoak.Desktop;
using Brightoak.Server;
using Proto;
using Proto.Tutorial;

public sealed class FirstHourTests : GuidedTest
{
    private static readonly TutorialId[] s_introTutorials =
    [
        TutorialId.PlayFirstCampaignLevel,
        TutorialId.LevelFirstHero,
        TutorialId.InspectHeroUnassignHero,
        TutorialId.EquipGear,
    ];

    private static readonly (TutorialId Id, int MaxPresses)[] s_laterTutorials =
    [
        (TutorialId.DailyBonus, 4),
        (TutorialId.Expedition, 5),
        (TutorialId.KeyChest, 2),
        (TutorialId.ElementalDungeon, 4),
        (TutorialId.ArenaCastleConquest, 2),
    ];

    public static TheoryData<TutorialId, int> LaterTutorials => new(s_laterTutorials);

    private static bool IsGuided => TutorialRunner.Instance.TutorialInProgress();

    [Fact]
    public void A_newcomer_is_led_through_the_intro_levels_an_upgrade_and_the_first_gear()
    {
        Start(SampleAccount.Newcomer);
        Until(() => Play() && HasSeen(TutorialId.EquipGear) && !IsGuided, 3000);
        WaitUntilIdle();

        Assert.All(s_introTutorials, id => Assert.True(HasSeen(id)));
        Assert.False(Root.IsModalOpen());
        // A new tutorial needs a case in this class.
        Assert.Empty(
            Player
                .GameConfiguration.Tutorials.Select(tutorial => tutorial.Id)
                .Except([.. s_introTutorials, .. s_laterTutorials.Select(later => later.Id)])
        );
        Assert.Equal(2, Player.Inventory.FindHero(CharacterTypeId.Otho)!.Level);
        Assert.Equal(Player.Inventory.TutorialsSeen, Server.Player().Inventory.TutorialsSeen);
        Assert.True(InputModule.Instance!.IsOpen);
        CheckLessons("Newcomer");
    }

    [Fact]
    public void The_onboarding_funnel_counts_every_lesson()
    {
        Start(SampleAccount.Newcomer);
        new DevBattle(GameplayConfig.Types.GameModeType.SchoolLevel).Start();
        WaitForScene(Globals.LEVEL_SCENE_PATH);
        Until(() => FollowTheGuide() is not null || ClientLevelScene.FindCurrentClientScene()?.GameMode.IsGameOver == true, 12000);
        Until(
            () =>
            {
                FollowTheGuide();
                return ClientLevelScene.FindCurrentClientScene()?.GameMode.IsGameOver != false;
            },
            12000
        );
        Until(() => Play() && !Root.Onboarding!.IsOnboardingOngoing, 4000);

        // The story is over, and an intro level may have fewer fights, or a chest fewer heroes, than the funnel has steps.
        var reported = File.ReadAllText(Path.Combine(App.DataFolder, "events.log"));
        Assert.DoesNotContain(
            OnboardingFunnel.Steps,
            step => !reported.Contains($"\"{step}\"") && !Regex.IsMatch($"{step}", "^Story|^ShowCard|^IntroLevel.CompleteEncounter")
        );
    }

    [Theory]
    [MemberData(nameof(LaterTutorials))]
    public void A_feature_is_introduced_once(TutorialId id, int maxPresses)
    {
        StartUnseen(id);
        if (id == TutorialId.ArenaCastleConquest)
            ClickMarked(UIElementId.ElementMainmenuGamemodepanelArena);

        var presses = 0;
        Until(() => IsGuided);
        Until(() => (presses += FollowTheGuide() is null ? 0 : 1) > maxPresses || !IsGuided);
        Until(() => Player.SessionClient.GetQueueSize() == 0);

        Assert.InRange(presses, 2, maxPresses);
        Assert.NotEqual(0UL, Server.Player().Inventory.TutorialsSeen & 1UL << (int)id);
        Assert.True(InputModule.Instance!.IsOpen);
        CheckLessons($"{id}");
    }

    [Theory]
    [InlineData(TutorialId.LevelFirstHero, 4, "Somebody has grown stronger! Let's take a closer look.")]
    [InlineData(TutorialId.DailyBonus, 2, "Keys! Open another one.")]
    [InlineData(TutorialId.Expedition, 3, "Our scouts are restless. They can search for treasure while we fight.")]
    [InlineData(TutorialId.KeyChest, 1, "Enough keys for a chest. Open it!")]
    [InlineData(TutorialId.ElementalDungeon, 3, "A dungeon has opened! Each day belongs to a different element.")]
    public void Whoever_closes_the_game_in_a_tutorial_gets_the_rest_and_then_no_more(TutorialId id, int presses, string next)
    {
        if (id == TutorialId.LevelFirstHero)
            StartFirstUpgrade();
        else
            StartUnseen(id);
        for (var press = 0; press < presses; press++)
            Until(() => FollowTheGuide() is not null);

        Restart();
        Until(() => IsGuided && (BoxButton is not null || Hand.CurrentGesture != TutorialUI.HandAnim.Gesture.None));
        Assert.Contains(next, ShownTexts());
        Until(() => Play() && HasSeen(id) && !IsGuided);

        Restart();
        Frames(60);
        Assert.False(IsGuided);
    }

    [Fact]
    public void Auto_play_counts_as_known_once_it_was_tapped()
    {
        Start(SampleAccount.Newcomer);
        int Lessons() => LessonsSeen.Count(static text => text.Contains("You don't have to do everything yourself."));
        Until(() => Play() && Lessons() == 1);

        Restart();
        Until(() => Play() && Lessons() == 2);
        Until(() => Play() && LessonsSeen.Any(static text => text.Contains("Time to grow stronger!")));
        Assert.Equal(2, Lessons());
    }

    [Theory]
    [InlineData("harbour_raid", "Raiders hold my harbor!")]
    [InlineData("winter_court", "This valley is mine now. Kneel!")]
    public void Opening_an_event_starts_its_dialogue(string theme, string greeting)
    {
        StartServer();
        Server.Edit(player => player.Inventory.DialoguesSeenBitmask.Clear());
        Launch();
        WaitForMenu();
        var running = Root.MetaGame.GetCurrentSpecialEvents()!;
        running.OriginId = theme;

        ((GameModePanel)MainMenuScene.Instance!.GetCurrentPanel()).OpenEventPanel(running);
        Until(() => DialogueRunner.Instance!.IsShowingDialogue);
        Assert.Contains(greeting, ShownTexts());
    }

    [Fact]
    public void A_level_up_that_opens_over_a_tutorial_postpones_it()
    {
        StartServer();
        Server.Edit(player => player.Inventory.TutorialsSeen &= ~(1UL << (int)TutorialId.Expedition));
        Launch();
        WaitForMenu();
        Until(() => BoxButton is not null);

        PlayerLevelUpModal.Open();
        Until(() => FollowTheGuide() == "ok");
        Until(() => !IsGuided);
        Click(WaitForModal<PlayerLevelUpModal>().CloseButton!);

        Until(() => IsGuided);
        Assert.False(HasSeen(TutorialId.Expedition));
    }

    [Fact]
    public void An_error_box_can_be_closed_during_a_tutorial_which_then_starts_again()
    {
        StartFirstUpgrade();
        Until(() => BoxButton is not null);

        ErrorBroker.ReportClientError(ErrorBroker.ClientErrorCode.IncompleteResponse, "");
        Click(WaitForModal<ErrorMessageModal>().OKButton);

        Until(() => !Root.IsModalOpen() && IsGuided);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Scratch_boxes_that_cover_the_target_at_midnight_postpone_a_tutorial(bool whileTheHandPoints)
    {
        StartServer();
        Server.Edit(player => player.Inventory.TutorialsSeen &= ~(1UL << (int)TutorialId.Expedition));
        Launch();
        WaitForMenu();
        Until(() => BoxButton is not null);
        WaitUntilIdle();
        if (whileTheHandPoints)
            FollowTheGuide();

        Server.Clock.Advance(TimeSpan.FromHours(13));
        Player.RequestUpdateMiniEventProgress();
        WaitUntilIdle();
        if (!whileTheHandPoints)
            FollowTheGuide();
        Frames(120);
        Assert.False(IsGuided);

        foreach (var box in FindFirst<ScratchBonusPanel>()!.Buttons.Take(3))
        {
            Click(box.Object.GetInChildren<ButtonBase>()!);
            WaitUntilIdle();
            Frames(20);
        }
        Until(() => IsGuided);
        Assert.False(HasSeen(TutorialId.Expedition));
    }

    [Fact]
    public void A_dungeon_that_changes_at_midnight_ends_its_tutorial()
    {
        StartServer();
        Server.Edit(player => player.Inventory.TutorialsSeen &= ~(1UL << (int)TutorialId.ElementalDungeon));
        Launch();
        WaitForMenu();
        for (var presses = 0; presses < 3; presses++)
            Until(() => FollowTheGuide() is not null);
        Assert.True(IsGuided);

        Server.Clock.Advance(TimeSpan.FromHours(13));
        Frames(2);
        FollowTheGuide();
        Frames(60);

        Assert.False(IsGuided);
    }

    [Fact]
    public void A_tutorial_waits_for_the_end_of_a_swipe()
    {
        Start();
        WaitUntilIdle();
        var start = new Vec2(Screen.Width * 0.9f, Screen.Height * 0.6f);
        Mouse.Press(start);
        Mouse.MoveTo(start with { x = Screen.Width * 0.8f });
        Mouse.MoveTo(start with { x = Screen.Width * 0.1f });

        Player.Inventory.TutorialsSeen &= ~(1UL << (int)TutorialId.Expedition);
        TutorialRunner.Instance.SetTutorialCheckPending();
        Frames(5);
        Mouse.Release();
        Frames(40);

        Assert.IsNotType<GameModePanel>(MainMenuScene.Instance!.GetCurrentPanel());
        Assert.False(IsGuided);
        Mouse.Tap(Key.Escape);
        Until(() => IsGuided);
    }

    [Fact]
    public void The_first_upgrade_may_be_of_any_hero_and_begin_on_a_filtered_heroes_panel()
    {
        StartFirstUpgrade();
        var filter = PartsOf<DropDown>(Brightoak.MenuPanels.Show<HeroesPanel>())[0];
        filter.Value = filter.Options.Count - 1;
        Frames(40);

        Until(() => Play() && !IsGuided);

        Assert.Single(Player.Inventory.Heroes, static hero => hero.Level == 2);
        // The road goes on with the next level's loadout.
        WaitForModal<LoadoutV2Modal>();
    }

    [Fact]
    public void A_refused_press_ends_its_tutorial()
    {
        StartFirstUpgrade();
        Intercept = static path =>
            path == "hero_levelup" ? Reply(new Proto.Api.Session.HeroLevelUpResonse { Error = Error.GenericError }) : null;
        Until(() => FollowTheGuide() is not null && Calls.Contains("hero_levelup"));

        Click(WaitForModal<ErrorMessageModal>().OKButton);

        Assert.False(IsGuided);
        Assert.True(InputModule.Instance!.IsOpen);
    }

    private static bool HasSeen(TutorialId id) => (Player.Inventory.TutorialsSeen & 1UL << (int)id) != 0;

    private static void Restart()
    {
        Until(() => Player.SessionClient.GetQueueSize() == 0);
        Init.RestartGame(false);
        Frames(5);
        Until(() => Init.IsItSasfe && Player.IsLoggedIn);
        WaitForMenu();
        // A new process starts on this panel, but a restart keeps the last one.
        MainMenuScene.Instance!.SetStateFocusPanel(Proto.MainMenuScene.Types.Panel.Gamemode);
        MainMenuScene.Instance.ResetCurrentPanelStack();
    }

    private void StartUnseen(TutorialId id)
    {
        StartServer();
        Server.Edit(player =>
        {
            player.Inventory.TutorialsSeen &= ~(1UL << (int)id);
            player.Inventory.Rewards.DailyModeKeys = 10;
            if (id == TutorialId.DailyBonus)
                player.Inventory.Rewards.ScratchBonusState = 0;
        });
        Launch();
        WaitForMenu();
    }

    private void StartFirstUpgrade()
    {
        StartServer(SampleAccount.Newcomer);
        Server.Edit(player =>
        {
            player.Inventory.TutorialsSeen = ~(1UL << (int)TutorialId.LevelFirstHero);
            player.Inventory.Wallet.Gold = 1000;
            player.Inventory.Heroes.First(static hero => hero.Id != CharacterTypeId.Otho).CardsOwned = 20;
        });
        Launch();
        WaitForMenu();
        Until(() => IsGuided);
    }

    private void ClickMarked(UIElementId id) => Click(TutorialHelper.FindSceneObjectWithId(id)!.Get<ButtonBase>()!);

    /// <summary>Follows the guide where there is one. Otherwise wins the battle, clicks through its rewards or starts the next level.</summary>
    private bool Play()
    {
        Frames(30);
        if (Root.GetTopModal(true) is CardLevelUpModal)
            Mouse.Click(new Vec2(Screen.Width, Screen.Height) / 2);
        else if (IsGuided)
            FollowTheGuide();
        else if (Root.IsLoadingScene() || Root.LoadingScreen.IsVisible)
            Thread.Sleep(10);
        else if (FindFirst<ServerLevelScene>() is { } battle)
            Fight(battle.LevelGo);
        else if (Root.GetTopModal(true) is LoadoutV2Modal)
            ClickMarked(UIElementId.ElementLoadoutDone);
        else if (Root.IsModalOpen() || MainMenuScene.Instance is null)
            PressTheLastButton();
        else if (!Root.GameActions.IsRunning && !TutorialRunner.TutorialCheckPending)
            ClickMarked(UIElementId.ElementMainmenuGamemodepanelCampaign);
        return true;
    }

    private void Fight(LevelGo? level)
    {
        if (level?.GameMode.LevelPhase.CurrentPhase != LevelPhase.Phase.Running)
            return;
        // The lesson that some levels begin with takes a moment to appear.
        Frames(60);
        if (FollowTheGuide() is null)
            level.HackKillRemainingInCurrentEncounter();
    }

    private void PressTheLastButton()
    {
        List<ButtonBase> buttons = [];
        FindAll(buttons);
        if (buttons.FindLast(button => button.Interactable && TestMouse.CanReach(button)) is { } last)
            Click(last);
    }
}
