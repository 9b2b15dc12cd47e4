/*
 * Lists the possible rewards for replaying an area in two sections: gear from a drop table and
 * loot ranges. Open creates the modal and passes both ids to Setup, which looks them up in the
 * player's game configuration and hides a section that has nothing to draw from.
 * GenerateDropTableGear fills the first section by rarity; GenerateRewards fills the second,
 * handing currencies, materials and essences to their own helpers.
 */
using Brightoak.UI;
using Proto;
using static LocalizationEntries;

/// <summary>What replaying an area can give: the gear of its drop table, and the ranges of its loot.</summary>
public class ReplayRewardInfoModal : Modal, ITemplate
{
    /// <summary>
    /// Used when the loot id is null; an empty id is looked up as it is.
    /// </summary>
    private const string DefaultLoot = "test_loot_1";

    private static readonly Vec2 s_gearCell = new(128, 154),
        s_materialCell = new(80, 80);

    private UiRect _gearSection = null!;
    private UiRect _rewardsSection = null!;
    private Label _chestNote = null!;

    private static CardSpriteSettings Cards => CardSpriteSettings.Default;

    public static ReplayRewardInfoModal Open(string? lootId, string dropTableId)
    {
        var modal = OpenModal<ReplayRewardInfoModal>();
        modal.Setup(lootId, dropTableId);
        return modal;
    }

    public void Build(UiRect root)
    {
        _tapOutsideToClose = true;
        Frame(UI_REPLAY_REWARDS).ScrollList(out var content, Theme.GapLarge, PanelStyle.Inset).FitContent(1000);
        _gearSection = content.Column();
        _gearSection.Heading(ModeScreens.Text("area_gear"));
        _rewardsSection = content.Column();
        _rewardsSection.Heading(ModeScreens.Text("area_loot"));
        _chestNote = _rewardsSection.Body(ModeScreens.Text("area_chest"));
    }

    public override void OnBackPressed() => OnClosePressed();

    protected override void OnClosing()
    {
        base.OnClosing();
        Init.Instance.Player.InvokeInventoryChanged();
    }

    /// <summary>
    /// Adds widgets below the headings and removes none, so it should run once for each built
    /// modal.
    /// </summary>
    private void Setup(string? lootId, string dropTableId)
    {
        var configuration = Init.Instance.Player.GameConfiguration;
        // If several tables share the id, the last one wins. An empty id matches none, which hides
        // the gear section.
        var table = configuration.DropTables?.Tables.LastOrDefault(table => dropTableId != "" && table.Id == dropTableId);
        _gearSection.SetShown(table is not null);
        if (table is not null)
        {
            GenerateDropTableGear(table.CommonGear, Rarity.Common);
            GenerateDropTableGear(table.RareGear, Rarity.Rare);
            GenerateDropTableGear(table.EpicGear, Rarity.Epic);
        }

        // Unlike the drop tables, the first loot with the id wins. If there is none, the error is
        // logged, the section is hidden and the loop below runs over an empty list.
        var loot = configuration.Loots?.Loots_.FirstOrDefault(loot => loot.Id == (lootId ?? DefaultLoot));
        if (loot is null)
            Log.MainMenu.Error($"There is no loot '{lootId}'");
        _rewardsSection.SetShown(loot?.Rewards.Count > 0);
        // What a chest holds grows with the player's level, so it has no line with a range.
        _chestNote.SetShown(
            loot?.Rewards.Any(static rewards => rewards.PossibleReward.Any(static prize => prize.ChestPrizes.Count > 0)) == true
        );
        // One entry can add both its prize lines and a line for random gear.
        foreach (var rewards in loot?.Rewards ?? [])
        {
            if (rewards.PossibleReward.Count > 0)
                GenerateRewards(rewards.PossibleReward);
            if (rewards.GearReward is not null)
                AddLine().Setup(UI_RANDOM_GEAR, UiArt.Address("icon_vest"));
        }
    }

    private void GenerateDropTableGear(DropTables.Types.DropTableEntry? entry, Rarity rarity)
    {
        // A rarity without gear gets no grid, and so no empty heading.
        if (World.GetGearInDropTable(entry, rarity) is { Count: > 0 } gear)
            _gearSection
                .Widget<LevelUpRewardGrid>()
                .Setup(LocalizationGlobals.GetLocalizedKey(rarity), gear.Order(Comparer<GearDef>.Create(CompareGear)), s_gearCell);
    }

    /// <summary>
    /// Tuples compare from left to right: type matters only within a rarity, and the id settles
    /// what is left, which keeps the order stable between openings.
    /// </summary>
    private static int CompareGear(GearDef a, GearDef b) => (a.Rarity, a.Type, a.Id).CompareTo((b.Rarity, b.Type, b.Id));

    /// <summary>The first prize decides which kinds are shown; the ranges run over all of them.</summary>
    private void GenerateRewards(IList<Prize> prizes)
    {
        // The caller has checked that there is at least one prize.
        var first = prizes[0];
        // A prize without gems counts as 0, so prizes of 10, 0 and 25 gems show a range from 0 to
        // 25. If the first prize has no gems, the line is left out. Gold works the same way.
        if (first.Gems > 0)
            AddLine()
                .Setup(
                    UI_GEMS_RANGE.Entry,
                    Cards.GemsCardSprite,
                    [prizes.Min(static prize => prize.Gems), prizes.Max(static prize => prize.Gems)]
                );
        if (first.Gold > 0)
            AddLine()
                .Setup(
                    UI_COINS_RANGE.Entry,
                    Cards.GoldCardSprite,
                    [prizes.Min(static prize => prize.Gold), prizes.Max(static prize => prize.Gold)]
                );
        foreach (var stack in first.EventCurrency)
            AddEventCurrency(stack.CurrencyType, prizes);
        if (first.GearPieces.Count > 0)
            AddGrid().Setup(UI_GEAR_COLON.Entry, prizes.SelectMany(static prize => prize.GearPieces), s_gearCell);
        // OfType drops the prizes that have no materials, since AddMaterials reads each entry
        // without a null check.
        if (first.GearMaterials is not null)
            AddMaterials(prizes.Select(static prize => prize.GearMaterials).OfType<GearUpgradeMaterial>());
        if (first.ElementalTokens.Count > 0)
            AddEssences(prizes.SelectMany(static prize => prize.ElementalTokens));
    }

    /// <summary>
    /// A currency without a definition gets no line, as its name and icon come from there.
    /// </summary>
    private void AddEventCurrency(EventCurrencyType type, IList<Prize> prizes)
    {
        if (Init.Instance.MetaGame.GetEventCurrencyDefinition(type) is not { } currency)
            return;
        // Only stacks of this type are counted, so a prize without it does not pull the minimum
        // down to 0: stacks of 5 and 12 give "5 - 12". The type comes from the first prize, so the
        // list has at least one entry and Min and Max cannot throw.
        var counts = prizes
            .SelectMany(static prize => prize.EventCurrency)
            .Where(stack => stack.CurrencyType == type)
            .Select(static stack => stack.Count)
            .ToList();
        AddLine()
            .Setup(
                UI_TIMED_CURRENCY_NUMBER,
                Globals.GetEventCurrencyIcon(currency.IconAddress),
                [currency.GetNameLocalizedKey().GetLocalizedString(), $"{counts.Min()} - {counts.Max()}"]
            );
    }

    /// <summary>
    /// Shows one card per rarity, with the first positive amount found. Zeros are filtered out
    /// before DistinctBy, or they would hide a later amount: common 3 and rare 0, followed by
    /// common 5 and rare 2, give cards for 3 common and 2 rare.
    /// </summary>
    private void AddMaterials(IEnumerable<GearUpgradeMaterial> materials)
    {
        var cards = materials
            .SelectMany(static material =>
                new (Rarity Rarity, int Amount)[]
                {
                    (Rarity.Common, material.Common),
                    (Rarity.Rare, material.Rare),
                    (Rarity.Epic, material.Epic),
                }
            )
            .Where(static shards => shards.Amount > 0)
            .DistinctBy(static shards => shards.Rarity)
            .Select(static shards =>
                CardSetup.CreateGearMaterialCard(
                    shards.Amount,
                    shards.Rarity,
                    Cards.GetShardsCardConfig(shards.Rarity),
                    CardSetup.PrefixType.Plus
                )
            );
        AddGrid().Setup(UI_SHARDS_COLON.Entry, cards.ToList(), s_materialCell);
    }

    /// <summary>
    /// Shows one card per pair of element and token type, with the amount of the first stack of
    /// that pair.
    /// </summary>
    private void AddEssences(IEnumerable<ElementalTokenStack> stacks)
    {
        var cards = stacks
            .DistinctBy(static stack => (stack.ElementalType, stack.TokenType))
            .Select(static stack => CardSetup.CreateElementalCard(stack, Cards.GenericEssenceCard, CardSetup.PrefixType.Plus));
        AddGrid().Setup(UI_ESSENCE_COLON.Entry, cards.ToList(), s_materialCell);
    }

    private LevelUpRewardText AddLine() => _rewardsSection.Widget<LevelUpRewardText>();

    private LevelUpRewardGrid AddGrid() => _rewardsSection.Widget<LevelUpRewardGrid>();
}
