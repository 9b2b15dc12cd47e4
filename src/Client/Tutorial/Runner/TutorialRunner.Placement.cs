/*
 * Works out where a step's spot, hand and message box belong and passes that to Overlay.
 * GetSpotRect is the common base: UpdateSpot, UpdateHand and Place all measure the target through
 * it, so the three agree. NewMsgBox places a box when it is made, and FollowSpot repeats the
 * calculation for an open one. DoFocus runs as a coroutine that waits for the target's list and
 * then lets ScrollTo move it.
 */
using System.Collections;
using Morrowen.Utils.Runtime.Extensions;
using Proto.Tutorial;
using BoxAlign = Proto.Tutorial.MessageBox.Types.TextAlign;
using BoxStyle = Proto.Tutorial.MessageBox.Types.Style;
using Horizontal = Proto.Tutorial.MessageBox.Types.HorizontalAnchor;
using Vertical = Proto.Tutorial.MessageBox.Types.VerticalAnchor;

// Where the spot, the hand and the message box of a step go. All of it is in screen pixels.
public sealed partial class TutorialRunner
{
    /// <summary>
    /// A fraction of the shorter screen side: 21.6 pixels at 1920 x 1080.
    /// </summary>
    private const float TargetMargin = 0.02f;
    private const float TargetSquircleness = 2;
    private const float HandDelay = 1;
    private const float FitText = -1;

    private static Vec2 ScreenSize => new(Screen.Width, Screen.Height);

    public static bool GetSpotRect(UIElement? element, bool useParentRect, out Rect rect, out float squircleness) =>
        GetSpotRect(element is null ? null : TutorialHelper.FindSceneObject(element), useParentRect, out rect, out squircleness);

    /// <summary>The object's own rectangle, or that of its first graphic that catches the pointer, with a margin.</summary>
    public static bool GetSpotRect(SceneObject? target, bool useParentRect, out Rect rect, out float squircleness)
    {
        rect = default;
        squircleness = 0;
        // Without a camera the area cannot be turned into pixels. The caller gets false and an
        // empty rectangle, which it must not use.
        if (target?.GetInParents<UiCanvas>()?.Camera is not { } camera)
            return false;

        // The object's own rectangle counts just when it is asked for and has an area; a container
        // of zero size falls back to its first graphic that catches the pointer.
        var area = useParentRect && target.Transform is UiRect { Size.SqrLength: > 0 } own ? own : FirstPointerTarget(target);
        if (area is null)
            return false;

        var margin = Vec2.One * (MathF.Min(Screen.Width, Screen.Height) * TargetMargin);
        var box = area.GetScreenAABox(camera);
        // The margin is added on all sides: with 21.6 pixels, a 200 x 100 target becomes 243.2 x
        // 143.2.
        rect = new Rect(box.Min - margin, box.Size + margin * 2);
        squircleness = TargetSquircleness;
        return true;
    }

    public static void UpdateSpot(Step step)
    {
        // A spot without a target darkens the whole screen through a hole of zero size. A target
        // that cannot be measured fades the spot out instead, as does a step without one.
        if (step.Spot is { Target: null })
            Overlay.MoveSpotTo(ScreenSize / 2, Vec2.Zero, SpotAlpha, 0);
        else if (step.Spot is { } spot && GetSpotRect(spot.Target, spot.UseRect, out var rect, out var squircleness))
            Overlay.MoveSpotTo(rect.Center, rect.Size, SpotAlpha, squircleness);
        else
            Overlay.FadeOutSpot();
    }

    public static void UpdateHand(Step step, bool isOnHold)
    {
        // The hand is also hidden while its target cannot be measured, so it does not point at an
        // empty place.
        if (step.Hand is not { } hand || !GetSpotRect(hand.Target, hand.UseRect, out var rect, out _))
            Overlay.HideHandAnim();
        else if (isOnHold)
            Overlay.ShowHandHold(rect.Center, HandDelay);
        else
            Overlay.ShowHandClick(rect.Center, HandDelay);
    }

    public static SceneObject? NewMsgBox(Step step, MessageBox box, string? buttonText, Action? buttonAction)
    {
        var (position, pivot) = Place(step, box);
        // The configured width is a fraction of the safe area: 0.5 of 1920 pixels gives 960.
        var width = box.Width * Init.SafeArea.width;
        // These three styles need the box that can show a character; the others use the plain one
        // below.
        if (box.Style is BoxStyle.NoCharacter or BoxStyle.FullBody or BoxStyle.Head)
            return Overlay.NewMessageBoxV2(position, pivot, width, new TutorialMessageBoxConfig(box, buttonText, buttonAction));

        var align = box.TextAlign switch
        {
            BoxAlign.AlignLeft => -1,
            BoxAlign.AlignRight => 1,
            _ => 0,
        };
        // A button needs both its text and its action; if either is null, the box is made without
        // one.
        return buttonText is null || buttonAction is null
            ? Overlay.NewMessageBox(box.Text, position, pivot, width, FitText, align)
            : Overlay.NewMessageBoxWithButton(box.Text, position, pivot, buttonText, buttonAction, width, FitText, align);
    }

#pragma warning disable CS0612 // Older configurations still use the combined anchor.
    public static void GetMsgBoxAnchors(MessageBox box, out Vertical vertical, out Horizontal horizontal)
    {
        vertical = box.VerticalAnchor;
        horizontal = box.HorizontalAnchor;
        // The combined anchor is read just when both separate ones are 0. Outside 1 to 15 it is
        // ignored and they stay 0.
        if (vertical != 0 || horizontal != 0 || (int)box.Anchor is < 1 or > 15)
            return;

        // Five rows of three: top, middle and bottom of the screen, then top and bottom of the spot.
        var (row, column) = Math.DivRem((int)box.Anchor - 1, 3);
        vertical = Vertical.ScreenTop + row;
        // The last two rows take the spot's columns, so that both axes refer to the same thing.
        horizontal = (vertical >= Vertical.SpotTop ? Horizontal.SpotLeft : Horizontal.ScreenLeft) + column;
    }

    private static ArgumentOutOfRangeException UnknownAnchor(MessageBox box) => new("Anchor", box.Anchor, "unknown value");
#pragma warning restore CS0612

    /// <summary>Scrolls the step's focus target to its place on the screen, as far as its list can scroll.</summary>
    public static IEnumerator DoFocus(Step step)
    {
        // Looks once per frame, since the target or its list may not be there yet. Two retries
        // mean three looks with two frames between them, and then the tutorial fails.
        for (var retries = TargetRetries; ; retries--)
        {
            var target = TutorialHelper.FindSceneObject(step.Focus.Target);
            var view = target?.GetInParents<ScrollView>();
            // A list that exists but is inactive is waited for as well.
            if (view is { ActiveAndEnabled: true })
            {
                // The configured centre is a fraction of the screen: (0.5, 0.5) is (960, 540) at
                // 1920 x 1080.
                ScrollTo(view, target!, new Vec2(step.Focus.CenterX, step.Focus.CenterY) * ScreenSize);
                yield break;
            }

            if (retries == 0)
                throw new FailTutorial(
                    target is null
                        ? $"unknown focus element {step.Focus.Target}"
                        : $"focus element {step.Focus.Target} is not {(view is null ? "on a ScrollRect" : "active")}"
                );

            yield return null;
        }
    }

    private static UiRect? FirstPointerTarget(SceneObject target) =>
        target.AllInChildren<UiGraphic>().Find(static graphic => graphic.CatchesPointer)?.Object.Rect;

    /// <summary>Targets slide in with their panel or modal, so a box that hangs on the spot has to keep up.</summary>
    private static void FollowSpot(OpenStep open)
    {
        if (open.Step.Spot?.Target is null || open.MessageBox?.Transform is not { Parent: { } parent } box)
            return;

        // Just the position is renewed; the pivot stays as it was when the box was made. If the
        // target can no longer be measured, Place falls back to the screen's edge.
        box.LocalPosition = TutorialUI.ScreenSpace.PointFromScreen(parent, Place(open.Step, open.Step.MessageBox).Position);
    }

    /// <summary>A spot anchor names the edge of the box that touches the spot. Without a spot it falls back to the screen's edge.</summary>
    private static (Vec2 Position, Vec2 Pivot) Place(Step step, MessageBox box)
    {
        var screen = Init.SafeArea;
        // Offsets are fractions of the safe area: 0.1 of a width of 1000 is 100 pixels.
        var offset = new Vec2(box.OffsetX, box.OffsetY) * screen.Size;
        var hasSpot = GetSpotRect(step.Spot?.Target, step.Spot?.UseRect ?? false, out var spot, out _);
        GetMsgBoxAnchors(box, out var vertical, out var horizontal);
        // SpotLeft puts the box's left edge on the right side of the spot, so the box stands to
        // the right of it. The cases with a spot have to come first, or the fallbacks would catch
        // them. Offsets are subtracted on the right, so a positive one moves the box away from the
        // spot or inwards from the screen's edge.
        var (x, pivotX) = horizontal switch
        {
            Horizontal.SpotLeft when hasSpot => (spot.xMax + offset.x, 0),
            Horizontal.SpotCenter when hasSpot => (spot.Center.x + offset.x, 0.5f),
            Horizontal.SpotRight when hasSpot => (spot.xMin - offset.x, 1),
            Horizontal.ScreenLeft or Horizontal.SpotLeft => (screen.xMin + offset.x, 0),
            Horizontal.ScreenCenter or Horizontal.SpotCenter => (screen.Center.x + offset.x, 0.5f),
            Horizontal.ScreenRight or Horizontal.SpotRight => (screen.xMax - offset.x, 1),
            _ => throw UnknownAnchor(box),
        };
        // The same vertically: SpotTop hangs the box's top edge from the lower side of the spot.
        // ScreenMiddle has no spot counterpart.
        var (y, pivotY) = vertical switch
        {
            Vertical.SpotTop when hasSpot => (spot.yMin - offset.y, 1),
            Vertical.SpotBottom when hasSpot => (spot.yMax + offset.y, 0),
            Vertical.ScreenTop or Vertical.SpotTop => (screen.yMax - offset.y, 1),
            Vertical.ScreenMiddle => (screen.Center.y + offset.y, 0.5f),
            Vertical.ScreenBottom or Vertical.SpotBottom => (screen.yMin + offset.y, 0),
            _ => throw UnknownAnchor(box),
        };
        return (new Vec2(x, y), new Vec2(pivotX, pivotY));
    }

    private static void ScrollTo(ScrollView view, SceneObject target, Vec2 place)
    {
        // The layout has to be up to date before measuring, or the target's position would be that
        // of an earlier arrangement.
        Layout.RebuildNow(view.Transform.Parent as UiRect ?? view.Object.Rect);
        var before = target.Rect.GetWorldAABox().Center;
        var scale = view.Transform.WorldScale;

        // Scroll events count downward movement as positive.
        var delta = new Vec2(view.Horizontal ? (place.x - before.x) / scale.x : 0, view.Vertical ? (before.y - place.y) / scale.y : 0);
        var movement = view.Movement;
        view.Stop();
        // Clamping during the event stops the list at its ends, so a target near an end may not
        // reach its place. The list's own setting is put back afterwards.
        view.Movement = ScrollMovement.Clamped;
        view.OnScroll(new PointerEvent { Scroll = delta });
        view.Movement = movement;
        Trace($"focusing {target} by moving from {before} to {target.Rect.GetWorldAABox().Center}");
        EngineLog.Write(LogLevel.Log, $"           by scrolling {view.Object} by {delta}");
    }
}
