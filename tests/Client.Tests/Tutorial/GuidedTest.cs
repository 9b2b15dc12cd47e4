using TutorialUI;
using Gesture = TutorialUI.HandAnim.Gesture;

/// <summary>Plays as a newcomer who does only what the tutorial shows.</summary>
public abstract class GuidedTest : AppTest
{
    protected static HandAnim Hand => TutorialUI.TutorialUI.Instance!.HandAnim;

    protected static ScalingButton? BoxButton => TutorialUI.TutorialUI.Instance!.Object.GetInChildren<ScalingButton>();

    /// <summary>Presses the box's button or imitates the hand. Returns what it did, or null if nothing was asked.</summary>
    protected string? FollowTheGuide()
    {
        if (BoxButton is null && Hand.CurrentGesture == Gesture.None)
            return null;

        // Targets may still be sliding in.
        Frames(40);
        if (BoxButton is { } button)
        {
            Click(button);
            Frames(10);
            return "ok";
        }

        var gesture = Hand.CurrentGesture;
        var (from, to) = (Hand.From, Hand.To);
        if (gesture == Gesture.None)
            return null;

        Mouse.Press(from);
        Frames(gesture == Gesture.Hold ? 60 : 1);
        Mouse.MoveTo(to);
        Mouse.Release();
        Frames(10);
        return gesture.ToString();
    }
}
