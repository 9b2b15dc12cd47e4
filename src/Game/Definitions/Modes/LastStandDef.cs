/// <summary>Changes the damage that players' characters take when little health is left.</summary>
public sealed class LastStandDef
{
    /// <summary>A share of health.</summary>
    public float Threshold = 0.25f;

    public float DamageMultiplier = 1;
}
