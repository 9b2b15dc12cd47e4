/*
 * Turns dictionaries of properties into numbers by which the parts of a map can refer to them. Add
 * checks a set, stores it and returns its number; WriteTo comes after the last Add and writes the
 * pools. Each set becomes three parallel lists of names, types and values, with names and strings
 * replaced by their positions in shared pools.
 */
using System.Text.Json;
using Proto.Tiled;
using PropertyType = Proto.Tiled.Properties.Types.Type;

namespace Brightoak.Content.Maps;

/// <summary>Collects the properties of a map's parts and writes them into its pools, sorted for binary search.</summary>
internal sealed class PropertySets(string map)
{
    /// <summary>JSON does not distinguish 2 from 2.0, but the game reads these only as floats.</summary>
    private static readonly HashSet<string> s_fractions =
    [
        "critresistoverride",
        "damagemultiplier",
        "difficulty",
        "generateddifficulty",
        "healthbaroffsetoverridey",
        "maxhitpointsmultiplier",
        "pathwidth",
        "rate",
        "scalemultiplier",
        "scaley",
        "scrolly",
        "spawnerdestinationx",
        "spawnerdestinationy",
        "spawnrate",
        "weight",
        "weightmodifier",
    ];

    /// <summary>The other properties that the game reads.</summary>
    private static readonly HashSet<string> s_others =
    [
        .. """
            above active appeareffect arrivalpath below blend boss camerasmoothing charactersspawnedatatime combatgroup condition
            crew effect effects emitter encounters envaudio excludeifempty generatedheight givetagstospawns group heroid icon
            includecollision iselevated layer level levelmodifier maxspawnsallowed mirrorworld mode music narrow opaque
            passtagstospawns pathai prioritytype sceneobjects segmented segmentfilter skinname sortmode spawnedcharacter
            spawnedcharacterlevel spawnerrandom spawnerstock spawns spawntags squadbehaviour summonsetup tags title
            """.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries),
    ];

    // A part without properties has the number 0.
    private readonly List<SortedDictionary<string, JsonElement>> _sets =
    [
        [],
    ];
    /// <summary>
    /// Strings in order of first use. Written values are positions in this list, so entries must
    /// keep their places.
    /// </summary>
    private readonly List<string> _values = [];

    /// <summary>
    /// Equal sets are not merged: each call with properties returns a new number. Names are
    /// compared with their case, so "Level" is refused although "level" is known.
    /// </summary>
    public uint Add(IReadOnlyDictionary<string, JsonElement> properties)
    {
        if (properties.Count == 0)
            return 0;
        // FirstOrDefault gives null when all names are known, and null doesn't match the pattern.
        if (properties.Keys.FirstOrDefault(static name => !s_fractions.Contains(name) && !s_others.Contains(name)) is { } unknown)
            throw new FormatException($"{map}: the game reads no property \"{unknown}\"");
        // A sorted copy: later changes to the caller's dictionary don't reach it.
        _sets.Add(new SortedDictionary<string, JsonElement>(properties.ToDictionary(), StringComparer.Ordinal));
        return (uint)_sets.Count - 1;
    }

    public uint Add(string name, object value) =>
        Add(new Dictionary<string, JsonElement> { [name] = JsonSerializer.SerializeToElement(value) });

    /// <summary>
    /// ToDictionary throws when a name is given twice.
    /// </summary>
    public uint Add(params (string Name, object Value)[] properties) =>
        Add(properties.ToDictionary(static p => p.Name, static p => JsonSerializer.SerializeToElement(p.Value)));

    public void WriteTo(Proto.Tiled.Map map)
    {
        // Sorted by the same ordinal comparer as the sets, so the name numbers within a set
        // ascend, and as the binary search below, which would miss names in another order.
        var names = _sets.SelectMany(static set => set.Keys).Distinct().Order(StringComparer.Ordinal).ToList();
        map.PropertyNamePool.Add(names);
        // The pool is already sorted, so its index is simply 0, 1, 2 and so on.
        map.PropertyNamePoolIndex.Add(Enumerable.Range(0, names.Count).Select(static i => (uint)i));
        foreach (var set in _sets)
        {
            var written = new Properties();
            foreach (var (name, value) in set)
            {
                // The search can't fail, since the names were gathered from these same sets; a
                // negative result would turn into a huge number here.
                written.Names.Add((uint)names.BinarySearch(name, StringComparer.Ordinal));
                var (type, stored) = Write(name, value);
                written.Types_.Add(type);
                written.Values.Add(stored);
            }
            map.PropertyPool.Add(written);
        }
        // Only now complete, because Write adds strings while the sets are written.
        map.PropertyValuePool.Add(_values);
    }

    /// <summary>
    /// Everything must fit one integer. A float is stored as its bits, so "weight" 1.5 becomes
    /// 1069547520; "level" 2 stays 2, while 2.5 or a number beyond 32 bits throws. Strings give
    /// their position in the value pool.
    /// </summary>
    private (PropertyType, long) Write(string name, JsonElement value) =>
        value.ValueKind switch
        {
            JsonValueKind.True => (PropertyType.Bool, 1),
            JsonValueKind.False => (PropertyType.Bool, 0),
            JsonValueKind.Number when s_fractions.Contains(name) => (PropertyType.Float, BitConverter.SingleToInt32Bits(value.GetSingle())),
            JsonValueKind.Number when value.TryGetInt32(out var number) => (PropertyType.Int, number),
            JsonValueKind.Number => throw new FormatException($"{map}: \"{name}\" must be a whole number, not {value}"),
            JsonValueKind.String => (PropertyType.String, IndexOf(value.GetString()!)),
            // Lists of conditions and effects stay JSON.
            _ => (PropertyType.String, IndexOf(JsonSerializer.Serialize(value))),
        };

    /// <summary>
    /// Equal strings share one entry.
    /// </summary>
    private int IndexOf(string text)
    {
        var at = _values.IndexOf(text);
        if (at >= 0)
            return at;
        _values.Add(text);
        return _values.Count - 1;
    }
}
