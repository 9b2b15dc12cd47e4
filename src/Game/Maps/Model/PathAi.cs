namespace LevelData;

/// <summary>How enemies on a path react to foes.</summary>
public enum PathAi
{
    /// <summary>As their own mode says.</summary>
    AiMode = 0,
    Engage = 1,
    Retaliate = 2,
    Ignore = 3,
}
