using ConfigurationDef = FormationsRoot.ConfigurationDef;
using PatternDef = FormationsRoot.PatternDef;

/// <summary>The designed formations, each for exact numbers of front, middle and back heroes.</summary>
public sealed class Formations
{
    /// <summary>The ranks of a squad.</summary>
    public enum SlotType
    {
        Front = 0,
        Middle = 1,
        Back = 2,
    }

    public sealed class PatternSetup(string config, string pattern, Dictionary<SlotType, List<Vec2>> offsets)
    {
        public string Config => config;
        public string Pattern => pattern;

        /// <summary>The positions of each rank in cells, x to the right and y forward. The toughest hero takes the first.</summary>
        public Dictionary<SlotType, List<Vec2>> Offsets => offsets;

        public bool HasRequirement(SlotType slotType, int count) => (offsets.GetValueOrDefault(slotType)?.Count ?? 0) == count;
    }

    public static readonly IReadOnlyList<SlotType> AllSlotTypes = Enum.GetValues<SlotType>();

    /// <summary>A faulty configuration is left out and reported in <see cref="Errors"/>.</summary>
    public Formations(ConfigurationDef[] configurations, PatternDef[] patterns)
    {
        foreach (var configuration in configurations)
        {
            if (TryAdd(configuration, Array.Find(patterns, pattern => pattern.Name == configuration.Pattern)) is { } error)
                Errors += error + "\n";
        }
    }

    public List<PatternSetup> AllFormations { get; } = [];
    public string Errors { get; } = "";

    public static bool InRange(float value, float lower, float upper) => value >= lower && value <= upper;

    public PatternSetup? GetFormation(string name) => AllFormations.Find(setup => setup.Config == name);

    public PatternSetup? GetFormation(int countFront, int countMiddle, int countBack)
    {
        foreach (var setup in AllFormations)
        {
            if (
                setup.HasRequirement(SlotType.Front, countFront)
                && setup.HasRequirement(SlotType.Middle, countMiddle)
                && setup.HasRequirement(SlotType.Back, countBack)
            )
                return setup;
        }
        return null;
    }

    /// <summary>Returns what is wrong with the configuration, or null once it has been added.</summary>
    private string? TryAdd(ConfigurationDef configuration, PatternDef? pattern)
    {
        var name = configuration.Name;
        if (pattern is null)
            return $"Configuration {name}: Unable to find pattern {configuration.Pattern}";
        if (pattern.Offsets?.Length != configuration.Slots.Length)
            return $"Configuration {name}: Number of slots and offsets do not match in pattern and configuration";
        if (GetFormation(name) is not null)
            return $"Configuration {name} is defined twice";

        // A slot id is 100 times the rank plus the position within the rank, from 1.
        var places = new SortedDictionary<int, Vec2>();
        foreach (var (index, slot) in configuration.Slots.Index())
        {
            if (pattern.Offsets[index] is not [var x, var y])
                return $"Pattern {pattern.Name}: Invalid slot offset {slot}, index {index}";
            if (!InRange((int)slot, 101, 399) || (int)slot % 100 == 0)
                return $"Configuration {name}: Unknown slot id {slot}, index {index}";
            if (!places.TryAdd((int)slot, new Vec2(x, y)))
                return $"Configuration {name}: Duplicate slot id {slot}, index {index}";
        }
        var offsets = AllSlotTypes.ToDictionary(
            rank => rank,
            rank => places.Where(place => place.Key / 100 - 1 == (int)rank).Select(place => place.Value).ToList()
        );
        AllFormations.Add(new PatternSetup(name, pattern.Name, offsets));
        return null;
    }
}
