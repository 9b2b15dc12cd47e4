/// <summary>The mean of the last samples; 0 until enough of them came in.</summary>
public sealed class MovingAverage(int sampleNum)
{
    private readonly int _sampleNum = sampleNum;
    private readonly float[] _samples = new float[sampleNum];
    private int _totalSamplesSubmitted,
        _sampleIdx;

    public float Value { get; private set; }
    public bool CalculatedAverage { get; private set; }

    public void SubmitSample(float sample)
    {
        _samples[_sampleIdx] = sample;
        _sampleIdx = (_sampleIdx + 1) % _sampleNum;
        // The count stops at _sampleNum, so it cannot overflow. With three slots, the first two
        // samples return here and the third goes on.
        if (_totalSamplesSubmitted < _sampleNum && ++_totalSamplesSubmitted < _sampleNum)
            return;

        var sum = 0f;
        // The order in the ring does not matter to a sum. Adding up afresh keeps rounding errors
        // from building up between calls.
        foreach (var one in _samples)
            sum += one;
        Value = sum / _sampleNum;
        CalculatedAverage = true;
    }
}
