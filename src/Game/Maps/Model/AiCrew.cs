namespace LevelData;

/// <summary>The sides that a map can name. The game mode decides which team each one is.</summary>
public enum AiCrew
{
    None = 0,
    DefaultEnemyCrew = 1,
    PlayerCrew1 = 2,
    PlayerCrew2 = 3,
    PlayerCrew3 = 4,
    PlayerCrew4 = 5,
}
