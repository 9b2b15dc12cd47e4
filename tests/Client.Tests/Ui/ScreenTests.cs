using Brightoak;
using Brightoak.Content.Configuration;
using Brightoak.Server;
using Brightoak.UI;
using Proto;
using InventoryTab = InventoryPanel.InventoryPanelTab;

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
            Assert.Equal(timers, string.Join(", ", Shown<ClockTimer>().SelectMany(Texts).Where(static text => char.IsDigit(text[0]))));
        }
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

        Show(static () => MenuPanels.Show<GameModePanel>());
        Assert.Subset(ShownTexts().ToHashSet(), new HashSet<string> { "1003", "1004", $"35/{Player.MaxEnergy()}" });
        Show(static () => MenuPanels.Show<InventoryPanel>().SetTab(InventoryTab.Gear));
        Assert.Equal(["1007", "1008", "1009"], ShownTexts().Where(static text => text is ['1', '0', '0', >= '7']));
    }

    private static IEnumerable<string> Texts(Component widget) =>
        PartsOf<Label>(widget).Where(static label => label is { Enabled: true, Text.Length: > 0 }).Select(static label => label.Text);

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
