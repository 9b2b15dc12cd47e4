using System.IO.Compression;
using System.Numerics;
using Brightoak.Art;

namespace Brightoak.Content;

/// <summary>Keeps drawings on disk: a character takes a good part of a second.</summary>
public sealed class ArtStore(string root, string version)
{
    private readonly DiskStore _files = new(root, version);

    /// <summary>Read sprites stay packed, at a third of their size, until they are shown.</summary>
    public ArtSet Figure(string codeName, Quality quality, int threads = 0) =>
        GetOrCreate($"figure-{codeName}-{quality}", () => Characters.Draw(codeName, quality, threads), Write, ReadFigure);

    public Picture Picture(string name, Func<Picture> draw) =>
        GetOrCreate(
            $"picture-{name}",
            draw,
            Write,
            static from =>
            {
                var packed = ReadPicture(from);
                return new Picture(packed.Width, packed.Height, packed.Pixels) { Pivot = packed.Pivot, Border = packed.Border };
            }
        );

    private T GetOrCreate<T>(string name, Func<T> draw, Action<BinaryWriter, T> write, Func<BinaryReader, T> read) =>
        _files.GetOrCreate(name, draw, (stream, drawn) => write(new BinaryWriter(stream), drawn), stream => read(new BinaryReader(stream)));

    private static void Write(BinaryWriter to, Picture picture)
    {
        to.Write(picture.Width);
        to.Write(picture.Height);
        to.Write(picture.Pivot.X);
        to.Write(picture.Pivot.Y);
        to.Write(picture.Border.Left);
        to.Write(picture.Border.Top);
        to.Write(picture.Border.Right);
        to.Write(picture.Border.Bottom);
        var packed = new MemoryStream();
        using (var packer = new DeflateStream(packed, CompressionLevel.Fastest, true))
            packer.Write(picture.Pixels);
        to.Write((int)packed.Length);
        to.Write(packed.GetBuffer(), 0, (int)packed.Length);
    }

    private static Picture ReadPicture(BinaryReader from)
    {
        int width = from.ReadInt32(),
            height = from.ReadInt32();
        if (width is <= 0 or > 8192 || height is <= 0 or > 8192)
            throw new InvalidDataException("a picture of no possible size");
        var pivot = new Vector2(from.ReadSingle(), from.ReadSingle());
        var border = new PictureBorder(from.ReadInt32(), from.ReadInt32(), from.ReadInt32(), from.ReadInt32());
        var length = from.ReadInt32();
        if (length < 0 || length > width * height * 5)
            throw new InvalidDataException("a picture of no possible length");
        var packed = new byte[length];
        from.BaseStream.ReadExactly(packed);
        return new Picture(width, height, Unpack) { Pivot = pivot, Border = border };

        byte[] Unpack()
        {
            var pixels = new byte[width * height * 4];
            using var unpacker = new DeflateStream(new MemoryStream(packed), CompressionMode.Decompress);
            unpacker.ReadExactly(pixels);
            return pixels;
        }
    }

    /// <summary>Poses and directions share sprites: each is written once and then named by its number.</summary>
    private static void Write(BinaryWriter to, ArtSet set)
    {
        var pictures = new Dictionary<Picture, int>(ReferenceEqualityComparer.Instance);
        foreach (var frame in set.Poses.SelectMany(static p => p.Directions).SelectMany(static d => d.Frames))
            pictures.TryAdd(frame.Picture, pictures.Count);
        to.Write(pictures.Count);
        foreach (var picture in pictures.Keys)
            Write(to, picture);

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
                    to.Write(pictures[frame.Picture]);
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

    private static ArtSet ReadFigure(BinaryReader from)
    {
        var pictures = Many(from, ReadPicture);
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
                            Many(direction, frame => new ArtFrame(pictures[frame.ReadInt32()], ReadPoints(frame)))
                        )
                    )
                )
            )
        );
    }

    private static ArtPoint[] ReadPoints(BinaryReader from)
    {
        var points = new ArtPoint[ArtSet.PointNames.Count];
        for (var i = 0; i < points.Length; i++)
            points[i] = new ArtPoint(new Vector2(from.ReadSingle(), from.ReadSingle()), from.ReadBoolean());
        return points;
    }

    private static T[] Many<T>(BinaryReader from, Func<BinaryReader, T> read)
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
