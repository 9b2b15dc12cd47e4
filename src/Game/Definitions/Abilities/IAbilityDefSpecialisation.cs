/// <summary>What every kind of ability can tell about itself.</summary>
public interface IAbilityDefSpecialisation
{
    /// <summary>The main power.</summary>
    PowerDef? GetPowerDef();

    /// <summary>May hold gaps.</summary>
    IEnumerable<PowerDef?> GetAllPowerDefs();

    AimedPowerDef[]? GetAimedPowerDefs();
    CatchArea GetCatchArea();
    AbilityDef.AbilityTags GetAbilityTags();
}
