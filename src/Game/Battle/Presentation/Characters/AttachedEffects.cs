/*
 * Starts pooled effects on a character, keeps them at their attachment points and ends them.
 * BeginPose queues a pose's effects, and Update starts each when the renderer's sequence reaches
 * its start frame; Start plays one at once. Both ways fill one list of running entries, which
 * Update moves, mirrors, turns, stops or detaches. EndPose lets the pose's effects play out and
 * drops those not started, while StopAll cuts off whatever is still attached. Without a pool
 * nothing starts.
 */
using Effects;
using EffectPool = Effects.EffectPool;

/// <summary>The effects that follow a character: those of its pose, and those that others play on it.</summary>
internal sealed class AttachedEffects(CharacterRenderer renderer, CharacterGo? character, Transform effectParent, EffectPool? effectPool)
{
    /// <summary>An effect that follows the character.</summary>
    private sealed class RunningAttachedVfx
    {
        public string ApName = "";

        /// <summary>Null once it has been released.</summary>
        public RootVfx? Vfx;

        /// <summary>Detects whether the pooled effect has since ended and been reused.</summary>
        public int UseCount;

        public required VfxSetupDef Source;
        public float RunningTime;

        /// <summary>Mirrored because the character looks to the right.</summary>
        public bool FlippingXForDirection;

        /// <summary>Belongs to the pose and ends with it.</summary>
        public bool FromAnimDef;

        public bool Stopping;

        public bool IsPlaying => Exists(Vfx) && Vfx.UseCount == UseCount && Vfx.IsPlaying();

        public void RunToEnd()
        {
            // Update asks again on each frame past the stop frame, but the effect is told only
            // once.
            if (Stopping)
                return;
            Stopping = true;
            if (IsPlaying)
                Vfx!.RunToEnd();
        }
    }

    private readonly List<RunningAttachedVfx> _runningVfx = [];

    /// <summary>The pose's effects that have not started yet; a started one leaves a null entry.</summary>
    private readonly List<VfxSetupDef?> _unstartedAnimDefVfx = [];

    /// <summary>They end with the pose.</summary>
    public void BeginPose(VfxSetupDef[] effects) => _unstartedAnimDefVfx.AddRange(effects);

    /// <summary>
    /// Effects that are playing out stay in the list, so Update keeps them on the character until
    /// they finish or detach.
    /// </summary>
    public void EndPose()
    {
        foreach (var running in _runningVfx)
        {
            if (running.FromAnimDef)
                running.RunToEnd();
        }
        _unstartedAnimDefVfx.Clear();
        RemoveEndedVfx();
    }

    /// <summary>Ends every effect with the same path at the same point.</summary>
    public void Stop(VfxSetupDef setup)
    {
        foreach (var running in _runningVfx)
        {
            if (running.ApName == setup.AttachPoint && running.Source.Vfx.Path == setup.Vfx.Path)
                running.RunToEnd();
        }
    }

    /// <summary>At once, without their ends.</summary>
    public void StopAll()
    {
        _unstartedAnimDefVfx.Clear();
        foreach (var running in _runningVfx)
        {
            // A reused effect belongs to another borrower by now, so it must not be stopped from
            // here.
            if (running.IsPlaying)
                running.Vfx!.Stop(true);
            running.Vfx = null;
        }
    }

    /// <summary>
    /// Returns null without a setup, a pool or an effect to borrow. The direction matters only to
    /// effects that rotate freely.
    /// </summary>
    public RootVfx? Start(VfxSetupDef? setup, Vec2 dir, bool playFromAnimDef)
    {
        if (setup is null || effectPool is null)
            return null;
        if (character?.VisualTweaks is { } tweaks)
            setup = tweaks.TweakVfx(setup) ?? setup;
        if (effectPool.BorrowEffect(setup.Vfx) is not { } vfx)
        {
            Log.EffectPool.Warning($"Unable to borrow VFX {setup.Vfx}");
            return null;
        }

        vfx.Transform.SetParent(effectParent, false);
        Turn(vfx, dir);
        vfx.Play(Vec2.Zero);
        var flips = vfx.MirrorWithCharacterSprite && renderer.IsTowardsRight;
        var scale = vfx.InitialLocalScale;
        // Two mirrorings cancel out: with FlipX set and the character looking right, a mirroring
        // effect keeps its initial x scale.
        if (setup.FlipX != flips)
            scale.x = -scale.x;
        if (setup.FlipY)
            scale.y = -scale.y;
        vfx.Transform.LocalScale = scale;
        _runningVfx.Add(
            new RunningAttachedVfx
            {
                ApName = setup.AttachPoint,
                Vfx = vfx,
                UseCount = vfx.UseCount,
                Source = setup,
                FromAnimDef = playFromAnimDef,
                FlippingXForDirection = flips,
            }
        );
        return vfx;
    }

    private void Turn(RootVfx vfx, Vec2 dir)
    {
        switch (vfx.RotationMode)
        {
            case RootVfx.RotationModeType.FreelyRotate:
                // A direction of almost no length has no usable angle. The pose's effects pass
                // zero, so freely rotating ones keep the rotation they have.
                if (dir.SqrLength >= 1e-10f)
                    vfx.SetDirection(dir);
                break;
            case RootVfx.RotationModeType.MatchCharacterRotationAtStart or RootVfx.RotationModeType.FollowCharacterRotationWhenAttached:
                vfx.SetDirection(MathTools.FromAngle(renderer.Angle, 1));
                break;
            default:
                throw new ArgumentOutOfRangeException(nameof(vfx), vfx.RotationMode, "The effect turns in an unknown way");
        }
    }

    public void Update()
    {
        if (effectPool is null)
            return;
        for (var i = 0; i < _unstartedAnimDefVfx.Count; i++)
        {
            if (_unstartedAnimDefVfx[i] is not { IsSet: true } setup || renderer.SequenceIndex < setup.StartAtFrame)
                continue;
            // With a start at 3 and a stop at 6 it can start at 3, 4 or 5; a jump from 2 to 6
            // doesn't start it. -1 means no stop frame.
            if (setup.StopAtFrame != -1 && renderer.SequenceIndex >= setup.StopAtFrame)
                continue;
            // Cleared before the attempt, so an effect that can't be borrowed isn't tried again on
            // each frame.
            _unstartedAnimDefVfx[i] = null;
            Start(setup, Vec2.Zero, true);
        }
        // Comes after the starts, so a pose's new effect is placed in the same frame.
        foreach (var running in _runningVfx)
        {
            if (running.IsPlaying)
                Update(running, running.Vfx!);
        }
        RemoveEndedVfx();
    }

    private void Update(RunningAttachedVfx running, RootVfx vfx)
    {
        var source = running.Source;
        running.RunningTime += Clock.Delta;
        var lift = source.MatchCharacterOffsetWhileAttached ? renderer.Lift : 0;
        vfx.SetPos(new Vec2(0, lift) + renderer.GetAttachmentPointOffset(running.ApName));
        if (vfx.MirrorWithCharacterSprite && running.FlippingXForDirection != renderer.IsTowardsRight)
        {
            // Reversing the current sign, rather than setting one, keeps FlipX in force.
            vfx.Transform.LocalScale = vfx.Transform.LocalScale with { x = -vfx.Transform.LocalScale.x };
            running.FlippingXForDirection = renderer.IsTowardsRight;
        }
        if (vfx.RotationMode == RootVfx.RotationModeType.FollowCharacterRotationWhenAttached)
            vfx.SetDirection(MathTools.FromAngle(renderer.Angle, 1));
        if (source.StopAtFrame >= 0 && renderer.SequenceIndex >= source.StopAtFrame)
            running.RunToEnd();
        if (source.DetachTime >= 0 && running.RunningTime >= source.DetachTime)
        {
            // From here the effect plays on by itself: its entry is dropped below, and neither
            // EndPose nor StopAll reaches it.
            vfx.Transform.SetParent(effectPool!.DefaultEffectPool, true);
            running.Vfx = null;
        }
    }

    private void RemoveEndedVfx()
    {
        for (var i = _runningVfx.Count - 1; i >= 0; i--)
        {
            if (_runningVfx[i].IsPlaying)
                continue;
            // The last entry fills the gap, so order isn't kept. Going backwards, that entry has
            // already been checked: in A, B, C with A ended, C takes its place.
            _runningVfx[i] = _runningVfx[^1];
            _runningVfx.RemoveAt(_runningVfx.Count - 1);
        }
    }
}
