/*
 * Chooses and builds what the character wears on the head. Headwear runs last in Head, after the
 * hair, and maps each kind of headgear to one or more builders; the soft hats are built here and
 * the helmets by their own methods. Most hats first derive a tilted child frame from _head and
 * place their parts in it, so that one change of tilt moves the whole hat. Shapes go to _m in the
 * colours of _c, and two hats use a Tint with a function that picks the colour point by point.
 */
using System.Numerics;

namespace Brightoak.Art;

internal sealed partial class Humanoid
{
    private void Headwear(float r)
    {
        // Bristles would poke through headgear, so a brute gets them only when bareheaded.
        if (_character.Body == Body.Brute && _character.Headgear == Headgear.None)
        {
            BristleRow(r);
        }

        // Runs for a goblin with any headgear, because the ear rings, shoulder plate and strap are
        // wanted regardless; GoblinTrim itself leaves out the top-knot when something is worn.
        if (_character.Body == Body.Goblin)
        {
            GoblinTrim(r);
        }

        switch (_character.Headgear)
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
            case Headgear.Headband:
                // Goblins wear the band higher. The ring shrinks with height to follow the
                // narrowing skull: 0.36 gives a radius of about 1.05r, and 0.54 about 0.99r.
                var high = _character.Body == Body.Goblin ? 0.54f : 0.36f;
                _m.Group().Ring(_head.Child(0, r * high, 0, 0, 5), r * (1.17f - high * 0.34f), 0.030f, _c.Main);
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
                // Antlers are the same horns in wood colour; the last argument adds the side tines
                // and drops the trim ring at the root.
                Horns(r, _c.Wood, true);
                break;
            case Headgear.Leaves:
                Wreath(r);
                break;
        }
    }

    private void FeatherCap(float r)
    {
        var cap = _head.Child(0, r * 0.72f, -r * 0.05f, 0, -8, -6);
        _m.Group(0.03f).Cone(cap, r * 1.16f, r * 0.80f, r * 0.20f, 0.02f, _c.Main);
        _m.Limb(cap.Point(0, r * 0.15f, 0), cap.Point(0, r * 0.32f, -r * 0.55f), r * 0.72f, r * 0.40f, _c.Main);
        _m.Limb(cap.Point(0, -r * 0.10f, r * 0.6f), cap.Point(0, -r * 0.12f, r * 1.45f), r * 0.45f, r * 0.10f, _c.Main);
        _m.Group().Ring(cap.Child(0, -r * 0.02f, 0), r * 1.08f, 0.020f, _c.Second);
        // The feather takes only r and a number, not the cap frame, so a change to the cap's tilt
        // does not reach it through this call.
        Feather(r, 0.85f);
    }

    private void WizardHat(float r)
    {
        var hat = _head.Child(0, r * 0.60f, -r * 0.06f, 0, -10);
        // The colour function cuts the cone into cells, u around it and v up it, and puts one star
        // in each cell. It captures r, so the rows scale with the head.
        var stars = new Tint(
            _c.Main.Color,
            Surface.Cloth,
            q =>
            {
                // A few small stars on the cone.
                var u = MathF.Atan2(q.X, q.Z) * 1.6f;
                // Each column is shifted by a further 0.37 of a cell, so the stars do not form
                // level rings.
                var v = q.Y / (r * 0.42f) + MathF.Floor(u) * 0.37f;
                // Position within the cell, from -0.5 to 0.5 around its centre. Floor keeps this
                // right for negative angles, where a remainder would change sign.
                float x = u - MathF.Floor(u) - 0.5f,
                    y = v - MathF.Floor(v) - 0.5f;
                // The product test leaves a thin four-armed cross and the squared distance trims
                // its arms at about 0.19. The point (0.15, 0.01) is in the star, while (0.1, 0.1)
                // fails the product test.
                return new Vector4(MathF.Abs(x) * MathF.Abs(y) < 0.004f && x * x + y * y < 0.035f ? _c.Second.Color : _c.Main.Color, 0);
            }
        );
        _m.Group(0.03f).Cone(hat, r * 1.52f, r * 1.36f, 0.008f, 0.014f, _c.Main);
        _m.Limb(hat.Point(0, 0.03f, 0), hat.Point(0, r * 0.85f, -0.01f), r * 0.92f, r * 0.46f, stars);
        // The hat's tip is two limbs that share the point and the 0.20r radius where they meet;
        // that point is written out twice and must be changed in both. Flow carries the far end
        // back twice as far as the bend.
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

    private void RoundCap(float r)
    {
        var cap = _head.Child(0, r * 0.98f, -r * 0.16f, 0, -10);
        _m.Group(0.03f).Cone(cap, r * 0.72f, r * 0.90f, r * 0.20f, 0.025f, _c.White);
        _m.Ball(cap.Child(0, r * 0.20f, 0), r * 0.86f, r * 0.26f, r * 0.86f, _c.White);
        _m.Group().Ring(cap.Child(0, -r * 0.16f, 0), r * 0.83f, 0.026f, _c.Trim);
        _m.Ball(cap.Child(0, r * 0.06f, r * 0.93f), 0.042f, 0.052f, 0.022f, _c.Jewel);
    }

    private void Crown(float r)
    {
        var crown = _head.Child(0, r * 0.80f, -r * 0.05f, 0, -6);
        _m.Group(0.01f).Cone(crown, r * 0.80f, r * 0.90f, r * 0.13f, 0.016f, _c.Trim);
        for (var i = 0; i < 7; i++)
        {
            // i = 0 gives sin 0 and cos 1, so one of the seven points stands at the front, right
            // above the jewel. The larger radius at the tip makes the points lean outwards.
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
        // Straw stripes: the angle times 9, modulo 1, is dark below 0.16. An angle of 0.12 gives
        // 0.08 and is dark; 0.15 gives 0.35 and is light. Abs handles the negative remainders and
        // mirrors the pattern left to right.
        var straw = new Tint(
            Tones.Rgb(0xE8C273),
            Surface.Cloth,
            q => new Vector4(Tones.Rgb(MathF.Abs(MathF.Atan2(q.X, q.Z) * 9 % 1) < 0.16f ? 0xC99A4Eu : 0xE8C273u), 0)
        );
        var hat = _head.Child(0, r * 0.72f, -r * 0.05f, 0, -8);
        _m.Group(0.02f).Cone(hat.Child(0, r * 0.22f, 0), r * 1.62f, r * 0.10f, r * 0.42f, 0.02f, straw);
        _m.Group().Ring(hat.Child(0, r * 0.22f, 0), r * 0.90f, 0.024f, _c.Main);
    }

    private void Wreath(float r)
    {
        _m.Group(0.01f);
        for (var i = 0; i < 12; i++)
        {
            // Twelve leaves evenly round the head. An even count lets the two colours and two
            // heights alternate without a clash where the ring closes.
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 12);
            var root = _head.Point(sin * r * 1.02f, r * 0.46f, cos * r * 1.02f);
            // The cos and -sin terms add a sideways step at right angles to the outward direction,
            // so the leaves all lean the same way round.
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
