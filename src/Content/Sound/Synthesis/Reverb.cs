namespace Brightoak.Content.Sound;

/// <summary>A feedback delay network of eight lines, with high-frequency damping.</summary>
internal sealed class Reverb
{
    private static readonly int[] s_delays = [1103, 1277, 1429, 1597, 1777, 1949, 2137, 2341];

    private readonly float[][] _lines = new float[8][];
    private readonly int[] _at = new int[8];
    private readonly float[] _damped = new float[8],
        _out = new float[8];
    private readonly float _gain,
        _damping;

    /// <summary>Size runs from a chamber, 0, to a cathedral, 1.</summary>
    public Reverb(float size, float damping = 0.22f)
    {
        for (var i = 0; i < 8; i++)
            _lines[i] = new float[(int)(s_delays[i] * (0.6f + size))];
        _gain = 0.72f + 0.2f * Math.Clamp(size, 0, 1);
        _damping = damping;
    }

    public (float Left, float Right) Next(float left, float right)
    {
        var sum = 0f;
        for (var i = 0; i < 8; i++)
        {
            _damped[i] += (_lines[i][_at[i]] - _damped[i]) * (1 - _damping);
            _out[i] = _damped[i];
            sum += _damped[i];
        }
        // A Householder matrix feeds each line from all others and preserves the energy.
        sum *= 0.25f;
        for (var i = 0; i < 8; i++)
        {
            _lines[i][_at[i]] = (i % 2 == 0 ? left : right) * 0.5f + (_out[i] - sum) * _gain;
            if (++_at[i] == _lines[i].Length)
                _at[i] = 0;
        }
        return (_out[0] - _out[2] + _out[4] - _out[6], _out[1] - _out[3] + _out[5] - _out[7]);
    }
}
