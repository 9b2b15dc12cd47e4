using Morrowen.Utils.Runtime;
using Morrowen.Utils.Runtime.Extensions;
using Network;

/// <summary>Statistics that a mode gathers on the server and sends once, with the game-over command. Absent values read as 0.</summary>
public sealed class ReplicatedStatCollection<T>
    where T : struct, Enum
{
    private readonly OrderedDictionary<T, int> _statsInts = [];

    /// <summary>Keys that this build doesn't know become the enumeration's zero member.</summary>
    public static ReplicatedStatCollection<T> Deserialize(TypedBinaryReader r)
    {
        var stats = new ReplicatedStatCollection<T>();
        for (var left = r.ReadCount(); left > 0; left--)
            stats.SetInt(EnumTools.FromInt(r.ReadInt(), default(T)), r.ReadInt());
        return stats;
    }

    public void AddInt(T id, int add) => SetInt(id, GetInt(id) + add);

    public void SetInt(T id, int val) => _statsInts[id] = val;

    public int GetInt(T id) => _statsInts.TryGetValue(id, out var value) ? value : 0;

    public bool TryGetInt(T id, out int value) => _statsInts.TryGetValue(id, out value);

    public void Serialize(TypedBinaryWriter w)
    {
        w.WriteInt(_statsInts.Count);
        foreach (var (id, value) in _statsInts)
            w.WriteInt(id.ToInt()).WriteInt(value);
    }
}
