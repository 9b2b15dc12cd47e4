/// <summary>
/// Feeds raw mouse, key and touch events into a queue and checks how it spreads them over frames.
/// Each test queues its events at once, then samples the queue frame by frame into the one state
/// they share and compares what that state shows. Changes that would hide each other, such as a
/// press and its release, must land in separate frames, while text may run together.
/// </summary>
public class InputQueueTests
{
    private readonly InputQueue _queue = new();
    private readonly InputState _state = new();

    [Fact]
    public void Clicks_between_two_frames_get_a_frame_for_each_press_and_release_at_their_own_positions()
    {
        _queue.ChangeButton(PointerButton.Left, true, new Vec2(1, 0));
        _queue.ChangeButton(PointerButton.Left, false, new Vec2(2, 0));
        _queue.MoveMouse(new Vec2(3, 0));
        _queue.ChangeButton(PointerButton.Left, true, new Vec2(4, 0));
        _queue.MoveMouse(new Vec2(5, 0));

        // The move to 3 gets no frame, since the press at 4 follows it and brings its own
        // position. The last move comes after that press and so waits for the fourth frame.
        Assert.Equal(["1@1", "0@2", "1@4", "1@5"], Sample(4, () => $"{_state.Buttons}@{_state.MousePosition.x}"));
    }

    [Fact]
    public void A_press_that_waits_for_its_frame_knows_how_long()
    {
        EngineHost.StartHeadless();
        _queue.ChangeButton(PointerButton.Left, true, default);
        _queue.ChangeButton(PointerButton.Left, false, default);
        _queue.ChangeButton(PointerButton.Left, true, default);
        List<float> delays = [];
        for (var frame = 0; frame < 3; frame++)
        {
            // One change is taken per frame, and the clock moves on by one step after it. All
            // three were queued at the same moment, so the third has waited two steps.
            _queue.Sample(_state);
            delays.Add(MathF.Round(_state.Delay / SteppedClock.BattleStep));
            EngineHost.Step();
        }
        Assert.Equal([0, 1, 2], delays);
    }

    [Fact]
    public void A_run_of_text_takes_one_frame_and_keeps_its_order_with_other_keys()
    {
        foreach (var (key, text) in new[] { (Key.A, "a"), (Key.A, "a"), (Key.Backspace, ""), (Key.B, "b") })
        {
            _queue.ChangeKey(key, true);
            _queue.Type(text);
            _queue.ChangeKey(key, false);
        }

        // The two letters share a frame, but Backspace must not join them: it has to act after
        // "aa" and before "b". The last frame shows that neither keys nor text linger.
        Assert.Equal([":aa", "Backspace:", "B:b", ":"], Sample(4, () => $"{string.Concat(_state.Keys)}:{string.Concat(_state.Typed)}"));
    }

    [Fact]
    public void A_short_flick_is_pressed_then_moved_then_released_then_gone()
    {
        _queue.BeginTouch(7, new Vec2(1, 0));
        _queue.MoveTouch(7, new Vec2(2, 0));
        _queue.EndTouch(7, new Vec2(3, 0));

        // The positions 1, 2 and 3 each get a frame, and the pressed and released marks last for
        // one frame. The touch is still listed while it is released and is gone in the frame
        // after.
        Assert.Equal(
            ["7@1 True False", "7@2 False False", "7@3 False True", ""],
            Sample(4, () => string.Concat(_state.Touches.Select(t => $"{t.Id}@{t.Position.x} {t.Pressed} {t.Released}")))
        );
    }

    /// <summary>
    /// Describes the state right after each sample, because the same object is filled again in the
    /// next round.
    /// </summary>
    private List<string> Sample(int frames, Func<string> describe)
    {
        List<string> states = [];
        for (var i = 0; i < frames; i++)
        {
            _queue.Sample(_state);
            states.Add(describe());
        }
        return states;
    }
}
