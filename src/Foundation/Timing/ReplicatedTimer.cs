/// <summary>
/// A clock on the client that follows the one of the battle server. It never jumps to a received value but runs a little
/// faster or slower until both agree, unless they are far apart.
/// </summary>
public sealed class ReplicatedTimer
{
    private const float JumpThresholds = 100;

    /// <summary>What to display.</summary>
    public float Value;

    private readonly float _threshold;
    private float _startValue,
        _targetValue,
        _rabbitValue;

    /// <summary>How fast the timer runs; 1 when it is on pace.</summary>
    private float _integral;

    /// <summary>The timer counts from start to target, up or down; an infinite target is never reached.</summary>
    public ReplicatedTimer(float threshold, float startValue, float targetValue)
    {
        _threshold = threshold;
        Reset(startValue, targetValue);
    }

    /// <summary>The last value received.</summary>
    public float RabbitValue => _rabbitValue;

    /// <summary>The distance to the target, measured from 0 and not from the start.</summary>
    public float Progress => ProgressOf(Value);

    /// <summary>The progress of the server's clock, as far as known.</summary>
    public float ActualProgress => ProgressOf(_rabbitValue);
    public bool IsDone => Progress >= 1;

    public void Reset(float startValue) => Reset(startValue, _targetValue);

    public void Reset(float startValue, float targetValue)
    {
        _startValue = startValue;
        _targetValue = targetValue;
        SkipTo(startValue);
    }

    public void SkipTo(float value)
    {
        Value = _rabbitValue = value;
        _integral = 1;
    }

    /// <summary>Adds granted time; it may lie beyond the target until the next tick.</summary>
    public void AddTime(float seconds) => Value += seconds;

    public void SetRabbitValue(float received)
    {
        _rabbitValue = received;
        if (MathF.Abs(received - Value) <= JumpThresholds * _threshold)
            return;
        EngineLog.Write(LogLevel.Warning, "Skipping in replicated timer");
        SkipTo(received);
    }

    public void Update() => Tick(Clock.Delta);

    public void Tick(float delta)
    {
        AdjustPace(delta);
        var step = _integral * delta;
        var isRising = _startValue < _targetValue;
        Value += isRising ? step : -step;
        if (isRising ? Value > _targetValue : Value < _targetValue)
        {
            Value = _targetValue;
            _integral = 1;
        }
    }

    private void AdjustPace(float delta)
    {
        var ahead = _startValue > _targetValue ? _rabbitValue - Value : Value - _rabbitValue;
        if (ahead > _threshold)
        {
            if (_integral > 0.6f)
                _integral -= 0.4f * delta;
        }
        else if (ahead < -_threshold)
        {
            if (_integral < 1.4f)
                _integral += 0.4f * delta;
        }
        else
        {
            _integral = _integral < 1 ? MathF.Min(1, _integral + 0.2f * delta) : MathF.Max(1, _integral - 0.2f * delta);
        }
    }

    private float ProgressOf(float value)
    {
        if (float.IsInfinity(_targetValue))
            return 0;
        return _targetValue == 0 ? 1 : MathTools.Clamp(value / _targetValue, 0, 1);
    }
}
