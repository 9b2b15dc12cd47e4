/// <summary>What is different for one of several summoned characters.</summary>
public sealed class SummonOverridesDef
{
    public SpawnFormationDef? Formation;
    public PowerDef? ApplyPowerToSummon;

    /// <summary>Negative: as usual.</summary>
    public float HealthDrainMultiplier = -1;
}
