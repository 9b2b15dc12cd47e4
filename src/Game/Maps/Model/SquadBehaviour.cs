/*
 * Lists the modes of a squad, with Travel as the default value.
 */
namespace LevelData;

public enum SquadBehaviour
{
    Travel = 0,
    Guard = 1,
    Defend = 2,
}
