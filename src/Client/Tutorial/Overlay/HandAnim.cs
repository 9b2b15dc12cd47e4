/*
 * Plays a pointing gesture from a list of key frames. Click, Hold and Drag fill _keyframes, and
 * OnLateUpdate samples the list at _time, blending from the previous frame to the current one.
 * Past the end, _time jumps back to the start of the frame at _loopStartIndex, so an opening delay
 * is not repeated. Asking again for the running gesture at nearly the same place does not restart
 * it. An empty list, as ClearAnim leaves it, hides the hand.
 */
using Brightoak.UI;

namespace TutorialUI;

/// <summary>The pointing hand: it plays a tap, a hold or a drag as a loop of key frames. Positions are screen pixels.</summary>
public sealed class HandAnim : Component, ITemplate
{
    public enum Gesture
    {
        None,
        Drag,
        Tap,
        Hold,
    }

    /// <param name="Duration">Seconds from the previous frame; 0 for an instant change.</param>
    public readonly record struct KeyFrame(Vec2 Pos, float Alpha, bool Down, float Duration)
    {
        /// <summary>
        /// Filled in by AddKeyFrame; a value set by the caller is overwritten.
        /// </summary>
        public float StartTime { get; init; }
        public float EndTime => StartTime + Duration;

        public static KeyFrame Blend(KeyFrame a, KeyFrame b, float t)
        {
            // The squared alpha makes the hand appear late and vanish early: halfway between 0 and
            // 1 it is 0.25. Down cannot be blended and switches at the middle.
            var alpha = float.Lerp(a.Alpha, b.Alpha, t);
            return new KeyFrame(Vec2.Lerp(a.Pos, b.Pos, Easing.CubicEaseInOut(t)), alpha * alpha, t < 0.5f ? a.Down : b.Down, 0);
        }
    }

    private const float DragTolerance = 10;
    private const float CaptionHeight = 50;
    /// <summary>
    /// The pivot of the hand image as a fraction of its size. Mirroring happens around this point,
    /// so the fingertip stays on the target.
    /// </summary>
    private static readonly Vec2 s_fingertip = new(44f / 192, 1 - 44f / 192);

    private static readonly Vec2 _titleYOffset = new(0, 64);

    private readonly List<KeyFrame> _keyframes = new(16);
    private UiRect _handParent = null!;
    private ImageHost _image = null!;
    private LocalizedRichText _title = null!;
    /// <summary>
    /// The first frame of each repetition; the frames before it play once.
    /// </summary>
    private int _loopStartIndex;
    private float _time;
    private float _lastDuration;

    public Gesture CurrentGesture { get; private set; }
    public Vec2 From { get; private set; }
    public Vec2 To { get; private set; }

    public void Build(UiRect root)
    {
        // The parent has no size and marks the fingertip; hand and caption are placed relative to
        // it.
        _handParent = root.Stretch().Box("Pointer").Sized(0, 0).Hidden();
        _image = _handParent.Images(170, 170, "tutorial_hand", "tutorial_hand_down");
        _image.Object.Rect.Pivot = s_fingertip;
        _title = _handParent.Text(TextRole.Number).FontSize(36).Sized(200, CaptionHeight);
    }

    public void ClearAnim()
    {
        // From and To keep their values; it is the gesture None that makes the next request start
        // afresh.
        _keyframes.Clear();
        _loopStartIndex = 0;
        _time = 0;
        CurrentGesture = Gesture.None;
    }

    public void AddKeyFrame(KeyFrame frame) => _keyframes.Add(frame with { StartTime = _keyframes.Count > 0 ? _keyframes[^1].EndTime : 0 });

    /// <summary>The first frame that ends after the time, or else the last.</summary>
    public int FindKeyFrame(float time)
    {
        var index = 0;
        // Frames of zero duration are passed over but still serve as the starting point of the
        // next one. With end times 1, 1.25, 1.25 and 1.75, time 1.25 finds index 3, which blends
        // from index 2. An empty list gives 0, so callers have to check for that first.
        while (index < _keyframes.Count - 1 && _keyframes[index].EndTime <= time)
            index++;
        return index;
    }

    public void Click(Vec2 center, float initDelay)
    {
        if (!BeginPress(Gesture.Tap, "action_tap", center, initDelay))
            return;

        // With a delay of 1 the frames end at 2.5 seconds, and the loop returns to 1.25, after the
        // delay and the fade-in.
        AddKeyFrame(new(center, 1, true, 0.25f));
        AddKeyFrame(new(center, 1, false, 0));
        AddKeyFrame(new(center, 1, false, 0.5f));
    }

    public void Hold(Vec2 center, float initDelay)
    {
        if (BeginPress(Gesture.Hold, "action_hold", center, initDelay))
            AddKeyFrame(new(center, 1, true, 3));
    }

    /// <summary>A drag whose ends have hardly moved goes on where it is.</summary>
    public void Drag(Vec2 from, Vec2 to, float initDelay, float dragDuration, float repeatDelay)
    {
        if (
            CurrentGesture == Gesture.Drag
            && (from - From).Length <= DragTolerance
            && (to - To).Length <= DragTolerance
            && dragDuration == _lastDuration
        )
            _keyframes.Clear();
        else
            Begin(Gesture.Drag, "action_drag", 1);

        From = from;
        To = to;
        _lastDuration = dragDuration;
        AddKeyFrame(new(from, 0, false, initDelay));
        AddKeyFrame(new(from, 1, false, 0.25f));
        AddKeyFrame(new(from, 1, false, 0.5f));
        AddKeyFrame(new(from, 1, true, 0));
        AddKeyFrame(new(from, 1, true, 0.5f));
        AddKeyFrame(new(to, 1, true, dragDuration));
        AddKeyFrame(new(to, 1, true, 0.5f));
        AddKeyFrame(new(to, 1, false, 0));
        AddKeyFrame(new(to, 1, false, 0.5f));
        AddKeyFrame(new(to, 0, false, 0.25f));
        AddKeyFrame(new(to, 0, false, repeatDelay));
    }

    protected override void OnLateUpdate()
    {
        _handParent.Object.SetActive(_keyframes.Count > 0);
        if (_keyframes.Count == 0)
            return;

        var index = FindKeyFrame(_time);
        var next = _keyframes[index];
        // The first frame has nothing to blend from, and a zero duration cannot be divided by.
        var state =
            index == 0 || next.Duration == 0
                ? next
                : KeyFrame.Blend(_keyframes[index - 1], next, MathF.Min((_time - next.StartTime) / next.Duration, 1));
        _handParent.Group().Alpha = state.Alpha;
        // Has to be set before CaptionOffset is called, which reads this position.
        _handParent.LocalPosition = Transform.PointFromScreen(state.Pos);
        _image.SelectSpriteByIndex(state.Down ? 1 : 0);
        _image.Transform.LocalScale = FacingOnScreen();
        _title.Object.Rect.AnchoredPosition = CaptionOffset();

        // Time advances after drawing, so a new gesture shows its state at time 0 first.
        _time += Clock.UnscaledDelta;
        if (_time > _keyframes[^1].EndTime)
            _time = _keyframes[_loopStartIndex].StartTime;
    }

    /// <summary>Returns false if the same press is already running.</summary>
    private bool BeginPress(Gesture gesture, string caption, Vec2 center, float initDelay)
    {
        if (CurrentGesture == gesture && (center - From).Length <= DragTolerance)
            return false;

        // Index 2 lies behind the delay and the fade-in, so the hand stays visible between
        // presses.
        Begin(gesture, caption, 2);
        From = center;
        To = center;
        AddKeyFrame(new(center, 0, false, initDelay));
        AddKeyFrame(new(center, 1, false, 0.25f));
        AddKeyFrame(new(center, 1, false, 0));
        AddKeyFrame(new(center, 1, false, 0.5f));
        AddKeyFrame(new(center, 1, true, 0));
        return true;
    }

    private void Begin(Gesture gesture, string caption, int loopStartIndex)
    {
        ClearAnim();
        CurrentGesture = gesture;
        // Has to follow ClearAnim, which sets the index to 0.
        _loopStartIndex = loopStartIndex;
        _title.SetLocalizationReference(LocalizationGlobals.LOC_TUTORIAL_TEXTS, caption);
    }

    /// <summary>Above the fingertip, or beside it where the screen ends.</summary>
    private Vec2 CaptionOffset()
    {
        var roomAbove = Transform.PointFromScreen(new Vec2(0, Screen.Height)).y - _handParent.LocalPosition.y;
        // The caption needs 64 + 25 = 89 canvas units above the fingertip. With less room it goes
        // 100 units to the side, left for a mirrored hand.
        return roomAbove >= _titleYOffset.y + CaptionHeight / 2 ? _titleYOffset : new Vec2(FacingOnScreen().x * 100, 10);
    }

    /// <summary>The arm comes from the side that has room, judged by the end that lies farther from the middle.</summary>
    private Vec3 FacingOnScreen()
    {
        var middle = Screen.Width / 2f;
        var outer = MathF.Abs(From.x - middle) > MathF.Abs(To.x - middle) ? From.x : To.x;
        // On a screen 1920 wide the hand is mirrored from x = 970 on. The tolerance keeps a target
        // near the middle from flipping it back and forth.
        return new Vec3(outer > middle + DragTolerance ? -1 : 1, 1, 1);
    }
}
