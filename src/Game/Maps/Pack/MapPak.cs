using System.Buffers.Binary;
using System.Security.Cryptography;
using Proto.Tiled;

namespace LevelData;

/// <summary>The archive that holds the maps of all levels: a header, a compressed index and the compressed maps.</summary>
public sealed partial class MapPak
{
    public const int HeaderSize = 12;
    private const int MaxIndexSize = 1 << 26;

    private static MapPak? _instance;

    static MapPak() => EngineHost.OnReset(Reset);

    private string _mpakPath = DefaultPath;
    private MapPackIndex? _index;

    /// <summary>Where the maps begin in the file.</summary>
    private long _mpakLevelDataOffset;
    private byte[]? _mpakDigest;
    private string? _mapPakUrl;

    private MapPak() => ReadAndValidatePak(_mpakPath);

    public static MapPak Instance => _instance ??= new MapPak();

    public bool HasPak => _index is not null && _mpakLevelDataOffset > 0 && _mpakDigest is { Length: > 0 };
    public MapPackIndex? Index => _index;

    /// <summary>Identifies the archive to the server.</summary>
    public byte[]? Digest => _mpakDigest;

    public static string DefaultPath => Path.Combine(App.DataFolder, "all.mpak");

    /// <summary>The next use looks at the file again.</summary>
    public static void Reset() => _instance = null;

    public static uint ReadUInt32(byte[] data, int offset) => BinaryPrimitives.ReadUInt32BigEndian(data.AsSpan(offset));

    /// <summary>Loads the index of an archive. An invalid one leaves the loaded one in place.</summary>
    public bool ReadAndValidatePak(string path)
    {
        try
        {
            using var file = File.OpenRead(path);
            var header = new byte[HeaderSize];
            file.ReadAtLeast(header, HeaderSize, false);
            if (!header.AsSpan(0, 4).SequenceEqual("MPAK"u8))
                throw new InvalidDataException("expected MPAK header");
            var (version, expected) = (ReadUInt32(header, 4), (uint)Proto.Tiled.Version.Current);
            if (version != expected)
                throw new InvalidDataException($"expected version {expected} pak (got {version}");

            var packedIndex = ReadBytes(file, HeaderSize, ReadUInt32(header, 8));
            var index = MapPackIndex.Parser.ParseFrom(CompressionTools.Inflate(packedIndex, MaxIndexSize));
            var levelDataOffset = file.Position;
            file.Position = 0;
            var digest = SHA1.HashData(file);
            _index = index;
            _mpakLevelDataOffset = levelDataOffset;
            _mpakDigest = digest;
            return true;
        }
        catch (Exception exception) when (exception is IOException or InvalidDataException or UnauthorizedAccessException)
        {
            var missing = exception is FileNotFoundException or DirectoryNotFoundException;
            EngineLog.Write(missing ? LogLevel.Warning : LogLevel.Error, $"{_mpakPath}: {exception.Message}");
            return false;
        }
    }

    /// <summary>The bytes of a map as they are stored, still compressed; null when there is no such map.</summary>
    public byte[]? GetMapData(string mapId)
    {
        var id = mapId.ToLowerInvariant();
        foreach (var entry in _index?.Maps ?? [])
        {
            if (entry.Id != id)
                continue;
            var start = _mpakLevelDataOffset + entry.Offset;
            Log.MapPak.LogFormat("reading {0} from {1}-{2}", entry.Id, start, start + entry.Size);
            using var file = File.OpenRead(_mpakPath);
            return ReadBytes(file, start, entry.Size);
        }
        Log.MapPak.LogFormat("unknown map id {0}", id);
        return null;
    }

    public void UnloadPack()
    {
        _index = null;
        _mpakLevelDataOffset = 0;
        _mpakDigest = null;
    }

    public void DevClearPak()
    {
        _index = null;
        _mpakLevelDataOffset = 0;
        _mpakDigest = [];
    }

    public void DevDeleteMapPak()
    {
        File.Delete(_mpakPath);
        DevClearPak();
    }

    /// <summary>Sizes read from the file are checked against its length.</summary>
    private static byte[] ReadBytes(FileStream file, long start, uint size)
    {
        if (start + size > file.Length)
            throw new InvalidDataException($"{size} bytes from {start} on are asked of a file of {file.Length}");
        var bytes = new byte[size];
        file.Position = start;
        file.ReadExactly(bytes);
        return bytes;
    }
}
