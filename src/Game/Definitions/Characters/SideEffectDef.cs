/// <summary>A condition that a power puts on its target.</summary>
public sealed class SideEffectDef
{
    /// <summary>One kind.</summary>
    public CombatMaths.SideEffectId SideEffectId;

    /// <summary>Seconds.</summary>
    public float SideEffectTimer;

    /// <summary>Seconds more for each level of the source above the first; negative: none.</summary>
    public float SideEffectLevelTimeMultiplier = -1;

    public int SideEffectLevelAdd;

    /// <summary>What resistance leaves over in any case.</summary>
    public float SideEffectMinTime;

    public SideEffectParamsDef? SideEffectParams;
    public bool RespectResistance = true;

    /// <summary>Also where resistance does not count as a rule.</summary>
    public bool ForceRespectResistance;

    /// <summary>Buildings do not mind it.</summary>
    public bool RespectArchetype = true;
}
