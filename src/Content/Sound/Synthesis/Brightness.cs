namespace Brightoak.Content.Sound;

/// <summary>A high-shelf filter for the final mix of a song.</summary>
internal struct Brightness
{
    private Resonator _presence,
        _sparkle;

    public Brightness()
    {
        _presence.Tune(2400, 0.6f);
        _sparkle.Tune(6500, 0.6f);
    }

    public float Next(float sample) => sample + _presence.High(sample) * 0.7f + _sparkle.High(sample) * 0.8f;
}
