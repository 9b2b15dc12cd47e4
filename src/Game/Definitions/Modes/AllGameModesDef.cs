/// <summary>The content of "World/gamemodes": the defaults and the rules of each family of modes.</summary>
public sealed class AllGameModesDef : IConfigHierarchyHelpable
{
    /// <summary>
    /// Modes take their null sections from a rule set like this one through
    /// GenericModeDef.FillFrom.
    /// </summary>
    public GenericModeDef Defaults = new();
    public GenericModeDef MagicTower = new();
    public GenericModeDef MeetInTheMiddle = new();
    public GenericModeDef Campaign = new();
    public GenericModeDef CoopCampaign = new();
    public GenericModeDef Basic2V2 = new();
    public GenericModeDef WaveChallenge = new();
    public GenericModeDef CastleConquest = new();
    public GenericModeDef RaceMode = new();
    public GenericModeDef ElementalDungeon = new();
    public GenericModeDef MegaBoss = new();

    /// <summary>
    /// Analyses the defaults and, when the caller passes a mode's rules as externality, those rules
    /// too. The families' own fields are not walked here, so a family shows up only if it is the
    /// one passed in.
    /// </summary>
    public void AutoAnalyze(
        ConfigHierarchyHelper helper,
        ConfigSourceSubsection parentSubsection,
        string name,
        bool deep,
        bool quiet,
        object? externality
    )
    {
        helper.AutoAnalyze(parentSubsection, "Defaults", Defaults, deep, quiet, externality);
        if (externality is GenericModeDef rules)
            helper.AutoAnalyze(parentSubsection, "GameModeRules", rules, deep, quiet, externality);
    }
}
