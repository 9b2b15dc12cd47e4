public sealed class HealthSinglePrecision : HealthBase
{
    private float _hitpoints;
    private float _capacity;

    public override float Hitpoints => _hitpoints;
    public override float Capacity => _capacity;
    public override float HitpointsNormalised => _capacity > 0 ? _hitpoints / _capacity : 0;

    public override void Set(float value) => _hitpoints = value;

    public override void SetNewCapacity(float value) => _capacity = value;

    public override void SetNewCapacityButKeepHealthFraction(float value)
    {
        _hitpoints = _capacity > 0 ? _hitpoints / _capacity * value : value;
        _capacity = value;
    }

    public override void SetFraction(float fraction) => _hitpoints = _capacity * Math.Clamp(fraction, 0, 1);

    public override void SetToCapacity() => _hitpoints = _capacity;

    public override void Modify(float value) => _hitpoints = Math.Min(Math.Max(_hitpoints + value, 0), _capacity);
}
