/*
 * Builds the head and decides the look of the face. Head adds the skull with the painted Face,
 * then the features of the body type, and then calls Whiskers, Locks and Headwear in that order.
 * The features come straight after the skull because their first shapes rely on the group opened
 * for it. Face only picks colours and proportions from the character, the palette and the pose's
 * mood; its result is turned into a tint for the head radius. Sizes scale with that radius, apart
 * from some small fixed ones.
 */
using System.Numerics;

namespace Brightoak.Art;

internal sealed partial class Humanoid
{
    private void Head()
    {
        var r = _p.HeadR;
        _m.Group(0.035f).Ball(_head, r, r * 0.93f, r * 0.94f, Face().On(r));
        switch (_character.Body)
        {
            case Body.Goblin:
                // GoblinTrim hangs its ear rings at 1.55r to the side, a little below the line of
                // these ears, so moving the ears means moving the rings too.
                _m.Pair(_head, new(r * 0.85f, -r * 0.02f, -0.02f), new(r * 2.05f, r * 0.42f, -0.07f), 0.072f, 0.012f, _c.Skin);
                _m.Limb(_head.Point(0, -r * 0.12f, r * 0.88f), _head.Point(0, -r * 0.26f, r * 1.22f), 0.036f, 0.030f, _c.Skin);
                break;
            case Body.Brute:
                BruteJaw(r);
                break;
            case Body.Golem:
                _m.Box(_head.Child(0, r * 0.35f, r * 0.45f), r * 0.85f, r * 0.22f, r * 0.5f, r * 0.15f, _c.Skin);
                _m.Box(_head.Child(0, -r * 0.62f, r * 0.30f), r * 0.75f, r * 0.35f, r * 0.6f, r * 0.2f, _c.Skin);
                break;
            case Body.Skeleton:
                // The jaw is a separate ball because Teeth paints its pattern by position, which
                // the plain skin tint of the skull does not do.
                _m.Ball(_head.Child(0, -r * 0.66f, r * 0.24f), r * 0.60f, r * 0.34f, r * 0.62f, Teeth());
                break;
            case Body.Lizard:
                Snout(r);
                break;
            case Body.Zombie:
                Decay(r);
                break;
            // Body types without a case of their own get the plain human features: ears when the
            // hair leaves them bare, and a small nose.
            default:
                // Hair covers the ears.
                foreach (var side in (ReadOnlySpan<int>)(_character.Hair is Hair.None or Hair.Mohawk ? [-1, 1] : []))
                {
                    _m.Ball(_head.Child(side * r * 0.98f, -r * 0.12f, -r * 0.05f), r * 0.13f, r * 0.20f, r * 0.14f, _c.Skin);
                }

                _m.Ball(_head.Child(0, -r * 0.30f, r * 0.93f), r * 0.085f, r * 0.07f, r * 0.08f, _c.Skin);
                break;
        }

        Whiskers(r);
        Locks(r);
        Headwear(r);
    }

    /// <summary>
    /// Eye colour and proportions are chosen by body first; only bodies without a case reach the
    /// choice by element and role below. The mood of the pose goes into each face.
    /// </summary>
    private Face Face()
    {
        var mood = _pose.Mood;
        var colors = _character.Palette;
        switch (_character.Body)
        {
            case Body.Goblin:
                return new Face(_skin, _character.Eyes ?? 0xE2452F, mood)
                {
                    White = 0xFFF3A8,
                    Fierce = 0.30f,
                    Brow = Dim(_skin),
                    Blush = false,
                    Fangs = true,
                    EyeHeight = 0.27f,
                    EyeWidth = 0.23f,
                    EyeX = 0.42f,
                    EyeY = 0.02f,
                };
            case Body.Brute:
                return new Face(_skin, _character.Eyes ?? 0xE2452F, mood)
                {
                    White = 0xFFF3A8,
                    Fierce = 0.34f,
                    Brow = Dim(_skin),
                    Blush = false,
                    EyeX = 0.40f,
                    EyeWidth = 0.20f,
                    EyeHeight = 0.20f,
                    EyeY = 0.14f,
                };
            case Body.Lizard:
                return new Face(_skin, _character.Eyes ?? 0xF2B32E, mood)
                {
                    White = 0xFFF3A8,
                    Fierce = 0.28f,
                    Brow = Dim(_skin),
                    Blush = false,
                    EyeX = 0.50f,
                    EyeY = 0.16f,
                    EyeWidth = 0.19f,
                    EyeHeight = 0.22f,
                };
            // The golem's eyes take the palette's glow, and the character's own Eyes value is not
            // consulted.
            case Body.Golem:
                return new Face(_skin, colors.Glow, mood)
                {
                    Shining = true,
                    Blush = false,
                    Brow = _skin,
                    EyeWidth = 0.22f,
                    EyeHeight = 0.14f,
                };
            case Body.Skeleton:
                return new Face(_skin, _character.Eyes ?? 0x6FF0FF, mood) { Skull = true };
            // Eyes only switches the shine on here; the iris keeps its fixed colour whatever value
            // Eyes holds.
            case Body.Zombie:
                return new Face(_skin, 0x7A3B3B, mood)
                {
                    White = 0xF4F0B0,
                    Fierce = 0.1f,
                    Brow = 0x4A5A3A,
                    Blush = false,
                    Shining = _character.Eyes != null,
                };
        }

        // Fallback iris for characters without an Eyes value: light and fire have fixed colours,
        // and other elements use the main colour of the palette. Setting Eyes replaces it and also
        // makes the eyes shine.
        var iris =
            _character.Element == Element.Light ? 0x4B8FE0
            : _character.Element == Element.Fire ? 0xB5562A
            : colors.Main;
        return new Face(_skin, _character.Eyes ?? iris, mood)
        {
            Shining = _character.Eyes != null,
            Brow = Dim(_character.HairColor ?? colors.Hair),
            Fierce =
                _character.Role == Role.Healer ? -0.10f
                : _character.Role is Role.Rogue or Role.Tank ? 0.20f
                : 0.08f,
        };
    }

    /// <summary>The skull shows through on one side, the last hair hangs from the other, and the jaw has dropped.</summary>
    private void Decay(float r)
    {
        // Still in the skull's group, as no new one has been opened yet. The jaw sits low and is
        // tilted, which leaves room for the dark mouth added next.
        _m.Ball(_head.Child(0, -r * 0.74f, r * 0.34f, 0, 14), r * 0.56f, r * 0.42f, r * 0.60f, _c.Skin);
        _m.Pair(_head, new(r * 0.96f, -r * 0.12f, 0), new(r * 1.22f, -r * 0.02f, -r * 0.12f), r * 0.17f, r * 0.07f, _c.Skin);
        _m.Group().Ball(_head.Child(0, -r * 0.60f, r * 0.80f), r * 0.34f, r * 0.17f, r * 0.16f, Paints.Of(0x4A2436));
        foreach (var tooth in (ReadOnlySpan<float>)[-0.20f, 0.02f, 0.22f])
        {
            _m.Limb(
                _head.Point(tooth * r, -r * 0.47f, r * 0.95f),
                _head.Point(tooth * r, -r * 0.60f, r * 0.96f),
                r * 0.085f,
                r * 0.05f,
                _c.Bone
            );
        }

        // The bone patch lies on the negative side and the strands below start at 0.42r on the
        // positive side, so the two do not cover each other.
        _m.Ball(_head.Child(-r * 0.38f, r * 0.52f, -r * 0.10f), r * 0.66f, r * 0.52f, r * 0.70f, _c.Bone);
        _m.Group(0.02f);
        for (var i = 0; i < 6; i++)
        {
            // Runs from -0.75 to 0.75 in six even steps from front to back, as it is negated for
            // the depth. The squared term lowers the outer roots to follow the skull: 0.75 gives a
            // height of about 0.75r.
            var back = i / 5f * 1.5f - 0.75f;
            var root = _head.Point(r * 0.42f, r * (0.86f - back * back * 0.2f), -r * back);
            // The remainders by 2 and by 3 vary reach and droop so that the strands look ragged:
            // the height change cycles through 0.18r, -0.10r and -0.38r. This is an offset and not
            // a point, hence Direction below.
            var away = new Vector3(
                r * (0.75f - 0.12f * (i % 2)),
                r * (0.18f - (i % 3) * 0.28f),
                -r * (back * 0.7f + 0.15f + _pose.Flow * 0.3f)
            );
            _m.Limb(root, root + _head.Direction(away), r * 0.20f, r * 0.03f, _c.Hair);
        }
    }

    /// <summary>
    /// Adds the heavy jaw, nose, brow ridge and ears to the skull's group, then opens a new group
    /// for the tusks, which keeps the white shapes apart from the skin.
    /// </summary>
    private void BruteJaw(float r)
    {
        _m.Ball(_head.Child(0, -r * 0.55f, r * 0.34f), r * 0.92f, r * 0.52f, r * 0.80f, _c.Skin);
        _m.Ball(_head.Point(0, -r * 0.10f, r * 0.98f), r * 0.25f, _c.Skin);
        _m.Limb(_head.Point(-r * 0.50f, r * 0.58f, r * 0.68f), _head.Point(r * 0.50f, r * 0.58f, r * 0.68f), r * 0.16f, r * 0.16f, _c.Skin);
        _m.Pair(_head, new(r * 0.95f, 0, 0), new(r * 1.45f, r * 0.25f, -0.05f), 0.05f, 0.02f, _c.Skin);
        _m.Group();
        _m.Pair(_head, new(r * 0.48f, -r * 0.52f, r * 1.02f), new(r * 0.62f, r * 0.02f, r * 1.16f), 0.036f, 0.008f, _c.White);
    }

    private void Snout(float r)
    {
        _m.Limb(_head.Point(0, -r * 0.22f, r * 0.40f), _head.Point(0, -r * 0.34f, r * 1.25f), r * 0.56f, r * 0.34f, _c.Skin);
        _m.Group(0.02f);
        // Four spines along the centre line from forehead to nape. Tips move back faster than
        // roots, 1.2 against 1 per step of back, so the later spines lie flatter.
        for (var i = 0; i < 4; i++)
        {
            var back = i * 0.42f;
            _m.Limb(
                _head.Point(0, r * (0.85f - back * 0.3f), r * (0.35f - back)),
                _head.Point(0, r * (1.35f - back * 0.5f), r * (0.05f - back * 1.2f)),
                0.045f,
                0.010f,
                _c.Second
            );
        }

        _m.Group();
        _m.Pair(_head, new(r * 0.20f, -r * 0.52f, r * 1.36f), new(r * 0.20f, -r * 0.74f, r * 1.36f), 0.016f, 0.005f, _c.White);
        var wag = _pose.Flow * 0.06f + _pose.Sway * 0.04f;
        // The tail belongs to the lizard body and so is built in this method, but it hangs from
        // _hip and ignores r. Its two limbs share the middle point, with wag in both, and the
        // radius 0.055, so that the joint stays closed while it swings.
        _m.Group(0.04f).Limb(_hip.Point(0, 0, -0.08f), _hip.Point(wag, -0.10f, -0.26f), 0.085f, 0.055f, _c.Skin);
        _m.Limb(_hip.Point(wag, -0.10f, -0.26f), TailTip, 0.055f, 0.012f, _c.Skin);
    }

    /// <summary>
    /// The pattern is given in fixed sizes rather than in parts of r, so it does not grow with the
    /// head.
    /// </summary>
    private static Tint Teeth()
    {
        var bone = Tones.Rgb(Palette.Bone);
        return new Tint(
            bone,
            Surface.Skin,
            q =>
            {
                // Marks the whole band of teeth on the front of the jaw, gaps included; gap then
                // picks out the dark lines inside it.
                var tooth = q.Z > 0.05f && MathF.Abs(q.Y - 0.005f) < 0.034f && MathF.Abs(q.X) < 0.09f;
                // Repeats every 0.036 to each side and is dark within 0.0045 of a cell edge, or
                // near the top and bottom of the band. At X = 0.018 the difference is 0, a tooth;
                // at X = 0.036 it is 0.018, a gap.
                var gap = MathF.Abs(MathF.Abs(q.X) % 0.036f - 0.018f) > 0.0135f || MathF.Abs(q.Y - 0.005f) > 0.029f;
                return tooth && gap ? new Vector4(0.33f, 0.22f, 0.30f, 0.7f) : new Vector4(bone, tooth ? 0.5f : 0);
            }
        );
    }

    private void Whiskers(float r)
    {
        if (_character.Beard == Beard.None)
        {
            return;
        }

        // A long beard is white whatever the hair colour; the others match the hair.
        var beard = _character.Beard == Beard.Long ? _c.White : _c.Hair;
        if (_character.Beard is Beard.Long or Beard.Full)
        {
            var length = _character.Beard == Beard.Long ? 1.30f : 1.02f;
            _m.Group(0.035f);
            for (var i = -1; i <= 1; i++)
            {
                // The middle strand is the longest and the outer two end 0.16r higher, so the
                // beard comes to a point: 1.30r and 1.14r for Long, 1.02r and 0.86r for Full.
                _m.Limb(
                    _head.Point(i * r * 0.42f, -r * 0.66f, r * 0.60f),
                    _head.Point(i * r * 0.20f, -r * (length - 0.16f * MathF.Abs(i)), r * 0.72f),
                    r * 0.27f,
                    r * 0.08f,
                    beard
                );
            }
        }

        if (_character.Beard == Beard.Goatee)
        {
            _m.Group(0.02f).Limb(_head.Point(0, -r * 0.74f, r * 0.74f), _head.Point(0, -r * 1.10f, r * 0.88f), r * 0.15f, r * 0.03f, beard);
        }

        // The moustache goes with every beard but None, so a style that matches neither branch
        // above gets just this.
        _m.Group();
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            _m.Limb(
                _head.Point(side * r * 0.09f, -r * 0.47f, r * 1.02f),
                _head.Point(side * r * 0.46f, -r * 0.50f, r * 0.96f),
                r * 0.115f,
                r * 0.035f,
                beard
            );
        }
    }

    /// <summary>
    /// Halves red, green and blue separately for the brow colour, rounding down. Masking before the
    /// division stops a low bit from spilling into the next channel, and anything above 24 bits is
    /// dropped. 0xE8C273 becomes 0x746139.
    /// </summary>
    private static uint Dim(uint hex) => ((hex >> 16 & 255) / 2 << 16) | ((hex >> 8 & 255) / 2 << 8) | (hex & 255) / 2;
}
