/// <summary>What every kind of magic can tell about itself.</summary>
public interface ISpellDefSpecialisation
{
    /// <summary>The main power.</summary>
    PowerDef? GetPowerDef();

    /// <summary>May hold gaps.</summary>
    IEnumerable<PowerDef?> GetAllPowerDefs();

    CatchArea GetCatchArea();
}
