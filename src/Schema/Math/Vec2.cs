/*
 * Converts between the message and the engine's vectors by copying coordinates, so later changes
 * to one don't reach the other.
 */
namespace Proto.Math;

public sealed partial class Vec2
{
    public static Vec2 Create(float x, float y) => new() { X = x, Y = y };

    public static implicit operator Brightoak.Engine.Vec2(Vec2 v) => new(v.X, v.Y);

    public static implicit operator Brightoak.Engine.Vec3(Vec2 v) => new(v.X, v.Y);

    public static implicit operator Vec2(Brightoak.Engine.Vec2 v) => Create(v.x, v.y);
}
