/// <summary>An axe that circles its thrower. No spell uses it.</summary>
public sealed class AxeSweepMagicDef : ISpellDefSpecialisation
{
    public PowerDef? Power;
    public float Speed = 800;
    public float CurveFlightTime = 2;
    public float RotationSpeed = 30;
    public float CurveScale = 1;
    public CombatMaths.RangeCategory Distance = CombatMaths.RangeCategory.Short;

    public PowerDef? GetPowerDef() => Power;

    public IEnumerable<PowerDef?> GetAllPowerDefs() => [Power];

    public CatchArea GetCatchArea() => CatchArea.None;
}
