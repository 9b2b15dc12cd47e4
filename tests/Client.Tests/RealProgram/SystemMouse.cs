using System.Collections;
using System.Diagnostics;

/// <summary>Works the X server's mouse and keyboard. Each event is delivered before the next frame, however slow the machine is.</summary>
internal sealed class SystemMouse
{
    private const int DragSteps = 4;

    private readonly string _window = Send("search --sync --onlyvisible --name Brightoak").Trim();

    // A game that was killed may have left the button down.
    public SystemMouse() => Send($"windowfocus --sync {_window} mouseup 1");

    public IEnumerator Click(Component widget) => Click(TestMouse.CenterOf(widget));

    public IEnumerator Click(Vec2 point) => Drag(point, point, 0);

    public IEnumerator Drag(Vec2 from, Vec2 to, float holdSeconds)
    {
        Send($"{MoveTo(from)} mousedown 1");
        yield return ScriptedPlayer.Pause(holdSeconds);
        for (var step = 1; step <= DragSteps && from != to; step++)
        {
            Send(MoveTo(Vec2.Lerp(from, to, (float)step / DragSteps)));
            yield return null;
        }
        Send("mouseup 1");
        yield return null;
    }

    public static void PressEscape() => Send("key Escape");

    private static string Send(string commands)
    {
        using var xdotool = Process.Start(new ProcessStartInfo("xdotool", commands) { RedirectStandardOutput = true })!;
        return xdotool.StandardOutput.ReadToEnd();
    }

    private string MoveTo(Vec2 point) => $"mousemove --window {_window} -- {(int)point.x} {Screen.Height - (int)point.y}";
}
