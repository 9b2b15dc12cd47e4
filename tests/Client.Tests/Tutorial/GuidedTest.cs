using Brightoak.UI;
using Morrowen.Utils.Runtime.Extensions;
using TutorialUI;
using Gesture = TutorialUI.HandAnim.Gesture;

/// <summary>Plays as a newcomer who does only what the tutorial shows.</summary>
public abstract class GuidedTest : AppTest
{
    /// <summary>What each step of the guide said and showed.</summary>
    private readonly List<string> _lessons = [];

    protected IReadOnlyList<string> LessonsSeen => _lessons;

    protected static HandAnim Hand => TutorialUI.TutorialUI.Instance!.HandAnim;

    protected static ScalingButton? BoxButton => TutorialUI.TutorialUI.Instance!.Object.GetInChildren<ScalingButton>();

    /// <summary>Presses the box's button or imitates the hand. Returns what it did, or null if nothing was asked.</summary>
    protected string? FollowTheGuide()
    {
        if (BoxButton is null && Hand.CurrentGesture == Gesture.None)
            return null;

        // Targets may still be sliding in.
        Frames(40);
        var gesture = Hand.CurrentGesture;
        if (BoxButton is null && gesture == Gesture.None)
            return null;

        NoteLesson();
        if (BoxButton is { } button)
        {
            Click(button);
            Frames(10);
            return "ok";
        }

        var (from, to) = (Hand.From, Hand.To);
        Mouse.Press(from);
        Frames(gesture == Gesture.Hold ? 60 : 1);
        Mouse.MoveTo(to);
        Mouse.Release();
        Frames(10);
        return gesture.ToString();
    }

    /// <summary>
    /// Compares the steps so far with a text in <c>Lessons/</c>. After a change that is meant, run <c>ACCEPT=1 ./test Client Tutorial</c>.
    /// </summary>
    protected void CheckLessons(string name) => AcceptedText.Check($"Lessons/{name}.txt", _lessons);

    private void NoteLesson()
    {
        var overlay = TutorialUI.TutorialUI.Instance!;
        _lessons.Add($"{Place()}{(GameTimeManager.Instance is { Current: < 1 and var speed } ? $", at {speed:P0} speed" : "")}");
        foreach (var box in PartsOf<MessageBox>(overlay))
        {
            _lessons.AddRange(ScreenReader.Read(box).Select(static text => "    " + text));
            _lessons.Add(
                $"    {box.Text.Align} in a box at {Describe(ShareOfScreen(box.Object.Rect.GetScreenAABox(overlay.Object.Get<UiCanvas>()!.Camera!)))}"
            );
        }
        if (overlay.Spot is { ActiveAndEnabled: true, Current: { Alpha: > 0.05f } spot } light)
        {
            var size = light.Object.Rect.Size;
            _lessons.Add($"    light on {Describe(new Rect((spot.Pos - spot.Size / 2) / size, spot.Size / size))}");
        }
        if (Hand.CurrentGesture != Gesture.None)
            _lessons.Add($"    {Hand.CurrentGesture} {NameAt(Hand.From)}{(Hand.From == Hand.To ? "" : $" to {NameAt(Hand.To)}")}");
    }

    private static string Place() =>
        Root.GetTopModal(true)?.GetType().Name
        ?? (
            Exists(MainMenuScene.Instance)
                ? MainMenuScene.Instance!.GetCurrentPanel().GetType().Name
                : Path.GetFileNameWithoutExtension(Scenes.Active.Path)
        );

    /// <summary>What the button at a place of the screen begins with, or else the place.</summary>
    private static string NameAt(Vec2 point)
    {
        var hit = Ui.Hit(point)?.Object.GetInParents<ButtonBase>();
        var name = hit is null ? "" : string.Join(" | ", string.Join(" | ", ScreenReader.Read(hit)).Split(" | ").Take(2));
        return name != "" ? name.Trim('[', ']')
            : hit is not null ? hit.Object.Name
            : $"{Percent(point.x / Screen.Width)}, {Percent(point.y / Screen.Height)} %";
    }

    private static Rect ShareOfScreen(Rect pixels)
    {
        var screen = new Vec2(Screen.Width, Screen.Height);
        return new(pixels.Min / screen, pixels.Size / screen);
    }

    private static string Describe(Rect area) =>
        $"{Percent(area.xMin)} to {Percent(area.xMax)}, {Percent(area.yMin)} to {Percent(area.yMax)} %";

    /// <summary>To fives. The odd offset keeps halves and quarters away from the limit between two of them.</summary>
    private static int Percent(float share) => 5 * (int)MathF.Floor((100 * share + 2.7f) / 5);
}
