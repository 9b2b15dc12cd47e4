using Proto;
using static LocalizationGlobals;

/// <summary>The tips of the loading screen.</summary>
public sealed class Hints(params Hints.Hint[] hints)
{
    public sealed class Hint
    {
        /// <summary>A sprite address, used if the hint is about neither a hero nor a spell.</summary>
        public string? Icon { get; init; }
        public CharacterTypeId CharacterId { get; init; }
        public SpellTypeId SpellId { get; init; }
        public LocalizedKey? LocalizedTitle { get; init; }
        public LocalizedKey? LocalizedBody { get; init; }

        /// <summary>The hint is shown only to players above this level.</summary>
        public int MinPlayerLevel { get; init; }

        public string Key => LocalizedBody?.Entry ?? "";

        public bool CanShow() => (Init.Instance?.Player?.Inventory?.Player.Level ?? 0) > MinPlayerLevel;
    }

    private readonly List<Hint> _hints = [.. hints];

    public int Count => _hints.Count;

    public Hint HintAt(int index) => _hints[index];

    /// <summary>Picks the eligible hint that was shown least recently; ties are broken at random. Null if none is eligible.</summary>
    public Hint? PickHint()
    {
        MathTools.Shuffle(_hints);
        var lastShownAt = SaveGame.Load().HintLastShownAt;
        var hint = _hints.Where(static hint => hint.CanShow()).MinBy(hint => lastShownAt.GetValueOrDefault(hint.Key));
        if (hint is not null)
            lastShownAt[hint.Key] = Init.Instance.GetUnixTime();
        return hint;
    }
}
