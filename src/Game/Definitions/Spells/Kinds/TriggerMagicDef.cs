/// <summary>Waits until a character comes near.</summary>
public sealed class TriggerMagicDef : ISpellDefSpecialisation
{
    public PowerDef? Power;

    /// <summary>Seconds.</summary>
    public float Timeout = 999;

    public PowerDef? GetPowerDef() => Power;

    public IEnumerable<PowerDef?> GetAllPowerDefs() => [Power];

    /// <summary>
    /// There is no area field here, so the answer is None whatever the power holds.
    /// </summary>
    public CatchArea GetCatchArea() => CatchArea.None;
}
