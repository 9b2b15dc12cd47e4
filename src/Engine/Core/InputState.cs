namespace Brightoak.Engine;

/// <summary>The state of the input devices in one frame.</summary>
public sealed class InputState
{
    public readonly record struct TouchPoint(int Id, Vec2 Position, bool Pressed, bool Released);

    public Vec2 MousePosition { get; set; }

    /// <summary>Mouse buttons that are down, one bit each: left, right, middle.</summary>
    public int Buttons { get; set; }
    public Vec2 Wheel { get; set; }
    public List<TouchPoint> Touches { get; } = [];

    /// <summary>Keys that are down.</summary>
    public HashSet<Key> Keys { get; } = [];

    /// <summary>Characters typed since the last frame.</summary>
    public List<char> Typed { get; } = [];

    /// <summary>How long this frame's events have waited for it, in seconds. In slow frames a double click takes longer than it did.</summary>
    public float Delay { get; set; }
    public bool HasFocus { get; set; } = true;
    public bool IsMinimised { get; set; }
    public bool WantsToClose { get; set; }
}
