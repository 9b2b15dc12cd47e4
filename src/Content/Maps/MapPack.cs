/*
 * Joins deflated maps into one archive: a header, a deflated protobuf index and then the maps'
 * bytes end to end. Callers run each map through Pack first; Build copies those bytes unchanged,
 * and Write puts its result on disk.
 */
using System.Buffers.Binary;
using Google.Protobuf;
using Proto.Tiled;

namespace Brightoak.Content.Maps;

/// <summary>Writes the archive in which the game looks for its maps.</summary>
public static class MapPack
{
    /// <summary>A map as the archive holds it and as a battle can carry it along.</summary>
    public static byte[] Pack(Proto.Tiled.Map map) => CompressionTools.Deflate(map.ToByteArray());

    public static void Write(string path, IEnumerable<(string Id, byte[] Packed)> maps) => File.WriteAllBytes(path, Build(maps));

    public static byte[] Build(IEnumerable<(string Id, byte[] Packed)> maps)
    {
        var index = new MapPackIndex();
        using var data = new MemoryStream();
        foreach (var (id, packed) in maps)
        {
            // Taken before the write, so the offset counts from the start of the data, not of the
            // archive: maps of 10 and 20 bytes get offsets 0 and 10.
            var (offset, size) = ((uint)data.Length, (uint)packed.Length);
            index.Maps.Add(
                new MapPackIndex.Types.Entry
                {
                    Id = id.ToLowerInvariant(),
                    Offset = offset,
                    Size = size,
                }
            );
            data.Write(packed);
        }

        var packedIndex = CompressionTools.Deflate(index.ToByteArray());
        var header = new byte[LevelData.MapPak.HeaderSize];
        "MPAK"u8.CopyTo(header);
        BinaryPrimitives.WriteUInt32BigEndian(header.AsSpan(4), (uint)Proto.Tiled.Version.Current);
        // Tells a reader where the index ends and the data, to which the offsets refer, begins.
        BinaryPrimitives.WriteUInt32BigEndian(header.AsSpan(8), (uint)packedIndex.Length);
        return [.. header, .. packedIndex, .. data.ToArray()];
    }
}
