namespace Brightoak.Engine;

/// <summary>
/// Turns a window's events into one input state a frame. A frame takes events only as long as none would hide an earlier one, so a click
/// that begins and ends between two frames becomes a press frame and a release frame, each at the position of its event.
/// </summary>
public sealed class InputQueue
{
    private enum Kind
    {
        Move,
        Button,
        Wheel,
        Key,
        Text,
        TouchDown,
        TouchMove,
        TouchUp,
    }

    /// <param name="Code">The button, key, character or finger.</param>
    private readonly record struct Entry(Kind Kind, int Code = 0, bool IsDown = false, Vec2 Position = default)
    {
        public double Time { get; } = Clock.RealTime;
    }

    private readonly Queue<Entry> _entries = new();
    private readonly HashSet<Key> _releasedKeys = [];
    private bool _keyWentDown;

    /// <summary>Whether the mouse or a finger has moved in this frame while it was down.</summary>
    private bool _hasDragged;

    public void MoveMouse(Vec2 position) => _entries.Enqueue(new Entry(Kind.Move, Position: position));

    public void ChangeButton(PointerButton button, bool isDown, Vec2 position) =>
        _entries.Enqueue(new Entry(Kind.Button, (int)button, isDown, position));

    public void TurnWheel(Vec2 notches) => _entries.Enqueue(new Entry(Kind.Wheel, Position: notches));

    public void ChangeKey(Key key, bool isDown) => _entries.Enqueue(new Entry(Kind.Key, (int)key, isDown));

    public void Type(ReadOnlySpan<char> text)
    {
        foreach (var character in text)
            _entries.Enqueue(new Entry(Kind.Text, character));
    }

    public void BeginTouch(int id, Vec2 position) => _entries.Enqueue(new Entry(Kind.TouchDown, id, Position: position));

    public void MoveTouch(int id, Vec2 position) => _entries.Enqueue(new Entry(Kind.TouchMove, id, Position: position));

    public void EndTouch(int id, Vec2 position) => _entries.Enqueue(new Entry(Kind.TouchUp, id, Position: position));

    /// <summary>Advances the previous frame's state by the next events.</summary>
    public void Sample(InputState state)
    {
        BeginFrame(state);
        while (_entries.TryPeek(out var entry) && !MustWait(entry, state))
        {
            Apply(_entries.Dequeue(), state);
            state.Delay = (float)(Clock.RealTime - entry.Time);
            if (entry.Kind is Kind.Button or Kind.TouchDown or Kind.TouchUp)
                return;
        }
    }

    private void BeginFrame(InputState state)
    {
        _keyWentDown = _hasDragged = false;
        _releasedKeys.Clear();
        state.Wheel = default;
        state.Typed.Clear();
        state.Touches.RemoveAll(static touch => touch.Released);
        for (var i = 0; i < state.Touches.Count; i++)
            state.Touches[i] = state.Touches[i] with { Pressed = false };
    }

    private bool MustWait(Entry entry, InputState state) =>
        // A quick flick would be a click if it moved and let go at once.
        _hasDragged && entry is { Kind: Kind.Button or Kind.TouchUp, IsDown: false }
        || MustKeyWait(entry, state);

    // A frame has at most one key press, followed by the text that it types. That keeps Backspace and letters in order.
    private bool MustKeyWait(Entry entry, InputState state) =>
        entry.Kind == Kind.Key
        && (_keyWentDown || (entry.IsDown && (state.Typed.Count > 0 || _releasedKeys.Contains((Key)entry.Code))))
        && !ContinuesText((Key)entry.Code, state);

    // Within a run of text only the characters count, so it arrives whole however slow the frames are.
    private bool ContinuesText(Key key, InputState state) =>
        state.Typed.Count > 0 && Writes(key) && _entries.Any(static entry => entry.Kind == Kind.Text);

    private static bool Writes(Key key) =>
        key is (>= Key.A and <= Key.Digit9) or (>= Key.Minus and <= Key.Grave) or Key.Space or Key.LeftShift or Key.RightShift;

    private void Apply(Entry entry, InputState state)
    {
        switch (entry.Kind)
        {
            case Kind.Move:
                _hasDragged |= state.Buttons != 0 && entry.Position != state.MousePosition;
                state.MousePosition = entry.Position;
                break;
            case Kind.Button:
                state.MousePosition = entry.Position;
                state.Buttons = entry.IsDown ? state.Buttons | 1 << entry.Code : state.Buttons & ~(1 << entry.Code);
                break;
            case Kind.Wheel:
                state.Wheel += entry.Position;
                break;
            case Kind.Key when entry.IsDown:
                state.Keys.Add((Key)entry.Code);
                _keyWentDown = true;
                break;
            case Kind.Key:
                state.Keys.Remove((Key)entry.Code);
                _releasedKeys.Add((Key)entry.Code);
                break;
            case Kind.Text:
                state.Typed.Add((char)entry.Code);
                break;
            case Kind.TouchDown:
                state.Touches.Add(new InputState.TouchPoint(entry.Code, entry.Position, true, false));
                break;
            default:
                UpdateTouch(entry, state.Touches);
                break;
        }
    }

    private void UpdateTouch(Entry entry, List<InputState.TouchPoint> touches)
    {
        for (var i = 0; i < touches.Count; i++)
        {
            if (touches[i].Id != entry.Code)
                continue;
            _hasDragged |= entry.Kind == Kind.TouchMove && entry.Position != touches[i].Position;
            touches[i] = touches[i] with { Position = entry.Position, Released = entry.Kind == Kind.TouchUp };
        }
    }
}
