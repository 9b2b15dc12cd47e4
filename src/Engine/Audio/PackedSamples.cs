using System.Buffers.Binary;

namespace Brightoak.Engine;

/// <summary>
/// Samples in about half of their memory. Each block holds the first two samples of a channel, and for all others a byte that says how far
/// they lie from where the two before them lead. The error stays some 60 dB or more below the sound.
/// </summary>
public sealed class PackedSamples
{
    /// <summary>The frames of a block.</summary>
    public const int Block = 64;

    private const int Head = 3 * sizeof(short),
        Stride = Head + Block - 2;

    /// <param name="bytes">What <see cref="Bytes"/> of another instance returned.</param>
    public PackedSamples(int frames, int channels, byte[] bytes)
    {
        if (frames < 0 || bytes.Length != Size(frames, channels))
            throw new InvalidDataException("The samples of a sound are incomplete");
        (Frames, Channels, Bytes) = (frames, channels, bytes);
    }

    public int Frames { get; }
    public int Channels { get; }
    public byte[] Bytes { get; }

    public static int Size(int frames, int channels) => (frames + Block - 1) / Block * Stride * channels;

    public static PackedSamples Pack(ReadOnlySpan<short> samples, int channels)
    {
        var frames = samples.Length / channels;
        var bytes = new byte[Size(frames, channels)];
        Span<int> own = stackalloc int[Block];
        for (var start = 0; start < frames; start += Block)
        {
            for (var channel = 0; channel < channels; channel++)
            {
                own.Clear();
                var count = Math.Min(Block, frames - start);
                for (var i = 0; i < count; i++)
                    own[i] = samples[(start + i) * channels + channel];
                Pack(own, bytes.AsSpan((start / Block * channels + channel) * Stride, Stride), count);
            }
        }
        return new PackedSamples(frames, channels, bytes);
    }

    /// <summary>Writes a block's frames, interleaved. The last one is filled up with what follows from its end.</summary>
    public void Unpack(int block, Span<short> into)
    {
        for (var channel = 0; channel < Channels; channel++)
        {
            var from = Bytes.AsSpan((block * Channels + channel) * Stride, Stride);
            int before = BinaryPrimitives.ReadInt16LittleEndian(from),
                last = BinaryPrimitives.ReadInt16LittleEndian(from[2..]),
                step = BinaryPrimitives.ReadUInt16LittleEndian(from[4..]);
            into[channel] = (short)before;
            into[channel + Channels] = (short)last;
            for (var i = 2; i < Block; i++)
            {
                (before, last) = (last, Next(before, last, (sbyte)from[Head + i - 2] * step));
                into[i * Channels + channel] = (short)last;
            }
        }
    }

    private static void Pack(ReadOnlySpan<int> samples, Span<byte> into, int count)
    {
        var largest = 0;
        for (var i = 2; i < count; i++)
            largest = Math.Max(largest, Math.Abs(samples[i] - 2 * samples[i - 1] + samples[i - 2]));
        // The error of the two samples before adds up to one and a half steps.
        var step = Math.Max(1, (largest + 124) / 125);
        BinaryPrimitives.WriteInt16LittleEndian(into, (short)samples[0]);
        BinaryPrimitives.WriteInt16LittleEndian(into[2..], (short)samples[1]);
        BinaryPrimitives.WriteUInt16LittleEndian(into[4..], (ushort)step);
        var (before, last) = (samples[0], samples[1]);
        for (var i = 2; i < count; i++)
        {
            var off = samples[i] - 2 * last + before;
            var steps = Math.Clamp((off + Math.Sign(off) * step / 2) / step, -127, 127);
            into[Head + i - 2] = (byte)steps;
            (before, last) = (last, Next(before, last, steps * step));
        }
    }

    private static int Next(int before, int last, int off) => Math.Clamp(2 * last - before + off, short.MinValue, short.MaxValue);
}
