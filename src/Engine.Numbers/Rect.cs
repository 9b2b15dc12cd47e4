/*
 * Stores a corner and a size and derives the upper right corner from them on each read, so
 * changing x or y moves the rectangle without resizing it. Intersect works on corners and returns
 * through FromCorners, which turns them into a size again. Nothing here rejects a negative width
 * or height. Equality is exact on all four fields.
 */
using System.Globalization;
using System.Runtime.InteropServices;

namespace Brightoak.Engine;

/// <summary>An axis-aligned rectangle given by its lower left corner and its size.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct Rect(float x, float y, float width, float height) : IEquatable<Rect>
{
    public float x = x;
    public float y = y;
    public float width = width;
    public float height = height;

    public Rect(Vec2 position, Vec2 size)
        : this(position.x, position.y, size.x, size.y) { }

    /// <summary>
    /// Expects max to be no smaller than min on either axis; otherwise the size comes out negative.
    /// </summary>
    public static Rect FromCorners(Vec2 min, Vec2 max) => new(min, max - min);

    public readonly float xMin => x;
    public readonly float yMin => y;
    public readonly float xMax => x + width;
    public readonly float yMax => y + height;
    public readonly Vec2 Min => new(x, y);
    public readonly Vec2 Max => new(x + width, y + height);
    public readonly Vec2 Size => new(width, height);
    public readonly Vec2 Center => new(x + width / 2, y + height / 2);

    /// <summary>The lower and left edges belong to the rectangle, the upper and right ones do not.</summary>
    public readonly bool Contains(Vec2 p) => p.x >= x && p.x < xMax && p.y >= y && p.y < yMax;

    /// <summary>
    /// The strict comparisons mean that rectangles which only share an edge do not overlap: one
    /// from x = 0 to 2 and one starting at x = 2 give false.
    /// </summary>
    public readonly bool Overlaps(Rect other) => other.xMax > x && other.x < xMax && other.yMax > y && other.y < yMax;

    /// <summary>The common area; its size is zero when there is none.</summary>
    public readonly Rect Intersect(Rect other)
    {
        var min = Vec2.Max(Min, other.Min);
        // The outer Max keeps the upper corner from falling below min. For x ranges 0 to 2 and 5
        // to 6, min is 5 and the smaller upper end 2 is raised to 5, so the width is 0 rather than
        // -3.
        return FromCorners(min, Vec2.Max(min, Vec2.Min(Max, other.Max)));
    }

    public static bool operator ==(Rect a, Rect b) => a.x == b.x && a.y == b.y && a.width == b.width && a.height == b.height;

    public static bool operator !=(Rect a, Rect b) => !(a == b);

    public readonly bool Equals(Rect other) => this == other;

    public override readonly bool Equals(object? other) => other is Rect r && this == r;

    public override readonly int GetHashCode() => HashCode.Combine(x, y, width, height);

    public override readonly string ToString() =>
        string.Create(CultureInfo.InvariantCulture, $"(x:{x:F2}, y:{y:F2}, width:{width:F2}, height:{height:F2})");
}
