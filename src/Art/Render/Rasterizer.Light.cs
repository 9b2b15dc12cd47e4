using System.Numerics;
using System.Runtime.Intrinsics;
using Wide = System.Runtime.Intrinsics.Vector256<float>;

namespace Brightoak.Art;

internal sealed partial class Rasterizer
{
    private const int MostSamples = 4;
    private const int MostPoints = CellPixels * CellPixels * MostSamples * MostSamples;
    private static readonly Vector3 s_sun = Vector3.Normalize(new Vector3(-0.52f, 0.70f, 0.52f));
    private static readonly Vector3 s_gleam = Vector3.Normalize(s_sun + Vector3.UnitZ);
    private static readonly Vector3[] s_corners = [new(1, -1, -1), new(-1, -1, 1), new(-1, 1, -1), new(1, 1, 1)];

    /// <summary>Lights one cell. Sub-pixels of a pixel that show the same solid share their light.</summary>
    private void Light(int left, int top, ReadOnlySpan<int> list)
    {
        Span<Vector3> points = stackalloc Vector3[MostPoints];
        Span<(int Pixel, int Hit)> owners = stackalloc (int, int)[MostPoints];
        var count = 0;
        for (var y = top; y < Math.Min(top + CellPixels, PixelsHigh); y++)
        {
            for (var x = left; x < Math.Min(left + CellPixels, PixelsWide); x++)
            {
                var first = y * _samples * _width + x * _samples;
                var known = count;
                for (var k = 0; k < _samples * _samples; k++)
                {
                    var i = first + k / _samples * _width + k % _samples;
                    if (_scratch.Part[i] >= 0 && !owners[known..count].Contains((first, _scratch.Hit[i])))
                    {
                        owners[count] = (first, _scratch.Hit[i]);
                        points[count++] = Middle(first, _scratch.Hit[i]);
                    }
                }
            }
        }

        for (var i = 0; i < count; i += Lanes)
        {
            var end = Math.Min(i + Lanes, count);
            Light(points[i..end], owners[i..end], list);
        }
    }

    /// <summary>The point nearest to the middle of all that a pixel shows of a solid.</summary>
    private Vector3 Middle(int first, int hit)
    {
        var sum = Vector2.Zero;
        var count = 0;
        for (var k = 0; k < _samples * _samples; k++)
        {
            var i = first + k / _samples * _width + k % _samples;
            if (_scratch.Part[i] >= 0 && _scratch.Hit[i] == hit)
            {
                sum += new Vector2(k % _samples, k / _samples);
                count++;
            }
        }

        var (best, nearest) = (first, float.MaxValue);
        for (var k = 0; k < _samples * _samples; k++)
        {
            var i = first + k / _samples * _width + k % _samples;
            var away = Vector2.DistanceSquared(sum / count, new Vector2(k % _samples, k / _samples));
            if (_scratch.Part[i] >= 0 && _scratch.Hit[i] == hit && away < nearest)
            {
                best = i;
                nearest = away;
            }
        }

        return new Vector3(ToSpace(best % _width + 0.5f, best / _width + 0.5f), _scratch.Depth[best]);
    }

    private void Light(ReadOnlySpan<Vector3> points, ReadOnlySpan<(int Pixel, int Hit)> owners, ReadOnlySpan<int> list)
    {
        const float E = 0.0035f;
        Span<float> lanes = stackalloc float[Lanes * 3];
        for (var i = 0; i < Lanes; i++)
        {
            var p = points[Math.Min(i, owners.Length - 1)];
            lanes[i] = p.X;
            lanes[i + Lanes] = p.Y;
            lanes[i + Lanes * 2] = p.Z;
        }

        var x = Vector256.Create<float>(lanes);
        var y = Vector256.Create<float>(lanes[Lanes..]);
        var z = Vector256.Create<float>(lanes[(Lanes * 2)..]);
        Wide nx = Wide.Zero,
            ny = Wide.Zero,
            nz = Wide.Zero;
        foreach (var corner in s_corners)
        {
            var d = Field.Distance(
                _solids,
                list,
                x + Vector256.Create(corner.X * E),
                y + Vector256.Create(corner.Y * E),
                z + Vector256.Create(corner.Z * E)
            );
            nx += d * corner.X;
            ny += d * corner.Y;
            nz += d * corner.Z;
        }

        var length = Distances.Max(Vector256.Sqrt(nx * nx + ny * ny + nz * nz), Vector256.Create(1e-9f));
        nx = nx / length;
        ny = ny / length;
        nz = nz / length;
        var close = Field.Distance(_solids, list, x + nx * 0.05f, y + ny * 0.05f, z + nz * 0.05f);
        var wide = Field.Distance(_solids, list, x + nx * 0.10f, y + ny * 0.10f, z + nz * 0.10f);
        var open = Vector256.Create(0.35f) + close * (0.40f / 0.05f) + wide * (0.25f / 0.10f);
        open = Distances.Min(Distances.Max(open, Wide.Zero), Wide.One);
        var lit = nx * s_sun.X + ny * s_sun.Y + nz * s_sun.Z;
        var reached = Field.Open(_solids, list, x + nx * 0.012f, y + ny * 0.012f, z + nz * 0.012f, lit, s_sun);
        lit = Vector256.ConditionalSelect(Vector256.GreaterThan(lit, Wide.Zero), lit * reached, lit);
        for (var i = 0; i < owners.Length; i++)
        {
            Paint(owners[i], new Vector3(nx[i], ny[i], nz[i]), lit[i], open[i]);
        }
    }

    /// <summary>Colours all sub-pixels of a pixel that show one solid.</summary>
    private void Paint((int Pixel, int Hit) owner, Vector3 normal, float lit, float open)
    {
        ref readonly var s = ref _solids[owner.Hit];
        var known = new Vector4(-1);
        var color = Vector3.Zero;
        for (var k = 0; k < _samples * _samples; k++)
        {
            var i = owner.Pixel + k / _samples * _width + k % _samples;
            if (_scratch.Part[i] < 0 || _scratch.Hit[i] != owner.Hit)
            {
                continue;
            }

            var paint = new Vector4(s.Tint.Color, 0);
            if (s.Tint.Paint != null)
            {
                var p = new Vector3(ToSpace(i % _width + 0.5f, i / _width + 0.5f), _scratch.Depth[i]);
                paint = s.Tint.Paint(s.ToLocal(p));
            }

            if (paint != known)
            {
                known = paint;
                color = Shade(paint.AsVector3(), paint.W, s.Tint.Surface, normal, lit, open);
            }

            _scratch.Color[i] = color;
        }
    }

    private static Vector3 Shade(Vector3 color, float flat, Surface surface, Vector3 n, float lit, float open)
    {
        if (surface == Surface.Glow)
        {
            return Vector3.Lerp(color, Vector3.One, 0.75f * Tones.Step(0.45f, 0.95f, n.Z));
        }

        var shaded = Tones.Band(color, lit * 0.9f + (open - 1) * 0.55f, surface);
        var gleam = Vector3.Dot(n, s_gleam);
        switch (surface)
        {
            case Surface.Metal:
                shaded = Vector3.Lerp(shaded, Tones.Lift(color, 0.75f), lit > 0 ? 0.85f * Tones.Step(0.93f, 0.965f, gleam) : 0);
                shaded = Vector3.Lerp(
                    shaded,
                    Tones.Lift(color, 0.30f),
                    0.6f * Tones.Step(0.25f, 0.45f, n.X) * Tones.Step(0.1f, -0.2f, n.Y)
                );
                break;
            case Surface.Gem:
                shaded = Vector3.Lerp(shaded, Vector3.One, 0.9f * Tones.Step(0.94f, 0.97f, gleam));
                shaded = Vector3.Lerp(shaded, Tones.Lift(color, 0.45f), 0.7f * Tones.Step(0.15f, 0.6f, n.X - n.Y * 0.6f));
                break;
            case Surface.Skin:
                shaded = Vector3.Lerp(shaded, Tones.Lift(color, 0.5f), 0.35f * Tones.Step(0.95f, 0.98f, gleam));
                break;
        }

        // A thin cool light from behind lifts the character off the ground.
        var rim = Tones.Step(0.48f, 0.30f, n.Z) * Tones.Step(0.15f, 0.5f, n.X * 0.55f + n.Y * 0.85f);
        shaded = Vector3.Lerp(shaded, Tones.Lift(color, 0.55f), rim * 0.55f * open);
        return Vector3.Lerp(shaded, color, flat);
    }
}
