/*
 * Places a speech bubble at a menu element and animates how it comes and goes. Setup fills in the
 * texts, finds the target and places the bubble; DoPunch then lets it grow from nothing, and
 * repeated calls of Reposition keep it at the target. Dismiss runs the animation backwards, at the
 * end of which OnUpdate deactivates the object. Both directions share _punch, the progress from 0
 * to 1, and _isShrinking says which way it moves.
 */
using Brightoak.UI;
using TutorialUI;
using static LocalizationGlobals;
using Bubble = Proto.Reminder.Types.Bubble;
using Position = Proto.Reminder.Types.Bubble.Types.Position;

/// <summary>A reminder's bubble, whose tail points at an element of the menu.</summary>
public sealed class ReminderSpeechBubble : Component, ITemplate
{
    /// <summary>
    /// A share of the bubble's width: the tail sits 15 % in from one side unless the position is a
    /// centred one.
    /// </summary>
    private const float PivotOffset = 0.15f;
    private const float GrowTime = 0.5f;
    private const float ShrinkTime = 0.3f;
    private const float ScreenMargin = 8;
    /// <summary>
    /// Overshoots to 1.08 at 0.6 of the way and settles at 1. Played backwards, the bubble swells
    /// slightly before it vanishes.
    /// </summary>
    private static readonly Curve s_punchCurve = Curve.Smooth((0, 0), (0.6f, 1.08f), (1, 1));

    private LocalizedRichText _titleText = null!;
    private LocalizedRichText _bodyText = null!;
    private UiImage _tail = null!;
    private Bubble? _bubbleInfo;
    private SceneObject? _currentTarget;
    private bool _isShrinking;
    private float _punch;

    public void Build(UiRect root)
    {
        root.AsColumn(0).Backed(PanelStyle.Bubble).Width(420).At(Anchor.Center);
        _titleText = root.Heading().FontSize(30);
        _bodyText = root.Body().FontSize(25);
        _tail = root.Image("bubble_tail", 36, 30).At(Anchor.Center);
    }

    public void Setup(Bubble bubble)
    {
        _bubbleInfo = bubble;
        _titleText.SetLocalizationReference(LOC_TUTORIAL_TEXTS, bubble.LocalizedTitleText);
        _bodyText.SetLocalizationReference(LOC_TUTORIAL_TEXTS, bubble.LocalizedText);
        Object.SetActive(true);
        _currentTarget = TutorialHelper.IsBanner(bubble.Target)
            ? TutorialHelper.FocusOnMainMenuBanner(bubble.Target)
            : TutorialHelper.FindSceneObjectWithId(bubble.Target);
        Reposition();
    }

    public void DoPunch()
    {
        _isShrinking = false;
        _punch = 0;
        Transform.LocalScale = Vec3.Zero;
    }

    /// <summary>
    /// Without a bubble, an existing target or a rectangle for it, the bubble stays where it is.
    /// </summary>
    public void Reposition()
    {
        if (
            _bubbleInfo is not { } info
            || !Exists(_currentTarget)
            || !TutorialRunner.GetSpotRect(_currentTarget, true, out var target, out _)
        )
            return;

        // Relies on the order of the enum: values up to AboveRight count as above the target,
        // later ones as below.
        var isAbove = info.Position <= Position.AboveRight;
        var parent = (UiRect)Transform.Parent!;
        var point = parent.PointFromScreen(new Vec2(target.Center.x + info.OffsetX, (isAbove ? target.yMax : target.yMin) + info.OffsetY));
        var pivotX = info.Position switch
        {
            Position.AboveLeft or Position.BelowRight => 1 - PivotOffset,
            Position.AboveRight or Position.BelowLeft => PivotOffset,
            _ => 0.5f,
        };

        // Near the screen's edge the bubble slides along its tail instead of being cut off.
        var width = Object.Rect.Size.x;
        // The pivot is the tail's place along the bubble, so moving it shifts the bubble while the
        // tail stays on the target. This line guards the left edge and the next one the right.
        // With a parent from -500 to 500, a width of 420 and the point at 400, 92 are free on the
        // right; the pivot rises from 0.5 to 1 - 92 / 420 = 0.78, and the bubble ends at 492.
        pivotX = MathF.Min(pivotX, (point.x - parent.Rect.xMin - ScreenMargin) / width);
        pivotX = MathF.Max(pivotX, 1 - (parent.Rect.xMax - ScreenMargin - point.x) / width);

        var pivot = new Vec2(pivotX, isAbove ? 0 : 1);
        Object.Rect.Pivot = pivot;
        Transform.LocalPosition = point;
        _tail.Object.Rect.Place(pivot, new Vec2(0, isAbove ? -10 : 10), _tail.Object.Rect.SizeDelta).LocalScale = new Vec3(
            1,
            isAbove ? 1 : -1,
            1
        );
    }

    public void Dismiss()
    {
        _isShrinking = true;
        // Starts from full size even if the bubble was still growing, so shrinking takes the whole
        // ShrinkTime.
        _punch = 1;
        // Matches the banner branch in Setup: the carousel's lock is touched only for a bubble
        // that points at a banner.
        if (_bubbleInfo is { } info && TutorialHelper.IsBanner(info.Target))
            TutorialHelper.SetAutoPlayLockCarousel(false);
    }

    protected override void OnUpdate()
    {
        // A full run takes 0.5 seconds up and 0.3 down. The clamp makes the lower end exactly 0,
        // on which the equality test below depends.
        _punch = Math.Clamp(_punch + Clock.Delta / (_isShrinking ? -ShrinkTime : GrowTime), 0, 1);
        Transform.LocalScale = Vec3.One * s_punchCurve.At(_punch);
        if (_isShrinking && _punch == 0)
            Object.SetActive(false);
    }
}
