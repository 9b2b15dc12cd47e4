/*
 * Names conditions by explicit numbers, so reordering the lines changes no value.
 */
namespace LevelData;

public enum ConditionType
{
    OnStart = 0,
    AnyHeroInside = 1,
    AllHeroesInside = 2,
    AllDeadWithTag = 3,
    RemotelyTriggered = 4,
    FlagRaised = 5,
    FlagLowered = 6,
    AnyWithTagTakesDamage = 7,
    LevelHasDifficulty = 8,
}
