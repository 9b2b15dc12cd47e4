/// <summary>From the heaviest down.</summary>
public enum CollisionCategory
{
    /// <summary>Never yields.</summary>
    Immovable = 0,
    Rooted = 1,
    Heavy = 2,
    Normal = 3,
    Light = 4,
}
