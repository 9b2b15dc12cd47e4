using Network;

/// <summary>The effects that a level may need, and how many copies of each.</summary>
public sealed class LevelResourceSet
{
    public readonly OrderedDictionary<string, int> vfxPaths = [];

    public static void Serialize(TypedBinaryWriter writer, LevelResourceSet set)
    {
        writer.WriteInt(set.vfxPaths.Count);
        foreach (var (path, count) in set.vfxPaths)
        {
            writer.WriteString(path);
            writer.WriteInt(count);
        }
    }

    public static LevelResourceSet Deserialize(TypedBinaryReader reader)
    {
        var set = new LevelResourceSet();
        for (var left = reader.ReadCount(); left > 0; left--)
        {
            var path = reader.ReadString();
            if (!set.vfxPaths.TryAdd(path, reader.ReadInt()))
                throw new NetworkStreamException($"The level resource '{path}' is listed twice");
        }
        return set;
    }

    public void AddVfxPath(string path, int count) => vfxPaths[path] = vfxPaths.GetValueOrDefault(path) + count;
}
