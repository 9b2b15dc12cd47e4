namespace Brightoak.Engine;

/// <summary>Gives a voice the samples at its position, and keeps the two blocks around it unpacked.</summary>
public sealed class SampleReader(PackedSamples samples)
{
    private readonly short[] _unpacked = new short[2 * PackedSamples.Block * samples.Channels];
    private int _even = -1,
        _odd = -1;

    /// <summary>Returns the left and the right sample, which are the same if there is one channel.</summary>
    public (short Left, short Right) At(int frame)
    {
        var block = frame / PackedSamples.Block;
        var isOdd = block % 2;
        ref var held = ref isOdd == 0 ? ref _even : ref _odd;
        if (held != block)
        {
            var size = PackedSamples.Block * samples.Channels;
            samples.Unpack(block, _unpacked.AsSpan(isOdd * size, size));
            held = block;
        }
        var at = frame % (2 * PackedSamples.Block) * samples.Channels;
        return (_unpacked[at], _unpacked[at + samples.Channels - 1]);
    }
}
