using System.Diagnostics.CodeAnalysis;

/// <summary>A rotated rectangle: position, rotation and size.</summary>
public sealed class RectangleTrs
{
    /// <summary>From the rectangle's own frame, centred on the origin, to the world.</summary>
    public Matrix4 matrix;
    public Matrix4 inverse;
    public Vec2 size;
    public bool valid;

    public static RectangleTrs FromRaw(Vec2 center, Vec2 up, Vec2 sz)
    {
        var turn = Rotation.FromDegrees(MathF.Atan2(-up.x, up.y) * MathTools.RadToDeg);
        var matrix = Matrix4.Trs(center, turn, Vec3.One);
        return new RectangleTrs
        {
            matrix = matrix,
            inverse = matrix.Inverse,
            size = sz,
            valid = true,
        };
    }

    public Vec2 CalcCenter() => matrix.MultiplyPoint(Vec3.Zero);

    public Vec2 CalcUp() => matrix.MultiplyVector(Vec3.Up);

    /// <summary>Gives a new list: lower left, lower right, upper right, upper left.</summary>
    public void CalcWorldCorners([NotNull] ref List<Vec2>? corners)
    {
        float x = size.x / 2,
            y = size.y / 2;
        corners = [ToWorld(-x, -y), ToWorld(x, -y), ToWorld(x, y), ToWorld(-x, y)];
    }

    public Vec2 CalcRandomPoint()
    {
        var x = Rng.Range(-size.x / 2, size.x / 2);
        return ToWorld(x, Rng.Range(-size.y / 2, size.y / 2));
    }

    /// <summary>The edges count as inside.</summary>
    public bool Contains(Vec2 p0)
    {
        var local = inverse.MultiplyPoint(p0);
        float x = size.x / 2,
            y = size.y / 2;
        return -x <= local.x && local.x <= x && -y <= local.y && local.y <= y;
    }

    /// <summary>The rectangle without its rotation.</summary>
    public Rect ToRect() => new(matrix.m03 - size.x / 2, matrix.m13 - size.y / 2, size.x, size.y);

    /// <summary>Compares both without their rotations; rectangles that only touch do not overlap.</summary>
    public bool Overlaps(RectangleTrs otherRectangle) => ToRect().Overlaps(otherRectangle.ToRect());

    private Vec2 ToWorld(float x, float y) => matrix.MultiplyPoint(new Vec3(x, y));
}
