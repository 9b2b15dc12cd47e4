/*
 * Draws the one thing a figure carries on its back. Luggage picks the method from the character,
 * and that method adds its shapes to the shared builder _m. Positions hang from the chest frame,
 * so the load follows the upper body. The pelt and the streamers also read _pose and move with it,
 * while the other loads are rigid.
 */
using System.Numerics;

namespace Brightoak.Art;

internal sealed partial class Humanoid
{
    private static readonly Tint s_fur = Paints.Of(0x7A5238);
    /// <summary>
    /// Colours both the shoulders of the pelt and the flower basket, so a change here shows in two
    /// places.
    /// </summary>
    private static readonly Tint s_paleFur = Paints.Of(0xB98A5E);

    private void Luggage()
    {
        // A value without a case draws nothing.
        switch (_character.Luggage)
        {
            // The enum needs the Art prefix, because within this class the bare name Luggage means
            // the method.
            case Art.Luggage.Backpack:
                Backpack();
                break;
            case Art.Luggage.FlowerBasket:
                FlowerBasket();
                break;
            case Art.Luggage.Scrolls:
                Scrolls();
                break;
            case Art.Luggage.Pelt:
                Pelt();
                break;
            case Art.Luggage.Moon:
                Moon();
                break;
            case Art.Luggage.Streamers:
                Streamers();
                break;
        }
    }

    private void Backpack()
    {
        // The other parts are placed from this frame, so moving or tilting it carries the whole
        // pack along.
        var at = _chest.Child(0, -0.035f, -0.20f, 0, 8);
        _m.Group(0.02f).Box(at, 0.125f, 0.115f, 0.070f, 0.045f, _c.Leather);
        _m.Group(0.01f).Box(at.Child(0, 0.045f, -0.025f), 0.132f, 0.055f, 0.062f, 0.035f, _c.Wood);
        _m.Ball(at.Child(0, -0.020f, -0.090f), 0.024f, 0.028f, 0.014f, _c.Trim);
        // A rolled blanket.
        _m.Group().Limb(at.Point(-0.165f, 0.130f, 0), at.Point(0.165f, 0.130f, 0), 0.052f, 0.052f, _c.Second);
    }

    private void FlowerBasket()
    {
        var at = _chest.Child(0, -0.045f, -0.20f, 0, 10);
        _m.Group(0.01f).Cone(at, 0.085f, 0.130f, 0.095f, 0.014f, s_paleFur);
        _m.Group().Ring(at.Child(0, 0.095f, 0), 0.132f, 0.020f, _c.Wood);
        _m.Ring(at.Child(0, 0.010f, 0), 0.112f, 0.014f, _c.Wood);
        ReadOnlySpan<uint> colors = [0xFF8AB8, 0xFFE15A, 0xFFFFFF, 0xFF7A5A, 0xC98CFF];
        for (var i = 0; i < colors.Length; i++)
        {
            // Five flowers stand 72 degrees apart, at heights 0.130 and 0.155 in turn. As five is
            // odd, the first and the last are neighbours at the same height.
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / colors.Length);
            _m.Group().Ball(at.Point(sin * 0.080f, 0.130f + i % 2 * 0.025f, cos * 0.080f - 0.02f), 0.050f, Paints.Of(colors[i]));
        }
    }

    private void Scrolls()
    {
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            // The scrolls lean 48 degrees to either side and cross. Side -1 lies at Z -0.163 and
            // side 1 at -0.207, so one passes behind the other.
            var at = _chest.Child(0, -0.02f, -0.185f - side * 0.022f, 0, 0, side * 48);
            _m.Group().Limb(at.Point(0, -0.20f, 0), at.Point(0, 0.20f, 0), 0.046f, 0.046f, _c.White);
            foreach (var end in (ReadOnlySpan<int>)[-1, 1])
            {
                _m.Limb(at.Point(0, end * 0.20f, 0), at.Point(0, end * 0.245f, 0), 0.028f, 0.028f, _c.Trim);
            }

            _m.Ring(at, 0.050f, 0.016f, side < 0 ? _c.Dark : _c.Second);
        }
    }

    private void Pelt()
    {
        // Flow lifts the tilt from 8 degrees at rest to 28 at 1. Fur and fringe are placed from
        // this frame and swing with it.
        var top = _chest.Child(0, 0.07f, -0.06f, _pose.Sway * 3, 8 + _pose.Flow * 20);
        _m.Group(0.03f).Ball(top, 0.205f, 0.075f, 0.125f, s_paleFur);
        _m.Group(0.03f).Box(top.Child(0, -0.15f, -0.085f), 0.165f, 0.135f, 0.030f, 0.03f, s_fur);
        for (var i = -2; i <= 2; i++)
        {
            var edge = top.Point(i * 0.068f, -0.26f, -0.09f);
            // The fringe is longest in the middle: it falls 0.085 there and 0.061 at the outer
            // tufts.
            _m.Limb(edge, edge + top.Direction(new Vector3(i * 0.01f, -0.085f + Math.Abs(i) * 0.012f, -0.01f)), 0.044f, 0.010f, s_fur);
        }
    }

    /// <summary>A sickle that stands behind the shoulders.</summary>
    private void Moon()
    {
        var at = _chest.Child(0, -0.02f, -0.20f);
        _m.Group(0.01f).Arc(at.Child(0, 0.02f, 0, 0, 0, 180), 0.205f, 0.034f, 105, _c.Trim);
        _m.Ball(at.Point(0, -0.185f, -0.01f), 0.048f, _c.Glow);
    }

    private void Streamers()
    {
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            var knot = _chest.Point(side * 0.06f, 0.04f, -0.13f);
            // Side multiplies the sway too, so the streamers spread apart together instead of both
            // drifting one way.
            var middle = _chest.Point(side * (0.15f + _pose.Sway * 0.02f), -0.12f, -0.21f - _pose.Flow * 0.05f);
            var tip = _chest.Point(side * (0.27f + _pose.Flow * 0.04f), -0.25f + _pose.Flow * 0.10f, -0.24f - _pose.Flow * 0.12f);
            _m.Group(0.02f).Limb(knot, middle, 0.036f, 0.046f, _c.White);
            _m.Limb(middle, tip, 0.046f, 0.020f, _c.White);
        }
    }
}
