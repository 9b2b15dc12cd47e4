/*
 * Builds the hard headgear, along with the bristles and trimmings that brutes and goblins have of
 * their own. Headwear calls these methods with the head radius r. Helmet is the common base to
 * which Plume, Horns or HelmetWings is added, while GreatHelm and SkullMask are complete in
 * themselves. Parts are placed in the frame of _head and sent to _m, whose current group applies
 * to the shapes after it; that is why a method opens a new group when it moves on to a different
 * kind of part.
 */
using System.Numerics;

namespace Brightoak.Art;

internal sealed partial class Humanoid
{
    /// <summary>
    /// The row runs over the centre of the head from front to back. Root depths fall by 0.35r a
    /// step and tip depths by 0.48r, so the bristles lean back more and more, and they shorten
    /// slightly.
    /// </summary>
    private void BristleRow(float r)
    {
        _m.Group(0.02f);
        for (var i = 0; i < 4; i++)
        {
            _m.Limb(
                _head.Point(0, r * 0.75f, r * (0.45f - i * 0.35f)),
                _head.Point(0, r * (1.38f - i * 0.06f), r * (0.30f - i * 0.48f)),
                0.055f,
                0.012f,
                _c.Main
            );
        }
    }

    /// <summary>A tied top-knot, ear rings and one shoulder plate.</summary>
    private void GoblinTrim(float r)
    {
        // The knot would clash with a hat, so only a bareheaded goblin gets it; what follows is
        // added in either case.
        if (_character.Headgear == Headgear.None)
        {
            _m.Group(0.02f);
            var knot = _head.Point(0, r * 0.98f, -r * 0.15f);
            for (var i = 0; i < 4; i++)
            {
                // 1.57 is about a quarter turn, so the four tufts spread all round, and 0.4 turns
                // them off the head's axes. Each is 0.10r lower than the last, which breaks the
                // symmetry.
                var (sin, cos) = MathF.SinCos(i * 1.57f + 0.4f);
                _m.Limb(knot, _head.Point(sin * r * 0.42f, r * (1.62f - 0.10f * i), -r * 0.30f + cos * r * 0.40f), 0.045f, 0.010f, _c.Main);
            }

            // knot is already a placed point, so the frame is made from it directly and only
            // borrows the turn of the head.
            _m.Group().Ring(new Frame(knot, _head.Turn), 0.046f, 0.020f, _c.Leather);
        }

        _m.Group();
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            _m.Ring(_head.Child(side * r * 1.55f, r * 0.06f, -0.03f, 0, 90), 0.032f, 0.011f, _c.Trim);
        }

        _m.Group(0.01f)
            .Ball(
                _chest.Child(_p.ShoulderX * 1.1f, _p.ChestR * 0.65f, 0, 0, 0, -24),
                0.072f,
                0.050f,
                0.075f,
                IsPlated ? _c.Steel : _c.Leather
            );
        // One strap in front and one behind, both from the plated shoulder across to the opposite
        // hip. They use the _chest and _hip frames, so they follow the body and not the head.
        foreach (var face in (ReadOnlySpan<int>)[-1, 1])
        {
            _m.Limb(
                _chest.Point(_p.ShoulderX, _p.ChestR * 0.5f, face * 0.03f),
                _hip.Point(-_p.BellyR * 0.75f, 0.02f, face * _p.BellyR * 0.55f),
                0.020f,
                0.020f,
                _c.Leather
            );
        }
    }

    /// <summary>
    /// Has to cover the skull on its own, since Locks adds no hair shell under a helmet. The trim
    /// is set at nearly the same radius as the steel, so a new shell size needs new trim sizes as
    /// well.
    /// </summary>
    private void Helmet(float r)
    {
        _m.Group()
            .Shell(
                _head.Child(0, r * 0.06f, -r * 0.03f),
                r * 1.12f,
                r * 1.10f,
                r * 1.10f,
                new Vector3(0, -r * 0.68f, r * 1.06f),
                r * 1.14f,
                _c.Steel
            );
        _m.Arc(_head.Child(0, r * 0.03f, 0, 90), r * 1.12f, 0.022f, 82, _c.Trim);
        _m.Ring(_head.Child(0, r * 0.38f, 0.005f, 0, 4), r * 1.07f, 0.021f, _c.Trim);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            _m.Ball(_head.Child(side * r * 1.08f, r * 0.12f, r * 0.1f), 0.022f, 0.046f, 0.046f, _c.Trim);
        }
    }

    private void Plume(float r)
    {
        var flow = _pose.Flow;
        // Shared by both limbs below, with the same 0.17r radius, so the plume bends without a
        // break. As Flow goes from 0 to 1 the bend rises from 0.62r to 1.02r and the tip from
        // -0.05r to 0.85r, which lifts the plume towards level.
        var bend = _head.Point(0, r * (0.62f + flow * 0.4f), -r * (1.62f + flow * 0.35f));
        _m.Group(0.05f).Arc(_head.Child(0, r * 0.06f, -r * 0.05f, 90, 0, 12), r * 1.30f, r * 0.21f, 44, _c.Main);
        _m.Limb(_head.Point(0, r * 1.10f, -r * 0.90f), bend, r * 0.26f, r * 0.17f, _c.Main);
        _m.Limb(bend, _head.Point(0, r * (-0.05f + flow * 0.9f), -r * (1.86f + flow * 0.5f)), r * 0.17f, r * 0.04f, _c.Main);
    }

    /// <summary>
    /// Used for helmet horns, antlers and the skull mask. Each side is two limbs that meet at bend
    /// with radius 0.18r; branched adds two tines, one from the bend and one from halfway up the
    /// outer limb.
    /// </summary>
    private void Horns(float r, Tint tint, bool branched = false)
    {
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            var root = _head.Point(side * r * 0.78f, r * 0.72f, 0);
            var bend = _head.Point(side * r * 1.42f, r * 1.02f, r * 0.05f);
            var tip = _head.Point(side * r * 1.55f, r * 1.72f, r * 0.12f);
            // The group is opened again for each side because the trim ring of the side before has
            // switched to another one.
            _m.Group(0.02f).Limb(root, bend, r * 0.25f, r * 0.18f, tint);
            _m.Limb(bend, tip, r * 0.18f, r * 0.03f, tint);
            if (branched)
            {
                _m.Limb(bend, _head.Point(side * r * 1.98f, r * 1.35f, r * 0.20f), r * 0.13f, r * 0.03f, tint);
                _m.Limb(Vector3.Lerp(bend, tip, 0.5f), _head.Point(side * r * 1.10f, r * 1.75f, r * 0.25f), r * 0.11f, r * 0.03f, tint);
            }
            else
            {
                // The ring is aligned with the first limb, from root towards bend, so that it sits
                // square around the base of the horn. Its radius equals the horn's there and must
                // change with it.
                _m.Group().Ring(Frame.Along(root, bend - root, Vector3.UnitZ), r * 0.25f, 0.018f, _c.Trim);
            }
        }
    }

    private void HelmetWings(float r)
    {
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            // Opened inside the loop, so each wing is a group of its own.
            _m.Group(0.015f);
            for (var i = 0; i < 4; i++)
            {
                // Roots climb by 0.12r a feather and tips by 0.34r, while the tips also move
                // outwards and forwards, so the four feathers open like a fan.
                _m.Limb(
                    _head.Point(side * r * 1.05f, r * (0.30f + i * 0.12f), -r * 0.05f),
                    _head.Point(side * r * (1.22f + i * 0.13f), r * (0.75f + i * 0.34f), -r * (0.92f - i * 0.12f)),
                    r * 0.15f,
                    r * 0.05f,
                    _c.White
                );
            }
        }
    }

    private void GreatHelm(float r)
    {
        // Eye slits and breathing holes are painted on the steel by position, not cut as shapes.
        // The limits are parts of r, so they keep their place on a head of any size.
        var slit = new Tint(
            _c.Steel.Color,
            Surface.Metal,
            q =>
            {
                // "is var x" matches any value and only names the distance from the centre line,
                // so both slits are tested at once. They run from 0.10r to 0.68r on each side,
                // leaving a steel bar between them.
                var eyes = q.Z > 0 && MathF.Abs(q.Y - r * 0.02f) < r * 0.10f && MathF.Abs(q.X) is var x && x > r * 0.10f && x < r * 0.68f;
                // The remainder repeats every 0.22r, giving slots at 0 to 0.07r, 0.22r to 0.29r
                // and 0.44r to 0.5r on each side. The two halves of the first join into one middle
                // slot 0.14r wide.
                var holes =
                    q.Z > 0
                    && q.Y < -r * 0.30f
                    && q.Y > -r * 0.75f
                    && MathF.Abs(q.X) % (r * 0.22f) < r * 0.07f
                    && MathF.Abs(q.X) < r * 0.5f;
                // A character with an Eyes value shows that colour through the slits; without one
                // they are dark.
                return eyes ? new Vector4(_character.Eyes is { } glow ? Tones.Rgb(glow) : Tones.Rgb(0x2A2038), 1)
                    : holes ? new Vector4(Tones.Rgb(0x4A4460), 0.8f)
                    : new Vector4(_c.Steel.Color, 0);
            }
        );
        _m.Group(0.02f).Cone(_head.Child(0, -r * 0.12f, 0), r * 1.02f, r * 1.10f, r * 0.80f, 0.03f, slit);
        _m.Ball(_head.Child(0, r * 0.62f, 0), r * 1.08f, r * 0.55f, r * 1.08f, _c.Steel);
        _m.Group().Ring(_head.Child(0, r * 0.58f, 0), r * 1.13f, 0.020f, _c.Trim);
        _m.Box(_head.Child(0, -r * 0.10f, r * 1.10f), 0.014f, r * 0.70f, 0.016f, 0.01f, _c.Trim);
        _m.Limb(_head.Point(0, r * 1.1f, 0), _head.Point(0, r * 1.55f, -r * 0.12f), 0.045f, 0.014f, _c.Main);
    }

    /// <summary>The skull of a beast worn as a cap; its snout shades the forehead.</summary>
    private void SkullMask(float r)
    {
        _m.Group(0.03f)
            .Shell(
                _head.Child(0, r * 0.16f, -r * 0.05f),
                r * 1.13f,
                r * 1.05f,
                r * 1.12f,
                new Vector3(0, -r * 1.02f, r * 0.62f),
                r * 1.42f,
                _c.Bone
            );
        _m.Limb(_head.Point(0, r * 0.80f, r * 0.62f), _head.Point(0, r * 0.74f, r * 1.20f), r * 0.40f, r * 0.24f, _c.Bone);
        _m.Group();
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            _m.Ball(_head.Point(side * r * 0.30f, r * 1.02f, r * 0.72f), r * 0.13f, _c.Dark);
            // Fangs hang from the end of the snout, at 1.28r forward, so they must move with the
            // snout's tip at 1.20r.
            _m.Limb(
                _head.Point(side * r * 0.16f, r * 0.60f, r * 1.28f),
                _head.Point(side * r * 0.17f, r * 0.36f, r * 1.34f),
                r * 0.07f,
                r * 0.02f,
                _c.White
            );
        }

        // Left unbranched, these horns also get the trim rings at their roots.
        Horns(r, _c.Bone);
    }
}
