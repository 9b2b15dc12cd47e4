using System.Numerics;

namespace Brightoak.Art;

internal sealed partial class Humanoid
{
    private void Back()
    {
        if (IsPlated && !IsBare && !IsBony)
        {
            Pauldrons();
        }

        if (_character.Cape)
        {
            Cape();
        }

        if (_character.Wings)
        {
            Wings();
        }

        if (_character.Drum)
        {
            Drum();
        }

        if (_character.Weapon is Weapon.Bow or Weapon.Crossbow)
        {
            Quiver();
        }

        Luggage();
    }

    private void Pauldrons()
    {
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            var at = _chest.Child(side * _p.ShoulderX * 1.18f, _p.ChestR * 0.66f, 0, 0, 0, -side * 24);
            _m.Group().Ball(at, 0.092f, 0.072f, 0.092f, _c.Steel);
            _m.Ring(at.Child(0, -0.022f, 0), 0.090f, 0.017f, _c.Trim);
        }

        _m.Ball(_chest.Child(0, 0.03f, 0.112f), 0.040f, 0.046f, 0.024f, _c.Jewel);
    }

    private void Cape()
    {
        _m.Group();
        var swing = 12 + _pose.Flow * 38;
        var top = _chest.Child(0, 0.075f * _p.Reach, -_p.ChestR * 0.92f, _pose.Sway * 4, swing);
        var (wide, high) = (_p.ChestR * 1.4f, 0.185f * MathF.Sqrt(_p.Reach));
        _m.Box(top.Child(0, -high * 0.9f, -0.01f), wide, high, 0.016f, 0.014f, Emblem(wide, high), 0.34f, -2.2f / _p.Reach);
    }

    /// <summary>The cloth of a cape with a hem and a sign that the character's name chooses.</summary>
    private Tint Emblem(float wide, float high)
    {
        var cloth = _character.CapeColor is { } color ? Tones.Rgb(color) : _c.Main.Color;
        var mark = _c.Trim.Color;
        var sign = Has(Ornament.Cranium) ? 0 : StableHash.Of(_character.Name).Pick("emblem", 4);
        return new Tint(
            cloth,
            Surface.Cloth,
            q =>
            {
                float x = MathF.Abs(q.X) / wide,
                    y = (q.Y + high * 0.1f) / wide;
                var on = sign switch
                {
                    0 => x + MathF.Abs(y) < 0.42f && x + MathF.Abs(y) > 0.20f,
                    1 => x * x + y * y < 0.13f && x * x + (y - 0.14f) * (y - 0.14f) > 0.06f,
                    2 => MathF.Abs(y - x * 0.8f + 0.15f) < 0.10f && x < 0.45f,
                    _ => x * x + (y + 0.10f) * (y + 0.10f) < 0.045f
                        || (x - 0.27f) * (x - 0.27f) + (y - 0.18f) * (y - 0.18f) < 0.016f
                        || x * x + (y - 0.30f) * (y - 0.30f) < 0.016f,
                };
                return new Vector4(on || q.Y < -high * 0.86f ? mark : cloth, 0);
            }
        );
    }

    private void Wings()
    {
        var beat = 0.12f + _pose.Flow * 0.25f;
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            _m.Group(0.02f);
            var root = _chest.Point(side * 0.04f, 0.06f, -0.12f);
            for (var i = 0; i < 4; i++)
            {
                var tip = _chest.Point(side * (0.42f - i * 0.05f), 0.30f - i * 0.14f + beat * 0.4f, -0.24f - beat * 0.4f);
                _m.Limb(root, tip, 0.035f, 0.055f - i * 0.008f, i == 0 ? _c.White : _c.Second);
            }
        }
    }

    /// <summary>Hangs before the belly.</summary>
    private void Drum()
    {
        var at = _hip.Child(0, 0.03f, _p.BellyR + 0.11f, 0, 30);
        _m.Group().Cone(at, 0.105f, 0.130f, 0.075f, 0.012f, _c.Main);
        _m.Cone(at.Child(0, 0.082f, 0), 0.120f, 0.120f, 0.008f, 0.010f, _c.White);
        _m.Ring(at.Child(0, 0.072f, 0), 0.130f, 0.015f, _c.Trim);
        _m.Ring(at.Child(0, -0.072f, 0), 0.108f, 0.013f, _c.Trim);
    }

    private void Quiver()
    {
        var at = _chest.Child(-0.05f, 0.05f, -0.175f, 0, 8, 24);
        _m.Group().Cone(at, 0.046f, 0.058f, 0.11f, 0.010f, _c.Leather);
        _m.Ring(at.Child(0, 0.10f, 0), 0.060f, 0.015f, _c.Trim);
        for (var i = 0; i < 3; i++)
        {
            _m.Limb(
                at.Point(-0.025f + i * 0.025f, 0.1f, i % 2 * 0.02f),
                at.Point(-0.03f + i * 0.03f, 0.21f, i % 2 * 0.02f),
                0.016f,
                0.024f,
                i == 1 ? _c.White : _c.Second
            );
        }
    }
}
