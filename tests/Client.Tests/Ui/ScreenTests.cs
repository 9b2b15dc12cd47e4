using Brightoak;
using Brightoak.Content.Configuration;
using Brightoak.Server;
using Brightoak.UI;
using Proto;
using Proto.Plinx;
using InventoryTab = InventoryPanel.InventoryPanelTab;
using MatchType = Proto.Api.Session.StartMatchmakingRequest.Types.MatchType;

/// <summary>What the screens say of one account: whose, how many, and until when. Each test opens many of them in one session.</summary>
public sealed class ScreenTests : CollectionTest
{
    private static string EventId => Player.CurrentSpecialEvents[0].Id;

    /// <summary>The sample account's calendar stands at noon on a Wednesday.</summary>
    [Fact]
    public void Every_countdown_ends_with_what_it_stands_for()
    {
        Start(SampleAccount.Veteran);
        WaitUntilIdle();
        var now = Player.ServerTimeRaw;
        var (open, waiting) = (Player.ActivePvpModes[0], Player.ActivePvpModes[1]);
        (open.StartTime, open.Duration) = (now - 60, 60 + 3 * 3600);
        (waiting.StartTime, waiting.Duration) = (now + 2 * 3600, 5 * 3600);
        (string Timers, Action Open)[] screens =
        [
            ("30m 0s, 3h 0m, 2h 0m", static () => MenuPanels.Show<ArenaModePanel>()),
            ("12h 0m", static () => MenuPanels.Show<QuestsPanel>()),
            ("12h 0m", static () => MenuPanels.Show<ShopPanel>()),
            ("3d 0h, 24h, 24h, 24h", static () => MenuPanels.Show<InventoryPanel>().SetTab(InventoryTab.HeroSouls)),
            ("4d 12h", static () => InspectClanTotalizerChestModal.Open().Setup(Player.ClanInfo!.ClanDbKey)),
            ("6d 23h", static () => InboxModal.Open()),
        ];
        foreach (var (timers, open_) in screens)
        {
            Show(open_);
            Assert.Equal(timers, string.Join(", ", Timers()));
        }
        // The event ends with the week, one of its areas a day before, and its missions tonight.
        Show(static () => MenuPanels.Show<GameModePanel>().OpenEventPanel(Player.CurrentSpecialEvents[0]));
        Assert.Equal(["4d 12h", "3d 12h", "12h 0m"], Timers().Distinct());
        // The next event is announced hours before.
        Show(() =>
        {
            var next = Player.CurrentSpecialEvents[0].Clone();
            next.TimeValidity.From.Seconds = now + 5 * 3600;
            MenuPanels.Show<GameModePanel>().Root.Widget<EventBanner>().Setup(next, static _ => { });
        });
        Assert.Contains("5h 0m", Timers());
        // The season's runs by the second in its last hour.
        Player.GameConfiguration.Season.NextSeasonTimestamp.Seconds = now + 1234;
        Show(static () => MenuPanels.Show<ArenaModePanel>());
        Player.InvokeInventoryChanged();
        Assert.Contains("20m 34s", ShownTexts());
        Server.Clock.Advance(TimeSpan.FromSeconds(3));
        Wait(2);
        Assert.Contains("20m 31s", ShownTexts());

        static IEnumerable<string> Timers() => Shown<ClockTimer>().SelectMany(Texts).Where(static text => char.IsDigit(text[0]));
    }

    [Fact]
    public void A_row_that_is_half_covered_is_not_in_view()
    {
        var root = NewUi("Rows").Rect;
        root.MakeCanvas();
        root.Box("List").Sized(200, 260).ScrollList(out var content, gap: 0);
        var rows = Enumerable.Range(0, 4).Select(_ => content.Box("Row").Sized(100, 100)).ToList();
        Frames(2);
        Assert.Equal([true, true, false, false], rows.Select(row => content.ScrollPositionOf(row).IsInView));
    }

    [Fact]
    public void An_arena_mode_keeps_its_side_while_the_other_one_changes()
    {
        var modes = Enumerable.Range(0, 3).Select(static half => new ActivePvpMode { StartTime = half * 12 * 3600 }).ToArray();
        Assert.Same(PvpModes.AssignSlots(modes[..2]).Right, PvpModes.AssignSlots(modes[1..]).Right);
    }

    [Fact]
    public void A_friendly_match_offers_the_modes_of_now_even_if_nobody_looked_into_the_arena()
    {
        Start(SampleAccount.Veteran);
        WaitUntilIdle();
        // At noon the race is on, and after it team battles.
        foreach (var ended in Player.ActivePvpModes.Take(2))
            ended.StartTime = Player.ServerTimeRaw - ended.Duration;

        Show(static () => FriendlyMatchSetupModal.Open().Setup(MatchType.ClanFriendly));

        var texts = Shown<FriendlyMatchSetupModal>().SelectMany(Texts).ToList();
        Assert.Contains("Team Battle", texts);
        Assert.DoesNotContain("Hero Race", texts);
    }

    [Fact]
    public void Amounts_are_the_players_own()
    {
        StartServer(SampleAccount.Veteran);
        Server.Edit(static player =>
        {
            var (profile, wallet) = (player.Inventory.Player, player.Inventory.Wallet);
            (profile.Trophies, profile.MaxTrophies) = (201, 262);
            (wallet.Gold, wallet.Gems, wallet.Energy, wallet.Xp) = (1003, 1004, 35, 36);
            (player.Inventory.Heroes[0].CardsOwned, player.Inventory.Spells[0].CardsOwned) = (1005, 1006);
            wallet.GearUpgradeMaterial = new()
            {
                Common = 1007,
                Rare = 1008,
                Epic = 1009,
            };
        });
        Launch();
        WaitForMenu();
        var (rules, level) = (Player.MetaGame, Player.Inventory.Player.Level);
        var next = rules.GetPlayerLevelUpPrize(level + 1)!;
        Assert.NotEqual(next.AbsoluteEnergyCap, rules.GetPlayerLevelUpPrize(level)!.AbsoluteEnergyCap);

        Reads(static () => MenuPanels.Show<TrophyProgressPanel>(), Player.DisplayName!, "Oak Wardens (CPU)", "201");
        Reads(
            static () => PlayerLevelUpModal.Open(),
            $"{level}",
            $"36 / {rules.CalcXpRequirementForNextLevel()}",
            $"{level + 1}",
            $"Rewards at level {level + 1}"
        );
        Reads(static () => PlayerLevelUpModal.Open(), $"Raises maximum energy to {next.AbsoluteEnergyCap}");
        Reads(
            static () => InspectPlayerModal.Open().Setup(Player.DisplayName!, Player.PlayerId!),
            "Heroes unlocked",
            $"{Player.Inventory.Heroes.Count}",
            "Spells unlocked",
            $"{Player.Inventory.Spells.Count}"
        );
        Reads(static () => MenuPanels.Show<ShopPanel>(), "Full Refill", $"+{Player.MaxEnergy()} <sprite name=\"energy\">");
        Reads(static () => MenuPanels.Show<ShopPanel>(), "Triple Refill", $"+{3 * Player.MaxEnergy()} <sprite name=\"energy\">");

        Reads(
            () =>
                Offer(
                    new()
                    {
                        HeroCards =
                        {
                            new HeroCardStack { Id = Player.Inventory.Heroes[0].Id, Count = 1 },
                        },
                    }
                ),
            "You own 1005 cards"
        );
        Reads(
            () =>
                Offer(
                    new()
                    {
                        SpellCards =
                        {
                            new SpellCardStack { TypeId = Player.Inventory.Spells[0].TypeId, Count = 1 },
                        },
                    }
                ),
            "You own 1006 cards"
        );

        Show(static () => MenuPanels.Show<GameModePanel>());
        Assert.Subset(ShownTexts().ToHashSet(), new HashSet<string> { "1003", "1004", $"35/{Player.MaxEnergy()}" });
        Show(static () => MenuPanels.Show<InventoryPanel>().SetTab(InventoryTab.Gear));
        Assert.Equal(["1007", "1008", "1009"], ShownTexts().Where(static text => text is ['1', '0', '0', >= '7']));

        static void Offer(Prize prize) => GenericPurchaseProductModal.Open().Setup(new() { GoldPrice = 10, Prize = prize });
    }

    [Fact]
    public void Marks_tell_what_is_done_worn_and_open()
    {
        StartServer(SampleAccount.Veteran);
        Server.Edit(static player =>
        {
            foreach (var area in player.Progress.SpecialEvent.Events[0].AreaProgress)
                area.BotBattle?.LevelProgress[0].NumWins = 2;
        });
        Launch();
        WaitForMenu();

        var quests = Player.MetaGame.GetQuestInfo(QuestCategory.Daily)!.Quests;
        foreach (var (quest, state) in quests.Zip([QuestState.Active, QuestState.PendingCollect, QuestState.RewardCollected]))
            quest.State = state;
        Show(static () => MenuPanels.Show<QuestsPanel>().SetTab(QuestCategory.Daily, true));
        foreach (
            var (state, text) in new[]
            {
                (QuestState.PendingCollect, "Collect"),
                (QuestState.Active, "Show me"),
                (QuestState.RewardCollected, "Done"),
            }
        )
            Assert.Equal([text], Texts(Shown<QuestBar>().First(bar => bar.QuestState == state)).Intersect(["Done", "Collect", "Show me"]));

        Show(static () => DailyLoginBonusModal.Open().Setup());
        Assert.Equal([true, false, false], Shown<DailyLoginBonusBox>().Take(3).Select(static day => Has(day, "icon_check")));

        Show(static () => MenuPanels.Show<ArenaModePanel>());
        Assert.DoesNotContain("Keys available", ShownTexts());

        // The last prizes of a board are for all who come after.
        var payout = MainMenuScene.Instance!.GetCurrentPanel().Root.Widget<LeaderboardPayout>();
        foreach (
            var (ranks, isOwn) in new (int[], bool)[]
            {
                ([1], false),
                ([4, 60], true),
                ([4, 59], false),
                ([51, -1], true),
                ([61, -1], false),
            }
        )
        {
            payout.Setup(
                new()
                {
                    Rank = { ranks },
                    Reward = new() { Gold = 1 },
                },
                60
            );
            Assert.Equal(isOwn, Has(payout, "panel_highlight"));
        }

        // Who has just won the last needed battle is offered the next opponent.
        Show(static () => BotBattleModeModal.Open().Setup(AreaWith(GameplayConfig.Types.GameModeType.BotBattleCastleConquest), 0));
        Assert.Equal(1, ((BotBattleModeModal)Root.GetTopModal(true)!).SelectedLevelIdx);

        Show(static () => MenuPanels.Show<InventoryPanel>().SetTab(InventoryTab.Gear));
        // The strongest pieces are worn.
        foreach (var order in (string[])["Type", "Name"])
            Click(Shown<ScalingButton>().Single(button => button.Object.Name == "ui:sort_by" && button.CaptionLabel().Text == order));
        var worn = Player.Inventory.Heroes.SelectMany(static hero => hero.Gear).Select(static piece => piece.Uid).ToHashSet();
        var pieces = Shown<MenuGearBar>();
        Assert.Contains(pieces, IsWorn);
        Assert.All(pieces, piece => Assert.Equal(IsWorn(piece), piece.HeroOwnerImage is { Enabled: true, Sprite: not null }));

        bool IsWorn(MenuGearBar bar) => worn.Contains(bar.DisplayedGear!.Uid);
    }

    [Fact]
    public void The_clans_news_name_the_deed()
    {
        Start();
        var news = MainMenuScene.Instance!.GetCurrentPanel().Root.Widget<ChatInfoMessageBox>();
        foreach (
            var (type, text) in new[]
            {
                (InfoMessageType.PlayerLevelUp, "Ann reached level 7!"),
                (InfoMessageType.AreaCompleted, "Ann completed The Valley Road on Hard difficulty!"),
                (InfoMessageType.DungeonFloorCompleted, "Ann cleared dungeon floor 8!"),
                (InfoMessageType.HeroReceived, "Ann found the Common hero Otho!"),
                (InfoMessageType.SpellReceived, "Ann found the Common spell Fireball!"),
                (InfoMessageType.TrophyMilestoneReached, "Ann reached 900 trophies!"),
            }
        )
        {
            news.Setup(
                new()
                {
                    Type = type,
                    PlayerName = "Ann",
                    PlayerLevel = 7,
                    DungeonFloor = 8,
                    Trophies = 900,
                    Difficulty = 2,
                    Area = Player.GameConfiguration.Campaign.Pois[0].Id,
                    Hero = Player.Inventory.Heroes[0].Id,
                    Spell = Player.Inventory.Spells[0].TypeId,
                }
            );
            Assert.Equal(text, Texts(news).Single());
        }

        var member = new UserInfo { Nickname = "Ann" };
        var notice = news.Object.Rect.Widget<ChatJoinLeaveMessage>();
        Assert.Equal(
            ["Ann joined the clan.", "Ann left the clan.", "Ann was removed from the clan."],
            new[]
            {
                notice.SetupJoinMessage,
                notice.SetupLeaveMessage,
                (Func<UserInfo, ChatJoinLeaveMessage>)notice.SetupKickMessage,
            }.Select(tell => Texts(tell(member)).Single())
        );
    }

    private static GameModeContext AreaWith(GameplayConfig.Types.GameModeType mode) =>
        new()
        {
            ContextType = GameModeContextType.SpecialEventContext,
            SpecialEventParams = new()
            {
                EventId = EventId,
                AreaId = Player.CurrentSpecialEvents[0].AreaScheduler.First(area => area.GamePlay?.GameMode == mode).Id,
            },
        };

    private static IEnumerable<string> Texts(Component widget) =>
        PartsOf<Label>(widget).Where(static label => label is { Enabled: true, Text.Length: > 0 }).Select(static label => label.Text);

    private static bool Has(Component widget, string image) =>
        PartsOf<UiImage>(widget).Exists(part => part.Enabled && part.Object.Name == image);

    /// <summary>Opens a screen in place of the last one.</summary>
    private static void Show(Action open)
    {
        while (Root.GetTopModal(true) is { } modal)
        {
            modal.Close();
            Wait(0.7f);
        }
        open();
        Wait(1);
        WaitUntilIdle();
        Wait(0.3f);
    }

    /// <summary>The screen has these texts one after the other.</summary>
    private static void Reads(Action open, params string[] texts)
    {
        Show(open);
        var screen = (Component?)Root.GetTopModal(true) ?? MainMenuScene.Instance!.GetCurrentPanel();
        Assert.Contains($"|{string.Join('|', texts)}|", $"|{string.Join('|', Texts(screen))}|");
    }
}
