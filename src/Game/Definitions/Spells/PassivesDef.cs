/// <summary>All passives of the game.</summary>
public sealed class PassivesDef
{
    public PassiveDef[] Passives = [];
}
