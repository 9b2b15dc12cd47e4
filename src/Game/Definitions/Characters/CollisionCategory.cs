/// <summary>From the heaviest down.</summary>
public enum CollisionCategory
{
    /// <summary>Is never pushed.</summary>
    Immovable = 0,
    Rooted = 1,
    Heavy = 2,
    Normal = 3,
    Light = 4,
}
