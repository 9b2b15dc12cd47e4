/// <summary>Catches characters and whirls them around.</summary>
public sealed class TornadoMagicDef : ISpellDefSpecialisation
{
    /// <summary>Shown among the spell's powers; a tornado does not hurt.</summary>
    public PowerDef? Power;

    public CatchAreaDef? CatchArea;

    /// <summary>Seconds.</summary>
    public float Duration = 5;

    public PowerDef? GetPowerDef() => Power;

    public IEnumerable<PowerDef?> GetAllPowerDefs() => [Power];

    public CatchArea GetCatchArea() => CatchArea?.Convert() ?? global::CatchArea.None;
}
