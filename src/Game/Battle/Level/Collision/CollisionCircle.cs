/// <summary>A character's collider.</summary>
public sealed class CollisionCircle
{
    public CombatMaths.TeamId Team = CombatMaths.TeamId.Everyone;

    /// <summary>Moved by its owner and by collisions.</summary>
    public Vec2 Position;

    /// <summary>Against other teams and what never moves.</summary>
    public float Radius = 1;

    /// <summary>Against team mates.</summary>
    public float FriendlyRadius = -1;
    public CollisionCategory CollisionSort = CollisionCategory.Normal;

    /// <summary>Where the owner is heading.</summary>
    public Vec2 Velocity;
    public float Speed;

    /// <summary>While it is open the circle neither pushes nor is pushed.</summary>
    public readonly FaucetStr Disabler = new();

    /// <summary>How far the last step of collisions has moved the circle.</summary>
    public Vec2 CollisionResponse;

    /// <summary>A team mate walks the same direction just ahead.</summary>
    public bool SlowDownSuggested;
}
