namespace Brightoak.Content.Sound;

/// <summary>A filter whose frequency may change while it runs.</summary>
internal struct Resonator
{
    private float _first,
        _second,
        _damping,
        _a1,
        _a2,
        _a3,
        _low,
        _band;

    /// <summary>A higher sharpness rings more.</summary>
    public void Tune(float hz, float sharpness)
    {
        var g = MathF.Tan(MathF.PI * Math.Clamp(hz, 15, Foley.Rate * 0.45f) / Foley.Rate);
        _damping = 1 / MathF.Max(0.4f, sharpness);
        _a1 = 1 / (1 + g * (g + _damping));
        _a2 = g * _a1;
        _a3 = g * _a2;
    }

    /// <summary>The band-pass output, with unity gain at its peak.</summary>
    public float Band(float input)
    {
        Step(input);
        return _band * _damping;
    }

    /// <summary>The low-pass output.</summary>
    public float Low(float input)
    {
        Step(input);
        return _low;
    }

    /// <summary>The high-pass output.</summary>
    public float High(float input)
    {
        Step(input);
        return input - _damping * _band - _low;
    }

    private void Step(float input)
    {
        var rest = input - _second;
        _band = _a1 * _first + _a2 * rest;
        _low = _second + _a2 * _first + _a3 * rest;
        _first = 2 * _band - _first;
        _second = 2 * _low - _second;
    }
}
