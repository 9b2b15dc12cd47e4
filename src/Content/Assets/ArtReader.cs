using System.Buffers;
using Microsoft.Win32.SafeHandles;

namespace Brightoak.Content;

/// <summary>
/// Reads cached art. The compressed pixels of a large file stay on disk until they are shown: a battle's characters have tens of
/// megabytes of them.
/// </summary>
internal sealed class ArtReader(Stream stream) : BinaryReader(stream)
{
    private const int SmallestLeftOnDisk = 128 << 10;

    // An open file stays readable if the cache is deleted. It is closed when the last of its images has been collected.
    private readonly SafeFileHandle? _file = stream is FileStream { Length: >= SmallestLeftOnDisk } file
        ? File.OpenHandle(file.Name, share: FileShare.Read | FileShare.Delete)
        : null;

    public PackedBytes ReadPacked(int length)
    {
        if (_file is null)
        {
            var bytes = new byte[length];
            BaseStream.ReadExactly(bytes);
            return new PackedBytes(bytes);
        }

        // Read all the same: that finds a truncated file now, and the system has the bytes cached when a frame needs them.
        var packed = new PackedBytes(_file, BaseStream.Position, length);
        var skipped = ArrayPool<byte>.Shared.Rent(length);
        BaseStream.ReadExactly(skipped, 0, length);
        ArrayPool<byte>.Shared.Return(skipped);
        return packed;
    }
}
