namespace LevelData.Tiled;

/// <summary>Merges a tile's properties with those of the object that places it. The merged sets are added to the map's pool.</summary>
public sealed class MergedProps(Proto.Tiled.Map map)
{
    private readonly Proto.Tiled.Map _map = map;
    private readonly Dictionary<ulong, uint> _mergedProps = [];

    /// <summary>Returns the index of a set with the properties of both; the override wins where both have one.</summary>
    public uint Merge(uint baseIndex, uint overrideIndex)
    {
        if (baseIndex == 0 || overrideIndex == 0)
            return baseIndex + overrideIndex;
        if (baseIndex == overrideIndex)
            return baseIndex;
        var key = (ulong)baseIndex << 32 | overrideIndex;
        if (!_mergedProps.TryGetValue(key, out var merged))
            _mergedProps[key] = merged = Join(baseIndex, overrideIndex);
        return merged;
    }

    private uint Join(uint baseIndex, uint overrideIndex)
    {
        Proto.Tiled.Properties lower = _map.PropertyPool[(int)baseIndex],
            upper = _map.PropertyPool[(int)overrideIndex];
        if (lower.Names.All(name => upper.GetPropertyIndex(name) >= 0))
            return overrideIndex;

        var joined = new Proto.Tiled.Properties { Color = upper.Color };
        for (int low = 0, up = 0; low < lower.Names.Count || up < upper.Names.Count; )
        {
            var takesUpper = low == lower.Names.Count || up < upper.Names.Count && upper.Names[up] <= lower.Names[low];
            if (takesUpper && low < lower.Names.Count && upper.Names[up] == lower.Names[low])
                low++;
            if (takesUpper)
                Copy(upper, up++, joined);
            else
                Copy(lower, low++, joined);
        }
        _map.PropertyPool.Add(joined);
        return (uint)_map.PropertyPool.Count - 1;
    }

    private static void Copy(Proto.Tiled.Properties from, int at, Proto.Tiled.Properties to)
    {
        to.Names.Add(from.Names[at]);
        to.Types_.Add(from.Types_[at]);
        to.Values.Add(from.Values[at]);
    }
}
