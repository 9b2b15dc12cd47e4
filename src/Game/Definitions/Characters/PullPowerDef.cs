/// <summary>Drags the target of a power along.</summary>
public sealed class PullPowerDef
{
    /// <summary>Seconds.</summary>
    public float Time;

    // World units a second, or the fraction of the distance: the type says which of the two counts.
    public float Speed;
    public float Percent;

    /// <summary>Towards the attacker in place of the aim.</summary>
    public bool TargetIsSourceCharacter;

    public CombatMaths.PullType PullType;
}
