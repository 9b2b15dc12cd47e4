/// <summary>
/// Steps a TimelineAnim by hand and compares its time, track values and callback count with exact
/// numbers. The stepped clock given to EngineHost moves on with Frames, and Update then takes up
/// the new time, so each test calls Start first and Frames before Update. Make fills track 3 from
/// its keys and counts callbacks in _calls.
/// </summary>
public sealed class TimelineAnimTests : EngineTest
{
    private readonly SteppedClock _clock = new(0.5f);
    private int _calls;

    public TimelineAnimTests() => EngineHost.StartHeadless(_clock);

    private TimelineAnim Make(bool loop, params (float Time, float Value)[] keys)
    {
        var anim = new TimelineAnim(_ => _calls++, loop);
        foreach (var (time, value) in keys)
            anim.AddKey(3, time, value);
        return anim;
    }

    [Fact]
    public void A_track_follows_its_keys_and_stops_at_the_end()
    {
        var title = Make(false, (0.5f, 0), (2.5f, 1), (5.5f, 1), (6.5f, 0));
        title.Start(0);
        var seen = new List<float>();
        while (title.Animating)
        {
            seen.Add(title.GetValue(3));
            Frames();
            title.Update();
        }
        Assert.Equal([0, 0, 0.25f, 0.5f, 0.75f, 1, 1, 1, 1, 1, 1, 1, 0.5f, 0], seen);
        Assert.Equal((6.5f, 0, 1), (title.Time, title.GetValue(3), title.Progress));
        // The loop passes fourteen times, once for each value seen, and one callback comes on top
        // of those updates.
        Assert.Equal(15, _calls);
        title.Update();
        Assert.Equal(15, _calls);
    }

    [Fact]
    public void A_loop_goes_on_with_what_is_left_of_the_frame()
    {
        var loop = Make(true, (0, 0), (1, 8));
        loop.Start(0);
        _clock.Step = 1.25f;
        Frames();
        loop.Update();
        // A step of 1.25 overruns the length of 1 by 0.25, where the value is 8 * 0.25 = 2.
        Assert.Equal((0.25f, 2, true), (loop.Time, loop.GetValue(3), loop.Animating));
    }

    [Fact]
    public void Stopping_and_restarting()
    {
        var anim = Make(false, (0, 1), (1, 5));
        anim.AddKey(4, 0.5f, 7);
        anim.AddKey(5, 0, 0);
        anim.AddKey(5, 1, 1, t => 2 * t);
        anim.Start(0.5f);
        // Half way, track 3 gives 1 + 0.5 * 4 = 3, track 4 holds its single key, and the doubling
        // easing has already brought track 5 to 1.
        Assert.Equal([3, 7, 1], [anim.GetValue(3), anim.GetValue(4), anim.GetValue(5)]);

        _calls = 0;
        anim.Stop(true);
        Assert.Equal((5, 1), (anim.GetValue(3), _calls));
        anim.Restart();
        Assert.Equal((1, 3, true), (anim.GetValue(3), _calls, anim.Animating));
        Assert.Throws<KeyNotFoundException>(() => anim.GetValue(9));
    }
}
