namespace Brightoak.Engine;

/// <summary>A sound's samples: 16 bits, interleaved.</summary>
public sealed class SoundData : Asset
{
    public SoundData(int rate, int channels, short[] samples)
    {
        if (rate <= 0 || channels is not (1 or 2))
            throw new ArgumentException($"a sound cannot have {channels} channels at {rate} samples a second");
        Rate = rate;
        Channels = channels;
        Samples = samples;
    }

    /// <summary>The sample rate in Hz.</summary>
    public int Rate { get; }
    public int Channels { get; }
    public short[] Samples { get; }
    public float Seconds => Samples.Length / (float)(Rate * Channels);

    protected override void OnDestroyed() => EngineHost.Sound.Forget(this);
}
