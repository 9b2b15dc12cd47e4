/// <summary>A front that sweeps over the field.</summary>
public sealed class MovingMagicDef : ISpellDefSpecialisation
{
    public PowerDef? Power;
    public bool ReturnToCaster;
    public CombatMaths.FollowType Follow;

    /// <summary>World units a second.</summary>
    public float Speed = 1000;

    public CombatMaths.RangeCategory Range;
    public bool KeepEffectInPlace;
    public PowerDef? PowerWhenDone;

    // The path sways to both sides, by at most this much per step.
    public float OffsetFrequency;
    public float OffsetMagnitude;

    /// <summary>A line or a cone, and never missing: its length is the distance that the front travels.</summary>
    public CatchAreaDef? CatchArea;

    public PowerDef? GetPowerDef() => Power;

    public IEnumerable<PowerDef?> GetAllPowerDefs() => [Power, PowerWhenDone];

    public CatchArea GetCatchArea() => CatchArea?.Convert() ?? global::CatchArea.None;
}
