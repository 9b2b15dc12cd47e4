/*
 * Holds one particle's state; it dies once Age reaches Life.
 */
namespace Brightoak.Engine;

internal struct Particle
{
    public Vec2 Position,
        Velocity,
        Size;
    public float Age,
        Life,
        Rotation,
        Spin,
        Phase;
    public Color Color;
}
