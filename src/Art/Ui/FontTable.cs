using System.Buffers.Binary;

namespace Brightoak.Art;

/// <summary>Writes one table of a font file; numbers are big-endian.</summary>
internal sealed class FontTable
{
    private readonly List<byte> _bytes = [];

    public int Length => _bytes.Count;

    /// <summary>The bytes, padded to a multiple of four.</summary>
    public byte[] Padded => [.. _bytes, .. new byte[-_bytes.Count & 3]];

    public FontTable Short(int value)
    {
        _bytes.Add((byte)(value >> 8));
        _bytes.Add((byte)value);
        return this;
    }

    public FontTable Long(int value) => Short(value >> 16).Short(value);

    public FontTable Bytes(ReadOnlySpan<byte> bytes)
    {
        _bytes.AddRange(bytes);
        return this;
    }

    public uint Sum()
    {
        var bytes = Padded;
        var sum = 0u;
        for (var i = 0; i < bytes.Length; i += 4)
        {
            sum += BinaryPrimitives.ReadUInt32BigEndian(bytes.AsSpan(i));
        }

        return sum;
    }
}
