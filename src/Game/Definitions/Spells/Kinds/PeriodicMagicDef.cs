/// <summary>Strikes its area again and again.</summary>
public sealed class PeriodicMagicDef : ISpellDefSpecialisation
{
    public PowerDef? Power;

    /// <summary>Replace the power on individual strikes.</summary>
    public PowerDef[]? TriggerPowers;

    /// <summary>Which strikes those are; the first ones where nothing is said.</summary>
    public int[]? TriggerPowerIndices;

    public CatchAreaDef? CatchArea;

    /// <summary>Otherwise each strike resolves once, on the ground.</summary>
    public bool TargetCharacters = true;

    /// <summary>Where on the ground that is.</summary>
    public CatchAreaPositionDef? TargetlessPosition;

    public bool PlaceAimOnTargets;
    public CombatMaths.FollowType Follow;

    // Seconds until the first strike, and between two.
    public float Delay;
    public float Phase;

    public int Triggers = 1;

    /// <summary>Further strikes for each level above the first.</summary>
    public int TriggerLevelAdd;

    public float FadeOutTime;
    public bool OnlyDamageOnce;

    /// <summary>Runs until it is ended explicitly.</summary>
    public bool RunForever;

    public int GetTriggerCount(int level) => Triggers + TriggerLevelAdd * (level - 1);

    public PowerDef? GetPowerDef() => Power;

    public IEnumerable<PowerDef?> GetAllPowerDefs() => [Power, .. TriggerPowers ?? []];

    public CatchArea GetCatchArea() => CatchArea?.Convert() ?? global::CatchArea.None;
}
