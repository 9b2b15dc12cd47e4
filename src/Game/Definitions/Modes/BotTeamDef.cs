/// <summary>A bot's loadout, for opponents within a range of wins.</summary>
public sealed class BotTeamDef
{
    public string Name = "";
    public Proto.CharacterTypeId[] Heroes = [];
    public Proto.SpellTypeId[] Spells = [];
    public int MinPvpWins;
    public int MaxPvpWins = int.MaxValue;
}
