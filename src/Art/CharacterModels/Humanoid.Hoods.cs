/*
 * Builds the soft headwear of a figure: hood, feather, bandana, mask and veil. The methods add
 * shapes to the shared builder _m, placed in the head's frame and mostly sized as multiples of the
 * head radius r. Group starts a new set and later calls on _m join it, so the order of calls
 * decides which shapes belong together. Loose ends read _pose.Flow and stream further behind,
 * towards negative Z, as it grows.
 */
using System.Numerics;

namespace Brightoak.Art;

internal sealed partial class Humanoid
{
    private void Hood(float r, Tint cloth, float open)
    {
        // A larger open lifts the vector and widens the size after it: from -0.42 r and 0.92 r at
        // 0 to -0.22 r and 1.02 r at 1.
        _m.Group(0.03f)
            .Shell(
                _head.Child(0, r * 0.05f, -r * 0.08f),
                r * 1.18f,
                r * 1.17f,
                r * 1.14f,
                new Vector3(0, -r * (0.42f - open * 0.2f), r * 1.02f),
                r * (0.92f + open * 0.1f),
                Seamed(cloth)
            );
        _m.Limb(
            _head.Point(0, r * 0.72f, -r * 0.62f),
            _head.Point(0, r * 0.62f, -r * (1.55f + _pose.Flow * 0.3f)),
            r * 0.56f,
            r * 0.10f,
            cloth
        );
        _m.Group(0.02f).Cone(_chest.Child(0, 0.085f, 0, 0, -4), 0.185f, 0.10f, 0.028f, 0.022f, cloth);
        _m.Group().Ball(_chest.Child(0, 0.075f, 0.165f), 0.032f, 0.032f, 0.018f, _c.Jewel);
    }

    /// <summary>Cloth with a sewn band from ear to ear, so that large hoods are not plain from behind.</summary>
    private Tint Seamed(Tint cloth)
    {
        var r = _p.HeadR;
        var band = Tones.Lift(cloth.Color, 0.22f);
        var thread = Tones.Ink(cloth.Color, 0.45f);
        // The copy differs from cloth in its Paint alone, so the caller's tint stays as it was.
        return cloth with
        {
            Paint = q =>
            {
                // Distance from a sloping middle line. With r = 1 that line lies at Y -0.30 where
                // Z is 0 and climbs to -0.05 at Z -1. Up to 0.13 is band, up to 0.17 thread, and
                // the rest plain cloth, as is everything in front of Z 0.2.
                var y = MathF.Abs(q.Y + r * 0.30f + q.Z * 0.25f);
                return new Vector4(
                    q.Z > r * 0.2f || y > r * 0.17f ? cloth.Color
                        : y > r * 0.13f ? thread
                        : band,
                    0
                );
            },
        };
    }

    private void Feather(float r, float height)
    {
        _m.Group(0.02f);
        var root = _head.Point(r * 0.80f, r * height, r * 0.10f);
        // Both limbs are 0.046 thick at this point, so the quill bends without a step; change the
        // two together.
        var middle = _head.Point(r * 1.15f, r * (height + 0.68f), -r * 0.25f);
        _m.Limb(root, middle, 0.016f, 0.046f, _c.Second);
        _m.Limb(middle, _head.Point(r * 1.02f, r * (height + 1.10f), -r * (0.75f + _pose.Flow * 0.3f)), 0.046f, 0.010f, _c.Second);
        _m.Group().Ball(root, 0.030f, _c.Trim);
    }

    private void Bandana(float r)
    {
        // Goblins have their eyes higher up.
        var up = _character.Body == Body.Goblin ? r * 0.16f : 0;
        _m.Group(0.02f)
            .Shell(
                _head.Child(0, r * 0.10f + up, -r * 0.04f),
                r * 1.13f,
                r * 1.06f,
                r * 1.10f,
                new Vector3(0, -r * 0.92f, r * 0.55f),
                r * 1.38f,
                _c.Main
            );
        // up is above zero for goblins alone, so it also serves as the test for their narrower
        // ring.
        _m.Group().Ring(_head.Child(0, r * 0.34f + up, 0, 0, 8), r * (up > 0 ? 0.98f : 1.06f), 0.024f, _c.Second);
        Ribbons(r, 0.30f, _c.Main);
    }

    private void Ribbons(float r, float height, Tint tint)
    {
        var knot = _head.Point(r * 0.15f, r * height, -r * 1.08f);
        _m.Group(0.01f).Ball(knot, 0.036f, tint);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            // Turned by the root and not by the head, so the ends keep hanging down when the head
            // tilts. At Flow 1 the fall is (0.06, -0.01, -0.25), almost level.
            var fall = new Vector3(side * 0.06f, -0.15f + _pose.Flow * 0.14f, -0.09f - _pose.Flow * 0.16f);
            _m.Limb(knot, knot + _root.Direction(fall), 0.036f, 0.020f, tint);
        }
    }

    private void Mask(float r)
    {
        _m.Group(0.02f).Ball(_head.Child(0, -r * 0.56f, r * 0.10f), r * 0.93f, r * 0.40f, r * 0.92f, _c.Second);
        var knot = _head.Point(0, -r * 0.55f, -r * 0.95f);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            _m.Limb(
                knot,
                knot + _root.Direction(new Vector3(side * 0.07f, -0.13f + _pose.Flow * 0.10f, -0.12f - _pose.Flow * 0.12f)),
                0.045f,
                0.022f,
                _c.Second
            );
        }
    }

    private void Veil(float r)
    {
        // Only the lower end of the cloth gets the sway, so the veil swings from the head and
        // stays fixed at the top.
        var sway = _pose.Flow * 0.15f;
        _m.Group(0.04f)
            .Shell(
                _head.Child(0, r * 0.08f, -r * 0.08f),
                r * 1.17f,
                r * 1.13f,
                r * 1.12f,
                new Vector3(0, -r * 0.62f, r * 1.10f),
                r * 1.14f,
                _c.White
            );
        _m.Limb(_head.Point(0, -r * 0.15f, -r * 0.45f), _head.Point(0, -r * 1.25f, -r * 0.85f - sway), r * 0.95f, r * 0.85f, _c.White);
        _m.Group().Ring(_head.Child(0, r * 0.50f, 0, 0, 6), r * 1.05f, 0.022f, _c.Trim);
        _m.Ball(_head.Child(0, r * 0.60f, r * 1.06f), 0.034f, 0.044f, 0.020f, _c.Jewel);
    }
}
