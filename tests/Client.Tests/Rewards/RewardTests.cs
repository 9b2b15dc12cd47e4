using Brightoak.UI;
using Proto;
using Proto.Api.Session;

public sealed class RewardTests : AppTest, IApplyRewardHandler
{
    private readonly List<string> _story = [];

    public Vec3 RewardWorldPoint => new(200, 300, 0);

    void IApplyRewardHandler.OnRewardApplyFinished() => _story.Add("finished");

    [Theory]
    [InlineData(0, false, "credit, call, finished")]
    [InlineData(0, true, "call, modal, finished")]
    [InlineData(2, false, "modal, call, modal, finished")]
    [InlineData(1, true, "modal, call, modal, finished")]
    public void The_steps_of_a_prize_run_in_order(int chests, bool hasCards, string expected)
    {
        Start();
        var gold = Player.Inventory.Wallet.Gold;
        var prize = MakePrize(chests, hasCards);
        RewardManager.Instance.ApplyReward(
            prize,
            this,
            new GameActionCallback(_ =>
            {
                if (Player.Inventory.Wallet.Gold != gold)
                    _story.Add("credit");
                _story.Add("call");
                RewardManager.Instance.TopUpChestRewards(
                    prize.ChestPrizes.Select(static chest => new ChestReward { ChestId = chest.Id, Gold = 5 })
                );
            })
        );

        Modal? seen = null;
        Until(() =>
        {
            if (Root.GetTopModal(true) is OpenChestModal modal && modal != seen)
            {
                seen = modal;
                _story.Add("modal");
            }
            else if (_story.Contains("call") && Exists(seen) && !seen.IsClosing)
                seen.Close();
            return !Root.GameActions.IsRunning;
        });
        Assert.Equal(expected, string.Join(", ", _story));
        Assert.Equal(expected.StartsWith("credit") ? gold + 50 : gold, Player.Inventory.Wallet.Gold);
        AssertTopBarSettles();
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(2, true)]
    public void A_refused_call_withdraws_the_prize(int chests, bool hasCards)
    {
        Start();
        var call = Player.SessionClient.ConsumeQuest(
            new ConsumeQuestRequest { QuestId = "no such quest", QuestCategory = QuestCategory.Daily }
        );
        RewardManager.Instance.ApplyReward(MakePrize(chests, hasCards), this, GameActionWaitForServer.New(call));
        WaitUntilIdle();
        Until(() => !Root.IsModalOpen());
        Assert.Equal(["finished"], _story);
        Assert.Equal(Server.Player().Inventory.Wallet.Gold, Player.Inventory.Wallet.Gold);
        AssertTopBarSettles();
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_stopped_burst_leaves_no_icon_and_never_arrives(bool complete)
    {
        Start();
        var flying = FlyingObjectManager.Instance;
        var arrivals = 0;
        var ticket = flying.PlayEffect(FlyingObjectManager.EObjectType.Gold, RewardWorldPoint, Vec3.Zero, 250, _ => arrivals++);
        Frames(14);
        Assert.Equal(15, FlyingIcons());
        flying.StopEffect(ticket, complete);
        Assert.Equal(0, FlyingIcons());
        Assert.Equal(complete, Exists(ZQFloatingTextManager.Instance!.Object.GetInChildren<ZQFloatingText>()));
        Frames(100);
        Assert.Equal(0, arrivals);
    }

    private static Prize MakePrize(int chests, bool hasCards)
    {
        var prize = new Prize { Gold = 50 };
        prize.ChestPrizes.AddRange(
            Player.GameConfiguration.Chests.Chests.Take(chests).Select(static chest => new ChestPrize { Id = chest.Id })
        );
        if (hasCards)
            prize.HeroCards.Add(new HeroCardStack { Id = Player.Inventory.Heroes[0].Id, Count = 2 });
        return prize;
    }

    private static int FlyingIcons() => FlyingObjectManager.Instance.Object.AllInChildren<UiImage>().Count;

    private static void AssertTopBarSettles()
    {
        Frames(160);
        Assert.Equal(0, FlyingIcons());
        Assert.Equal(
            $"{Player.Inventory.Wallet.Gold}",
            MainMenuScene.Instance!.TopBar.CurrencyHook.Get<TopBarBoxHook>()!.PrimaryText!.Text
        );
    }
}
