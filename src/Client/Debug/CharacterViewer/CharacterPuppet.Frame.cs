/*
 * Does the viewer's work for one frame. Once the characters are loaded and the renderer is ready,
 * OnUpdate passes the chosen direction and play state to the renderer, brings the sliders in line
 * with it, moves the ground, draws the debug marks and writes the read-out. Keys come last, and
 * they act through the same slider and methods as the on-screen controls.
 */
using static CharacterGo;

public sealed partial class CharacterPuppet
{
    protected override void OnUpdate()
    {
        if (!_charactersInited || _charRender is null)
            return;
        // Runs even while the renderer is not ready; the steps after the check rely on its frame
        // and angle counts.
        _charRender.Update();
        if (!_charRender.IsReady())
            return;
        FollowSliders(_charRender);
        if (_enableCollision)
            DrawShapes();
        CollisionHelpText.Object.SetActive(_enableCollision);
        // While playing, the slider follows the renderer. Without the flag, SetFrame would take
        // this for a drag and pause the animation.
        if (_animating)
            Silently(ref _scrubUIHack, () => ScrubUI.Value = _charRender.SequenceIndex);
        _charRender.Animating = _animating;
        if (_enableStride)
            MoveGround(_charRender);
        DrawAttachmentPoints(_charRender);
        FrameLabel.Text = Describe(_charRender);
        ReadKeys();
    }

    private void FollowSliders(CharacterRenderer puppet)
    {
        var count = puppet.NumAngles;
        Silently(ref _angleUIHack, () => (AngleUI.Max, AngleUI.Value) = (MathF.Max(count - 1, 0), _angle));
        // Wraps the angle into 0 to count - 1: with 8 directions 9 becomes 1, and with 4 the
        // starting value 4 becomes 0. Adding count before the second remainder keeps negative
        // values in range. -1 is passed on as it is, and is also used when there are no
        // directions.
        puppet.SetDirection(_angle == -1 || count == 0 ? -1 : (_angle % count + count) % count);
        Silently(ref _scrubUIHack, () => ScrubUI.Max = puppet.NumFramesInSequence - 1);
    }

    private void DrawShapes()
    {
        DebugTools.Draw2DCross(Vec2.Zero, 12, DebugTools.orange);
        // The size comes from the Size slider, not from the character's definition.
        DebugTools.DrawCircle(Vec2.Zero, SizeComponent.SizeLookup[_sizeCat], DebugTools.orange, 50);
        DrawShape(_charDef!.UiArea ?? _charDef.Shape, true, DebugTools.blue);
        DrawShape(_charDef.Shape, false, DebugTools.brightGreen);
        DrawShape(_charDef.DistanceFieldStamp, true, DebugTools.brightRed);
    }

    /// <summary>
    /// A missing shape draws nothing, and any type other than Circle is drawn as an ellipse.
    /// </summary>
    private static void DrawShape(ShapeDef? shape, bool withOffset, Color color)
    {
        if (shape is null)
            return;
        var center = withOffset ? new Vec2(shape.OffsetX, shape.OffsetY) : Vec2.Zero;
        if (shape.Type == ShapeDef.ShapeType.Circle)
            DebugTools.DrawCircle(center, shape.Radius, color);
        else
            DebugTools.DrawEllipse(center, shape.RadiusX, shape.RadiusY, color);
    }

    private void MoveGround(CharacterRenderer puppet)
    {
        var walks = _pose == AnimationId.Walk || _pose == AnimationId.CombatRun;
        // The character stays put and the ground slides against its facing. A stride of 100 over
        // 10 frames at 10 a second gives a speed of 100, so 2 units for a Delta of 0.02. Without
        // looping, the ground stops after the first loop.
        if (_charDef!.ArcheType == ArcheType.Character && _animating && walks && (puppet.LoopingRequested || !puppet.FirstLoopDone))
            _movement -= MathTools.FromAngle(puppet.Angle, 1) * (WalkSpeed * Clock.Delta);
        _movement = new Vec2(Wrap(_movement.x), Wrap(_movement.y));
        Ground.LocalPosition = _movement;
    }

    /// <summary>
    /// Takes off one period at most: 103 becomes 3 and -130 becomes -30, while exactly 100 stays.
    /// The jump does not show because the ground's pattern repeats at that distance.
    /// </summary>
    private static float Wrap(float distance) =>
        distance > GroundPeriod ? distance - GroundPeriod
        : distance < -GroundPeriod ? distance + GroundPeriod
        : distance;

    private void DrawAttachmentPoints(CharacterRenderer puppet)
    {
        var center = new Vec2(_charDef!.CenterOffsetX, _charDef.CenterOffsetY);
        var points = puppet.GetPoseMeta().AttachmentPoints ?? [];
        // The index ties a point to its name in the renderer's meta, so points without directions
        // are skipped in place, not filtered out beforehand.
        for (var i = 0; i < points.Length; i++)
        {
            if (points[i].Directions is not { Length: > 0 })
                continue;
            var at = puppet.GetAttachmentPointOffset(puppet.GetMeta().AttachmentPointNames[i]);
            DebugTools.Draw2DCross(at + center, 10, DebugTools.green);
        }
    }

    private string Describe(CharacterRenderer puppet)
    {
        static string Line(string name, string value) => $"<color=#7fff7f>{name}</color>: {value}\n";
        var (at, end) = (puppet.SequenceIndex / _fps, puppet.NumFramesInSequence / _fps);
        return Line("Time", FormattableString.Invariant($"{at:0.000} / {end:0.000}"))
            + Line("Frame", $"{puppet.FrameIndex} (of {puppet.NumFrames})")
            + Line("Sequence", $"{puppet.SequenceIndex} (of {puppet.NumFramesInSequence})")
            + Line("Center Offset", $"{_centerOffsetY}")
            + Line("Shadow Offset", $"{_shadowY}")
            + Line("HealthBar Offset", $"{_healthBarY}")
            + Line("Stride", $"{_stride}")
            + Line("Walk speed", $"{WalkSpeed} (reference = 100)")
            + Line("FPS", $"{_fps}")
            + Line("Sprite", Get<SpriteDrawer>()!.Sprite?.Name ?? "")
            + Line("Shadow", shadowrender.Sprite?.Name ?? "").TrimEnd();
    }

    /// <summary>
    /// One key counts per frame. The slider is changed without the flag, so SetFrame reacts as to a
    /// drag: it moves the renderer and pauses.
    /// </summary>
    private void ReadKeys()
    {
        if (Keys.Down(Key.R))
            OnReload();
        else if (Keys.Down(Key.Space))
            Restart();
        else if (Keys.Down(Key.Left))
            ScrubUI.Value--;
        else if (Keys.Down(Key.Right))
            ScrubUI.Value++;
        else if (Keys.Down(Key.Up))
            ScrubUI.Value = 0;
        else if (Keys.Down(Key.Down))
            ScrubUI.Value = ScrubUI.Max;
    }
}
