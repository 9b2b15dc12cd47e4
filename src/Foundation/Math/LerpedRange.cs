/// <summary>A value that glides towards a target within a range and snaps to it for the last hundredth of the range.</summary>
public sealed class LerpedRange
{
    private float _minValue,
        _maxValue,
        _value,
        _targetValue,
        _errorThreshold;

    public LerpedRange(float minValue, float maxValue)
    {
        ResetRange(minValue, maxValue);
        SetTargetValue(minValue);
        SnapToTarget();
    }

    public float Value => _value;
    public float Target => _targetValue;
    public float MaxValue => _maxValue;

    /// <summary>Changes the range; value and target stay where they are.</summary>
    public void ResetRange(float minValue, float maxValue)
    {
        _minValue = minValue;
        _maxValue = maxValue;
        _errorThreshold = (maxValue - minValue) * 0.01f;
    }

    public void SetTargetValue(float newTargetValue) => _targetValue = MathTools.Clamp(newTargetValue, _minValue, _maxValue);

    public void SnapToTarget() => _value = _targetValue;

    public void Update(float animSpeed) => Tick(Clock.Delta, animSpeed);

    public void Tick(float dt, float animSpeed)
    {
        var next = _value + (_targetValue - _value) * MathTools.Clamp(dt * animSpeed, 0, 1);
        _value = MathF.Abs(next - _targetValue) < _errorThreshold ? _targetValue : next;
    }
}
