/*
 * Lays a line sprite between two points, with an optional cap at each of them. SetEnds and
 * UpdateGfx place, stretch and turn the sprites, while SetEnabled, which Play and Stop call, only
 * switches their visibility, so layout and playing may come in either order. Which sprites take
 * part is read once, on waking or at the first SetEnabled, and later switches touch those alone.
 */
using Effects;
using Morrowen.Utils.Runtime.Extensions;

/// <summary>A stretched sprite between two points, with caps at its ends: beams, chains and aiming lines.</summary>
public sealed class LineVfx : ScriptedVfx
{
    private Vec2 _start,
        _end;
    private bool _hasBeenSetup,
        _isLineSpriteUsed,
        _isStartSpriteUsed,
        _isEndSpriteUsed,
        _isEnabled;

    /// <summary>World units.</summary>
    public float Width { get; set; } = 10;

    /// <summary>The gap between the start and the line.</summary>
    public float StartCutAway { get; set; }

    /// <summary>The gap before the end, which grows with the end's cap.</summary>
    public float EndCutAway { get; set; }

    public SpriteDrawer? Line { get; set; }
    public SpriteDrawer? StartPoint { get; set; }
    public SpriteDrawer? EndPoint { get; set; }
    public float MinLength { get; set; }

    /// <summary>Turns the caps along the line.</summary>
    public bool AlignToDirection { get; set; }

    public void SetEnds(Vec2 a, Vec2 b)
    {
        _start = a;
        _end = b;
        UpdateGfx(_start, _end);
    }

    /// <summary>Lays the line out, for callers that set the ends themselves.</summary>
    public void UpdateGfx(Vec2 a, Vec2 b)
    {
        var span = b - a;
        var length = span.Length;
        // Equal points give no direction, and dividing by the length would fail, so the sprites
        // only move and keep their last stretch and rotation.
        if (length == 0)
        {
            Place(Line, a);
            Place(StartPoint, a);
            Place(EndPoint, a);
            return;
        }

        var dir = span / length;
        var endCutAway = EndCutAway * (Exists(EndPoint) ? EndPoint.Transform.LocalScale.x : 1);
        // With a length of 100, a start gap of 10 and an end gap of 5 under a cap scaled by 2, the
        // line is 100 - 10 - 10 = 80 long and centred 50 from the start. MinLength takes over when
        // the gaps leave less than that.
        var middle = MathF.Max(length - StartCutAway - endCutAway, MinLength);
        if (Exists(Line))
        {
            Place(Line, a + dir * (StartCutAway + middle * 0.5f));
            Line.Stretch(middle, Width);
            Line.Transform.SetLocalRotationAlong(dir);
        }
        PlaceCap(StartPoint, a, dir);
        // When the points are closer than MinLength, the end cap moves beyond b, along the same
        // direction.
        PlaceCap(EndPoint, a + dir * MathF.Max(length, MinLength), dir);
    }

    public override bool IsPlaying() => _isEnabled;

    public override void Play()
    {
        base.Play();
        SetEnabled(true);
    }

    public override void Stop()
    {
        base.Stop();
        SetEnabled(false);
    }

    public override void RunToEnd(RootVfx.StopMode stopMode, float runToEndDuration)
    {
        // Only a timed wait leaves the line visible for a while; other modes, or a negative
        // duration, hide it at once.
        if (stopMode == RootVfx.StopMode.WaitThenKill && runToEndDuration >= 0)
            base.RunToEnd(stopMode, runToEndDuration);
        else
            Stop();
    }

    public void SetEnabled(bool enabled)
    {
        FindUsedSprites();
        if (_isLineSpriteUsed)
            Line!.Enabled = enabled;
        if (_isStartSpriteUsed)
            StartPoint!.Enabled = enabled;
        if (_isEndSpriteUsed)
            EndPoint!.Enabled = enabled;
        _isEnabled = enabled;
    }

    protected override void OnWake() => FindUsedSprites();

    /// <summary>Sprites that the template disabled stay disabled.</summary>
    private void FindUsedSprites()
    {
        // The flags must be read before SetEnabled first writes to the sprites. Read again after a
        // stop, they would take the hidden sprites for unused ones, and the next Play would not
        // show them.
        if (_hasBeenSetup)
            return;
        _hasBeenSetup = true;
        _isLineSpriteUsed = Line is { Enabled: true };
        _isStartSpriteUsed = StartPoint is { Enabled: true };
        _isEndSpriteUsed = EndPoint is { Enabled: true };
    }

    private void PlaceCap(SpriteDrawer? cap, Vec2 at, Vec2 dir)
    {
        if (!Exists(cap))
            return;
        Place(cap, at);
        if (AlignToDirection)
            cap.Transform.SetLocalRotationAlong(dir);
    }

    private static void Place(SpriteDrawer? sprite, Vec2 at)
    {
        if (Exists(sprite))
            sprite.Transform.SetLocalXY(at);
    }
}
