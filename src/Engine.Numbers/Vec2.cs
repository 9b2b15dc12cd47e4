using System.Globalization;
using System.Runtime.InteropServices;

namespace Brightoak.Engine;

/// <summary>A point or direction in the plane; x runs right, y up.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct Vec2(float x, float y) : IEquatable<Vec2>
{
    /// <summary>Below this length a vector has no direction.</summary>
    public const float MinLength = 0.00001f;

    public float x = x;
    public float y = y;

    public static Vec2 Zero => default;
    public static Vec2 One => new(1, 1);
    public static Vec2 Up => new(0, 1);
    public static Vec2 Down => new(0, -1);
    public static Vec2 Right => new(1, 0);

    public readonly float SqrLength => x * x + y * y;
    public readonly float Length => MathF.Sqrt(x * x + y * y);

    /// <summary>The unit vector, or zero if the length is zero.</summary>
    public readonly Vec2 Normalized
    {
        get
        {
            var length = Length;
            return length > MinLength ? new Vec2(x / length, y / length) : default;
        }
    }

    public float this[int axis]
    {
        readonly get => axis == 0 ? x : y;
        set
        {
            if (axis == 0)
                x = value;
            else
                y = value;
        }
    }

    public static float Dot(Vec2 a, Vec2 b) => a.x * b.x + a.y * b.y;

    public static float Distance(Vec2 a, Vec2 b) => (a - b).Length;

    public static Vec2 Min(Vec2 a, Vec2 b) => new(MathF.Min(a.x, b.x), MathF.Min(a.y, b.y));

    public static Vec2 Max(Vec2 a, Vec2 b) => new(MathF.Max(a.x, b.x), MathF.Max(a.y, b.y));

    public static Vec2 Scale(Vec2 a, Vec2 b) => new(a.x * b.x, a.y * b.y);

    public static Vec2 Lerp(Vec2 a, Vec2 b, float t) => LerpUnclamped(a, b, Math.Clamp(t, 0f, 1f));

    public static Vec2 LerpUnclamped(Vec2 a, Vec2 b, float t) => new(a.x + (b.x - a.x) * t, a.y + (b.y - a.y) * t);

    /// <summary>A step from a towards b that is at most <paramref name="maxStep"/> long.</summary>
    public static Vec2 MoveTowards(Vec2 a, Vec2 b, float maxStep)
    {
        var toTarget = b - a;
        var length = toTarget.Length;
        return length <= maxStep || length == 0 ? b : a + toTarget / length * maxStep;
    }

    /// <summary>The unsigned angle between two directions in degrees.</summary>
    public static float Angle(Vec2 a, Vec2 b)
    {
        var lengths = MathF.Sqrt(a.SqrLength * b.SqrLength);
        return lengths < 1e-15f ? 0 : MathF.Acos(Math.Clamp(Dot(a, b) / lengths, -1f, 1f)) * 57.29578f;
    }

    /// <summary>Like <see cref="Angle"/>, negative when b lies clockwise of a.</summary>
    public static float SignedAngle(Vec2 a, Vec2 b) => Angle(a, b) * (a.x * b.y - a.y * b.x < 0 ? -1 : 1);

    public static Vec2 operator +(Vec2 a, Vec2 b) => new(a.x + b.x, a.y + b.y);

    public static Vec2 operator -(Vec2 a, Vec2 b) => new(a.x - b.x, a.y - b.y);

    public static Vec2 operator -(Vec2 a) => new(-a.x, -a.y);

    public static Vec2 operator *(Vec2 a, float k) => new(a.x * k, a.y * k);

    public static Vec2 operator *(float k, Vec2 a) => new(a.x * k, a.y * k);

    public static Vec2 operator *(Vec2 a, Vec2 b) => new(a.x * b.x, a.y * b.y);

    public static Vec2 operator /(Vec2 a, float k) => new(a.x / k, a.y / k);

    public static Vec2 operator /(Vec2 a, Vec2 b) => new(a.x / b.x, a.y / b.y);

    /// <summary>Approximate equality, allowing for rounding.</summary>
    public static bool operator ==(Vec2 a, Vec2 b) => (a - b).SqrLength < 1e-10f;

    public static bool operator !=(Vec2 a, Vec2 b) => !(a == b);

    public static implicit operator Vec2(Vec3 v) => new(v.x, v.y);

    public static implicit operator Vec2(Vec2i v) => new(v.x, v.y);

    /// <summary>Exact equality, as hashing needs it; <c>==</c> allows for rounding.</summary>
    public readonly bool Equals(Vec2 other) => x.Equals(other.x) && y.Equals(other.y);

    public override readonly bool Equals(object? other) => other is Vec2 v && Equals(v);

    public override readonly int GetHashCode() => HashCode.Combine(x, y);

    public override readonly string ToString() => string.Create(CultureInfo.InvariantCulture, $"({x:F2}, {y:F2})");
}
