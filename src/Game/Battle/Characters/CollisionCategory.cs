/// <summary>Who gives way when two characters meet: the lighter one.</summary>
public enum CollisionCategory
{
    Immovable = 0,
    Rooted = 1,
    Heavy = 2,
    Normal = 3,
    Light = 4,
}
