/*
 * Fires projectiles in two steps that the server and the clients take separately. The server
 * spawns them waiting in Run and keeps their tickets in two lists: one for the release at the
 * power time, one for the next PackUpdate. Clients fill their waiting list in UnpackUpdate and
 * release by their own timer, so tickets may arrive before or after that moment. End settles what
 * is left in the waiting list. ExecuteDryRun stands apart and spawns one shot that flies at once.
 */
using CharacterAssets;
using Network;

/// <summary>A shot. The projectile is spawned when the act starts and released at the power time, by each side on its own.</summary>
public sealed class RangedCombatAct : AttackActBase
{
    /// <summary>Closer than this (squared) no projectile flies.</summary>
    private const float PointBlankDistanceSq = 0.01f;

    private readonly RangedAbilityDef _def;
    private readonly string _projectileId;
    private readonly List<uint> _projectilesAwaitingActivation = [];

    /// <summary>Spawn tickets that clients haven't been sent yet.</summary>
    private readonly List<uint> _newProjectiles = [];
    private CharacterGo? _target;
    private Vec2 _customTargetPos;
    private AimResult _processedAim;

    public RangedCombatAct(CharacterGo character, AbilityDef abilityDef, Combat.PowerTags tagsToPassAlong)
        : base("Ranged Combat", character, abilityDef, tagsToPassAlong)
    {
        _def = abilityDef.RangedCombat!;
        if (character.IsServer)
            _targetList = new MultiTargetList(character);
        _projectileId = NewCharacterAssets.GenerateProjectileId(character.Def.CharTypeId, _def.ProjectileIndex);
        // A missing projectile def is logged, as is a missing assets instance, and the act is
        // built all the same.
        if (NewCharacterAssets.Instance?.GetProjectileDef(_projectileId) is null)
            Log.Combat.Error(
                $"Projectile {_projectileId} not found on character SID {character.SyncedObjectId} of type {character.TypeId}"
            );
    }

    private Projectiles Projectiles => _character.LevelGo.Projectiles;

    public override string GetDebugString() => DescribeTimeline() + DescribeTargetList();

    public override void ExecuteDryRun(ActParameters runParams)
    {
        // Works without a run: the shot has no booking or cluster and is spawned ready. Parameters
        // of another type give no target and end in the warning, as does the character itself as
        // target.
        var target = (runParams as AttackActParameters)?.GetFirstCharacter();
        if (Exists(target) && target != _character)
            SpawnProjectile(target, target.Position, 0, 0, true);
        else
            Log.Combat.Warning($"No target for RangedCombatAct.ExecuteDryRyn, for character {_character.SyncedObjectId}");
    }

    public override void Run(ActParameters runParams)
    {
        base.Run(runParams);
        StartTimeline();
        // Keeps the act from completing before its shot: a pose of 0.4 with a power time of 0.6 is
        // stretched to 0.6.
        _animTime = MathF.Max(_animTime, _powerTime);
        _target = null;
        _newProjectiles.Clear();
        if (!TryProcessAim(out _processedAim))
            return;
        _target = _processedAim.Mode == AimResult.ModeType.Character ? _processedAim.Character : null;
        _customTargetPos = _processedAim.Position;
        Trigger(TriggerType.ActStart);
        // An aim at the character's own spot gives no way to fly, and IsPointBlank would refuse
        // it. The goal is pushed out to the attack range along the aim direction or, when that is
        // about zero, the facing. This has to happen before SpawnProjectiles uses the goal.
        if (Vec2.Distance(_customTargetPos, _character.Position) < 0.0001f)
        {
            var direction = _processedAim.Direction.SqrLength > 0.0001f ? _processedAim.Direction : _character.Forward;
            _customTargetPos = _character.Position + direction * CombatMaths.GetAttackRangeFromCenter(_character, Ability);
        }
        if (_character.IsServer)
            SpawnProjectiles();
        TriggerAndTrackVfx(_def.StartEffects, _processedAim.Direction);
        StartAbilityEffect(Vec2.Zero, Vec2.Zero);
        PostSound(_def.AttackSound, "_ability.RangedCombat.AttackSound");
    }

    public override void End()
    {
        base.End();
        // A client that is cut short before its own power time still shows the shot that the server fired.
        if (_character.IsClient && !_cancelled)
            ReleaseProjectiles();
        // What is still listed has not been released, as when the act is cancelled before the
        // power time.
        foreach (var ticket in _projectilesAwaitingActivation)
            Projectiles.CancelProjectile(ticket, true);
        _projectilesAwaitingActivation.Clear();
    }

    public override void PackUpdate(TypedBinaryWriter w)
    {
        base.PackUpdate(w);
        // UnpackUpdate reads in this same order: goal, count, tickets. Packing empties the list,
        // so the next update carries just the tickets added since.
        w.WriteVector2(_customTargetPos);
        w.WriteInt(_newProjectiles.Count);
        foreach (var ticket in _newProjectiles)
            w.WriteUInt(ticket);
        _newProjectiles.Clear();
    }

    public override void UnpackUpdate(TypedBinaryReader r)
    {
        base.UnpackUpdate(r);
        _customTargetPos = r.ReadVector2AbsPos();
        for (var count = r.ReadInt(); count > 0; count--)
            _projectilesAwaitingActivation.Add(r.ReadUInt());
        // Tickets that arrive after the client's own power time missed the release in
        // ExecutePower, so they are released here at once.
        if (_powerHasBeenExecuted && !_cancelled)
            ReleaseProjectiles();
    }

    protected override void TickAttack()
    {
        // The server keeps the goal on a moving target, and clients get it through PackUpdate.
        // When the two stand on one spot the old goal stays, because a point under the character
        // gives no direction to face.
        if (_character.IsServer && Exists(_target) && (_target.Position - _character.Position).SqrLength > 0.0001f)
            _customTargetPos = _target.Position;
        if (IsPowerDue())
            ExecutePower();
        if (EndedDuringStep)
            return;
        CompleteAtEndOfPose();
        FacePoint(_customTargetPos);
    }

    private void SpawnProjectiles()
    {
        if (Exists(_target))
            _targetList!.Populate(_target, _def.Power, _tagsToPassAlong | Combat.PowerTags.Melee);
        // Comes before the first HoldProjectile, which passes the cluster ticket on, so the shots
        // of this run share one cluster.
        StartPowerCluster();
        if (_targetList!.Count == 0)
            HoldProjectile(null, _customTargetPos, 0);
        while (_targetList.Count > 0)
        {
            CharacterGo? target = null;
            uint booking = 0;
            if (!_targetList.Consume(ref target, ref booking) || target == _character)
                continue;
            // A modifier other than 1 turns the shot into one at a fixed point, without homing.
            // With the target 400 away, 1.5 puts the goal at 600, behind it, and 0.5 at 200. The
            // booking goes along all the same.
            if (_def.TargetPositionModifier != 1)
                HoldProjectile(null, Vec2.LerpUnclamped(_character.Position, target!.Position, _def.TargetPositionModifier), booking);
            else
                HoldProjectile(target, target!.Position, booking);
        }
    }

    private void HoldProjectile(CharacterGo? target, Vec2 goal, uint booking)
    {
        var ticket = SpawnProjectile(target, goal, booking, _powerClusterTicket, false);
        // Ticket 0 means that nothing was spawned, so there is nothing to release or to send.
        if (ticket == 0)
            return;
        _projectilesAwaitingActivation.Add(ticket);
        _newProjectiles.Add(ticket);
    }

    /// <summary>Returns the spawn ticket, or 0 if nothing flies. With a target the projectile homes on it.</summary>
    private uint SpawnProjectile(CharacterGo? target, Vec2 goal, uint booking, uint cluster, bool readyInstantly)
    {
        if (IsPointBlank(goal))
            return 0;
        var teamFilter = (Ability.AimFilters ?? AimFilterDef.Default).TeamFilter;
        return Projectiles.Spawn(
            new()
            {
                ProjectileId = _projectileId,
                StartGo = _character,
                Offset = _def.GetProjectileSpawnOffset() * _character.Transform.LocalScale.x,
                TargetGo = target,
                Goal = goal,
                Attacker = _character,
                Power = _def.Power,
                OnKillPower = _def.OnKillPower,
                FlightPower = _def.FlightPower,
                FlightPathWidth = _def.FlightPathWidth,
                TeamMask = _character.LevelScene.GameMode.GetTeamMaskFromFilter(_character.Team, teamFilter),
                DamageBookingTicket = booking,
                PowerTags = _tagsToPassAlong,
                PowerCluster = cluster,
                WaitsForRelease = !readyInstantly,
            }
        );
    }

    /// <summary>
    /// The limit is a square, so 0.01 stands for a distance of 0.1.
    /// </summary>
    private bool IsPointBlank(Vec2 goal) => (goal - _character.Position).SqrLength <= PointBlankDistanceSq;

    private void ExecutePower()
    {
        // A single target is checked again at the power time. On failure the act is cancelled with
        // the flag still unset, and the shots stay unreleased for End to withdraw.
        if (_character.IsServer && _processedAim.Mode == AimResult.ModeType.Character && !ValidateSingleTarget(_target))
        {
            Cancel();
            return;
        }
        _powerHasBeenExecuted = true;
        if (_character.IsServer)
            Shoot();
        else
            ReleaseProjectiles();
        if (!EndedDuringStep)
            Trigger(TriggerType.FireProjectiles);
    }

    private void Shoot()
    {
        MarkStartOfAttack(_timer);
        AddChargeIfEarned();
        ResolveAimedPowers(_def.AimedPowers, _target);
        if (EndedDuringStep)
            return;
        // At point-blank range the power resolves on the target directly, with the Projectile tag.
        // A shot spawned while the target was farther off stays waiting, and End cancels it.
        if (Exists(_target) && IsPointBlank(_target.Position))
            Combat.ResolvePower(
                _character,
                _character.Level,
                _target,
                OwnAim,
                _def.Power,
                0,
                _tagsToPassAlong | Combat.PowerTags.Projectile
            );
        else
            ReleaseProjectiles();
    }

    private void ReleaseProjectiles()
    {
        foreach (var ticket in _projectilesAwaitingActivation)
            Projectiles.ReadyProjectile(ticket);
        // Emptied so that a second call does nothing: ExecutePower, UnpackUpdate and End can all
        // come here in one run.
        _projectilesAwaitingActivation.Clear();
    }
}
