/// <summary>Volleys of arrows out of the caster's hands. Only characters can cast it.</summary>
public sealed class ArrowMagicDef : ISpellDefSpecialisation
{
    /// <summary>Of each arrow.</summary>
    public PowerDef? Power;

    /// <summary>Seconds until the first volley.</summary>
    public float Delay;

    /// <summary>The most in one volley.</summary>
    public int numArrows = 8;

    /// <summary>Seconds between volleys.</summary>
    public float arrowDelay = 0.3f;

    /// <summary>What each target receives in all.</summary>
    public int numArrowsCharacter = 3;

    /// <summary>Counts the projectiles of the caster.</summary>
    public int projectileIdx = 1;

    public PowerDef? GetPowerDef() => Power;

    public IEnumerable<PowerDef?> GetAllPowerDefs() => [Power];

    public CatchArea GetCatchArea() => CatchArea.None;
}
