/*
 * Holds compressed data and unpacks it on request, always from the beginning and without keeping
 * the result, so one value can be inflated repeatedly.
 */
using System.Buffers;
using System.IO.Compression;
using Microsoft.Win32.SafeHandles;

namespace Brightoak.Content;

/// <summary>Compressed bytes, in memory or in a part of a file.</summary>
internal readonly struct PackedBytes
{
    /// <summary>
    /// Each constructor sets either the array or the file, and Inflate tells the two cases apart by
    /// which is null.
    /// </summary>
    private readonly byte[]? _bytes;
    private readonly SafeFileHandle? _file;
    private readonly long _offset;
    private readonly int _length;

    public PackedBytes(byte[] bytes)
    {
        _bytes = bytes;
        _length = bytes.Length;
    }

    /// <summary>
    /// The handle isn't closed here, so it must stay open as long as this value is in use.
    /// </summary>
    public PackedBytes(SafeFileHandle file, long offset, int length)
    {
        _file = file;
        _offset = offset;
        _length = length;
    }

    public void Inflate(Span<byte> target) => Inflate(target, target.Length, target.Length, 1);

    /// <summary>Writes rows that begin <paramref name="stride"/> bytes apart.</summary>
    public void Inflate(Span<byte> target, int rowLength, int stride, int rows)
    {
        var bytes = _bytes ?? ArrayPool<byte>.Shared.Rent(_length);
        // The rented array may be longer than asked for, hence the explicit lengths. Reading at an
        // offset doesn't depend on a file position shared with other readers.
        var length = _file is null ? _length : RandomAccess.Read(_file, bytes.AsSpan(0, _length), _offset);
        using (var unpacker = new DeflateStream(new MemoryStream(bytes, 0, length), CompressionMode.Decompress))
        {
            for (var row = 0; row < rows; row++)
                unpacker.ReadExactly(target.Slice(row * stride, rowLength));
        }
        if (_bytes is null)
            ArrayPool<byte>.Shared.Return(bytes);
    }
}
