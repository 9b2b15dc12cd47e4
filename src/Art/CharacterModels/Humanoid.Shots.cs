using System.Numerics;

namespace Brightoak.Art;

internal sealed partial class Humanoid
{
    private Vector3 Bow(Frame hand)
    {
        const float R = 0.34f;
        // At rest the bow is held across the body, so that its shape shows from the front.
        var aiming = MathF.Min(1, MathF.Abs(_pose.Twist + 8) / 20);
        var forward = _root.Direction(Vector3.Lerp(new Vector3(0.95f, 0.1f, 0.45f), new Vector3(-0.1f, 0, 1), aiming));
        var grip = Frame.Along(hand.Origin, forward, hand.Direction(Vector3.UnitY));
        // The arc bends away from the archer, its plane holds the grip direction.
        var plane = Frame.Along(grip.Point(0, -R, 0), forward, Vector3.Cross(forward, hand.Direction(Vector3.UnitY)));
        _m.Group(0.01f).Arc(plane, R, 0.023f, 58, _c.Wood);
        _m.Group().Arc(plane, R, 0.030f, 12, _c.Trim);
        var (sin, cos) = MathF.SinCos(58 * 0.01745f);
        var top = plane.Point(R * sin, R * cos, 0);
        var end = plane.Point(-R * sin, R * cos, 0);
        _m.Ball(top, 0.028f, _c.Trim);
        _m.Ball(end, 0.028f, _c.Trim);
        var nock = _pose.Draw > 0.05f ? Vector3.Lerp((top + end) * 0.5f, _rightHand, _pose.Draw) : (top + end) * 0.5f;
        _m.Limb(top, nock, 0.007f, 0.007f, _c.White);
        _m.Limb(end, nock, 0.007f, 0.007f, _c.White);
        if (_pose.Draw <= 0.05f)
        {
            return hand.Origin;
        }

        var tip = hand.Origin + Vector3.Normalize(hand.Origin - nock) * 0.13f;
        _m.Limb(nock, tip, 0.011f, 0.011f, _c.White);
        _m.Limb(tip, tip + Vector3.Normalize(tip - nock) * 0.075f, 0.032f, 0.004f, _c.Glow);
        return tip;
    }

    private Vector3 Crossbow(Frame hand)
    {
        _m.Group().Box(hand.Child(0, 0.10f, 0), 0.030f, 0.21f, 0.034f, 0.014f, _c.Wood);
        _m.Arc(hand.Child(0, 0.06f, 0.02f), 0.21f, 0.021f, 62, _c.Steel);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            _m.Limb(hand.Point(side * 0.185f, 0.16f, 0.02f), hand.Point(0, 0.05f, 0.035f), 0.007f, 0.007f, _c.White);
        }

        _m.Limb(hand.Point(0, 0.06f, 0.042f), hand.Point(0, 0.30f, 0.042f), 0.011f, 0.011f, _c.Trim);
        _m.Limb(hand.Point(0, 0.29f, 0.042f), hand.Point(0, 0.36f, 0.042f), 0.028f, 0.004f, _c.Glow);
        return hand.Point(0, 0.34f, 0);
    }

    private Vector3 Bomb(Frame hand)
    {
        _m.Group().Ball(hand.Point(0, 0.13f, 0), 0.105f, Paints.Of(0x3A3452, Surface.Metal));
        _m.Cone(hand.Child(0, 0.235f, 0), 0.036f, 0.036f, 0.016f, 0.006f, _c.Trim);
        _m.Limb(hand.Point(0, 0.245f, 0), hand.Point(0.03f, 0.30f, 0), 0.010f, 0.010f, _c.White);
        _m.Ball(hand.Point(0.035f, 0.31f, 0), 0.028f, _c.Glow);
        return hand.Point(0, 0.30f, 0);
    }

    private Vector3 Fan(Frame hand)
    {
        _m.Group(0.008f);
        for (var i = 0; i < 7; i++)
        {
            var (sin, cos) = MathF.SinCos((i - 3) * 0.30f);
            _m.Limb(
                hand.Point(0, 0.02f, 0),
                hand.Point(sin * 0.27f, 0.02f + cos * 0.27f, 0),
                0.012f,
                0.042f,
                i % 2 == 0 ? _c.Main : _c.Second
            );
        }

        _m.Group().Ball(hand.Point(0, 0.02f, 0.01f), 0.030f, _c.Trim);
        return hand.Point(0, 0.30f, 0);
    }

    private Vector3 Boomerang(Frame hand)
    {
        _m.Group(0.02f);
        var bend = hand.Point(-0.05f, 0.22f, 0);
        _m.Limb(hand.Point(0, -0.05f, 0), bend, 0.030f, 0.042f, _c.Main);
        _m.Limb(bend, hand.Point(-0.30f, 0.27f, 0), 0.042f, 0.026f, _c.Main);
        _m.Group().Ring(Frame.Along(hand.Point(-0.02f, 0.11f, 0), bend - hand.Origin, Vector3.UnitZ), 0.040f, 0.012f, _c.Trim);
        return bend;
    }
}
