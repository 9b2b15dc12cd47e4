/// <summary>Strikes everybody in its area once.</summary>
public sealed class InstantMagicDef : ISpellDefSpecialisation
{
    public PowerDef? Power;

    /// <summary>For the target nearest to the centre, instead of the other power.</summary>
    public PowerDef? CenterPower;

    public CatchAreaDef? CatchArea;

    /// <summary>Otherwise the power resolves once, on the ground.</summary>
    public bool TargetCharacters = true;

    public bool PlaceAimOnTargets;

    // Seconds until targets are taken, and until the power reaches them.
    public float Delay;
    public float PowerDelay;

    public PowerDef? GetPowerDef() => Power;

    public IEnumerable<PowerDef?> GetAllPowerDefs() => [Power, CenterPower];

    public CatchArea GetCatchArea() => CatchArea?.Convert() ?? global::CatchArea.None;
}
