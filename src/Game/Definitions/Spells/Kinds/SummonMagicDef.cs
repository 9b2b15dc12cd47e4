/// <summary>Calls characters to the caster's side.</summary>
public sealed class SummonMagicDef : ISpellDefSpecialisation
{
    /// <summary>Shown among the spell's powers; summoning itself does not hurt.</summary>
    public PowerDef? Power;

    public int CharacterCount = 1;
    public string CharacterId = "";

    /// <summary>They do not stray from where they came, further than the range below.</summary>
    public bool StayInRadius = true;

    public int CharacterTargetDetectionRange = 500;

    /// <summary>Seconds.</summary>
    public float Delay;

    public PowerDef? GetPowerDef() => Power;

    public IEnumerable<PowerDef?> GetAllPowerDefs() => [Power];

    public CatchArea GetCatchArea() => CatchArea.None;
}
