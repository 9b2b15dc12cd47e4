/*
 * Builds the headgear of a humanoid figure out of simple shapes. Headwear is the way in: it adds
 * brute bristles or goblin trim, then switches on the figure's Headgear to one or more builders,
 * and pieces such as Helmet, Hood, Horns, Feather and Ribbons are shared between them. Except for
 * Seamed, which returns a tint, the builders only add shapes to _m, placed mainly in the frame of
 * _head and sized mostly as multiples of r, so a hat follows the head. +Y is up and +Z is the face
 * side. _pose.Flow pushes loose cloth, plumes and feathers backwards. Each builder opens its own
 * group before its first shape.
 */
using System.Numerics;

namespace Brightoak.Content.Art;

internal sealed partial class Humanoid
{
    /// <summary>
    /// Relies on _head, _chest, _hip, _root, _pose and the colours in _c being set up beforehand.
    /// The switch has no default, so Headgear.None adds no hat, and a new Headgear value stays
    /// invisible until it gets a case here.
    /// </summary>
    private void Headwear(float r)
    {
        // The bristles reach 1.38r above the head centre and would poke through a hat, so only a
        // bare-headed brute gets them.
        if (_figure.Body == Body.Brute && _figure.Headgear == Headgear.None)
        {
            BristleRow(r);
        }

        // Goblins get their trim with or without a hat; GoblinTrim itself leaves out the top-knot
        // when there is headgear.
        if (_figure.Body == Body.Goblin)
        {
            GoblinTrim(r);
        }

        switch (_figure.Headgear)
        {
            case Headgear.Plume:
                Helmet(r);
                Plume(r);
                break;
            case Headgear.Horned:
                Helmet(r);
                Horns(r, _c.Bone);
                break;
            case Headgear.Winged:
                Helmet(r);
                HelmetWings(r);
                break;
            case Headgear.GreatHelm:
                GreatHelm(r);
                break;
            case Headgear.Circlet:
                _m.Group().Ring(_head.Child(0, r * 0.42f, 0.004f, 0, 5), r * 1.06f, 0.019f, _c.Trim);
                _m.Ball(_head.Child(0, r * 0.46f, r * 1.08f), 0.030f, 0.040f, 0.018f, _c.Jewel);
                break;
            case Headgear.FeatherHood:
                Hood(r, _c.Main, 0.30f);
                Feather(r, 0.62f);
                break;
            case Headgear.Hood:
                Hood(r, _c.Main, 0.18f);
                break;
            case Headgear.MaskedHood:
                Hood(r, _c.Dark, 0.10f);
                Mask(r);
                break;
            case Headgear.FeatherCap:
                FeatherCap(r);
                break;
            case Headgear.Bandana:
                Bandana(r);
                break;
            // The ring and the ribbons share the height 0.36r, so the knot sits on the band.
            // Change both together.
            case Headgear.Headband:
                _m.Group().Ring(_head.Child(0, r * 0.36f, 0, 0, 5), r * 1.05f, 0.030f, _c.Main);
                Ribbons(r, 0.36f, _c.Main);
                break;
            case Headgear.WizardHat:
                WizardHat(r);
                break;
            case Headgear.RoundCap:
                RoundCap(r);
                break;
            case Headgear.Veil:
                Veil(r);
                break;
            case Headgear.Crown:
                Crown(r);
                break;
            case Headgear.StrawHat:
                StrawHat(r);
                break;
            case Headgear.SkullMask:
                SkullMask(r);
                break;
            case Headgear.Antlers:
                Horns(r, _c.Wood, true);
                break;
            case Headgear.Leaves:
                Wreath(r);
                break;
        }
    }

    /// <summary>
    /// Sets four tapering spikes along the middle of the skull, front to back. Spike 0 starts at z
    /// = 0.45r and rises to 1.38r; spike 3 starts at z = -0.60r, ends at z = -1.14r and rises only
    /// to 1.20r, so the row gets lower and leans back more.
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
        if (_figure.Headgear == Headgear.None)
        {
            _m.Group(0.02f);
            var knot = _head.Point(0, r * 0.98f, -r * 0.15f);
            // Four tufts fan out from one knot. 1.57 radians is about a quarter turn, and 0.4
            // turns the whole fan off the head's axes. Each tuft ends 0.10r lower than the one
            // before, from 1.62r down to 1.32r.
            for (var i = 0; i < 4; i++)
            {
                var (sin, cos) = MathF.SinCos(i * 1.57f + 0.4f);
                _m.Limb(knot, _head.Point(sin * r * 0.42f, r * (1.62f - 0.10f * i), -r * 0.30f + cos * r * 0.40f), 0.045f, 0.010f, _c.Main);
            }

            _m.Group().Ring(new Frame(knot, _head.Turn), 0.046f, 0.020f, _c.Leather);
        }

        _m.Group();
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            _m.Ring(_head.Child(side * r * 1.55f, r * 0.06f, -0.03f, 0, 90), 0.032f, 0.011f, _c.Trim);
        }

        // The plate sits on the +X shoulder only, in steel for plated figures and leather for
        // others.
        _m.Group(0.01f)
            .Ball(
                _chest.Child(_p.ShoulderX * 1.1f, _p.ChestR * 0.65f, 0, 0, 0, -24),
                0.072f,
                0.050f,
                0.075f,
                IsPlated ? _c.Steel : _c.Leather
            );
        // One strap crosses the chest and one the back: face flips Z, while both run from the
        // plate's shoulder to the opposite (-X) side of the hip.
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
    /// Base for the plumed, horned and winged helmets, whose extras are added on top of it. The
    /// vector and the radius after it place the opening that leaves the face free.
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

    /// <summary>
    /// A crest over the helmet with a two-part tail. Both tail limbs use the point bend and the
    /// radius 0.17r there, which keeps the joint smooth. Flow lifts and stretches the tail: its end
    /// moves from y = -0.05r, z = -1.86r at Flow 0 to y = 0.85r, z = -2.36r at Flow 1.
    /// </summary>
    private void Plume(float r)
    {
        var flow = _pose.Flow;
        var bend = _head.Point(0, r * (0.62f + flow * 0.4f), -r * (1.62f + flow * 0.35f));
        _m.Group(0.05f).Arc(_head.Child(0, r * 0.06f, -r * 0.05f, 90, 0, 12), r * 1.30f, r * 0.21f, 44, _c.Main);
        _m.Limb(_head.Point(0, r * 1.10f, -r * 0.90f), bend, r * 0.26f, r * 0.17f, _c.Main);
        _m.Limb(bend, _head.Point(0, r * (-0.05f + flow * 0.9f), -r * (1.86f + flow * 0.5f)), r * 0.17f, r * 0.04f, _c.Main);
    }

    /// <summary>
    /// Draws a mirrored pair, each horn made of two limbs that meet at bend with radius 0.18r.
    /// Branched adds two tines per side, one from the bend and one from halfway to the tip, and
    /// leaves out the trim ring that plain horns have around the root.
    /// </summary>
    private void Horns(float r, Tint tint, bool branched = false)
    {
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            var root = _head.Point(side * r * 0.78f, r * 0.72f, 0);
            var bend = _head.Point(side * r * 1.42f, r * 1.02f, r * 0.05f);
            var tip = _head.Point(side * r * 1.55f, r * 1.72f, r * 0.12f);
            _m.Group(0.02f).Limb(root, bend, r * 0.25f, r * 0.18f, tint);
            _m.Limb(bend, tip, r * 0.18f, r * 0.03f, tint);
            if (branched)
            {
                _m.Limb(bend, _head.Point(side * r * 1.98f, r * 1.35f, r * 0.20f), r * 0.13f, r * 0.03f, tint);
                _m.Limb(Vector3.Lerp(bend, tip, 0.5f), _head.Point(side * r * 1.10f, r * 1.75f, r * 0.25f), r * 0.11f, r * 0.03f, tint);
            }
            else
            {
                // Frame.Along turns the ring to the direction of the horn's first limb, so it
                // circles the root instead of lying flat.
                _m.Group().Ring(Frame.Along(root, bend - root, Vector3.UnitZ), r * 0.25f, 0.018f, _c.Trim);
            }
        }
    }

    /// <summary>
    /// Four feathers a side, each rooted 0.12r above the last and reaching further out and up. The
    /// lowest tip lies at 1.22r out and 0.75r up, the highest at 1.61r out and 1.77r up.
    /// </summary>
    private void HelmetWings(float r)
    {
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            _m.Group(0.015f);
            for (var i = 0; i < 4; i++)
            {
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
        // The paint function cuts no holes; it only colours the steel by position. Eye slits are
        // tested first, then breathing holes, and anything else stays steel with a fourth
        // component of 0.
        var slit = new Tint(_c.Steel.Color, Surface.Metal, q =>
        {
            // Limits the slits to the front half, between y = -0.08r and 0.12r. Since x must
            // exceed 0.10r, a steel bridge stays in the middle and parts the band into two eyes.
            var eyes = q.Z > 0 && MathF.Abs(q.Y - r * 0.02f) < r * 0.10f && MathF.Abs(q.X) is var x && x > r * 0.10f && x < r * 0.68f;
            // The remainder repeats a slot every 0.22r: |X| from 0 to 0.07r, 0.22r to 0.29r and
            // 0.44r to 0.50r. Taking the absolute value first mirrors them, which gives five
            // upright slots.
            var holes =
                q.Z > 0 && q.Y < -r * 0.30f && q.Y > -r * 0.75f && MathF.Abs(q.X) % (r * 0.22f) < r * 0.07f && MathF.Abs(q.X) < r * 0.5f;
            // A figure with an eye colour shows it through the slits; a null Eyes falls back to a
            // dark tone.
            return eyes ? new Vector4(_figure.Eyes is { } glow ? Tones.Rgb(glow) : Tones.Rgb(0x2A2038), 1)
                : holes ? new Vector4(Tones.Rgb(0x4A4460), 0.8f)
                : new Vector4(_c.Steel.Color, 0);
        });
        _m.Group(0.02f).Cone(_head.Child(0, -r * 0.12f, 0), r * 1.02f, r * 1.10f, r * 0.80f, 0.03f, slit);
        _m.Ball(_head.Child(0, r * 0.62f, 0), r * 1.08f, r * 0.55f, r * 1.08f, _c.Steel);
        _m.Group().Ring(_head.Child(0, r * 0.58f, 0), r * 1.13f, 0.020f, _c.Trim);
        _m.Box(_head.Child(0, -r * 0.10f, r * 1.10f), 0.014f, r * 0.70f, 0.016f, 0.01f, _c.Trim);
        _m.Limb(_head.Point(0, r * 1.1f, 0), _head.Point(0, r * 1.55f, -r * 0.12f), 0.045f, 0.014f, _c.Main);
    }

    /// <summary>
    /// A larger open value raises the face opening and widens it: 0.30 gives a centre at -0.36r and
    /// a radius of 0.95r, 0.10 gives -0.40r and 0.93r. The shell alone gets the seam; the tail
    /// behind and the collar use the plain cloth. The collar and its jewel hang on _chest with
    /// fixed sizes, so they stay put when the head turns.
    /// </summary>
    private void Hood(float r, Tint cloth, float open)
    {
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
        // The band is measured with _p.HeadR, not with the caller's r, so the two must agree for
        // the seam to sit right on the hood.
        var r = _p.HeadR;
        var band = Tones.Lift(cloth.Color, 0.22f);
        var thread = Tones.Ink(cloth.Color, 0.45f);
        return cloth with
        {
            Paint = q =>
            {
                // Distance from a sloping line: its middle is at y = -0.30r beside the ears (z =
                // 0) and climbs to y = -0.05r at the back (z = -r). Below 0.13r is band, up to
                // 0.17r thread, beyond that plain cloth. A point at z = -r, y = 0.10r gives 0.15r
                // and becomes thread. Points in front of z = 0.2r stay plain.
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

    /// <summary>
    /// Height moves the whole feather in units of r; the hood passes 0.62 and the cap 0.85. Only
    /// the outer end follows Flow, so the quill stays fixed at its trim ball.
    /// </summary>
    private void Feather(float r, float height)
    {
        _m.Group(0.02f);
        var root = _head.Point(r * 0.80f, r * height, r * 0.10f);
        var middle = _head.Point(r * 1.15f, r * (height + 0.68f), -r * 0.25f);
        _m.Limb(root, middle, 0.016f, 0.046f, _c.Second);
        _m.Limb(middle, _head.Point(r * 1.02f, r * (height + 1.10f), -r * (0.75f + _pose.Flow * 0.3f)), 0.046f, 0.010f, _c.Second);
        _m.Group().Ball(root, 0.030f, _c.Trim);
    }

    /// <summary>
    /// The cap's parts use the tilted cap frame, so they lean together. The feather is placed from
    /// _head instead, so a change to the cap's tilt or height needs a matching change to the height
    /// passed to Feather.
    /// </summary>
    private void FeatherCap(float r)
    {
        var cap = _head.Child(0, r * 0.72f, -r * 0.05f, 0, -8, -6);
        _m.Group(0.03f).Cone(cap, r * 1.16f, r * 0.80f, r * 0.20f, 0.02f, _c.Main);
        _m.Limb(cap.Point(0, r * 0.15f, 0), cap.Point(0, r * 0.32f, -r * 0.55f), r * 0.72f, r * 0.40f, _c.Main);
        _m.Limb(cap.Point(0, -r * 0.10f, r * 0.6f), cap.Point(0, -r * 0.12f, r * 1.45f), r * 0.45f, r * 0.10f, _c.Main);
        _m.Group().Ring(cap.Child(0, -r * 0.02f, 0), r * 1.08f, 0.020f, _c.Second);
        Feather(r, 0.85f);
    }

    /// <summary>
    /// The opening is large (1.38r) and centred low at the front, which leaves only the top and
    /// back of the head covered. The ribbons start near the ring at the back.
    /// </summary>
    private void Bandana(float r)
    {
        _m.Group(0.02f)
            .Shell(
                _head.Child(0, r * 0.10f, -r * 0.04f),
                r * 1.13f,
                r * 1.06f,
                r * 1.10f,
                new Vector3(0, -r * 0.92f, r * 0.55f),
                r * 1.38f,
                _c.Main
            );
        _m.Group().Ring(_head.Child(0, r * 0.34f, 0, 0, 8), r * 1.06f, 0.024f, _c.Second);
        Ribbons(r, 0.30f, _c.Main);
    }

    /// <summary>
    /// Hangs two ribbon ends from one knot behind the head. The fall is turned by _root, not _head,
    /// so a nodding head moves the knot without swinging the cloth's direction. At Flow 0 an end
    /// drops 0.15 and trails 0.09; at Flow 1 it drops 0.01 and trails 0.25, almost level.
    /// </summary>
    private void Ribbons(float r, float height, Tint tint)
    {
        var knot = _head.Point(r * 0.15f, r * height, -r * 1.08f);
        _m.Group(0.01f).Ball(knot, 0.036f, tint);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            var fall = new Vector3(side * 0.06f, -0.15f + _pose.Flow * 0.14f, -0.09f - _pose.Flow * 0.16f);
            _m.Limb(knot, knot + _root.Direction(fall), 0.036f, 0.020f, tint);
        }
    }

    /// <summary>
    /// Covers the lower face and ties at the back, with ends that fall by _root as in Ribbons.
    /// Headwear draws the hood around it first, in the dark colour.
    /// </summary>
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

    private void WizardHat(float r)
    {
        var hat = _head.Child(0, r * 0.60f, -r * 0.06f, 0, -10);
        var stars = new Tint(_c.Main.Color, Surface.Cloth, q =>
        {
            // A few small stars on the cone.
            var u = MathF.Atan2(q.X, q.Z) * 1.6f;
            // Rows are 0.42r high; shifting each column by 0.37 of a row keeps the stars from
            // lining up in rings.
            var v = q.Y / (r * 0.42f) + MathF.Floor(u) * 0.37f;
            // x and y run from -0.5 to 0.5 around the middle of a cell.
            float x = u - MathF.Floor(u) - 0.5f,
                y = v - MathF.Floor(v) - 0.5f;
            // The small product leaves a thin four-pointed cross and the sum of squares cuts its
            // arms at about 0.19. The point (0.1, 0.02) gives 0.002 and 0.0104, so it is star;
            // (0.1, 0.1) gives 0.01 and stays hat colour.
            return new Vector4(MathF.Abs(x) * MathF.Abs(y) < 0.004f && x * x + y * y < 0.035f ? _c.Second.Color : _c.Main.Color, 0);
        });
        _m.Group(0.03f).Cone(hat, r * 1.52f, r * 1.36f, 0.008f, 0.014f, _c.Main);
        _m.Limb(hat.Point(0, 0.03f, 0), hat.Point(0, r * 0.85f, -0.01f), r * 0.92f, r * 0.46f, stars);
        // The bent tip is two limbs that share a point and the radius 0.20r. That point is written
        // out twice and must stay the same in both. The far end moves with twice the Flow factor,
        // 0.6 against 0.3, so the tip whips more than the bend.
        _m.Limb(
            hat.Point(0, r * 0.85f, -0.01f),
            hat.Point(r * 0.25f, r * 1.42f, -r * (0.28f + _pose.Flow * 0.3f)),
            r * 0.46f,
            r * 0.20f,
            _c.Main
        );
        _m.Limb(
            hat.Point(r * 0.25f, r * 1.42f, -r * (0.28f + _pose.Flow * 0.3f)),
            hat.Point(r * 0.78f, r * 1.50f, -r * (0.34f + _pose.Flow * 0.6f)),
            r * 0.20f,
            r * 0.07f,
            _c.Main
        );
        _m.Group().Ring(hat.Child(0, r * 0.20f, 0), r * 0.93f, 0.026f, _c.Trim);
        _m.Ball(hat.Child(0, r * 0.24f, r * 0.99f), 0.042f, 0.046f, 0.024f, _c.Jewel);
    }

    /// <summary>
    /// A cap set back on the crown: a short wall that widens upwards, a flattened ball as its top,
    /// then ring and jewel. It all hangs on the tilted cap frame, so moving that moves every piece.
    /// </summary>
    private void RoundCap(float r)
    {
        var cap = _head.Child(0, r * 0.98f, -r * 0.16f, 0, -10);
        _m.Group(0.03f).Cone(cap, r * 0.72f, r * 0.90f, r * 0.20f, 0.025f, _c.White);
        _m.Ball(cap.Child(0, r * 0.20f, 0), r * 0.86f, r * 0.26f, r * 0.86f, _c.White);
        _m.Group().Ring(cap.Child(0, -r * 0.16f, 0), r * 0.83f, 0.026f, _c.Trim);
        _m.Ball(cap.Child(0, r * 0.06f, r * 0.93f), 0.042f, 0.052f, 0.022f, _c.Jewel);
    }

    private void Veil(float r)
    {
        // Sway is an absolute distance, not a multiple of r, and moves only the lower end of the
        // cloth; the part on the head stays still.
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

    private void Crown(float r)
    {
        var crown = _head.Child(0, r * 0.80f, -r * 0.05f, 0, -6);
        _m.Group(0.01f).Cone(crown, r * 0.80f, r * 0.90f, r * 0.13f, 0.016f, _c.Trim);
        // Seven spikes, about 51 degrees apart, leaning out from 0.84r to 0.98r. Spike 0 has sin 0
        // and cos 1, so it stands at the front, right above the jewel.
        for (var i = 0; i < 7; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 7);
            _m.Limb(
                crown.Point(sin * r * 0.84f, r * 0.10f, cos * r * 0.84f),
                crown.Point(sin * r * 0.98f, r * 0.52f, cos * r * 0.98f),
                r * 0.15f,
                r * 0.04f,
                _c.Trim
            );
        }

        _m.Group().Ball(crown.Child(0, 0, r * 0.92f), 0.034f, 0.036f, 0.018f, _c.Jewel);
    }

    private void StrawHat(float r)
    {
        // Paints radial straws. Angle times 9 gives a new straw every 1/9 radian, dark for the
        // first 16 percent. The remainder keeps its sign, so the absolute value is needed on the
        // left half: -0.01 radian gives -0.09, then 0.09, which is dark like its mirror point.
        var straw = new Tint(Tones.Rgb(0xE8C273), Surface.Cloth, q => new Vector4(
            Tones.Rgb(MathF.Abs(MathF.Atan2(q.X, q.Z) * 9 % 1) < 0.16f ? 0xC99A4Eu : 0xE8C273u),
            0
        ));
        var hat = _head.Child(0, r * 0.72f, -r * 0.05f, 0, -8);
        _m.Group(0.02f).Cone(hat.Child(0, r * 0.22f, 0), r * 1.62f, r * 0.10f, r * 0.42f, 0.02f, straw);
        _m.Group().Ring(hat.Child(0, r * 0.22f, 0), r * 0.90f, 0.024f, _c.Main);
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
        // The snout juts forward to z = 1.20r, and the two fangs hang from its end, so they have
        // to move with it.
        _m.Limb(_head.Point(0, r * 0.80f, r * 0.62f), _head.Point(0, r * 0.74f, r * 1.20f), r * 0.40f, r * 0.24f, _c.Bone);
        _m.Group();
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            _m.Ball(_head.Point(side * r * 0.30f, r * 1.02f, r * 0.72f), r * 0.13f, _c.Dark);
            _m.Limb(
                _head.Point(side * r * 0.16f, r * 0.60f, r * 1.28f),
                _head.Point(side * r * 0.17f, r * 0.36f, r * 1.34f),
                r * 0.07f,
                r * 0.02f,
                _c.White
            );
        }

        // Unbranched, so these horns also get trim rings at their roots.
        Horns(r, _c.Bone);
    }

    private void Wreath(float r)
    {
        _m.Group(0.01f);
        // Twelve leaves at 30 degree steps. The tip adds 0.25r along the circle, so they all slant
        // the same way round: leaf 0 runs from x = 0, z = 1.02r to x = 0.25r, z = 1.22r. Height
        // and colour alternate, and the even count keeps the pattern unbroken where it closes.
        for (var i = 0; i < 12; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 12);
            var root = _head.Point(sin * r * 1.02f, r * 0.46f, cos * r * 1.02f);
            _m.Limb(
                root,
                _head.Point(sin * r * 1.22f + cos * r * 0.25f, r * (0.66f + 0.10f * (i % 2)), cos * r * 1.22f - sin * r * 0.25f),
                0.034f,
                0.010f,
                i % 2 == 0 ? _c.Main : _c.Second
            );
        }

        _m.Group().Ball(_head.Point(0, r * 0.52f, r * 1.12f), 0.034f, _c.Jewel);
    }
}
