/*
 * Finds a property by two binary searches: the map's sorted name index turns the name into a pool
 * index, and that index is then sought among the names of one set. The typed getters all go
 * through TryGetRawProperty, which yields a long that each decodes in its own way: as a flag, an
 * integer, the bits of a float or an index into the pool of texts. Colors take a shorter path,
 * because a set or an object holds its color in a field of its own.
 */
using Google.Protobuf.Collections;
using Type = Proto.Tiled.Properties.Types.Type;

namespace LevelData.Tiled;

/// <summary>
/// Reads the properties that the parts of a map carry. Each part holds the number of its set in the map's pool, 0 for none.
/// A property that is stored as another type counts as absent.
/// </summary>
public static class Extensions
{
    /// <summary>
    /// PropertyNamePoolIndex holds positions in PropertyNamePool, arranged by the ordinal order of
    /// the names they point to. The result is the position in the pool, which is what the sets
    /// store, and not the place in the sorted list.
    /// </summary>
    public static int GetPropertyNameIndex(this Proto.Tiled.Map map, string name)
    {
        var sorted = map.PropertyNamePoolIndex;
        int low = 0,
            high = sorted.Count;
        // The candidates are those from low up to but not including high. With five names the
        // middle is 2: a greater name leaves 3 and 4, a smaller one leaves 0 and 1.
        while (low < high)
        {
            var middle = (low + high) / 2;
            var index = (int)sorted[middle];
            var order = string.CompareOrdinal(name, map.PropertyNamePool[index]);
            if (order == 0)
                return index;
            if (order > 0)
                low = middle + 1;
            else
                high = middle;
        }
        return -1;
    }

    public static bool TryGetPropertyNameIndex(this Proto.Tiled.Map map, string name, out int nameIndex) =>
        (nameIndex = map.GetPropertyNameIndex(name)) >= 0;

    /// <summary>The index of a name in a set, or -1.</summary>
    public static int GetPropertyIndex(this Proto.Tiled.Properties haystack, uint needle)
    {
        // The search needs the name indices of a set in ascending order. The place it finds also
        // serves for the parallel lists Types_ and Values.
        var names = haystack.Names;
        int low = 0,
            high = names.Count;
        while (low < high)
        {
            var middle = (low + high) / 2;
            if (names[middle] == needle)
                return middle;
            if (names[middle] < needle)
                low = middle + 1;
            else
                high = middle;
        }
        return -1;
    }

    public static bool TryGetRawProperty(this Proto.Tiled.Map map, uint propertiesIndex, string name, Type type, out long value)
    {
        value = 0;
        // Set 0 must be ruled out before the pool is read, since it stands for no properties. A
        // name that the map lacks gives -1, which must not reach the cast to uint below.
        if (propertiesIndex == 0 || !map.TryGetPropertyNameIndex(name, out var nameIndex))
            return false;
        var set = map.PropertyPool[(int)propertiesIndex];
        var at = set.GetPropertyIndex((uint)nameIndex);
        if (at < 0 || set.Types_[at] != type)
            return false;
        value = set.Values[at];
        return true;
    }

    /// <summary>Takes the value from the first set that has it.</summary>
    public static bool TryGetRawProperty(
        this Proto.Tiled.Map map,
        string name,
        Type type,
        out long value,
        params ReadOnlySpan<uint> propertiesIndices
    )
    {
        // The order of the arguments is their priority. A set that has the name under another type
        // is passed over, and the search goes on with the next.
        foreach (var propertiesIndex in propertiesIndices)
        {
            if (map.TryGetRawProperty(propertiesIndex, name, type, out value))
                return true;
        }
        value = 0;
        return false;
    }

    public static bool GetBool(this Proto.Tiled.Map map, uint propertiesIndex, string name, bool def) =>
        map.TryGetRawProperty(propertiesIndex, name, Type.Bool, out var value) ? value != 0 : def;

    public static bool TryGetBool(this Proto.Tiled.Map map, uint propertiesIndex, string name, out bool v)
    {
        var found = map.TryGetRawProperty(propertiesIndex, name, Type.Bool, out var value);
        // An absent property leaves value at 0, so v is then false.
        v = value != 0;
        return found;
    }

    public static Bool3 GetBool3(this Proto.Tiled.Map map, uint propertiesIndex, string name, Bool3 def) =>
        map.TryGetBool(propertiesIndex, name, out var value) ? new Bool3(value) : def;

    public static int GetInt(this Proto.Tiled.Map map, uint propertiesIndex, string name, int def) =>
        map.TryGetRawProperty(propertiesIndex, name, Type.Int, out var value) ? (int)value : def;

    /// <summary>Takes the number from the first set that has it.</summary>
    public static int GetInt(this Proto.Tiled.Map map, string name, int def, params ReadOnlySpan<uint> propertiesIndices) =>
        map.TryGetRawProperty(name, Type.Int, out var value, propertiesIndices) ? (int)value : def;

    public static float GetFloat(this Proto.Tiled.Map map, uint propertiesIndex, string name, float def) =>
        map.TryGetFloat(propertiesIndex, name, out var value) ? value : def;

    /// <summary>
    /// The float is stored as its 32 bits, not as a rounded number: a stored 1065353216 reads as
    /// 1.0. An absent property gives 0.
    /// </summary>
    public static bool TryGetFloat(this Proto.Tiled.Map map, uint propertiesIndex, string name, out float v)
    {
        var found = map.TryGetRawProperty(propertiesIndex, name, Type.Float, out var value);
        v = BitConverter.Int32BitsToSingle((int)value);
        return found;
    }

    /// <summary>Only a stored text is changed to lower case, never the default.</summary>
    public static string GetString(this Proto.Tiled.Map map, uint propertiesIndex, string name, string def, bool returnLowerCase = false)
    {
        if (!map.TryGetRawProperty(propertiesIndex, name, Type.String, out var value))
            return def;
        // For a text the raw value is an index into the pool of texts.
        var text = map.PropertyValuePool[(int)value];
        return returnLowerCase ? text.ToLowerInvariant() : text;
    }

    public static bool TryGetColor(this Proto.Tiled.Object obj, out Color32 color) => TryGetColor(obj.PropertyColor, out color);

    /// <summary>
    /// Set 0 is answered here with the color 0, which counts as none, so the pool is not read for
    /// it.
    /// </summary>
    public static bool TryGetColor(this Proto.Tiled.Map map, uint propertiesIndex, out Color32 color) =>
        TryGetColor(propertiesIndex == 0 ? 0 : map.PropertyPool[(int)propertiesIndex].Color, out color);

    /// <summary>
    /// Without a color the result is the default Color32, which the caller cannot tell from a
    /// stored color of that value; TryGetColor can.
    /// </summary>
    public static Color32 GetColor(this Proto.Tiled.Map map, uint propertiesIndex)
    {
        map.TryGetColor(propertiesIndex, out var color);
        return color;
    }

    /// <summary>
    /// Takes the first match in list order; the comparison is case-sensitive.
    /// </summary>
    public static Proto.Tiled.Object? FindObjectOfType(this RepeatedField<Proto.Tiled.Object> objects, string type)
    {
        foreach (var candidate in objects)
        {
            if (candidate.Type == type)
                return candidate;
        }
        return null;
    }

    /// <summary>
    /// A stored 0 means that no color was set, so it is never converted.
    /// </summary>
    private static bool TryGetColor(uint stored, out Color32 color)
    {
        color = stored == 0 ? default : ColorTools.FromHex(stored);
        return stored != 0;
    }
}
