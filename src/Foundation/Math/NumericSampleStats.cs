/*
 * Folds each sample into running totals, so memory use does not grow with the stream. AddSample
 * updates the mean and the sum of squared differences together, and Variance and StdDev are
 * derived from that sum when read. Clear starts a new stream.
 */
using System.Globalization;

/// <summary>Mean, variance and range of a stream of samples, without keeping them.</summary>
public sealed class NumericSampleStats
{
    private double _sqrDiffSum;
    private uint _numSamples;

    public double Last { get; private set; }
    public double Mean { get; private set; }
    public double Min { get; private set; }
    public double Max { get; private set; }
    public double Sum { get; private set; }

    public uint NumSamples => _numSamples;
    public double Variance => _numSamples == 0 ? 0 : _sqrDiffSum / _numSamples;
    public double StdDev => _numSamples < 2 ? 0 : Math.Sqrt(_sqrDiffSum / _numSamples);

    public void AddSample(double value)
    {
        Last = value;
        if (++_numSamples == 1)
        {
            Mean = Min = Max = Sum = value;
            _sqrDiffSum = 0;
            return;
        }

        var before = Mean;
        Mean += (value - before) / _numSamples;
        // Needs the mean from both before and after the update: samples 2 and 4 add (4 - 2) * (4 -
        // 3) = 2, so the variance is 2 / 2 = 1.
        _sqrDiffSum += (value - before) * (value - Mean);
        if (value < Min)
            Min = value;
        if (value > Max)
            Max = value;
        Sum += value;
    }

    public void Clear()
    {
        _numSamples = 0;
        Last = Mean = Min = Max = Sum = _sqrDiffSum = 0;
    }

    public string GetDebugString() =>
        string.Create(
            CultureInfo.InvariantCulture,
            $"mean={Mean:0.0000}, stddev={StdDev:0.0000}, range={Min:0.0000}-{Max:0.0000}, N={_numSamples}"
        );
}
