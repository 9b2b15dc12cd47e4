/// <summary>
/// Wraps the bots' loadouts in one list, empty unless filled.
/// </summary>
public sealed class BotTeamsDef
{
    public List<BotTeamDef> Teams = [];
}
