using Brightoak.UI;
using Proto;
using ChestContents = Proto.Chest.Types.ChestContents;

// The layout that lists a chest's contents as ranges.
public partial class PurchaseChestModal
{
    /// <summary>The bits of the qualities 1 to 5.</summary>
    private const int AllSoulQualitiesBits = 62;
    private const int MaxQualitiesInRow = 4;

    private readonly Dictionary<Rarity, Label> _heroAmountTexts = [];
    private readonly Dictionary<Rarity, Label> _spellAmountTexts = [];
    private readonly Dictionary<Rarity, Label> _gearAmountTexts = [];
    private readonly Dictionary<(ElementalType Element, TokenType Purity), Label> _essenceAmountTexts = [];
    private Label _coinsAmountText = null!;
    private Label _gemsAmountText = null!;
    private Label _gearTitleText = null!;
    private SceneObject _essencesPanel = null!;
    private SceneObject _soulsPanel = null!;
    private UiRect _soulParent = null!;

    private void ShowAmountRows(ChestContents contents)
    {
        SetAmountText((contents.GoldMin, contents.GoldMax), _coinsAmountText, "");
        SetAmountText((contents.GemsMin, contents.GemsMax), _gemsAmountText, "");

        var prize = contents.FixedReward ?? new();
        var hasGear = false;
        foreach (var rarity in s_rarities)
        {
            var heroCards = prize.HeroCards.Where(stack => World.GetHeroDef(stack.Id)?.Rarity == rarity).Sum(stack => stack.Count);
            var spellCards = prize.SpellCards.Where(stack => World.GetSpellDef(stack.TypeId)?.Rarity == rarity).Sum(stack => stack.Count);
            var pieces = prize.GearPieces.Count(piece => World.GetGearDef(piece.Id)?.Rarity == rarity);
            SetAmountText(Plus(RewardTools.CountRandomHeroCards(contents, rarity), (heroCards, heroCards)), _heroAmountTexts[rarity], "x");
            SetAmountText(
                Plus(RewardTools.CountRandomSpellCards(contents, rarity), (spellCards, spellCards)),
                _spellAmountTexts[rarity],
                "x"
            );
            hasGear |= SetAmountText(
                Plus(RewardTools.CountRandomGearPieces(contents, rarity), (pieces, pieces)),
                _gearAmountTexts[rarity],
                "x"
            );
        }
        _gearTitleText.Object.SetActive(hasGear);

        IList<Chest.Types.ElementalTokensReward> stacks = contents.ElementalReward?.Stacks ?? [];
        foreach (var (kind, label) in _essenceAmountTexts)
        {
            var stack = stacks.LastOrDefault(stack => (stack.ElementalType, stack.TokenType) == kind);
            SetAmountText((stack?.MinTokens ?? 0, stack?.MaxTokens ?? 0), label, "x");
        }
        var hasSouls = SetupSouls(contents);
        _essencesPanel.SetActive(stacks.Count > 0);
        _soulsPanel.SetActive(hasSouls);
        if (stacks.Count > 0 && hasSouls)
            _panelRectTransform.Height(HeightWithAllSections);
    }

    /// <summary>Adds a row for each set of soul qualities, and returns whether there is any.</summary>
    private bool SetupSouls(ChestContents chestDef)
    {
        OrderedDictionary<int, (List<SoulQuality> Qualities, (int, int) Range)> rows = [];
        foreach (var souls in chestDef.SpecialQualitySouls)
            Add([.. souls.Options.Select(option => option.Quality)], (souls.CountMin, souls.CountMax));
        if (chestDef.SpecialTierSouls is { CountMax: > 0 } anyQuality)
            Add(
                [.. Enum.GetValues<SoulQuality>().Where(quality => quality != SoulQuality.Invalid)],
                (anyQuality.CountMin, anyQuality.CountMax)
            );
        foreach (var souls in chestDef.SpecialSouls.Where(souls => souls.Options.Count > 0))
            Add(
                [.. souls.Options.Select(option => Init.Instance.MetaGame.GetHeroSoulDef(option.Id)?.Quality ?? SoulQuality.Invalid)],
                (souls.CountMin, souls.CountMax)
            );

        foreach (var (bits, (qualities, range)) in rows)
        {
            if (bits != AllSoulQualitiesBits && qualities.Count is 0 or > MaxQualitiesInRow)
                Log.Shop.Error("Invalid soul quality count");
            else
                SetAmountText(range, BuildSoulRow(bits == AllSoulQualitiesBits ? [SoulQuality.Invalid] : qualities), "");
        }
        return rows.Count > 0;

        void Add(List<SoulQuality> qualities, (int, int) range)
        {
            var bits = qualities.Aggregate(0, static (bits, quality) => bits | 1 << (int)quality);
            rows[bits] = rows.TryGetValue(bits, out var row) ? (row.Qualities, Plus(row.Range, range)) : (qualities, range);
        }
    }

    /// <summary>Hides the label's row for an empty range. Returns whether the row shows.</summary>
    private static bool SetAmountText((int Min, int Max) range, Label amountText, string prefix)
    {
        amountText.Text = range.Min == range.Max ? $"{prefix}{range.Min}" : $"{prefix}{range.Min}-{range.Max}";
        amountText.Transform.Parent!.Object.SetActive(range != (0, 0));
        return range != (0, 0);
    }

    private static (int, int) Plus((int Min, int Max) a, (int Min, int Max) b) => (a.Min + b.Min, a.Max + b.Max);
}
