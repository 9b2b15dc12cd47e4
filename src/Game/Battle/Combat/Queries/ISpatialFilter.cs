namespace GameplayQuery;

/// <summary>A condition on where a character stands.</summary>
public interface ISpatialFilter
{
    /// <summary>Tests a shape placed at the point.</summary>
    bool Accept(ShapeBase shape, Vec2 p);

    bool Accept(Vec2 p);

    ISpatialFilter Clone();

    /// <summary>Whether a query tests the character's shape rather than its position.</summary>
    bool IsPrecise();
}
