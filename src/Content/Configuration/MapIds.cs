namespace Brightoak.Content.Configuration;

/// <summary>
/// The maps that the configuration names, as paths below Maps/Levels. Campaign maps are named after their area and
/// letter, such as "last_free_city/a".
/// </summary>
public static class MapIds
{
    public const string School = "school/training_ground";
    public const string Dungeon = "modes/dungeon";
    public const string WaterDungeon = "modes/dungeon_water";
    public const string Endless = "modes/endless";
    public const string Waves = "modes/waves";
    public const string Boss = "modes/boss";
    public const string TrollBoss = "modes/boss_troll";
    public const string ShadeBoss = "modes/boss_shade";
    public const string PsionBoss = "modes/boss_psion";
    public const string ScaledBoss = "modes/boss_scaled";
    public const string Castle = "modes/castle";
    public const string Race = "modes/race";
    public const string JungleRace = "modes/race_jungle";
    public const string TwoVersusTwo = "modes/two_versus_two";
    public const string MeetInTheMiddle = "modes/meet_in_the_middle";

    /// <summary>Fixed by the client.</summary>
    public const string Tower = "Magic Tower/Magic_tower_N01";
}
