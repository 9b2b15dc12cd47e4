namespace Brightoak.Content.Sound;

/// <summary>Lifts what lies above the voices of a song, like the last turn of a knob.</summary>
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
