/*
 * Adds the ornaments that set special figures apart, from collars and halos to shells and sails.
 * Ornaments tests the character's flags one after another and calls a method for each that is set,
 * so several can be worn at once. The methods place shapes in the head, chest, hip or root frame
 * and add them to the shared builder _m, where Group opens a new set for the calls that follow.
 * _pose.Power and _pose.Flow drive the moving parts. The frames, the hand positions and TailTip
 * are read here and must be settled before Ornaments runs.
 */
using System.Numerics;

namespace Brightoak.Art;

internal sealed partial class Humanoid
{
    /// <summary>
    /// True when at least one bit is shared, so a combined value asks for any of its flags and not
    /// for all of them.
    /// </summary>
    private bool Has(Ornament ornament) => (_character.Ornaments & ornament) != 0;

    private void Ornaments()
    {
        if (_character.Ornaments == Ornament.None)
        {
            return;
        }

        var r = _p.HeadR;
        // Separate tests instead of a switch, because the flags combine; the order here is the
        // order in which shapes reach _m.
        if (Has(Ornament.Impaled))
        {
            Impaled();
        }

        if (Has(Ornament.Bones))
        {
            Bones();
        }

        if (Has(Ornament.Collar))
        {
            Collar(r);
        }

        if (Has(Ornament.Souls))
        {
            Souls();
        }

        if (Has(Ornament.Cranium))
        {
            Cranium(r);
        }

        if (Has(Ornament.Halo))
        {
            Halo(r);
        }

        if (Has(Ornament.Shards))
        {
            Shards();
        }

        if (Has(Ornament.Pincers))
        {
            Pincers(r);
        }

        if (Has(Ornament.Discs))
        {
            Discs();
        }

        if (Has(Ornament.Jars))
        {
            Jars();
        }

        if (Has(Ornament.Brood))
        {
            Brood();
        }

        if (Has(Ornament.Frill))
        {
            Frill(r);
        }

        if (Has(Ornament.Crest))
        {
            FeatheredCrest(r);
        }

        if (Has(Ornament.Shell))
        {
            Shell();
        }

        if (Has(Ornament.Feathers))
        {
            Feathers(r);
        }

        if (Has(Ornament.Horns))
        {
            Horns(r, _c.Bone);
        }

        if (Has(Ornament.Sail))
        {
            Sail();
        }
    }

    private void Impaled()
    {
        Vector3 hilt = _chest.Point(0.13f, 0.05f, -0.34f),
            tip = _chest.Point(-0.05f, -0.05f, 0.30f);
        var rust = Paints.Of(0xA8775A, Surface.Metal);
        // The frame's Y axis runs from hilt to tip. Negative Y therefore lies behind the hilt,
        // which puts grip and pommel outside the back while the blade goes through to the front.
        var sword = Frame.Along(hilt, tip - hilt, Vector3.UnitX);
        _m.Group().Limb(hilt, tip, 0.026f, 0.008f, rust);
        _m.Limb(sword.Point(-0.075f, 0.02f, 0), sword.Point(0.075f, 0.02f, 0), 0.022f, 0.022f, _c.Trim);
        _m.Limb(hilt, sword.Point(0, -0.11f, 0), 0.022f, 0.022f, _c.Leather);
        _m.Ball(sword.Point(0, -0.13f, 0), 0.030f, _c.Trim);
    }

    private void Bones()
    {
        _m.Group(0.01f);
        for (var row = 0; row < 3; row++)
        {
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            {
                // Each row starts 0.13 lower, but its tip drops by 0.19, so the spurs get shorter
                // downwards: the top one rises 0.32 from root to tip, the lowest 0.20.
                var root = _chest.Point(side * 0.10f, 0.24f - row * 0.13f, -0.20f + row * 0.01f);
                var bend = _chest.Point(side * (0.24f - row * 0.03f), 0.42f - row * 0.17f, -0.34f);
                _m.Limb(root, bend, 0.052f, 0.040f, _c.Bone);
                _m.Limb(bend, _chest.Point(side * (0.22f - row * 0.03f), 0.56f - row * 0.19f, -0.28f), 0.040f, 0.008f, _c.Bone);
            }
        }

        // An iron collar with the rest of its chain.
        _m.Group().Ring(_head.Child(0, -_p.HeadR * 0.95f, 0, 0, 8), _p.HeadR * 1.05f, 0.034f, _c.Steel);
        // Links turn by 0 and 90 degrees in turn, like those of a real chain. They are 0.062 apart
        // in height with a radius of 0.034, so neighbours reach into each other.
        for (var i = 0; i < 4; i++)
        {
            _m.Ring(
                _chest.Child(0.10f + i * 0.012f, 0.08f - i * 0.062f, 0.25f + MathF.Sin(i * 0.9f) * 0.03f, i % 2 * 90, 90),
                0.034f,
                0.012f,
                _c.Steel
            );
        }
    }

    private void Collar(float r)
    {
        for (var i = -3; i <= 3; i++)
        {
            // Seven points fan out from -1.68 to 1.68 radians, a little past level on both sides.
            // The parity test also holds for negative i, since -3 % 2 is -1 and not 0.
            var (sin, cos) = MathF.SinCos(i * 0.56f);
            var wide = r * (i % 2 == 0 ? 2.05f : 1.70f);
            _m.Group(i == 0 ? 0 : 0.02f)
                .Limb(
                    _chest.Point(sin * 0.12f, 0.06f, -0.07f),
                    _head.Point(sin * wide, cos * wide * 0.92f, -r * 0.75f - _pose.Flow * 0.04f),
                    0.085f,
                    0.018f,
                    i % 2 == 0 ? _c.Main : _c.Second
                );
        }
    }

    private void Souls()
    {
        // The circling comes from the pose alone; with Power and Flow unchanged the souls stand
        // still.
        var turn = _pose.Power * 1.2f + _pose.Flow * 0.8f;
        _m.Around(
            3,
            MathF.Tau / 3,
            turn + 0.5f,
            (sin, cos, i) =>
            {
                // The i * 2 shifts the phase of the bobbing, so the three do not rise and sink
                // together.
                var at = _root.Child(sin * 0.46f, _p.ChestY + 0.10f + 0.05f * MathF.Sin(turn * 3 + i * 2), cos * 0.46f, i * 120);
                const float R = 0.072f;
                // Characters without an eye colour of their own get this green.
                var skull = new Face(Palette.Bone, _character.Eyes ?? 0x9CFF7A, Mood.Calm) { Skull = true };
                // Takes over the position but no rotation, so the faces all look the same way
                // wherever they are on the circle. The face is made for radius R and must match
                // the ball.
                _m.Group(0.01f).Ball(new Frame(at.Origin, Quaternion.Identity), R, R, R, skull.On(R));
                // (-cos, sin) is the tangent to the circle pointing backwards, so the tail trails
                // behind as turn grows. At angle 0 the soul sits at +Z and its tail points to -X.
                _m.Limb(at.Origin, at.Origin + new Vector3(-cos * 0.14f, 0.05f, sin * 0.14f), R * 0.8f, 0.006f, _c.Glow);
            }
        );
    }

    private void Cranium(float r)
    {
        var skin = Tones.Rgb(_skin);
        var vein = Tones.Rgb(_character.Palette.Glow);
        var furrowed = new Tint(
            skin,
            Surface.Skin,
            q =>
            {
                // A furrow from front to back, and smaller ones beside it.
                var line = MathF.Min(MathF.Abs(q.X), MathF.Abs(MathF.Abs(q.X) - r * (0.48f + 0.10f * MathF.Sin(q.Y * 34 + q.Z * 22))));
                // line is the distance to the nearest furrow. With r = 1 at Y 0 and Z 0, X 0.5 is
                // 0.02 away and glows, X 0.4 is 0.08 away and is dark, and X 0.25 is plain skin.
                // Low down or far in front the first test fails, and the furrow falls through to
                // the dark colour.
                return line < r * 0.045f && q.Y > -r * 0.35f && q.Z < r * 0.75f ? new Vector4(Vector3.Lerp(skin, vein, 0.8f), 0.7f)
                    : line < r * 0.10f ? new Vector4(Tones.Ink(skin, 0.18f), 0)
                    : new Vector4(skin, 0);
            }
        );
        _m.Group(0.05f).Ball(_head.Child(0, r * 0.52f, -r * 0.34f, 0, -18), r * 1.04f, r * 0.92f, r * 1.12f, furrowed);
        _m.Group().Ball(_head.Child(0, r * 0.66f, r * 0.72f, 0, -30), r * 0.17f, r * 0.25f, r * 0.12f, _c.Glow);
        _m.Ring(_head.Child(0, r * 0.66f, r * 0.70f, 0, 62), r * 0.24f, r * 0.06f, _c.Trim);
    }

    private void Halo(float r)
    {
        // A ring lies flat by default, as headbands do, so 99 degrees stands it up behind the head
        // with a slight lean.
        var ring = _head.Child(0, r * 0.50f, -r * 1.15f, 0, 99);
        _m.Group().Ring(ring, r * 1.72f, 0.024f, _c.Trim);
        _m.Ring(ring, r * 1.46f, 0.012f + 0.010f * _pose.Power, _c.Glow);
        for (var i = -1; i <= 1; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 0.9f);
            // Uses the same centre and radius as the outer ring above; change them together or the
            // crystals come off it. They stand about 52 degrees apart, the middle one on top.
            Crystal(
                _head.Point(sin * r * 1.72f, r * 0.50f + cos * r * 1.72f, -r * 1.15f),
                _head.Direction(new Vector3(sin, cos, 0)),
                0.085f,
                0.036f,
                _c.Glow
            );
        }
    }

    /// <summary>Pointed at both ends.</summary>
    private void Crystal(Vector3 at, Vector3 direction, float length, float width, Tint tint)
    {
        // Two spikes share the wide end at this point; the second is 0.6 as long. Direction must
        // have length 1, or length no longer holds. No group is opened here, so the crystal joins
        // the caller's.
        _m.Limb(at, at + direction * length, width, 0.004f, tint);
        _m.Limb(at, at - direction * (length * 0.6f), width, 0.004f, tint);
    }

    private void Shards()
    {
        var gem = Paints.Of(_character.Palette.Second, Surface.Gem);
        var wide = 0.36f + 0.08f * _pose.Power;
        _m.Around(
            6,
            MathF.Tau / 6,
            0.5f + _pose.Power * 1.6f,
            (sin, cos, i) =>
            {
                // Even shards float 0.13 higher. Six is an even count, so high and low alternate
                // all the way round.
                var high = _p.ChestY + 0.16f + (i % 2 == 0 ? 0.13f : 0) + MathF.Sin(_pose.Flow * 8 + i * 2) * 0.02f;
                _m.Group();
                Crystal(
                    _root.Point(sin * wide, high + 0.14f * _pose.Power, cos * wide),
                    _root.Direction(Vector3.Normalize(new Vector3(sin * 0.45f, 1, cos * 0.45f))),
                    0.17f,
                    0.056f,
                    i % 2 == 0 ? _c.Glow : gem
                );
            }
        );
    }

    private void Pincers(float r)
    {
        // They shut when power is let go.
        var shut = _pose.Power * 0.8f;
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            // Rooted on the chest while the other joints follow the head, so the first piece
            // stretches and turns between them.
            var root = _chest.Point(side * _p.ShoulderX, 0.09f, -0.06f);
            var bend = _head.Point(side * r * (1.95f - shut * 0.3f), r * 0.45f, -r * 0.35f);
            var neck = _head.Point(side * r * (1.62f - shut * 0.5f), r * 1.45f, -r * 0.25f);
            var tip = _head.Point(side * r * (0.62f - shut * 0.55f), r * 2.05f, 0);
            _m.Group(0.02f).Limb(root, bend, 0.080f, 0.068f, _c.Dark);
            _m.Limb(bend, neck, 0.068f, 0.052f, _c.Dark);
            _m.Limb(neck, tip, 0.052f, 0.008f, _c.Second);
            _m.Group().Ring(Frame.Along(bend, neck - bend, Vector3.UnitZ), 0.068f, 0.018f, _c.Trim);
        }

        // The glow starts at a radius of about 0.06 when Power passes 0.2 and reaches 0.10 at 1.
        if (_pose.Power > 0.2f)
        {
            _m.Group().Ball(_head.Point(0, r * 2.1f, 0), 0.05f + 0.05f * _pose.Power, _c.Glow);
        }
    }

    private void Discs()
    {
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            // Side -1 is the right hand, so right lies towards negative X.
            var hand = side < 0 ? _rightHand : _leftHand;
            var palm = _root.Direction(Vector3.Normalize(new Vector3(side * 0.55f, 0.15f, 0.9f)));
            // The disc's Y axis points out of the palm, so the small Y offsets below put ring and
            // boss on its outer face.
            var disc = Frame.Along(hand + palm * 0.06f, palm, Vector3.UnitY);
            _m.Group().Cone(disc, 0.165f, 0.150f, 0.016f, 0.012f, _c.Dark);
            _m.Ring(disc, 0.160f, 0.022f, _c.Trim);
            _m.Ring(disc.Child(0, 0.026f, 0), 0.090f, 0.012f, _c.Glow);
            _m.Ball(disc.Child(0, 0.025f, 0), 0.046f, 0.026f + 0.03f * _pose.Power, 0.046f, _c.Glow);
        }
    }

    private void Jars()
    {
        var glass = Paints.Of(_character.Palette.Glow, Surface.Gem);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            var jar = _chest.Child(side * 0.17f, 0.14f, -0.19f, 0, -6, -side * 24);
            _m.Group().Cone(jar.Child(0, 0.10f, 0), 0.078f, 0.078f, 0.150f, 0.020f, glass);
            _m.Ball(jar.Child(0, 0.26f, 0), 0.085f, 0.045f, 0.085f, _c.Trim);
            _m.Ball(jar.Child(0, -0.07f, 0), 0.088f, 0.045f, 0.088f, _c.Trim);
            _m.Limb(jar.Point(0, 0.28f, 0), jar.Point(0, 0.37f, 0), 0.026f, 0.018f, _c.Dark);
            // The hose runs from the tilted jar to the hip frame, so it stays attached at both
            // ends when the body bends.
            _m.Limb(jar.Point(0, -0.09f, 0.02f), _hip.Point(side * 0.10f, 0.04f, -0.10f), 0.020f, 0.020f, _c.Dark);
        }
    }

    private void Brood()
    {
        var gem = Paints.Of(_character.Palette.Second, Surface.Gem);
        for (var i = 0; i < 7; i++)
        {
            var (sin, cos) = MathF.SinCos((i - 3) * 0.46f);
            // Odd rays are shorter and, through deep, lie further back. The lengths for i from 0
            // to 3 are 0.47, 0.40, 0.57 and 0.50, then mirrored.
            var length = 0.62f - MathF.Abs(i - 3) * 0.05f - (i % 2) * 0.12f;
            var tint = i % 2 == 0 ? gem : _c.Glow;
            var deep = -0.24f - (i % 2) * 0.09f;
            Vector3 wide = _chest.Point(sin * length * 0.80f, 0.02f + cos * length * 0.80f, deep),
                tip = _chest.Point(sin * length * 1.30f, 0.02f + cos * length * 1.22f, deep - 0.06f);
            _m.Group().Limb(_chest.Point(sin * 0.07f, -0.02f, -0.13f), wide, 0.036f, 0.068f, tint);
            _m.Limb(wide, tip, 0.068f, 0.005f, tint);
        }
    }

    private void Frill(float r)
    {
        // It opens with every spell.
        var wide = r * (2.0f + 0.35f * _pose.Power);
        var inner = Tones.Rgb(_character.Palette.Second);
        var edge = Tones.Rgb(_character.Palette.Main);
        var web = new Tint(
            inner,
            Surface.Skin,
            q =>
            {
                // Divided by wide, so the pattern grows with the frill as it opens instead of
                // sliding over it.
                var away = MathF.Sqrt(q.X * q.X + q.Z * q.Z) / wide;
                // A ray repeats about every 26 degrees. The remainder keeps its sign in C#, so
                // taking the absolute value mirrors left and right.
                var ray = MathF.Abs(MathF.Atan2(q.X, q.Z) * 2.2f % 1);
                // The order matters: the rim covers the rays, and the rays cut through the inner
                // band. At away 0.67 a ray of 0.1 is dark, while 0.5 gives the band.
                return new Vector4(
                    away > 0.86f ? edge
                        : ray < 0.16f ? Tones.Ink(inner, 0.35f)
                        : away > 0.62f && away < 0.72f ? edge
                        : inner,
                    0
                );
            }
        );
        var back = _head.Child(0, r * 0.05f, -r * 0.55f, 0, 98);
        _m.Group(0.01f).Cone(back, wide, wide * 0.75f, 0.012f, 0.012f, web);
        for (var i = 0; i < 9; i++)
        {
            // Nine spikes cover 126 degrees to each side of the top and leave the part below the
            // chin free.
            var (sin, cos) = MathF.SinCos((i - 4) * 0.55f);
            _m.Limb(
                _head.Point(sin * wide * 0.90f, r * 0.05f + cos * wide * 0.90f, -r * 0.62f),
                _head.Point(sin * wide * 1.17f, r * 0.05f + cos * wide * 1.17f, -r * 0.75f),
                0.036f,
                0.006f,
                _c.Main
            );
        }
    }

    private void FeatheredCrest(float r)
    {
        // The crest bends back and ends in a tassel.
        var last = _head.Point(0, r * 0.55f, r * 0.25f);
        _m.Group(0.025f);
        for (var i = 1; i <= 5; i++)
        {
            var t = i / 5f;
            // Height follows a sine and depth the square of t, so the crest climbs first and then
            // sweeps back: (1.08 r, 0.15 r) in Y and Z at t 0.2, about (2.07 r, -2.25 r) at 1
            // without Flow. The sideways wave grows with t and leaves the root still.
            var next = _head.Point(
                MathF.Sin(_pose.Sway + t * 2) * r * 0.12f * t,
                r * (0.55f + 1.55f * MathF.Sin(t * 1.75f)),
                r * (0.25f - 2.5f * t * t - _pose.Flow * t * 0.4f)
            );
            // Each piece starts as thick as the last one ended: 0.39 r to 0.32 r, then 0.32 r to
            // 0.25 r. The fifth ends at 0.04 r, so a sixth would need other factors, or its end
            // would go below zero.
            _m.Limb(last, next, r * (0.46f - 0.07f * i), r * (0.39f - 0.07f * i), i % 2 == 0 ? _c.Second : _c.Main);
            last = next;
        }

        for (var i = -1; i <= 1; i++)
        {
            _m.Limb(last, last + _head.Direction(new Vector3(i * 0.06f, -0.07f + _pose.Flow * 0.08f, -0.12f)), 0.030f, 0.006f, _c.Second);
        }

        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            var hand = side < 0 ? _rightHand : _leftHand;
            var shoulder = _chest.Point(side * _p.ShoulderX, _p.ChestR * 0.4f, 0);
            _m.Group(0.012f);
            for (var i = 0; i < 4; i++)
            {
                // The tufts sit at 0.35, 0.53, 0.71 and 0.89 of the straight way from shoulder to
                // hand.
                var from = Vector3.Lerp(shoulder, hand, 0.35f + i * 0.18f);
                var away = _root.Direction(new Vector3(side * 0.13f, 0.01f - i * 0.03f + _pose.Flow * 0.06f, -0.16f - _pose.Flow * 0.05f));
                _m.Limb(from, from + away, 0.044f, 0.012f, i % 2 == 0 ? _c.Main : _c.Second);
            }
        }
    }

    private void Shell()
    {
        var shell = Tones.Rgb(_character.Palette.Main);
        var plates = new Tint(
            shell,
            Surface.Cloth,
            q =>
            {
                // Two sets of slanting lines cross to form diamonds. At (0.05, 0.10) u is 0.95 and
                // v 0.05, so v alone makes that point a dark line.
                float u = MathF.Abs(q.X * 9 + q.Y * 5) % 1,
                    v = MathF.Abs(q.X * 9 - q.Y * 5) % 1;
                return new Vector4(u < 0.13f || v < 0.13f ? Tones.Ink(shell, 0.5f) : shell, 0);
            }
        );
        var back = _chest.Child(0, -0.05f, -0.13f, 0, 12);
        _m.Group(0.02f).Ball(back, 0.235f, 0.265f, 0.155f, plates);
        _m.Group().Ring(back.Child(0, 0, 0.035f, 0, 90), 0.225f, 0.030f, _c.Second);
        for (var i = 0; i < 7; i++)
        {
            // Dividing by 6 closes the circle with the first six spikes; the seventh takes the
            // centre and is set a little further out.
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 6);
            var at = i == 6 ? Vector2.Zero : new Vector2(sin, cos) * 0.155f;
            _m.Limb(
                back.Point(at.X, at.Y, -0.10f - (i == 6 ? 0.03f : 0)),
                back.Point(at.X * 1.75f, at.Y * 1.65f + 0.02f, -0.25f - (i == 6 ? 0.04f : 0)),
                0.052f,
                0.006f,
                _c.Bone
            );
        }

        var tail = TailTip;
        _m.Group(0.01f).Ball(tail, 0.095f, _c.Main);
        for (var i = 0; i < 6; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 6);
            // The spikes start in the middle of the ball and reach past its radius of 0.095, so
            // their roots are hidden.
            _m.Limb(tail, tail + _hip.Direction(new Vector3(sin, cos, -0.2f)) * 0.155f, 0.036f, 0.006f, _c.Bone);
        }
    }

    private void Feathers(float r)
    {
        for (var i = -2; i <= 2; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 0.42f);
            // The middle feather reaches 2.35 r and the outer two 1.91 r, which rounds off the
            // fan.
            var high = r * (2.35f - 0.22f * MathF.Abs(i));
            var tip = _head.Point(sin * high, r * 0.15f + cos * high, -r * (0.75f + _pose.Flow * 0.7f));
            _m.Group(0.008f)
                .Limb(_head.Point(sin * r * 0.6f, r * 0.75f, -r * 0.35f), tip, 0.018f, 0.058f, i % 2 == 0 ? _c.Main : _c.Second);
            _m.Limb(tip, tip + _head.Direction(new Vector3(sin * 0.05f, 0.05f, -0.01f)), 0.052f, 0.006f, _c.White);
        }

        _m.Group().Ring(_head.Child(0, r * 0.62f, -r * 0.05f, 0, -12), r * 0.94f, 0.026f, _c.Trim);
        for (var i = -1; i <= 1; i++)
        {
            Vector3 low = _chest.Point(-0.10f + i * 0.05f, -0.20f, -0.16f),
                up = _chest.Point(0.20f + i * 0.07f, 0.30f - MathF.Abs(i) * 0.03f, -0.20f);
            _m.Group().Limb(low, up, 0.014f, 0.014f, _c.Wood);
            // Normalized, so the head is 0.10 long and in line with the shaft however long that
            // is.
            _m.Limb(up, up + Vector3.Normalize(up - low) * 0.10f, 0.030f, 0.004f, _c.Steel);
        }
    }

    private void Sail()
    {
        var web = Paints.Of(_character.Palette.Main);
        for (var i = 0; i < 7; i++)
        {
            var t = i / 6f;
            // The roots run from chest to hip, so the sail bends with the back.
            var root = Vector3.Lerp(_chest.Point(0, 0.14f, -0.08f), _hip.Point(0, -0.04f, -0.16f), t);
            // The rays turn from nearly upright at the chest to straight back at the hip. Their
            // length is 0.28 at first, peaks at 0.42 just before the middle and ends at 0.20.
            var (sin, cos) = MathF.SinCos(0.35f + t * 1.25f);
            var high = 0.16f + 0.26f * MathF.Sin(MathF.PI * (0.15f + t * 0.8f));
            var tip = root + _chest.Direction(new Vector3(0, cos, -sin)) * high;
            _m.Group(0.035f).Limb(root, tip, 0.050f, 0.034f, web);
            // The ray follows the same direction as the web but goes 0.05 further, so its point
            // shows beyond the skin.
            _m.Group().Limb(root, tip + _chest.Direction(new Vector3(0, cos, -sin)) * 0.05f, 0.022f, 0.006f, _c.Second);
        }
    }
}
