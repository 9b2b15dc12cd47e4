namespace Brightoak.Content.Sound;

/// <summary>Band-passed noise. The upper slope is steep, since hiss is what makes noise unpleasant.</summary>
internal struct Air(float sharpness)
{
    private Resonator _band,
        _edge;

    public void Tune(float hz)
    {
        _band.Tune(hz, sharpness);
        _edge.Tune(hz * 1.6f, 0.75f);
    }

    public float Next(float noise) => _edge.Low(_band.Band(noise));
}
