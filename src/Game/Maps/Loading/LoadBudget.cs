namespace LevelData.Tiled;

/// <summary>
/// The work and memory that one map load may use. Limits on single sizes aren't enough: a few hundred bytes can describe a huge product of
/// harmless sizes. Every stage pays before it does the work, in counted units, so server and client refuse the same maps.
/// </summary>
public sealed class LoadBudget
{
    /// <summary>Simple steps, such as a cell traced or a pair compared: about a second in all.</summary>
    private long _work = 1 << 26;

    private long _bytes = 1 << 27;

    /// <summary>Throws an <see cref="InvalidDataException"/> once either allowance is used up.</summary>
    public void Spend(string purpose, long work, long bytes = 0)
    {
        _work -= work;
        _bytes -= bytes;
        if (_work < 0 || _bytes < 0)
            throw new InvalidDataException($"The map is too complex: its {purpose} need too much {(_work < 0 ? "time" : "memory")}");
    }

    /// <summary>Pays for reading a set of properties once, which may copy or parse each of its texts.</summary>
    public void SpendOnProperties(Proto.Tiled.Map map, uint properties)
    {
        if (properties == 0)
            return;
        var set = map.PropertyPool[(int)properties];
        long size = set.Values.Count;
        for (var i = 0; i < set.Values.Count; i++)
        {
            if (set.Types_[i] == Proto.Tiled.Properties.Types.Type.String)
                size += map.PropertyValuePool[(int)set.Values[i]].Length;
        }
        SpendOnText(size);
    }

    /// <summary>Split into words or parsed as JSON, a text takes many times its own size.</summary>
    public void SpendOnText(long length) => Spend("texts", length, 16 * length);
}
