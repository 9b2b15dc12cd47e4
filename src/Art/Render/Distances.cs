/*
 * Computes how far eight points lie from a solid, with one formula for each form. To moves the
 * points into the solid's own axes, calls the formula and then cuts out the carved ball, if there
 * is one. Branches that depend on the point are replaced by masks that select between both
 * results, since the eight points may fall on different sides. Some formulas give only an estimate
 * and are scaled down to make up for it.
 */
using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;
using Wide = System.Runtime.Intrinsics.Vector256<float>;

namespace Brightoak.Art;

/// <summary>Signed distance functions of each kind of solid, for eight points at once; negative inside.</summary>
internal static class Distances
{
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static Wide To(in Solid s, Wide px, Wide py, Wide pz)
    {
        px -= Vector256.Create(s.Center.X);
        py -= Vector256.Create(s.Center.Y);
        pz -= Vector256.Create(s.Center.Z);
        // An uncarved ball with equal radii looks the same from all sides, so the turn into its
        // axes can be skipped.
        if (s.Form == Form.Ball && s.CarveRadius <= 0 && s.Size.X == s.Size.Y && s.Size.X == s.Size.Z)
        {
            return Length(px, py, pz) - Vector256.Create(s.Size.X);
        }

        // Projects onto the solid's axes. Distances survive this only if the axes are
        // perpendicular and of length 1.
        var x = px * s.AxisX.X + py * s.AxisX.Y + pz * s.AxisX.Z;
        var y = px * s.AxisY.X + py * s.AxisY.Y + pz * s.AxisY.Z;
        var z = px * s.AxisZ.X + py * s.AxisZ.Y + pz * s.AxisZ.Z;
        var d = s.Form switch
        {
            Form.Ball => Ball(x, y, z, s),
            Form.Limb => Limb(x, y, z, s),
            Form.Box => Box(x, y, z, s),
            Form.Cone => Cone(x, y, z, s) - Vector256.Create(s.Round),
            Form.Ring => Length(Length(x, z) - Vector256.Create(s.Size.X), y) - Vector256.Create(s.Size.Y),
            Form.Arc => Arc(x, y, z, s),
            _ => Shield(x, y, z, s),
        };
        if (s.CarveRadius <= 0)
        {
            return d;
        }

        // The carve centre is given in the solid's own axes, so it is subtracted after the turn.
        // Max with the negated ball distance removes the ball from the solid.
        x -= Vector256.Create(s.CarveCenter.X);
        y -= Vector256.Create(s.CarveCenter.Y);
        z -= Vector256.Create(s.CarveCenter.Z);
        return Max(d, Vector256.Create(s.CarveRadius) - Length(x, y, z));
    }

    /// <summary>
    /// The native form leaves the handling of NaN and signed zeros to the processor.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static Wide Min(Wide a, Wide b) => Vector256.MinNative(a, b);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static Wide Max(Wide a, Wide b) => Vector256.MaxNative(a, b);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static Wide Clamp01(Wide a) => Min(Max(a, Wide.Zero), Wide.One);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static Wide Length(Wide x, Wide y) => Vector256.Sqrt(x * x + y * y);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static Wide Length(Wide x, Wide y, Wide z) => Vector256.Sqrt(x * x + y * y + z * z);

    /// <summary>
    /// An estimate for unequal radii, exact along the axes: radii 2, 1, 1 and the point (4, 0, 0)
    /// give a = 2, b = 1 and a distance of 2. No radius may be zero. The floor under b avoids zero
    /// divided by zero at the centre.
    /// </summary>
    private static Wide Ball(Wide x, Wide y, Wide z, in Solid s)
    {
        x *= 1 / s.Size.X;
        y *= 1 / s.Size.Y;
        z *= 1 / s.Size.Z;
        var a = Length(x, y, z);
        var b = Length(x * (1 / s.Size.X), y * (1 / s.Size.Y), z * (1 / s.Size.Z));
        return a * (a - Wide.One) / Max(b, Vector256.Create(1e-6f));
    }

    /// <summary>
    /// Two balls, radius ra at y = 0 and rb at y = h, joined by a slanted side. The radii must not
    /// differ by more than h, or the square root gives NaN.
    /// </summary>
    private static Wide Limb(Wide x, Wide y, Wide z, in Solid s)
    {
        float ra = s.Size.X,
            h = s.Size.Y,
            rb = s.Size.Z;
        var b = (ra - rb) / h;
        var a = MathF.Sqrt(1 - b * b);
        var side = Length(x, z);
        // Position along the slanted side: below 0 the lower ball is nearest, above a * h the
        // upper one.
        var k = y * a - side * b;
        var low = Vector256.LessThan(k, Wide.Zero);
        var high = Vector256.GreaterThan(k, Vector256.Create(a * h));
        var end = Length(side, Vector256.ConditionalSelect(high, y - Vector256.Create(h), y));
        end -= Vector256.ConditionalSelect(high, Vector256.Create(rb), Vector256.Create(ra));
        return Vector256.ConditionalSelect(low | high, end, side * a + y * b - Vector256.Create(ra));
    }

    private static Wide Box(Wide x, Wide y, Wide z, in Solid s)
    {
        var slope = 1f;
        if (s.Bend != 0)
        {
            // Bending distorts space, so the result is no longer a true distance; slope shrinks it
            // to compensate.
            z += x * x * s.Bend;
            slope = 0.75f;
        }

        var hx = Vector256.Create(s.Size.X);
        var hy = Vector256.Create(s.Size.Y);
        var hz = Vector256.Create(s.Size.Z);
        if (s.Taper != 0)
        {
            // The half width falls from full at the bottom to 1 - Taper at the top: with 0.4 it is
            // 1, 0.8 in the middle, then 0.6.
            hx *= Wide.One - Clamp01(y * (0.5f / s.Size.Y) + Vector256.Create(0.5f)) * s.Taper;
            slope *= 0.85f;
        }

        // Rounding can't exceed the smallest half size. It is taken from the inside, so the outer
        // size stays the same.
        var r = Min(Vector256.Create(s.Round), Min(hx, Min(hy, hz)));
        x = Vector256.Abs(x) - hx + r;
        y = Vector256.Abs(y) - hy + r;
        z = Vector256.Abs(z) - hz + r;
        var outside = Length(Max(x, Wide.Zero), Max(y, Wide.Zero), Max(z, Wide.Zero));
        return (outside + Min(Max(x, Max(y, z)), Wide.Zero) - r) * slope;
    }

    /// <summary>
    /// Here h is half the height: r1 is the radius at -h and r2 at +h. The nearer of cap and
    /// slanted side counts, compared in squares to need one root.
    /// </summary>
    private static Wide Cone(Wide x, Wide y, Wide z, in Solid s)
    {
        float r1 = s.Size.X,
            h = s.Size.Y,
            r2 = s.Size.Z;
        var side = Length(x, z);
        float kx = r2 - r1,
            ky = 2 * h;
        var low = Vector256.LessThan(y, Wide.Zero);
        var ax = side - Min(side, Vector256.ConditionalSelect(low, Vector256.Create(r1), Vector256.Create(r2)));
        var ay = Vector256.Abs(y) - Vector256.Create(h);
        var fromTop = Vector256.Create(r2) - side;
        var t = Clamp01((fromTop * kx + (Vector256.Create(h) - y) * ky) * (1 / (kx * kx + ky * ky)));
        var bx = t * kx - fromTop;
        var by = y - Vector256.Create(h) + t * ky;
        var inside = Vector256.LessThan(bx, Wide.Zero) & Vector256.LessThan(ay, Wide.Zero);
        var d = Vector256.Sqrt(Min(ax * ax + ay * ay, bx * bx + by * by));
        return Vector256.ConditionalSelect(inside, -d, d);
    }

    private static Wide Arc(Wide x, Wide y, Wide z, in Solid s)
    {
        float sin = s.Sin,
            cos = s.Cos;
        var side = Vector256.Abs(x);
        // Past the end of the arc, k measures towards the end point, which closes it with a round
        // cap.
        var beyond = Vector256.GreaterThan(side * cos, y * sin);
        var k = Vector256.ConditionalSelect(beyond, side * sin + y * cos, Length(side, y));
        var squared = x * x + y * y + z * z + Vector256.Create(s.Size.X * s.Size.X) - k * (2 * s.Size.X);
        // Rounding errors can push the square slightly below zero, which would give NaN.
        return Vector256.Sqrt(Max(squared, Wide.Zero)) - Vector256.Create(s.Size.Y);
    }

    /// <summary>Two large circles meet in the lower point; the top is cut flat with a slight arch.</summary>
    private static Wide Shield(Wide x, Wide y, Wide z, in Solid s)
    {
        float w = s.Size.X,
            h = s.Size.Y * 1.55f;
        // The radius of a circle through the side at w and the point h below: w = 1 and h = 2 give
        // 2.5, as 1.5² + 2² = 2.5².
        var r = (w * w + h * h) / (2 * w);
        var side = Vector256.Abs(x);
        // Curves the plate back towards its edges, by 0.45 * w at x = w.
        z += x * x * (0.45f / w);
        var low = y - Vector256.Create(s.Size.Y * 0.45f);
        var curve = Length(side + Vector256.Create(r - w), low) - Vector256.Create(r - w);
        var edge = Vector256.ConditionalSelect(Vector256.GreaterThan(low, Wide.Zero), side, curve) - Vector256.Create(w);
        var top = y - Vector256.Create(s.Size.Y * 0.9f) - side * 0.25f * (Wide.One - side * (1 / w));
        var flat = Max(edge, top);
        var deep = Vector256.Abs(z) - Vector256.Create(s.Size.Z);
        var outside = Length(Max(flat, Wide.Zero), Max(deep, Wide.Zero));
        // Subtracting 0.012 rounds the edges outwards. The factor lowers the estimate without
        // moving the surface.
        return (Min(Max(flat, deep), Wide.Zero) + outside - Vector256.Create(0.012f)) * 0.62f;
    }
}
