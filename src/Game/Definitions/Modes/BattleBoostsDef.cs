/// <summary>
/// Wraps the battle boosts in one list, empty unless filled.
/// </summary>
public sealed class BattleBoostsDef
{
    public BattleBoostDef[] BattleBoosts = [];
}
