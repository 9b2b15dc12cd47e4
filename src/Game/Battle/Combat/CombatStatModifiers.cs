/*
 * Stores numeric modifiers per type and combines the contributions to each into one value. A type
 * must be registered once, as a multiplier or an increment, before AddSource or GetValue may name
 * it, and that choice fixes how its contributions combine. Each entry recalculates its value when
 * a contribution is accepted, so reading it is only a lookup.
 */
using System.Globalization;
using System.Text;

/// <summary>Numeric modifiers by type, each the product or the sum of the contributions of its sources.</summary>
public sealed class CombatStatModifiers<ModifierType, SourceType>
    where ModifierType : notnull
{
    public readonly record struct FloatStatMod(float Value, SourceType Source);

    public abstract class StatModEntry(float identityValue)
    {
        private readonly List<FloatStatMod> _mods = new(8);
        /// <summary>
        /// The result while there are no contributions: 1 for a product, 0 for a sum.
        /// </summary>
        private readonly float _identityValue = identityValue;
        private float _combinedValue = identityValue;

        public int CountMods => _mods.Count;

        /// <summary>Ignores a contribution that would change nothing or is not positive.</summary>
        public void Add(FloatStatMod mod)
        {
            // The pattern also rejects NaN, which a plain "<= 0" test would let through. A
            // multiplier of 1 is dropped, while an increment of 1 is kept.
            if (mod.Value is not > 0 || mod.Value == _identityValue)
                return;
            _mods.Add(mod);
            _combinedValue = CalcCombinedValue();
        }

        public float GetCombinedValue() => _combinedValue;

        public IEnumerable<FloatStatMod> IterateMods() => _mods;

        protected abstract float CalcCombinedValue();
    }

    /// <summary>
    /// Contributions of 1.2 and 1.5 combine to 1.8.
    /// </summary>
    public sealed class StatModEntryMul() : StatModEntry(1)
    {
        protected override float CalcCombinedValue() => IterateMods().Aggregate(1f, (product, mod) => product * mod.Value);
    }

    /// <summary>
    /// Contributions of 1.2 and 1.5 combine to 2.7.
    /// </summary>
    public sealed class StatModEntryAdd() : StatModEntry(0)
    {
        protected override float CalcCombinedValue() => IterateMods().Aggregate(0f, (sum, mod) => sum + mod.Value);
    }

    private readonly Dictionary<ModifierType, StatModEntry> _mods = new(10);

    public void RegisterMultiplier(ModifierType type) => Register(type, new StatModEntryMul());

    public void RegisterIncrement(ModifierType type) => Register(type, new StatModEntryAdd());

    public void AddSource(ModifierType type, float value, SourceType source) => EntryOf(type).Add(new FloatStatMod(value, source));

    public float GetValue(ModifierType type) => EntryOf(type).GetCombinedValue();

    /// <summary>Lists the modifiers that have contributions, with their sources.</summary>
    public string BuildDebugString()
    {
        var text = new StringBuilder();
        foreach (var (type, entry) in _mods)
        {
            if (entry.CountMods == 0)
                continue;
            if (text.Length > 0)
                text.Append('\n');
            text.Append(CultureInfo.InvariantCulture, $"{type}: x{entry.GetCombinedValue()}");
            foreach (var mod in entry.IterateMods())
                text.Append(CultureInfo.InvariantCulture, $"\n    {mod.Source} = x{mod.Value}");
        }
        return text.ToString();
    }

    private void Register(ModifierType type, StatModEntry entry)
    {
        // A second registration throws and leaves the first entry with its contributions in place.
        if (!_mods.TryAdd(type, entry))
            throw new ArgumentException("ModifierType already registered");
    }

    /// <summary>
    /// An unregistered type throws instead of yielding a neutral value, so a forgotten registration
    /// shows at its first use.
    /// </summary>
    private StatModEntry EntryOf(ModifierType type) =>
        _mods.GetValueOrDefault(type) ?? throw new ArgumentException($"ModifierType {type} not registered");
}
