/// <summary>A value that is interpolated linearly over game time.</summary>
public readonly struct TimedLerp
{
    private readonly float _startValue,
        _deltaValue,
        _startTime,
        _duration;

    public TimedLerp(float constant) => _startValue = constant;

    public TimedLerp(float start, float end, float duration)
    {
        _startValue = start;
        _deltaValue = end - start;
        _startTime = Clock.Time;
        _duration = duration;
    }

    /// <summary>
    /// The constant constructor leaves the duration at 0, so this test avoids dividing by it.
    /// Otherwise the fraction stops at 1: from 10 to 20 over 2 seconds, 1 second gives 15 and 3
    /// seconds give 20.
    /// </summary>
    public float Value => _duration <= 0 ? _startValue : _startValue + _deltaValue * MathF.Min((Clock.Time - _startTime) / _duration, 1);
    public float Target => _startValue + _deltaValue;
    public bool Done => Clock.Time >= _startTime + _duration;
}
