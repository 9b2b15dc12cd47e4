/// <summary>
/// Checks tweens, sequences and clips by the values they write and the callbacks they make. Most
/// tests animate the field _x through a linear tween, so the expected value is simply the share of
/// time passed, and collect callbacks in _log, which is emptied on each reading. The test framework
/// makes a new instance for each test, so neither field carries over. Others animate transforms, to
/// cover targets that are destroyed and rotations.
/// </summary>
public sealed class TweenTests : MotionTest
{
    private readonly List<string> _log = [];
    private float _x;

    /// <summary>
    /// The start is not given: the tween reads it from _x, so a test must set _x before the tween
    /// begins.
    /// </summary>
    private Tween X(float end, float seconds) => Tween.To(() => _x, v => _x = v, end, seconds).Eased(Ease.Linear);

    private Action Note(string text) => () => _log.Add(text);

    /// <summary>
    /// Clearing after reading lets a test compare just what was told since the last look.
    /// </summary>
    private string Log()
    {
        var text = string.Join(" ", _log);
        _log.Clear();
        return text;
    }

    [Fact]
    public void A_tween_reaches_its_end_on_time_and_tells_it_once()
    {
        var tween = X(8, 1).Delayed(0.5f);
        tween.Completed += Note("done");
        Run(0.5f);
        Assert.Equal(0, _x);
        Run(0.5f);
        Assert.Equal(4, _x);
        Run(0.5f);
        Assert.Equal(8, _x);
        Assert.False(tween.IsAlive);
        Run(1);
        Assert.Equal("done", Log());

        // The restart goes back to the start value of the first run, 0, and not to the 3 set here:
        // half way is 4, where a start at 3 would give 5.5.
        _x = 3;
        tween.Restart(withDelay: false);
        Run(0.5f);
        Assert.Equal(4, _x);
        Run(0.5f);
        Assert.Equal((8, "done"), (_x, Log()));
    }

    [Fact]
    public void Tweens_may_start_the_next_when_they_are_ended()
    {
        var target = New("target").Transform;
        // Each end starts a new tween on the same target. KillOf must leave alone those born while
        // it works, or this call would never return.
        void Pulse() => Tween.LocalScale(target, 2, 1).Completed += Pulse;
        Pulse();
        Tween.KillOf(target, true);
        Assert.True(target.LocalScale == Vec3.One * 2);
    }

    [Fact]
    public void Pause_stops_scaled_tweens_only()
    {
        var real = 0f;
        X(8, 1);
        Tween.To(() => real, v => real = v, 8, 1).Eased(Ease.Linear).Unscaled();
        Clock.Scale = 0;
        Run(0.5f);
        Assert.Equal((0, 4), (_x, real));
        // Scaled time runs double: 0.25 s counts as 0.5, so _x is 4. The unscaled tween has had
        // 0.75 s and stands at 6.
        Clock.Scale = 2;
        Run(0.25f);
        Assert.Equal((4, 6), (_x, real));
    }

    [Fact]
    public void Fixed_steps_follow_scaled_time()
    {
        X(1, 1).In(StepPhase.Fixed);
        Run(0.5f);
        // Fixed steps need not end where a frame does, so the value may be off by up to 0.021.
        Assert.Equal(0.5f, _x, 0.021f);
    }

    [Fact]
    public void Rounds_restart_or_run_back()
    {
        X(8, 1).Loops(3, LoopKind.Yoyo);
        // The second round runs backwards: a quarter of the way from 8 is 6. The third runs
        // forwards again, so the end is 8.
        Run(1.25f);
        Assert.Equal(6, _x);
        Run(1.75f);
        Assert.Equal(8, _x);

        // Without this the start would be read as 8 and nothing would move.
        _x = 0;
        var endless = X(8, 1).Loops(-1);
        Run(100.25f);
        Assert.Equal(2, _x, 0.001f);
        // An endless tween has no last round to jump to, so Complete leaves it alive.
        endless.Complete();
        Assert.True(endless.IsAlive);
        endless.Rewind();
        Run(1);
        Assert.Equal(0, _x);
    }

    [Fact]
    public void A_pulse_grows_shrinks_and_repeats()
    {
        var target = New("target").Transform;
        target.LocalScale = Vec3.One * 2;
        // PrependInterval moves both tweens back by 1 s. A round lasts 3 s: wait until 1, grow
        // until 1.5, shrink until 3. As plays is false, nothing moves before Play.
        var pulse = new Sequence(plays: false)
            .Append(Tween.LocalScale(target, 4, 0.5f).Eased(Ease.InOutSine))
            .Append(Tween.LocalScale(target, 2, 1.5f).Eased(Ease.InOutSine))
            .PrependInterval(1);
        pulse.Loops(-1);
        Run(3);
        Assert.Equal(2, target.LocalScale.x);

        pulse.Play();
        for (var round = 0; round < 3; round++)
        {
            Run(1);
            Assert.Equal(2, target.LocalScale.x, 0.001f);
            Run(0.5f);
            Assert.Equal(4, target.LocalScale.x, 0.001f);
            // At 2.25 s the shrinking is half done, and a sine eased at both ends is then at
            // exactly half: 3.
            Run(0.75f);
            Assert.Equal(3, target.LocalScale.x, 0.001f);
            Run(0.75f);
        }

        // The sequence has no target of its own; it ends because the target of its tweens is gone.
        Destroy(target.Object);
        Frames(2);
        Assert.False(pulse.IsAlive);
    }

    [Fact]
    public void A_sequence_calls_in_order_also_within_one_frame_and_in_every_round()
    {
        // Join starts "b" together with the item appended last, at 0.01 s, and Insert puts "early"
        // at 0.005 s, ahead of items added before it. The interval brings the round to 1 s, so one
        // frame of 0.125 s passes all but "end", and the frame that closes the first round also
        // opens the second.
        var sequence = new Sequence()
            .Append(Note("a"))
            .Append(X(1, 0.01f))
            .Append(() => _log.Add($"x{_x}"))
            .Join(Note("b"))
            .Insert(0.005f, Note("early"))
            .AppendInterval(0.99f)
            .Append(Note("end"));
        sequence.Loops(2);
        sequence.Completed += Note("done");
        Frames();
        Assert.Equal("a early x1 b", Log());
        Run(1);
        Assert.Equal("end a early x1 b", Log());
        Run(1);
        Assert.Equal("end done", Log());
    }

    [Fact]
    public void Completing_a_sequence_jumps_over_its_calls_but_tells_the_end()
    {
        var sequence = new Sequence().Append(X(5, 1)).Append(Note("call"));
        sequence.Completed += Note("done");
        Frames(2);
        // Complete sets the final value and raises Completed but skips the calls in between. Kill
        // does neither: _x stays at 5.
        sequence.Complete();
        Assert.Equal((5, "done"), (_x, Log()));

        var killed = X(9, 1);
        killed.Completed += Note("done");
        killed.Kill();
        Run(2);
        Assert.Equal((5, ""), (_x, Log()));
    }

    [Fact]
    public void Tweens_end_with_their_target_by_request_and_after_a_fault()
    {
        var target = New("target");
        var kept = New("kept").Transform;
        var lost = Tween.Position(target.Transform, Vec3.One, 1);
        var called = Tween.Position(kept, Vec3.One, 1);
        var paused = Tween.LocalScale(kept, 3, 1).Pause();
        // The setter throws in the first frame. That must end this tween alone, be reported as one
        // error and leave the frame running for the others.
        var broken = Tween.To(() => 0, _ => throw new InvalidOperationException("broken"), 1, 1);
        Frames();
        DestroyNow(target);
        // Both tweens were made for the Transform, yet asking by its object finds them. Playing a
        // killed tween does not revive it, so the scale stays at 1.
        Tween.KillOf(kept.Object);
        paused.Play();
        Run(1);
        Assert.False(lost.IsAlive || called.IsAlive || paused.IsAlive || broken.IsAlive);
        Assert.Equal(1, kept.LocalScale.x);
        Assert.Single(ClaimErrors());
    }

    [Fact]
    public void Punches_and_shakes_move_and_come_back()
    {
        var target = New("target").Transform;
        target.LocalPosition = new Vec3(5, 5);
        target.LocalRotation = Rotation.FromDegrees(30);
        Tween.PunchScale(target, Vec3.One, 1, 1, 0);
        Tween.ShakePosition(target, new Vec3(5, 10), 1, 1000, 1, false, false);
        Tween.ShakeRotation(target, new Vec3(0, 0, 5), 1, 50, 1.5f, false);
        float moved = 0,
            turned = 0;
        // Seven of the eight frames, so that everything is still moving. The lower bounds prove
        // movement, the upper ones are the strengths of 10 and 5 with a little slack; the eighth
        // frame brings all back.
        for (var i = 0; i < 7; i++)
        {
            Frames();
            moved = MathF.Max(moved, MathF.Abs(target.LocalPosition.y - 5));
            turned = MathF.Max(turned, MathF.Abs(target.LocalRotation.Degrees - 30));
            if (i == 3)
                Assert.Equal(2, target.LocalScale.x, 0.001f);
        }
        Assert.InRange(moved, 0.5f, 10.5f);
        Assert.InRange(turned, 0.2f, 5.1f);
        Frames();
        Assert.Equal((new Vec3(5, 5), Vec3.One), (target.LocalPosition, target.LocalScale));

        var swing = Vec3.Zero;
        Tween.Punch(() => swing, v => swing = v, Vec3.One, 1, vibrato: 4);
        Run(0.5f);
        Assert.Equal(-0.75f, swing.x, 0.001f);
        Assert.Equal(30, target.LocalRotation.Degrees, 0.01f);
    }

    [Fact]
    public void Rotations_take_the_shortest_way_and_turns_all_of_theirs()
    {
        var target = New("target").Transform;
        // From 170 to -170 it is 20 degrees by way of 180, so a quarter of the time gives 175.
        // Turn takes its angle in full: an eighth of 720 is 90, and -170 + 90 = -80.
        target.LocalRotation = Rotation.FromDegrees(170);
        Tween.LocalRotation(target, Rotation.FromDegrees(-170), 1).Eased(Ease.Linear);
        Run(0.25f);
        Assert.Equal(175, target.LocalRotation.Degrees, 0.1f);
        Run(0.75f);
        Tween.Turn(target, new Vec3(0, 0, 720), 1).Eased(Ease.Linear);
        Run(0.125f);
        Assert.Equal(-80, target.LocalRotation.Degrees, 0.1f);
    }

    [Fact]
    public void A_clip_plays_each_time_its_object_becomes_active()
    {
        var o = New("bubble");
        o.Add<Clip>().Add(Curve.Lines((0, 0), (1, 8)), v => _x = v);
        Run(0.5f);
        Assert.Equal(4, _x);
        o.SetActive(false);
        Run(0.5f);
        Assert.Equal(4, _x);
        o.SetActive(true);
        // Becoming active writes the first value at once, before a frame is run; while inactive
        // the clip wrote nothing and _x kept its 4.
        Assert.Equal(0, _x);
        Run(2);
        Assert.Equal(8, _x);
    }
}
