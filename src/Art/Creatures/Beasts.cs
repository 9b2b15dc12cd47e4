using System.Numerics;

namespace Brightoak.Art;

/// <summary>Wolves and rats on four legs, and bats.</summary>
internal static class Beasts
{
    public static Anchors Wolf(Model m, Frame ground, CharacterDesign f, Beat b)
    {
        var coat = f.Skin ?? 0x7C88A6;
        var rat = f.Body == Body.Rat;
        Tint fur = Paints.Of(coat),
            dark = new(Tones.Drop(Tones.Rgb(coat), 0.75f)),
            pale = rat ? Paints.Of(0xF2B5A5) : new Tint(Tones.Lift(Tones.Rgb(coat), 0.7f));
        var (sin, cos) = MathF.SinCos(b.Cycle);
        var leap = b.Strike;
        var lift = leap * 0.13f - b.Coil * 0.07f + b.Cheer * 0.14f + b.Breath * 0.006f + b.Walking * MathF.Abs(sin) * 0.03f;
        var howl = MathF.Max(b.Gather * 0.4f, b.Burst);
        var root = ground.Child(0, b.Fall * 0.10f, 0, 0, 0, -MathF.Min(1, b.Fall * b.Fall * 1.4f) * 88);
        var body = root.Child(
            0,
            0.30f + lift,
            leap * 0.16f - b.Coil * 0.09f,
            b.Walking * cos * 4,
            b.Coil * 9 - leap * 12 - howl * 16 + b.Walking * cos * 3 - 2
        );
        m.Group(0.07f).Ball(body.Child(0, 0.02f, 0.13f), 0.150f, 0.155f, 0.17f, fur);
        m.Ball(body.Child(0, -0.01f, -0.17f), rat ? 0.150f : 0.120f, rat ? 0.150f : 0.125f, 0.17f, fur);
        if (!rat)
        {
            m.Group(0.05f);
            for (var i = 0; i < 7; i++)
            {
                var (x, y) = MathF.SinCos((i / 6f * 2 - 1) * 2.1f);
                m.Limb(
                    body.Point(x * 0.09f, 0.05f + y * 0.09f, 0.17f),
                    body.Point(x * 0.20f, 0.04f + y * 0.19f, 0.04f),
                    0.085f,
                    0.02f,
                    dark
                );
            }
        }

        for (var leg = 0; leg < 4; leg++)
        {
            var side = leg % 2 == 0 ? -1 : 1;
            var front = leg < 2;
            var phase = leg is 0 or 3 ? 1 : -1;
            var stretch = leap * (front ? 0.20f : -0.20f) + b.Cheer * (front ? 0.06f : -0.06f);
            var z = (front ? 0.20f : -0.24f) - b.Walking * phase * cos * 0.15f + stretch;
            var y = 0.04f + b.Walking * MathF.Max(0, phase * sin) * 0.09f + leap * (front ? 0.14f : 0.05f) + b.Cheer * 0.12f;
            var foot = root.Point(side * (0.095f + b.Fall * 0.03f), y, z);
            var hip = body.Point(side * 0.085f, -0.05f, front ? 0.17f : -0.20f);
            var knee = (hip + foot) * 0.5f + root.Direction(new Vector3(0, 0, front ? 0.02f : -0.05f));
            m.Group(0.03f).Limb(hip, knee, 0.065f, 0.045f, fur);
            m.Limb(knee, foot, 0.045f, 0.036f, fur);
            m.Ball(new Frame(foot, root.Turn).Child(0, -0.005f, 0.025f), 0.050f, 0.040f, 0.062f, pale);
        }

        Tail(m, body, rat, MathF.Sin(b.Cycle * 2 + b.Time * 12 * b.Cheer) * 0.06f * (b.Walking + b.Cheer + 0.4f), leap, fur, pale, dark);
        var head = body.Child(0, 0.175f + howl * 0.06f, 0.315f - howl * 0.05f, 0, -leap * 6 - howl * 38 + b.Coil * 4 - 2);
        WolfHead(m, head, f, b, coat, rat, fur, pale, dark);
        return new Anchors(body.Origin, head.Point(0, -0.1f, 0.25f), head.Origin, head.Point(0, -0.08f, 0.30f));
    }

    private static void Tail(Model m, Frame body, bool rat, float wag, float leap, Tint fur, Tint pale, Tint dark)
    {
        if (rat)
        {
            m.Group(0.02f).Limb(body.Point(0, 0, -0.31f), body.Point(wag, -0.03f + leap * 0.1f, -0.50f), 0.034f, 0.022f, pale);
            m.Limb(body.Point(wag, -0.03f + leap * 0.1f, -0.50f), body.Point(wag * 3, 0.07f + leap * 0.1f, -0.68f), 0.022f, 0.008f, pale);
            return;
        }

        m.Group(0.04f).Limb(body.Point(0, 0.03f, -0.30f), body.Point(0.03f + wag, 0.14f, -0.44f - leap * 0.05f), 0.045f, 0.075f, fur);
        m.Limb(
            body.Point(0.03f + wag, 0.14f, -0.44f - leap * 0.05f),
            body.Point(0.02f + wag * 2, 0.26f - leap * 0.1f, -0.56f - leap * 0.08f),
            0.075f,
            0.012f,
            dark
        );
    }

    private static void WolfHead(Model m, Frame head, CharacterDesign f, Beat b, uint coat, bool rat, Tint fur, Tint pale, Tint dark)
    {
        const float R = 0.165f;
        var face = new Face(coat, f.Eyes ?? 0xF2B32E, b.Mood)
        {
            EyeX = 0.42f,
            EyeY = 0.10f,
            EyeWidth = 0.17f,
            EyeHeight = 0.17f,
            Fierce = 0.42f,
            Brow = 0x303854,
            Blush = false,
            White = 0xFFF0A0,
            Shining = f.Eyes != null,
        };
        var muzzle = rat ? fur : pale;
        m.Group(0.03f).Ball(head, R, R * 0.92f, R * 0.95f, face.On(R));
        m.Limb(head.Point(0, -0.045f, 0.10f), head.Point(0, -0.065f, 0.225f), 0.078f, 0.052f, muzzle);
        var open = MathF.Max(b.Strike, b.Burst);
        m.Limb(head.Point(0, -0.085f, 0.08f), head.Point(0, -0.095f - open * 0.075f, 0.205f - open * 0.02f), 0.060f, 0.036f, muzzle);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            if (rat)
            {
                m.Ball(head.Child(side * 0.13f, 0.12f, -0.03f, side * 25), 0.085f, 0.085f, 0.025f, pale);
                continue;
            }

            m.Limb(head.Point(side * 0.10f, 0.10f, -0.01f), head.Point(side * 0.145f, 0.265f, -0.03f), 0.058f, 0.010f, dark);
            m.Limb(head.Point(side * 0.11f, -0.05f, 0.03f), head.Point(side * 0.225f, -0.085f, -0.01f), 0.065f, 0.010f, fur);
        }

        m.Group()
            .Ball(
                head.Child(0, -0.035f, 0.275f),
                0.034f,
                0.026f,
                0.024f,
                rat ? Paints.Of(0xE8707A, Surface.Gem) : Paints.Of(0x2C2740, Surface.Gem)
            );
        if (open > 0.2f)
        {
            m.Ball(head.Child(0, -0.115f, 0.165f), 0.042f, 0.018f + 0.022f * open, 0.055f, Paints.Of(0xB8324A));
        }

        m.Pair(head, new(0.038f, -0.085f, 0.235f), new(0.038f, -0.140f, 0.240f), 0.015f, 0.004f, Paints.Of(0xFFFFFF));
    }

    public static Anchors Bat(Model m, Frame ground, CharacterDesign f, Beat b)
    {
        var coat = f.Skin ?? 0x6B4E8F;
        Tint fur = Paints.Of(coat),
            skin = new(Tones.Drop(Tones.Rgb(coat), 0.55f));
        // The wings beat in every movement; only death folds them.
        var flap = MathF.Sin(b.Motion is Motion.Walk or Motion.Stand ? b.Cycle : b.Time * MathF.Tau * 2) * (1 - b.Fall);
        var height = (0.46f + flap * 0.04f - b.Strike * 0.12f + b.Burst * 0.10f + b.Cheer * 0.12f) * (1 - b.Fall) + 0.12f;
        var body = ground.Child(
            0,
            height,
            b.Strike * 0.20f - b.Coil * 0.12f,
            b.Burst * 180,
            b.Walking * 14 + b.Strike * 30 - b.Coil * 20,
            -b.Fall * 160
        );
        const float R = 0.17f;
        var face = new Face(coat, f.Eyes ?? 0xFF5A4A, b.Mood)
        {
            Shining = true,
            Fangs = true,
            Blush = false,
            Fierce = 0.4f,
            EyeWidth = 0.19f,
            EyeHeight = 0.20f,
            EyeY = 0.05f,
            Brow = 0x2A1830,
        };
        m.Group(0.03f).Ball(body, R, R, R * 0.95f, face.On(R));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            m.Limb(body.Point(side * 0.09f, 0.11f, 0), body.Point(side * 0.15f, 0.30f, -0.02f), 0.055f, 0.012f, fur);
            m.Limb(body.Point(side * 0.05f, -0.15f, 0), body.Point(side * 0.06f, -0.22f, 0.03f), 0.024f, 0.012f, skin);
        }

        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            m.Group(0.02f);
            var shoulder = body.Point(side * 0.13f, 0.04f, -0.04f);
            var fold = 1 - b.Fall * 0.5f;
            var elbow = body.Point(side * 0.30f * fold, 0.16f + flap * 0.16f, -0.07f);
            var tip = body.Point(side * 0.56f * fold, 0.05f + flap * 0.26f, -0.10f);
            m.Limb(shoulder, elbow, 0.030f, 0.022f, fur);
            m.Limb(elbow, tip, 0.022f, 0.010f, fur);
            for (var i = 0; i < 3; i++)
            {
                var from = Vector3.Lerp(elbow, i == 0 ? shoulder : tip, i * 0.45f);
                m.Limb(
                    from,
                    body.Point(side * (0.20f + i * 0.14f) * fold, -0.10f + flap * (0.06f + 0.08f * i), -0.09f),
                    0.050f,
                    0.030f,
                    skin
                );
            }
        }

        return new Anchors(body.Origin, body.Point(0, -0.1f, 0.15f), body.Point(0, 0.1f, 0), body.Point(0, -0.1f, 0.2f));
    }
}
