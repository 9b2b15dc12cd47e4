/*
 * Runs a beam whose targets are chosen once by the server, either in Run or on the first tick of
 * the power time, depending on KeepTargets. TryLockTargets fills _targetsListCache, PackUpdate
 * sends it once, and UnpackUpdate fills the client's copy. From the power time on, TickAttack
 * calls TickBeam, which applies Power periodically until Duration has passed and then PowerAtEnd
 * once. The server resolves powers on the list, while a client uses it to aim the effects, and
 * either may use it for the facing.
 */
using Network;

/// <summary>Locks onto the characters in the ability's area, hits them periodically, and once more when the beam ends.</summary>
public sealed partial class TargetedBeamAct : AttackActBase
{
    private readonly TargetedBeamAbilityDef _def;
    private AimResult _processedAim;
    private CatchArea _catchArea;

    /// <summary>Seconds after the power time.</summary>
    private float _nextDamageTime;
    /// <summary>
    /// Says that the server's search has been made, not that it found anyone.
    /// </summary>
    private bool _foundTargets;
    /// <summary>
    /// Raised by TryLockTargets and lowered by the PackUpdate that writes the list.
    /// </summary>
    private bool _syncTargets;
    private bool _receivedTargets;
    private bool _finishedBeam;

    public TargetedBeamAct(CharacterGo character, AbilityDef abilityDef, Combat.PowerTags tagsToPassAlong)
        : base("TargetedBeam", character, abilityDef, tagsToPassAlong)
    {
        _def = abilityDef.TargetedBeam!;
        if (character.IsServer)
            _bookingHelper = new MultiDamageBookingHelper(character, character.Level, false);
    }

    public override bool CanBeInterrupted() => _done;

    public override string GetDebugString() =>
        $"{Name} time {_timer}s/{_animTime}s, target SIDs "
        + string.Join(", ", _targetsListCache.Select(target => Exists(target) ? target.SyncedObjectId.ToString() : "<Null>"));

    public override void Run(ActParameters runParams)
    {
        base.Run(runParams);
        // The same act can be run again, so the targets, flags and hit schedule of the previous
        // run are dropped first.
        _targetsListCache.Clear();
        _foundTargets = false;
        _syncTargets = false;
        _receivedTargets = false;
        _finishedBeam = false;
        _nextDamageTime = 0;
        if (!TryProcessAim(out _processedAim))
            return;
        _catchArea = CatchAreaOf(_processedAim);
        Trigger(TriggerType.ActStart);
        StartTimeline();
        // With KeepTargets the victims are fixed now, before the power time, and can't escape by
        // walking out of the area. If there are none, TryLockTargets has already cancelled the act
        // and nothing more may be started.
        if (_character.IsServer && _def.KeepTargets && !TryLockTargets())
            return;
        SetAngle();
        if (_character.IsServer)
            StartPowerCluster();
        TriggerAndTrackVfx(_def.StartEffects, _processedAim.Direction);
        PostSound(_def.AttackSound, "_ability.TargetedBeam.AttackSound");
    }

    public override void End()
    {
        base.End();
        if (_character.IsClient)
            EndEffects();
    }

    /// <summary>The targets are sent once, after the search.</summary>
    public override void PackUpdate(TypedBinaryWriter w)
    {
        base.PackUpdate(w);
        w.WriteBool(_syncTargets);
        if (!_syncTargets)
            return;
        _syncTargets = false;
        w.WriteInt(_targetsListCache.Count);
        // A dead target is written as the invalid id and not skipped, because the count is already
        // in the stream and the reader will read that many ids.
        foreach (var target in _targetsListCache)
            w.WriteSyncedObjectId(target.IsActiveAndNotDead() ? target.SyncedObjectId : SyncedObjectId.Invalid);
    }

    public override void UnpackUpdate(TypedBinaryReader r)
    {
        base.UnpackUpdate(r);
        if (!r.ReadBool())
            return;
        _targetsListCache.Clear();
        for (var count = r.ReadInt(); count > 0; count--)
        {
            // The id is read before any check, which keeps the stream in step. Ids that match no
            // living character here are dropped, so the client's list can be shorter than the
            // server's.
            if (_character.FindSyncedObjectWithId<CharacterGo>(r.ReadSyncedObjectId()) is { } target && target.IsActiveAndNotDead())
                _targetsListCache.Add(target);
        }
        // Set even if the list came out empty, so the shared effects still play.
        _receivedTargets = true;
    }

    protected override void TickAttack()
    {
        if (_timer >= _powerTime)
        {
            // The search comes after the attack has been allowed to start, and _foundTargets keeps
            // it from being repeated on later ticks or after a lock in Run. A client never
            // searches; it waits for the list.
            if (!TryStartAttack(_processedAim, _catchArea) || (_character.IsServer && !_foundTargets && !TryLockTargets()))
                return;
            TickBeam(_timer - _powerTime);
        }
        // A hit in TickBeam may have ended the act, and an ended act must not turn the character
        // or steer effects.
        if (EndedDuringStep)
            return;
        if (_finishedBeam)
            CompleteAtEndOfPose();
        SetAngle();
        UpdatePowerTimeEffects();
    }

    /// <summary>Finds the targets and books the whole beam on them. Without targets the act is cancelled.</summary>
    private bool TryLockTargets()
    {
        CollectTargets(_processedAim, _catchArea);
        _foundTargets = true;
        _syncTargets = true;
        if (_targetsListCache.Count == 0)
        {
            Cancel();
            return false;
        }
        // A duration of 2 s with a period of 0.5 s books 4 hits for each target, matching the hits
        // due at 0, 0.5, 1 and 1.5 s. Without a period there is a single hit.
        var hits = _def.PowerPeriod > 0 ? (int)(_def.Duration / _def.PowerPeriod) : 1;
        foreach (var target in _targetsListCache)
        {
            for (var i = 0; i < hits; i++)
                Book(target, _def.Power);
            Book(target, _def.PowerAtEnd);
        }
        return true;
    }

    private void TickBeam(float elapsed)
    {
        TriggerOnce(TriggerType.StartOfBeam);
        if (_receivedTargets && !_powerTimeEffectsTriggered)
            StartPowerTimeEffects();
        if (elapsed < _def.Duration)
        {
            if (elapsed < _nextDamageTime)
                return;
            // The next time is counted from the schedule and not from the current tick, so late
            // ticks don't shift it: with a period of 0.5 s, hits at 0.1 s and 0.52 s leave the
            // next one due at 1 s. Infinity prevents a second hit when there is no period.
            _nextDamageTime += _def.PowerPeriod > 0 ? _def.PowerPeriod : float.PositiveInfinity;
            HitTargets(_def.Power);
        }
        else if (!_finishedBeam)
        {
            // Keeps the end trigger and the final power to one time, as TickBeam goes on being
            // called until the pose has ended.
            _finishedBeam = true;
            Trigger(TriggerType.EndOfBeam);
            HitTargets(_def.PowerAtEnd);
        }
    }

    private void HitTargets(PowerDef? power)
    {
        if (_character.IsClient)
            return;
        // Resolving a power can end the act or change the list, so both are checked again before
        // each target.
        for (var i = 0; i < _targetsListCache.Count && !EndedDuringStep; i++)
        {
            if (Exists(_targetsListCache[i]))
                Resolve(_targetsListCache[i], _processedAim, power);
        }
    }

    /// <summary>
    /// The default case faces the origin of the level's coordinates: from (3, 4) the direction is
    /// (-3, -4).
    /// </summary>
    private void SetAngle() =>
        FaceDirection(
            _def.AngleType switch
            {
                TargetedBeamAngleType.TowardsAimDirection => _processedAim.Direction,
                TargetedBeamAngleType.TowardsTargetsCentroid => DirectionToTargets(),
                _ => -_character.Position,
            }
        );

    /// <summary>Towards the mean position of the targets; along the aim if there are none.</summary>
    private Vec2 DirectionToTargets()
    {
        var sum = Vec2.Zero;
        var count = 0;
        foreach (var target in _targetsListCache)
        {
            if (!Exists(target))
                continue;
            sum += target.Position;
            count++;
        }
        // The result is relative to the character and not normalized. Targets at (2, 0) and (4, 0)
        // seen from (0, 3) give (3, 0) - (0, 3) = (3, -3).
        return count == 0 ? _processedAim.Direction : sum / count - _character.Position;
    }
}
