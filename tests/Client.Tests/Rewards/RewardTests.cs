/*
 * Follows a prize from RewardManager.ApplyReward to the wallet, the modals and the top bar. The
 * test class is itself the handler of the reward: it gives the point in the world and is told when
 * everything is finished. Callback, polling loop and handler write their steps into _story, whose
 * order is then compared. Other tests cover a refusal by the server, the flying icons, the local
 * count of a prize and the layout of its cards.
 */
using Brightoak.UI;
using Proto;
using Proto.Api.Session;

public sealed class RewardTests : AppTest, IApplyRewardHandler
{
    /// <summary>
    /// Shared by the steps of one test. xUnit makes a new instance for each case, so it starts
    /// empty.
    /// </summary>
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
        // Kept so that the callback can tell whether the gold was credited before it ran.
        var gold = Player.Inventory.Wallet.Gold;
        var prize = MakePrize(chests, hasCards);
        RewardManager.Instance.ApplyReward(
            prize,
            this,
            new GameActionCallback(_ =>
            {
                // Gold that has changed by now was credited ahead of the call. That is expected
                // just for a prize with neither chests nor cards.
                if (Player.Inventory.Wallet.Gold != gold)
                    _story.Add("credit");
                _story.Add("call");
                // Plays the server's answer by handing in the contents of the chests. Without
                // chests the sequence is empty.
                RewardManager.Instance.TopUpChestRewards(
                    prize.ChestPrizes.Select(static chest => new ChestReward { ChestId = chest.Id, Gold = 5 })
                );
            })
        );

        Modal? seen = null;
        // The condition does the work of a player while it polls. It notes each new chest or card
        // modal once and closes it on a later poll.
        Until(() =>
        {
            // With two chests the first modal opens before the call and must stay open until the
            // call is noted. Closing it then brings the second, hence "modal, call, modal".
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
        // No server grants this prize, so the 50 gold shows up just where it was credited at once.
        // Otherwise the wallet ends as it began.
        Assert.Equal(expected.StartsWith("credit") ? gold + 50 : gold, Player.Inventory.Wallet.Gold);
        AssertTopBarSettles();
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(2, true)]
    public void A_refused_call_withdraws_the_prize(int chests, bool hasCards)
    {
        Start();
        // The server knows no such quest and refuses, which makes the waiting action fail after
        // the prize has begun to play.
        var call = Player.SessionClient.ConsumeQuest(
            new ConsumeQuestRequest { QuestId = "no such quest", QuestCategory = QuestCategory.Daily }
        );
        RewardManager.Instance.ApplyReward(MakePrize(chests, hasCards), this, GameActionWaitForServer.New(call));
        WaitUntilIdle();
        Until(() => !Root.IsModalOpen());
        // The handler hears of the end exactly once, even after a refusal.
        Assert.Equal(["finished"], _story);
        // A credit made ahead of the answer must be taken back, or the client would hold 50 gold
        // more than the server.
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
        // The last argument runs on arrival. Counting its calls shows whether a stopped burst
        // still delivers.
        var ticket = flying.PlayEffect(FlyingObjectManager.EObjectType.Gold, RewardWorldPoint, Vec3.Zero, 250, _ => arrivals++);
        Frames(14);
        Assert.Equal(15, FlyingIcons());
        flying.StopEffect(ticket, complete);
        Assert.Equal(0, FlyingIcons());
        // Leaves time for a late arrival. Even with complete set to true, stopping must not run
        // the callback.
        Frames(100);
        Assert.Equal(0, arrivals);
    }

    /// <summary>The cards of several chests count what the earlier ones held, which only the server has in its inventory.</summary>
    [Fact]
    public void What_a_prize_adds_is_known_before_the_server_tells()
    {
        Start();
        WaitUntilIdle();
        // Holds one hero and one spell that the player lacks, and one of each that he owns. This
        // tests both a new entry and a higher count.
        var prize = new Prize
        {
            Gold = 5,
            Gems = 6,
            Keys = 7,
            HeroCards =
            {
                new HeroCardStack { Id = World.GetAllHeroIds().First(static id => id.GetInventoryHero() is null), Count = 3 },
                new HeroCardStack { Id = Player.Inventory.Heroes[1].Id, Count = 4 },
            },
            SpellCards =
            {
                new SpellCardStack
                {
                    TypeId = Player
                        .GameConfiguration.Spells.Spells_.First(static spell => Player.Inventory.FindSpell(spell.TypeId) is null)
                        .TypeId,
                    Count = 3,
                },
                new SpellCardStack { TypeId = Player.Inventory.Spells[1].TypeId, Count = 4 },
            },
            Stones =
            {
                new StoneStack { Type = StoneType.StoneEnergy5, Count = 2 },
            },
            ElementalTokens =
            {
                new ElementalTokenStack
                {
                    ElementalType = ElementalType.Fire,
                    TokenType = TokenType.PureEssence,
                    Count = 8,
                },
            },
            GearMaterials = new()
            {
                Common = 9,
                Rare = 10,
                Epic = 11,
            },
            EventCurrency =
            {
                new EventCurrencyStack { CurrencyType = EventCurrencyType.Generic, Count = 12 },
            },
        };
        // The inventory is taken before the grant. Afterwards it would already hold the prize, and
        // applying it locally would count everything twice.
        RewardLocalInventory.SetLocalInventory(Server.Player().Inventory);
        RewardLocalInventory.ApplyPrizeToLocalInventory(prize);
        Server.Grant(prize);

        Assert.Equal(Goods(Server.Player().Inventory), Goods(RewardLocalInventory.Inventory!));

        // Lists what the prize can change as text, one kind of goods to a line, so that a failure
        // points to the kind that differs.
        static string Goods(Proto.Player.Inventory inventory) =>
            string.Join(
                '\n',
                inventory.Wallet.Gold,
                inventory.Wallet.Gems,
                inventory.Rewards.DailyModeKeys,
                inventory.Wallet.GearUpgradeMaterial,
                inventory.Wallet.EventCurrency,
                string.Join(' ', inventory.Heroes.Select(static hero => (hero.Id, hero.Level, hero.CardsOwned))),
                string.Join(' ', inventory.Spells.Select(static spell => (spell.TypeId, spell.Level, spell.CardsOwned))),
                inventory.Stones,
                inventory.ElementalTokens
            );
    }

    [Fact]
    public void Each_row_of_a_prizes_cards_stands_in_the_middle()
    {
        Start();
        // Five kinds of goods give five cards, which have to break into a row of three and a row
        // of two.
        var modal = DisplayPrizeModal
            .Open()
            .Setup(
                new Prize
                {
                    Gold = 1,
                    Gems = 1,
                    Energy = 1,
                    Keys = 1,
                    GearMaterials = new() { Rare = 1 },
                }
            );

        // Cards without a setup are unused and left out. The others belong to the same row when
        // they have the same height.
        var rows = modal
            .Object.AllInChildren<SmallRewardCard>(inactive: true)
            .Where(static card => card.CardSetup is not null)
            .GroupBy(static card => card.Object.Rect.AnchoredPosition.y)
            .ToList();

        Assert.Equal([3, 2], rows.Select(static row => row.Count()));
        // Positions to the left and right cancel out in a centred row, so the mean is zero
        // whatever the number of cards.
        Assert.All(rows, static row => Assert.Equal(0, row.Average(static card => card.Object.Rect.AnchoredPosition.x), 0.01));
    }

    /// <summary>
    /// Takes the first chests of the configuration, and cards of a hero the player already owns.
    /// Zero chests and no cards leave plain gold.
    /// </summary>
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

    /// <summary>
    /// The frames let the icons land and the counter run out. After that the top bar must show the
    /// wallet's exact gold.
    /// </summary>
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
