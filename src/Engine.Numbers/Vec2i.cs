/*
 * Pairs two ints whose comparison is exact, so ==, Equals and the hash agree, unlike in Vec2,
 * which converts from this type implicitly.
 */
using System.Runtime.InteropServices;

namespace Brightoak.Engine;

/// <summary>A cell of a grid or a size in whole units.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct Vec2i(int x, int y) : IEquatable<Vec2i>
{
    public int x = x;
    public int y = y;

    public static Vec2i Zero => default;
    public static Vec2i One => new(1, 1);

    public static Vec2i operator +(Vec2i a, Vec2i b) => new(a.x + b.x, a.y + b.y);

    /// <summary>
    /// Scales both components by the same factor, for example a cell (2, 3) times 16 gives (32,
    /// 48).
    /// </summary>
    public static Vec2i operator *(Vec2i a, int k) => new(a.x * k, a.y * k);

    public static bool operator ==(Vec2i a, Vec2i b) => a.x == b.x && a.y == b.y;

    public static bool operator !=(Vec2i a, Vec2i b) => !(a == b);

    public readonly bool Equals(Vec2i other) => this == other;

    public override readonly bool Equals(object? other) => other is Vec2i v && this == v;

    public override readonly int GetHashCode() => HashCode.Combine(x, y);

    public override readonly string ToString() => $"({x}, {y})";
}
