/*
 * Represents turns as quaternions, which the factories build from an axis and an angle and the
 * operators chain or apply to vectors. Applying, inverting and reading the angle expect length 1,
 * but the constructor and the public fields don't enforce it. A quaternion and its negation
 * describe the same turn, which shapes both Lerp and ==.
 */
using System.Runtime.InteropServices;

namespace Brightoak.Engine;

/// <summary>A rotation quaternion. Positive degrees about (0, 0, 1) are counter-clockwise on screen.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct Rotation(float x, float y, float z, float w) : IEquatable<Rotation>
{
    public float x = x;
    public float y = y;
    public float z = z;
    public float w = w;

    /// <summary>
    /// Not the same as default, whose w is 0.
    /// </summary>
    public static Rotation None => new(0, 0, 0, 1);

    /// <summary>A rotation about the z axis.</summary>
    public static Rotation FromDegrees(float degrees) => About(Vec3.Forward, degrees);

    public static Rotation About(Vec3 axis, float degrees)
    {
        // The axis must have length 1, or the quaternion would not have it either.
        axis = axis.Normalized;
        // Degrees become radians and are then halved, because a quaternion holds half the angle:
        // 90 degrees gives sin and cos of 45 degrees, about 0.7071 each.
        var (sin, cos) = MathF.SinCos(degrees / 57.29578f / 2);
        return new Rotation(axis.x * sin, axis.y * sin, axis.z * sin, cos);
    }

    /// <summary>Rotates about z first, then about x, then about y.</summary>
    public static Rotation FromEuler(float x, float y, float z) => About(Vec3.Up, y) * About(Vec3.Right, x) * About(Vec3.Forward, z);

    /// <summary>The angle about the z axis in degrees, from -180 to 180.</summary>
    public readonly float Degrees => MathF.Atan2(2 * (w * z + x * y), 1 - 2 * (y * y + z * z)) * 57.29578f;

    /// <summary>
    /// Negating the axis part undoes the turn only for a quaternion of length 1.
    /// </summary>
    public readonly Rotation Inverse => new(-x, -y, -z, w);

    /// <summary>Interpolates along the shorter arc from a to b.</summary>
    public static Rotation Lerp(Rotation a, Rotation b, float t)
    {
        t = Math.Clamp(t, 0f, 1f);
        var dot = a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w;
        // A negative dot product means the long way round, so b is replaced by its negation, the
        // same turn. From 0 to 270 degrees about z the dot is about -0.707, and the path runs to
        // -90 instead.
        if (dot < 0)
        {
            b = new Rotation(-b.x, -b.y, -b.z, -b.w);
            dot = -dot;
        }
        // Rounding can push the dot product just above 1, for which Acos would return NaN.
        var angle = MathF.Acos(MathF.Min(dot, 1));
        var sin = MathF.Sin(angle);
        // Nearly equal rotations have a sine close to 0, so linear weights avoid dividing by it.
        // Halfway from 0 to 90 degrees, angle is 45 degrees and both weights are about 0.541.
        var (ka, kb) = sin < 0.001f ? (1 - t, t) : (MathF.Sin((1 - t) * angle) / sin, MathF.Sin(t * angle) / sin);
        var r = new Rotation(a.x * ka + b.x * kb, a.y * ka + b.y * kb, a.z * ka + b.z * kb, a.w * ka + b.w * kb);
        // Linear weights and rounding leave the length slightly off 1.
        var length = MathF.Sqrt(r.x * r.x + r.y * r.y + r.z * r.z + r.w * r.w);
        return new Rotation(r.x / length, r.y / length, r.z / length, r.w / length);
    }

    /// <summary>Rotation b followed by rotation a.</summary>
    public static Rotation operator *(Rotation a, Rotation b) =>
        new(
            a.w * b.x + a.x * b.w + a.y * b.z - a.z * b.y,
            a.w * b.y - a.x * b.z + a.y * b.w + a.z * b.x,
            a.w * b.z + a.x * b.y - a.y * b.x + a.z * b.w,
            a.w * b.w - a.x * b.x - a.y * b.y - a.z * b.z
        );

    public static Vec3 operator *(Rotation r, Vec3 v)
    {
        // Gives the same result as r * v * inverse of r with two cross products. For 90 degrees
        // about z and v = (1, 0, 0), the terms are (1, 0, 0) + (0, 1, 0) + (-1, 0, 0) = (0, 1, 0).
        var axis = new Vec3(r.x, r.y, r.z);
        var twice = Vec3.Cross(axis, v) * 2;
        return v + twice * r.w + Vec3.Cross(axis, twice);
    }

    /// <summary>Approximate equality, allowing for rounding.</summary>
    public static bool operator ==(Rotation a, Rotation b) => MathF.Abs(a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w) > 0.999999f;

    public static bool operator !=(Rotation a, Rotation b) => !(a == b);

    /// <summary>
    /// Exact, to agree with the hash. A quaternion and its negation are therefore equal under ==
    /// but not here.
    /// </summary>
    public readonly bool Equals(Rotation other) => x.Equals(other.x) && y.Equals(other.y) && z.Equals(other.z) && w.Equals(other.w);

    public override readonly bool Equals(object? other) => other is Rotation r && Equals(r);

    public override readonly int GetHashCode() => HashCode.Combine(x, y, z, w);

    public override readonly string ToString() => $"{Degrees:F1} degrees";
}
