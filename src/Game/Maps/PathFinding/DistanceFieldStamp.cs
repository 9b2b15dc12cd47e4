using System.Collections;
using Network;

/// <summary>A rectangle of grid cells of which some are blocked: the obstacle that a building or a gate is while it stands.</summary>
public sealed class DistanceFieldStamp
{
    public int x;
    public int y;
    public int width;
    public int height;

    /// <summary>Row by row; may be longer than the rectangle.</summary>
    public BitArray blocked;

    public DistanceFieldStamp(int x, int y, int width, int height)
        : this(x, y, width, height, new BitArray(width * height)) { }

    private DistanceFieldStamp(int x, int y, int width, int height, BitArray blocked)
    {
        this.x = x;
        this.y = y;
        this.width = width;
        this.height = height;
        this.blocked = blocked;
    }

    /// <summary>Blocks a cell, counted from the rectangle's corner.</summary>
    public void Block(int x, int y) => blocked[x + y * width] = true;

    /// <summary>Whether the stamp blocks this cell of the grid.</summary>
    public bool Covers(int cellX, int cellY)
    {
        int col = cellX - x,
            row = cellY - y;
        return (uint)col < (uint)width && (uint)row < (uint)height && blocked[col + row * width];
    }

    public void Write(TypedBinaryWriter writer)
    {
        writer.WriteUInt(x);
        writer.WriteUInt(y);
        writer.WriteUInt(width);
        writer.WriteUInt(height);
        var bytes = new byte[(width * height + 7) / 8];
        blocked.CopyTo(bytes, 0);
        writer.WriteRawBytes(bytes);
    }

    public static DistanceFieldStamp Read(TypedBinaryReader reader)
    {
        int x = (int)reader.ReadUInt(),
            y = (int)reader.ReadUInt();
        uint width = reader.ReadUInt(),
            height = reader.ReadUInt();
        var cells = (ulong)width * height;
        if (cells > int.MaxValue - 7)
            throw new NetworkStreamException($"A stamp of {width} x {height} cells is too large");
        return new DistanceFieldStamp(x, y, (int)width, (int)height, new BitArray(reader.ReadRawBytes((int)(cells + 7) / 8)));
    }

    /// <summary>Turns the stamp upside down within a grid of this height.</summary>
    public void MirrorY(int mirrorHeight)
    {
        for (var row = 0; row < height / 2; row++)
        {
            int lower = row * width,
                upper = (height - 1 - row) * width;
            for (var col = 0; col < width; col++)
                (blocked[lower + col], blocked[upper + col]) = (blocked[upper + col], blocked[lower + col]);
        }
        y = mirrorHeight - height - y;
    }
}
