/*
 * Provides the vector arithmetic that Rotation and Matrix4 build on. Most operations work per
 * component, and lengths, distances and == come from the dot-like sum in SqrLength. Two kinds of
 * equality coexist: == tolerates small differences, while Equals and the hash are exact, so
 * collections that use them tell apart vectors that == treats as equal.
 */
using System.Globalization;
using System.Runtime.InteropServices;

namespace Brightoak.Engine;

/// <summary>A point or direction in the world; larger z is farther from the viewer.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct Vec3(float x, float y, float z = 0) : IEquatable<Vec3>
{
    public float x = x;
    public float y = y;
    public float z = z;

    public static Vec3 Zero => default;
    public static Vec3 One => new(1, 1, 1);
    public static Vec3 Up => new(0, 1, 0);
    public static Vec3 Right => new(1, 0, 0);
    public static Vec3 Forward => new(0, 0, 1);
    public static Vec3 Back => new(0, 0, -1);

    /// <summary>
    /// Needs no square root, so it suits comparisons, as in ==.
    /// </summary>
    public readonly float SqrLength => x * x + y * y + z * z;
    public readonly float Length => MathF.Sqrt(SqrLength);

    /// <summary>The unit vector, or zero if the length is zero.</summary>
    public readonly Vec3 Normalized
    {
        get
        {
            var length = Length;
            // Vectors no longer than MinLength give zero, which avoids dividing by nothing or by
            // rounding noise. For (0, 3, 4) the length is 5 and the result (0, 0.6, 0.8).
            return length > Vec2.MinLength ? this / length : default;
        }
    }

    public static float Dot(Vec3 a, Vec3 b) => a.x * b.x + a.y * b.y + a.z * b.z;

    /// <summary>
    /// The result is perpendicular to both inputs, and swapping them flips its sign: Right with Up
    /// gives Forward, Up with Right gives Back. Rotating a vector depends on this order.
    /// </summary>
    public static Vec3 Cross(Vec3 a, Vec3 b) => new(a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x);

    public static float Distance(Vec3 a, Vec3 b) => (a - b).Length;

    public static Vec3 Min(Vec3 a, Vec3 b) => new(MathF.Min(a.x, b.x), MathF.Min(a.y, b.y), MathF.Min(a.z, b.z));

    public static Vec3 Max(Vec3 a, Vec3 b) => new(MathF.Max(a.x, b.x), MathF.Max(a.y, b.y), MathF.Max(a.z, b.z));

    public static Vec3 Scale(Vec3 a, Vec3 b) => new(a.x * b.x, a.y * b.y, a.z * b.z);

    /// <summary>
    /// Does not clamp t, so values outside 0 to 1 go beyond the end points.
    /// </summary>
    public static Vec3 LerpUnclamped(Vec3 a, Vec3 b, float t) => a + (b - a) * t;

    public static Vec3 operator +(Vec3 a, Vec3 b) => new(a.x + b.x, a.y + b.y, a.z + b.z);

    public static Vec3 operator -(Vec3 a, Vec3 b) => new(a.x - b.x, a.y - b.y, a.z - b.z);

    public static Vec3 operator *(Vec3 a, float k) => new(a.x * k, a.y * k, a.z * k);

    public static Vec3 operator /(Vec3 a, float k) => new(a.x / k, a.y / k, a.z / k);

    /// <summary>Approximate equality, allowing for rounding.</summary>
    public static bool operator ==(Vec3 a, Vec3 b) => (a - b).SqrLength < 1e-10f;

    public static bool operator !=(Vec3 a, Vec3 b) => !(a == b);

    /// <summary>
    /// Puts the point at z = 0. Vec2 converts back implicitly by dropping z, so a trip through Vec2
    /// loses the depth without a cast to show it.
    /// </summary>
    public static implicit operator Vec3(Vec2 v) => new(v.x, v.y, 0);

    /// <summary>Exact equality, as hashing needs it; <c>==</c> allows for rounding.</summary>
    public readonly bool Equals(Vec3 other) => x.Equals(other.x) && y.Equals(other.y) && z.Equals(other.z);

    public override readonly bool Equals(object? other) => other is Vec3 v && Equals(v);

    /// <summary>
    /// Built from the exact components to match Equals; vectors equal only under == may hash
    /// differently.
    /// </summary>
    public override readonly int GetHashCode() => HashCode.Combine(x, y, z);

    public override readonly string ToString() => string.Create(CultureInfo.InvariantCulture, $"({x:F2}, {y:F2}, {z:F2})");
}
