using System.Numerics;
using Brightoak.Art;

namespace Brightoak.Content;

/// <summary>Caches generated art on disk: a character takes most of a second to draw.</summary>
public sealed class ArtStore(string root, string version)
{
    private readonly DiskStore _files = new(root, version);

    /// <summary>Cached frames stay compressed and on disk until they are shown.</summary>
    public ArtSet Character(string codeName, Quality quality, int threads = 0) =>
        GetOrCreate($"character-{codeName}-{quality}", () => Characters.Draw(codeName, quality, threads), Write, ReadCharacter);

    public Bitmap Bitmap(string name, Func<Bitmap> draw)
    {
        var packed = PackedBitmap(name, draw);
        return new Bitmap(packed.Width, packed.Height, PreparedPixels.From(packed.Pixels, () => packed.Pixels))
        {
            Pivot = packed.Pivot,
            Border = packed.Border,
        };
    }

    /// <summary>Unpacks its pixels each time they are asked for: cheap for a sprite that a screen holds but may never show.</summary>
    public Bitmap PackedBitmap(string name, Func<Bitmap> draw) => GetOrCreate($"bitmap-{name}", draw, Write, ReadBitmap);

    /// <summary>Draws a sprite into the cache unless it is there.</summary>
    public void Prepare(string name, Func<Bitmap> draw)
    {
        if (!_files.Has($"bitmap-{name}"))
            PackedBitmap(name, draw);
    }

    /// <summary>What is newly drawn is handed out as it would be read, so that it takes no more memory than on a later run.</summary>
    private T GetOrCreate<T>(string name, Func<T> draw, Action<BinaryWriter, T> write, Func<ArtReader, T> read)
    {
        if (_files.TryRead(name, Read, out var cached))
            return cached;
        var packed = new MemoryStream();
        write(new BinaryWriter(packed), draw());
        _files.Write(name, packed.WriteTo);
        packed.Position = 0;
        return _files.TryRead(name, Read, out var stored) ? stored : Read(packed);

        T Read(Stream stream) => read(new ArtReader(stream));
    }

    private static void Write(BinaryWriter to, Bitmap bitmap)
    {
        to.Write(bitmap.Width);
        to.Write(bitmap.Height);
        to.Write(bitmap.Pivot.X);
        to.Write(bitmap.Pivot.Y);
        to.Write(bitmap.Border.Left);
        to.Write(bitmap.Border.Top);
        to.Write(bitmap.Border.Right);
        to.Write(bitmap.Border.Bottom);
        PackedPixels.Write(to, bitmap);
    }

    private static Bitmap ReadBitmap(ArtReader from)
    {
        int width = from.ReadInt32(),
            height = from.ReadInt32();
        if (width is <= 0 or > 8192 || height is <= 0 or > 8192)
            throw new InvalidDataException("an image of no possible size");
        var pivot = new Vector2(from.ReadSingle(), from.ReadSingle());
        var border = new SliceBorder(from.ReadInt32(), from.ReadInt32(), from.ReadInt32(), from.ReadInt32());
        return new PackedBitmap(width, height, new PackedPixels(from, width, height)) { Pivot = pivot, Border = border };
    }

    /// <summary>Poses and directions share sprites: each is written once and then referred to by its index.</summary>
    private static void Write(BinaryWriter to, ArtSet set)
    {
        var bitmaps = new Dictionary<Bitmap, int>(ReferenceEqualityComparer.Instance);
        foreach (var frame in set.Poses.SelectMany(static p => p.Directions).SelectMany(static d => d.Frames))
            bitmaps.TryAdd(frame.Bitmap, bitmaps.Count);
        to.Write(bitmaps.Count);
        foreach (var bitmap in bitmaps.Keys)
            Write(to, bitmap);

        to.Write(set.Name);
        to.Write((int)set.Quality);
        to.Write(set.PixelsPerUnit);
        to.Write(set.Poses.Count);
        foreach (var pose in set.Poses)
        {
            to.Write(pose.Id);
            to.Write(pose.Directions.Count);
            foreach (var direction in pose.Directions)
            {
                to.Write(direction.Mirrored);
                to.Write(direction.Frames.Count);
                foreach (var frame in direction.Frames)
                {
                    to.Write(bitmaps[frame.Bitmap]);
                    foreach (var point in frame.Points)
                    {
                        to.Write(point.Offset.X);
                        to.Write(point.Offset.Y);
                        to.Write(point.IsBelow);
                    }
                }
            }
        }
    }

    private static ArtSet ReadCharacter(ArtReader from)
    {
        var bitmaps = Many(from, ReadBitmap);
        return new ArtSet(
            from.ReadString(),
            (Quality)from.ReadInt32(),
            from.ReadSingle(),
            Many(
                from,
                pose => new ArtPose(
                    pose.ReadString(),
                    Many(
                        pose,
                        direction => new ArtDirection(
                            direction.ReadBoolean(),
                            Many(direction, frame => new ArtFrame(bitmaps[frame.ReadInt32()], ReadPoints(frame)))
                        )
                    )
                )
            )
        );
    }

    private static ArtPoint[] ReadPoints(ArtReader from)
    {
        var points = new ArtPoint[ArtSet.PointNames.Count];
        for (var i = 0; i < points.Length; i++)
            points[i] = new ArtPoint(new Vector2(from.ReadSingle(), from.ReadSingle()), from.ReadBoolean());
        return points;
    }

    private static T[] Many<T>(ArtReader from, Func<ArtReader, T> read)
    {
        var count = from.ReadInt32();
        if (count is < 0 or > 100_000)
            throw new InvalidDataException("a list of no possible length");
        var items = new T[count];
        for (var i = 0; i < count; i++)
            items[i] = read(from);
        return items;
    }
}
