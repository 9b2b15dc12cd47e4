/*
 * Names the behaviour modes of characters; Entity.mode starts as Sleep.
 */
namespace LevelData;

public enum AiMode
{
    Sleep = 0,
    Coma = 1,
    Guard = 2,
    Seek = 3,
    Stroll = 4,
}
