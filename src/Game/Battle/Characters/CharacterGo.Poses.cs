// The combat stance, and the poses and walk speed that follow from it.
public abstract partial class CharacterGo
{
    public bool CombatStance => _combatStance;
    public bool CurrentPoseHasMovement => _logicalPose == LogicalPose.Move;
    /// <summary>
    /// Holds the pose that was wanted, after variation, even when standing was played in its place.
    /// </summary>
    public AnimationId? LastRequestedPose => _requestedPose;

    /// <summary>
    /// _alwaysRun affects the pace only; the idle pose still looks at the combat stance alone.
    /// </summary>
    private bool IsRunningPace => _combatStance || _alwaysRun;

    /// <summary>Keeps the character in combat stance for at least this many seconds.</summary>
    public void AddToCombatStanceBucket(float value) => _combatStanceBucket = MathF.Max(value, _combatStanceBucket);

    public bool CalculateInCombatHeuristic()
    {
        AssertIsServer();
        if (IsInactiveOrDead())
            return false;
        // A hero squad in combat puts a member in combat without a target of its own. If neither
        // squad nor level trigger says so, the checks below still apply.
        if (_ownedBySquad is HeroSquad squad && (squad.GetCombatState() || LevelGo.CombatStateFromLevelTrigger))
            return true;
        return HasTarget || StagedFight is { IsCommandeered: true };
    }

    public void TickStance()
    {
        if (IsServer)
        {
            _combatStanceBucket -= Ticker.Dt.Fixed;
            // The top-up takes the larger value, so it holds the bucket just above zero while the
            // fight lasts and never shortens a longer stay. A bucket of 2 seconds otherwise drains
            // to zero in 2 seconds.
            if (CalculateInCombatHeuristic())
                AddToCombatStanceBucket(0.01f);
        }
        // Compares "bucket above zero" with the current stance. The first tick passes regardless,
        // so the pose is evaluated once even if the stance never changes.
        if (_combatStanceBucket > 0 != _combatStance || !_calledFirstPoseReevaluation)
            SetStance(_combatStanceBucket > 0);
        if (_logicalPose == LogicalPose.Move)
            _walkSpeedAnim.Update(Ticker.Dt.Fixed);
    }

    public void ReevaluateLogicalPose()
    {
        if (IsRunningPace)
            _walkSpeedAnim.SetMax(0);
        else
            _walkSpeedAnim.SetMin(0);
        // A custom animation is not interrupted by a stance change; only the walk speed adapts.
        // Other poses are chosen again with their time scale and looping kept.
        if (_logicalPose != LogicalPose.Custom)
            SelectPose(_logicalPose, _currentPoseTimeScale, _charRender.LoopingRequested, false);
    }

    /// <summary>Plays the animation that suits the stance and returns its length in seconds.</summary>
    public float SelectPose(LogicalPose logicalPose, float timeScale = 1, bool loop = true, bool force = false)
    {
        // Running needs a CombatRun entry in the table, else the character walks. Custom has no
        // animation of its own and throws.
        var pose = logicalPose switch
        {
            LogicalPose.Idle => _combatStance ? AnimationId.CombatStand : AnimationId.Stand,
            LogicalPose.Move => IsRunningPace && _def.AnimationTable!.ContainsKey(AnimationId.CombatRun)
                ? AnimationId.CombatRun
                : AnimationId.Walk,
            LogicalPose.CombatStand => AnimationId.CombatStand,
            LogicalPose.RelaxedStand => AnimationId.Stand,
            _ => throw new ArgumentOutOfRangeException(nameof(logicalPose), logicalPose, "This pose has no animation"),
        };
        var duration = SetAnimation(pose, timeScale, loop, force);
        // Must follow SetAnimation, which sets the logical pose to Custom.
        _logicalPose = logicalPose;
        return duration;
    }

    /// <summary>Plays an animation and returns its length in seconds. One that the character lacks falls back to standing.</summary>
    public float SetAnimation(AnimationId pose, float timeScale = 1, bool loop = true, bool force = false)
    {
        pose = GetCharacterVariationPose(pose);
        _logicalPose = LogicalPose.Custom;
        _requestedPose = pose;
        if (!_def.AnimationTable!.TryGetValue(pose, out var animation))
        {
            // Stand must be in the table, since this lookup throws when the key is missing.
            pose = AnimationId.Stand;
            animation = _def.AnimationTable[pose];
        }
        _charRender.SetPose(pose, animation, timeScale, loop, force);
        _currentPoseTimeScale = timeScale;

        // Without a frame list the count comes from the sprite metadata. 24 frames at 12 per
        // second and time scale 2 last 1 second.
        var frames = animation.Frames.Length > 0 ? animation.Frames.Length : _spritesMeta.GetPoseMeta(pose).FrameCount[0];
        var duration = frames / animation.Fps / timeScale;
        if (_charRender.ScaledDuration > 0 && MathF.Abs(duration - _charRender.ScaledDuration) > 0.001f)
            Log.Characters.Warning($"Duration does not match {duration} != {_charRender.ScaledDuration}", this);
        return duration;
    }

    /// <summary>Seconds; 0 for an animation without a frame list of its own.</summary>
    public float GetAnimationDuration(AnimationId animId, int frameCountDeduction)
    {
        if (!_def.AnimationTable!.TryGetValue(animId, out var animation) || _spritesMeta.GetPoseMeta(animId).FrameCount[0] <= 0)
            return 0;
        // Ignores time scale. 24 frames less 4 at 10 per second give 2 seconds, and deducting more
        // frames than exist gives 0.
        return animation.Frames.Length == 0 ? 0 : Math.Max(animation.Frames.Length - frameCountDeduction, 0) / animation.Fps;
    }

    private void SetStance(bool inCombat)
    {
        // Set before the pose is evaluated, because SelectPose reads it.
        _combatStance = inCombat;
        ReevaluateLogicalPose();
        _calledFirstPoseReevaluation = true;
        if (IsClient)
            return;
        // Counts entries into combat, not exits, and is sent with both kinds of change.
        if (inCombat)
            _combatStanceCounter++;
        BuildCommand(CmdCombatStanceChanged).WriteBool(inCombat).WriteInt(_combatStanceCounter).Send();
    }
}
