/*
 * Builds the weapons that have a shaft, each in the frame of the hand that holds it, with the
 * shaft along Y and the grip around zero. The methods add their shapes to the shared builder _m
 * and return a point at the business end: the blade tip for the scythe, the centre of the glow for
 * the staff, and a spot at or near the top for the others. Where a size is taken, it scales most
 * measures but not all, so small fixed thicknesses and gaps stay the same on large weapons.
 */
using System.Numerics;

namespace Brightoak.Art;

internal sealed partial class Humanoid
{
    private Vector3 Axe(Frame hand, float size)
    {
        // The heavy stance makes a two-handed axe: top at 0.42 instead of 0.32, more handle below
        // the hand, and a blade on both sides.
        var two = _character.Stance == Stance.Heavy;
        var top = (two ? 0.42f : 0.32f) * size;
        _m.Group()
            .Limb(hand.Point(0, two ? -0.26f * size : -0.10f, 0), hand.Point(0, top + 0.04f, 0), 0.022f * size, 0.024f * size, _c.Wood);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            // The one-handed axe has a short spike here in place of the second blade. It is drawn
            // before a new group is opened and so belongs with the shaft.
            if (side < 0 && !two)
            {
                _m.Limb(hand.Point(-0.02f, top - 0.03f, 0), hand.Point(-0.11f * size, top - 0.02f, 0), 0.030f, 0.006f, _c.Steel);
                continue;
            }

            _m.Group(0.012f).Box(hand.Child(side * 0.05f * size, top - 0.03f, 0), 0.05f * size, 0.045f * size, 0.020f, 0.01f, _c.Steel);
            _m.Box(
                hand.Child(side * 0.125f * size, top - 0.03f, 0, 0, 0, side * 90),
                0.125f * size,
                0.045f * size,
                0.016f,
                0.01f,
                s_edge,
                -0.35f
            );
        }

        _m.Group().Ring(hand.Child(0, top - 0.10f, 0), 0.028f * size, 0.014f, _c.Trim);
        return hand.Point(0, top + 0.05f, 0);
    }

    private Vector3 Hammer(Frame hand, float size)
    {
        var top = 0.40f * size;
        _m.Group().Limb(hand.Point(0, -0.26f * size, 0), hand.Point(0, top, 0), 0.023f * size, 0.026f * size, _c.Wood);
        _m.Box(hand.Child(0, top, 0), 0.155f * size, 0.085f * size, 0.085f * size, 0.022f, _c.Steel);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            // The bands reach 0.156 from the middle and the head 0.155, so they just cover its
            // ends.
            _m.Box(hand.Child(side * 0.130f * size, top, 0), 0.026f * size, 0.096f * size, 0.096f * size, 0.014f, _c.Trim);
        }

        _m.Ball(hand.Child(0, top, 0.085f * size), 0.040f * size, 0.040f * size, 0.018f, _c.Glow);
        return hand.Point(0, top + 0.09f * size, 0);
    }

    private Vector3 Mace(Frame hand, float size)
    {
        var top = 0.30f * size;
        _m.Group().Limb(hand.Point(0, -0.09f, 0), hand.Point(0, top, 0), 0.020f, 0.022f, _c.Leather);
        _m.Ball(hand.Point(0, top, 0), 0.075f * size, _c.Steel);
        for (var i = 0; i < 8; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            // Runs from -0.875 to 0.875 in steps of 0.25. With out1 this gives directions of
            // length 1, so the spikes spread over the ball in a spiral. More than eight turns of
            // the loop would push y past 1 and make the root NaN; adapt 3.5 and 0.25 to the count.
            var y = (i - 3.5f) * 0.25f;
            var out1 = MathF.Sqrt(1 - y * y);
            _m.Limb(
                hand.Point(sin * out1 * 0.06f * size, top + y * 0.06f * size, cos * out1 * 0.06f * size),
                hand.Point(sin * out1 * 0.12f * size, top + y * 0.12f * size, cos * out1 * 0.12f * size),
                0.024f * size,
                0.006f,
                _c.Trim
            );
        }

        return hand.Point(0, top + 0.12f * size, 0);
    }

    private Vector3 Club(Frame hand, float size)
    {
        var s = size * 1.1f;
        _m.Group(0.02f).Limb(hand.Point(0, -0.09f * s, 0), hand.Point(0, 0.36f * s, 0), 0.026f * s, 0.072f * s, _c.Wood);
        _m.Group();
        for (var i = 0; i < 6; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            var y = (0.24f + i * 0.028f) * s;
            // The studs begin inside the wood, which hides their wide ends.
            _m.Limb(
                hand.Point(cos * 0.05f * s, y, sin * 0.05f * s),
                hand.Point(cos * 0.115f * s, y + 0.01f, sin * 0.115f * s),
                0.024f * s,
                0.006f,
                _c.White
            );
        }

        _m.Ring(hand.Child(0, 0.17f * s, 0), 0.050f * s, 0.014f * s, _c.Steel);
        return hand.Point(0, 0.43f * s, 0);
    }

    /// <summary>Torn out of the ground, with the earth still on it.</summary>
    private Vector3 Gravestone(Frame hand, float size)
    {
        var stone = Tones.Rgb(0xA9A5B8);
        var cut = new Tint(
            stone,
            Surface.Cloth,
            q =>
            {
                // Divided by size, so the cross keeps its place on a larger stone; size must not
                // be zero. At size 2 an X of 0.03 becomes 0.015 and still lies in the upright bar.
                // Z is not tested, so front and back both carry the cross.
                float x = MathF.Abs(q.X) / size,
                    y = q.Y / size;
                var cross = x < 0.016f && y is > -0.06f and < 0.09f || x < 0.055f && MathF.Abs(y - 0.035f) < 0.016f;
                return new Vector4(cross ? Tones.Ink(stone, 0.6f) : stone, 0);
            }
        );
        var slab = hand.Child(0, 0.26f * size, 0);
        _m.Group(0.01f).Box(slab, 0.115f * size, 0.155f * size, 0.040f * size, 0.018f, cut);
        // A round disc set on edge gives the slab its curved top, which ends near 0.52, the height
        // returned. Its colour repeats the number used for stone, so change both.
        _m.Cone(slab.Child(0, 0.15f * size, 0, 0, 90), 0.113f * size, 0.113f * size, 0.022f * size, 0.018f, Paints.Of(0xA9A5B8));
        _m.Group(0.02f).Limb(hand.Point(0, -0.10f * size, 0), hand.Point(0, 0.14f * size, 0), 0.034f * size, 0.040f * size, _c.Wood);
        _m.Limb(
            slab.Point(-0.08f * size, -0.15f * size, 0),
            slab.Point(0.08f * size, -0.15f * size, 0),
            0.050f * size,
            0.042f * size,
            _c.Wood
        );
        return hand.Point(0, 0.52f * size, 0);
    }

    private Vector3 Spear(Frame hand, float size)
    {
        var top = 0.40f * size;
        _m.Group().Limb(hand.Point(0, -0.30f * size, 0), hand.Point(0, top, 0), 0.017f, 0.019f, _c.Wood);
        _m.Ring(hand.Child(0, top - 0.02f, 0), 0.026f, 0.015f, _c.Trim);
        _m.Limb(hand.Point(0, top - 0.03f, 0.01f), hand.Point(0.05f, top - 0.14f - _pose.Flow * 0.02f, -0.04f), 0.030f, 0.012f, _c.Main);
        // The blade is two boxes that meet near top + 0.09 and overlap slightly. Their measures do
        // not use size, so a larger spear gets a longer shaft but the same blade.
        _m.Box(hand.Child(0, top + 0.045f, 0), 0.052f, 0.045f, 0.015f, 0.008f, s_edge, -0.4f);
        _m.Box(hand.Child(0, top + 0.155f, 0), 0.064f, 0.070f, 0.015f, 0.008f, s_edge, 0.94f);
        return hand.Point(0, top + 0.22f, 0);
    }

    private Vector3 Scythe(Frame hand)
    {
        _m.Group().Limb(hand.Point(0, -0.30f, 0), hand.Point(0, 0.42f, 0), 0.018f, 0.021f, _c.Wood);
        _m.Group(0.01f);
        // from keeps the start of the blade for the glowing ball, while last moves on with each
        // piece.
        var (from, last) = (hand.Point(0, 0.40f, 0), hand.Point(0, 0.40f, 0));
        for (var i = 1; i <= 4; i++)
        {
            var t = i / 4f;
            // The drop grows with the square of t, which curves the blade: (-0.17, 0.38) halfway
            // and (-0.34, 0.20) at the tip.
            var next = hand.Point(-0.34f * t, 0.44f - 0.24f * t * t, 0);
            // The 0.25 equals one step of t, so each piece begins as thick as the one before it
            // ended. With another number of pieces it has to change too.
            _m.Limb(last, next, 0.052f * (1.15f - t + 0.25f), 0.052f * (1.15f - t), _c.Steel);
            last = next;
        }

        _m.Group().Ball(from, 0.036f, _c.Glow);
        return last;
    }

    private Vector3 Staff(Frame hand)
    {
        var holy = _character.Weapon == Weapon.HolyStaff;
        _m.Group().Limb(hand.Point(0, -0.32f, 0), hand.Point(0, 0.30f, 0), 0.019f, 0.024f, holy ? _c.White : _c.Wood);
        _m.Ring(hand.Child(0, 0.27f, 0), 0.026f, 0.014f, _c.Trim);
        // The head shapes, the glow and the returned point all hang from this frame, so moving it
        // moves the whole head.
        var top = hand.Child(0, 0.41f, 0);
        if (holy)
        {
            _m.Arc(top.Child(0, 0, 0, 0, 0, 180), 0.098f, 0.020f, 138, _c.Trim);
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            {
                _m.Limb(top.Point(side * 0.095f, -0.02f, 0), top.Point(side * 0.185f, 0.075f, -0.01f), 0.028f, 0.008f, _c.White);
            }
        }
        else if (_character.Weapon == Weapon.Crook)
        {
            _m.Group(0.01f).Arc(top.Child(0.03f, 0, 0, 0, 0, -35), 0.10f, 0.022f, 130, _c.Wood);
            _m.Limb(top.Point(-0.06f, 0.07f, 0), top.Point(-0.15f, 0.15f, 0.01f), 0.030f, 0.006f, _c.Second);
        }
        else
        {
            // Weapons other than the holy staff and the crook get three prongs, a third of a turn
            // apart. They swing out from 0.03 to 0.088 and back to 0.05, and so form a cage around
            // the glow.
            for (var i = 0; i < 3; i++)
            {
                var (sin, cos) = MathF.SinCos(i * 2.094f + 0.5f);
                _m.Limb(top.Point(cos * 0.03f, -0.11f, sin * 0.03f), top.Point(cos * 0.088f, 0.01f, sin * 0.088f), 0.020f, 0.017f, _c.Wood);
                _m.Limb(top.Point(cos * 0.088f, 0.01f, sin * 0.088f), top.Point(cos * 0.05f, 0.095f, sin * 0.05f), 0.017f, 0.008f, _c.Wood);
            }
        }

        // Opened as a group of its own after whichever head was drawn; the radius grows from 0.056
        // to 0.078 at Power 1.
        _m.Group().Ball(top.Point(0, 0, 0), 0.056f + 0.022f * _pose.Power, _c.Glow);
        return top.Origin;
    }
}
