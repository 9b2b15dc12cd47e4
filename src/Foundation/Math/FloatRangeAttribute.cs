/// <summary>Names the values that make sense for an authored number.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class FloatRangeAttribute(float min, float max) : Attribute
{
    public readonly float Min = min;
    public readonly float Max = max;
}
