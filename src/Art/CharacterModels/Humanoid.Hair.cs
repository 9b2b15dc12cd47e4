/*
 * Adds the character's hair to the shape builder _m, coloured from _c and placed in the frame of
 * _head. Head calls Locks after the skull and beard and before the headgear, passing the head
 * radius r that scales nearly all the offsets. Locks first lets the headgear decide how much hair
 * shows, then adds the part that belongs to the style. A call to _m.Group holds for the shapes
 * that follow it, so each helper opens its own group before adding any. _pose.Flow moves the loose
 * styles.
 */
using System.Numerics;

namespace Brightoak.Art;

internal sealed partial class Humanoid
{
    /// <summary>
    /// Veil counts as a hood, so it too swaps any style but None for the three short locks of
    /// HairUnderHood.
    /// </summary>
    private bool HasHood => _character.Headgear is Headgear.FeatherHood or Headgear.Hood or Headgear.MaskedHood or Headgear.Veil;
    /// <summary>
    /// Headgear listed here stops Locks from adding the hair shell and the front locks, which would
    /// otherwise be built underneath the helmet.
    /// </summary>
    private bool HasHelmet =>
        _character.Headgear is Headgear.Plume or Headgear.Horned or Headgear.Winged or Headgear.GreatHelm or Headgear.SkullMask;

    private void Locks(float r)
    {
        // && binds before ||, so None stops here under any headgear, while a helmet stops all but
        // the three styles that hang below it. With Headgear.Horned, Bun adds nothing, but Braids
        // goes on to the switch.
        if (_character.Hair == Hair.None || HasHelmet && _character.Hair is not (Hair.Long or Hair.Braids or Hair.Ponytail))
        {
            return;
        }

        if (HasHood)
        {
            HairUnderHood(r);
            return;
        }

        if (_character.Headgear == Headgear.Bandana)
        {
            // Only the back of the head shows under the cloth.
            _m.Group(0.03f).Ball(_head.Child(0, -r * 0.12f, -r * 0.22f), r * 1.02f, r * 0.85f, r * 0.92f, _c.Hair);
        }
        else if (!HasHelmet && _character.Hair != Hair.Mohawk)
        {
            _m.Group(0.03f)
                .Shell(
                    _head.Child(0, r * 0.06f, -r * 0.07f),
                    r * 1.11f,
                    r * 1.08f,
                    r * 1.08f,
                    new Vector3(0, -r * 0.66f, r * 1.06f),
                    r * 1.02f,
                    _c.Hair
                );
            HairFront(r, 4);
        }

        // Helmeted characters arrive here without a base layer, so only the hanging hair is added
        // for them.
        switch (_character.Hair)
        {
            case Hair.Long:
                LongHair(r);
                break;
            case Hair.Ponytail:
                Ponytail(r);
                break;
            case Hair.Braids:
                Braids(r);
                break;
            case Hair.Bun:
                _m.Group(0.02f).Ball(_head.Point(0, r * 0.92f, -r * 0.72f), r * 0.42f, _c.Hair);
                _m.Group().Ring(_head.Child(0, r * 0.74f, -r * 0.56f, 0, -42), r * 0.30f, 0.018f, _c.Trim);
                break;
            case Hair.Mohawk:
                Crest(r);
                break;
            // The guard keeps spikes for headgear that leaves the top of the head open. Under a
            // WizardHat no case matches, and the shell with its front locks is all that is added.
            case Hair.Spiky when _character.Headgear is Headgear.None or Headgear.Headband or Headgear.Circlet:
                Spikes(r);
                break;
        }
    }

    /// <summary>Broad locks that fall from a side parting and melt into the hair above.</summary>
    private void HairFront(float r, int locks)
    {
        _m.Group(0.022f);
        for (var i = 0; i < locks; i++)
        {
            // Spreads the locks evenly from -1 to 1; four locks give -1, -1/3, 1/3 and 1. It needs
            // at least two locks, since one would divide zero by zero and yield NaN positions.
            var t = i / (locks - 1f) * 2 - 1;
            // The 0.12 shift puts the parting off centre: roots run from -0.30r to 0.54r, while
            // the tips fan out from -1.00r to 0.90r. The t * t terms make the outer tips end lower
            // and further back.
            var root = _head.Point((t * 0.42f + 0.12f) * r, r * 0.58f, r * 0.50f);
            var tip = _head.Point((t * 0.95f - 0.05f) * r, r * (0.30f - 0.22f * t * t), r * (1.02f - 0.42f * t * t));
            _m.Limb(root, tip, r * 0.34f, r * 0.09f, _c.Hair);
        }
    }

    private void HairUnderHood(float r)
    {
        _m.Group(0.02f);
        for (var i = -1; i <= 1; i++)
        {
            _m.Limb(
                _head.Point((i * 0.26f + 0.08f) * r, r * 0.52f, r * 0.62f),
                _head.Point((i * 0.44f - 0.05f) * r, r * (0.34f - 0.05f * i * i), r * 0.95f),
                r * 0.20f,
                r * 0.06f,
                _c.Hair
            );
        }
    }

    private void LongHair(float r)
    {
        var sway = _pose.Flow * 0.12f;
        var end = _head.Point(0, -r * 0.95f, -r * 0.82f - sway);
        _m.Group(0.06f).Limb(_head.Point(0, -r * 0.10f, -r * 0.38f), end, r * 0.86f, r * 0.56f, _c.Hair);
        for (var i = -1; i <= 1; i++)
        {
            // end is already a placed point, so the offsets go through Direction, which turns them
            // with the head, and are then added to it. The middle strand drops 0.80r and the outer
            // two 0.65r.
            _m.Limb(
                end + _head.Direction(new Vector3(i * r * 0.30f, 0, 0)),
                end + _head.Direction(new Vector3(i * r * 0.46f, -r * (0.80f - 0.15f * i * i), -sway * 0.5f)),
                r * 0.34f,
                r * 0.07f,
                _c.Hair
            );
        }

        _m.Group(0.02f);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            _m.Limb(
                _head.Point(side * r * 0.94f, r * 0.15f, r * 0.26f),
                _head.Point(side * r * 1.02f, -r * 0.98f, r * 0.30f),
                r * 0.22f,
                r * 0.06f,
                _c.Hair
            );
        }
    }

    private void Ponytail(float r)
    {
        // Flow both lifts the tail and pushes it back. At Flow 0 the tip is at height -0.65r; at
        // Flow 1 swing is 0.35 and the tip rises to 0.12r.
        var swing = _pose.Flow * 0.35f;
        var knot = _head.Point(0, r * 0.55f, -r * 1.05f);
        var middle = _head.Point(r * 0.08f, r * (0.45f + swing), -r * (1.62f + swing));
        _m.Group(0.03f).Limb(knot, middle, r * 0.22f, r * 0.30f, _c.Hair);
        _m.Limb(middle, _head.Point(r * 0.12f, -r * (0.65f - swing * 2.2f), -r * (1.85f + swing)), r * 0.30f, r * 0.05f, _c.Hair);
        _m.Group().Ring(_head.Child(0, r * 0.53f, -r * 1.10f, 0, 80), r * 0.22f, 0.019f, _c.Trim);
    }

    private void Braids(float r)
    {
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            _m.Group(0.012f);
            for (var i = 0; i < 4; i++)
            {
                // Lower beads trail further: at Flow 1 the top one stays at 0.42r and the fourth
                // falls back to 0.12r.
                var forward = 0.42f - _pose.Flow * 0.25f * i * 0.4f;
                _m.Ball(
                    _head.Point(side * r * (0.98f + 0.02f * i), -r * (0.32f + 0.30f * i), r * forward),
                    r * (0.22f - 0.02f * i),
                    _c.Hair
                );
            }

            // The tie continues the bead formulas at i = 3.5 for the side and forward offsets, so
            // it stays in line with the braid as Flow changes. Change the two together.
            _m.Group().Ball(_head.Point(side * r * 1.05f, -r * 1.42f, r * (0.42f - _pose.Flow * 0.35f)), r * 0.12f, _c.Trim);
        }
    }

    private void Crest(float r)
    {
        _m.Group(0.02f);
        for (var i = 0; i < 5; i++)
        {
            // Angle from straight up, positive towards the face: the five tufts run from 0.75 at
            // the front to -1.17 at the back, all on the centre line.
            var a = 0.75f - i * 0.48f;
            var (sin, cos) = MathF.SinCos(a);
            _m.Limb(
                _head.Point(0, r * 0.85f * cos, r * 0.85f * sin),
                _head.Point(0, r * (1.62f - 0.07f * i) * cos, r * (1.55f * sin - 0.22f)),
                r * 0.24f,
                r * 0.06f,
                _c.Hair
            );
        }
    }

    private void Spikes(float r)
    {
        _m.Group(0.03f);
        for (var i = 0; i < 9; i++)
        {
            // Steps of 2.4 radians, close to the golden angle, keep the spikes from lining up in
            // rows.
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            // The first three spikes form a tight, tall inner ring and the other six a wider,
            // lower one.
            var ring = i < 3 ? 0.25f : 0.75f;
            _m.Limb(
                _head.Point(sin * r * ring * 0.8f, r * (i < 3 ? 0.85f : 0.55f), cos * r * ring * 0.7f - r * 0.18f),
                _head.Point(sin * r * ring * 1.45f + r * 0.1f, r * (i < 3 ? 1.52f : 1.02f), cos * r * ring * 1.25f - r * 0.32f),
                r * 0.30f,
                r * 0.04f,
                _c.Hair
            );
        }
    }
}
