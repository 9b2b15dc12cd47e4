/*
 * Runs the chain as a state machine that only the server advances; on a client _state stays at
 * Start. Begin strikes the first target, then Tick alternates between waiting and Jump, which
 * either strikes the next character directly or sends a projectile and waits until that is no
 * longer active. Each finished jump passes through ReportLink, which queues it in _links for
 * PackUpdate to send and decides whether another jump follows. When the count is reached or nobody
 * is in reach, the chain waits once more and is done.
 */
using CharacterAssets;
using GameplayQuery;
using Network;

/// <summary>Strikes the first target and jumps on from character to character. Clients only draw the links that the server reports.</summary>
public sealed partial class ChainMagic(MagicInstanceGo magicInstance, ChainMagicDef def) : MagicBase(magicInstance, def.Power)
{
    public enum ChainState
    {
        Start = 0,
        WaitingForProjectile = 1,
        WaitingToJump = 2,
        WaitingAtEnd = 3,
        Done = 4,
    }

    private const float WaitAtEndTime = 1;

    /// <summary>Closer than this (squared) a jump needs no projectile.</summary>
    private const float MinProjectileDistanceSq = 0.1f;

    private readonly ChainMagicDef _chainMagicDef = def;
    /// <summary>
    /// Without a JumpPower the jumps deal a share of the main power's base damage: a
    /// DamageModification of 0.5 and a BaseDamage of 40 give 20. Without a main power the result is
    /// 0.
    /// </summary>
    private readonly PowerDef _chainedPowerDef =
        def.JumpPower
        ?? new PowerDef
        {
            TypeOfAttack = CombatMaths.AttackType.Magical,
            BaseDamage = def.DamageModification * (def.Power?.BaseDamage ?? 0),
        };
    /// <summary>
    /// Holds the first target and those jumped to, including one whose projectile is still flying.
    /// Nothing is removed, so nobody is chosen twice, and the size of the set tells how far the
    /// chain has come.
    /// </summary>
    private readonly HashSet<CharacterGo> _previouslyHitTargets = [];

    /// <summary>On the server the links not sent yet; on a client those received before its own start.</summary>
    private readonly Queue<(SyncedObjectId Id, Vec2 Position)> _links = [];
    private ChainState _state;
    private CharacterGo? _lastTarget;
    /// <summary>
    /// Kept beside the character so that the chain can go on from this spot if the character
    /// disappears.
    /// </summary>
    private Vec2 _lastTargetPosition;
    private uint _lastProjectileTicket;
    private float _timer;
    private int _numTargetsToHit;

    public override bool IsDone() => _state == ChainState.Done;

    public void SetLastTarget(CharacterGo? character, Vec2 position)
    {
        _lastTarget = character;
        _lastTargetPosition = position;
    }

    public override void Begin()
    {
        var first = _targets is [var target, ..] && Exists(target) ? target : null;
        SetLastTarget(first, first?.Position ?? _magicInstance.Position);
        if (!IsServer)
        {
            BeginOnClient(first);
            return;
        }
        // The extra one stands for the first target, which is in the hit set too. A roll of 3
        // jumps therefore ends the chain at 4 characters.
        _numTargetsToHit = Rng.Range(_chainMagicDef.MinJumps, _chainMagicDef.MaxJumps) + 1;
        StartPowerCluster();
        if (first is not null)
        {
            Strike(first, Power);
            return;
        }
        Log.Magic.Warning("Chain magic was set up with no initial target(s)!");
        _state = ChainState.Done;
    }

    public override void Tick()
    {
        if (!IsServer)
            return;
        switch (_state)
        {
            case ChainState.Start:
                WaitForNextJump();
                break;
            // It doesn't matter whether the projectile hit or was lost: the chain goes on as soon
            // as it is no longer active.
            case ChainState.WaitingForProjectile
                when _magicInstance.LevelGo.Projectiles.GetProjectileState(_lastProjectileTicket) != Projectiles.ProjectileState.Active:
                ReportLink();
                break;
            case ChainState.WaitingToJump when HasWaited(_chainMagicDef.JumpDelay):
                Jump();
                break;
            case ChainState.WaitingAtEnd when HasWaited(WaitAtEndTime):
                _state = ChainState.Done;
                break;
        }
    }

    public override void PackUpdate(TypedBinaryWriter w)
    {
        base.PackUpdate(w);
        // The count has to fit into one byte. With 300 links waiting, 255 go out now and 45 stay
        // queued for the next update.
        var count = Math.Min(_links.Count, byte.MaxValue);
        w.WriteByte((byte)count, true);
        for (; count > 0; count--)
        {
            var (id, position) = _links.Dequeue();
            w.WriteSyncedObjectId(id);
            w.WriteVector2(position);
        }
    }

    public override void UnpackUpdate(TypedBinaryReader r)
    {
        base.UnpackUpdate(r);
        for (int count = r.ReadByte(); count > 0; count--)
            _links.Enqueue((r.ReadSyncedObjectId(), r.ReadVector2AbsPos()));
        if (_hasStartedOnClient)
            PlayLinks();
    }

    /// <summary>
    /// Adds up time only in ticks where the state's case asks for it. What exceeds the limit is
    /// dropped: with steps of 0.1 and a limit of 0.25 it succeeds on the third call, at 0.3, and
    /// starts again from 0.
    /// </summary>
    private bool HasWaited(float seconds)
    {
        _timer += Ticker.Dt.Fixed;
        if (_timer < seconds)
            return false;
        _timer = 0;
        return true;
    }

    private void WaitForNextJump() =>
        _state = _previouslyHitTargets.Count >= _numTargetsToHit ? ChainState.WaitingAtEnd : ChainState.WaitingToJump;

    private void ReportLink()
    {
        // The id is Invalid if the target has gone meanwhile, and clients then use the position.
        // That is where the target stood when the jump began, not where a projectile met it.
        _links.Enqueue((IdOf(_lastTarget), _lastTargetPosition));
        WaitForNextJump();
    }

    private void Strike(CharacterGo target, PowerDef? power)
    {
        _previouslyHitTargets.Add(target);
        _pendingCharacterVfx.Add(target);
        Resolve(target, AimAt(target.Position, _magicInstance.Direction), power);
    }

    private void Jump()
    {
        var teamMask = _magicInstance.LevelScene.GameMode.GetTeamMaskFromFilter(_magicInstance.Team, Spell.TeamFilter);
        if (FindNextTarget(teamMask) is not { } next)
        {
            _state = ChainState.WaitingAtEnd;
            return;
        }
        // Must run before SetLastTarget, since the projectile starts from the previous target.
        var flies = TrySendProjectile(next, teamMask);
        SetLastTarget(next, next.Position);
        if (flies)
        {
            // The projectile carries the power itself, so the target is only marked as hit here;
            // Strike would resolve the power a second time.
            _previouslyHitTargets.Add(next);
            _state = ChainState.WaitingForProjectile;
            return;
        }
        Strike(next, _chainedPowerDef);
        ReportLink();
    }

    private CharacterGo? FindNextTarget(CombatMaths.TeamId teamMask)
    {
        // A precise range above 0 takes precedence over the range category.
        var range = _chainMagicDef.JumpRangePrecise > 0 ? _chainMagicDef.JumpRangePrecise : CombatMaths.RANGES[_chainMagicDef.JumpRange];
        var player = _magicInstance.GetOwningPlayer();
        var query = QueryRecipes
            .NotBookedToDie(QueryRecipes.Living(_magicInstance.LevelScene.Registry.QueryAllCharacters()))
            .OnTeam(teamMask)
            .IsNotOneOf(_previouslyHitTargets)
            .Satisfies(candidate => TargetingMathTools.TargetPassesSpellFilter(Spell, candidate, Caster, player, true))
            .AddSpatialFilter(new CircleFilter(_lastTargetPosition, range).Precise(true));
        // The circle above moves along with the chain; this one stays around the instance and
        // limits how far the chain can stray from it.
        if (_chainMagicDef.JumpRangeFromStart != CombatMaths.RangeCategory.None)
            query.AddSpatialFilter(
                new CircleFilter(_magicInstance.Position, CombatMaths.RANGES[_chainMagicDef.JumpRangeFromStart]).Precise(true)
            );

        var candidates = query.Resolve();
        var reference = new Targeting.TargetSortingData
        {
            referencePos = _lastTargetPosition,
            referenceDir = Caster is { } caster ? caster.Position - _lastTargetPosition : Vec2.Up,
        };
        Targeting.SortTargetList(candidates, reference, _chainMagicDef.JumpTargetSelection);
        // Null when nobody qualifies, which makes Jump end the chain.
        return candidates.FirstOrDefault();
    }

    private bool TrySendProjectile(CharacterGo next, CombatMaths.TeamId teamMask)
    {
        if (_chainMagicDef.JumpType == ChainMagicDef.JumpingType.Instant || GetProjectileId() is not { } id)
            return false;
        // Prefers the character as the start and falls back on the stored position if the
        // character is gone or too near. If that spot is too near as well, about 0.32 units or
        // less, the jump is resolved without a projectile.
        var start = Exists(_lastTarget) && IsFarEnough(_lastTarget.Position) ? _lastTarget : null;
        if (start is null && !IsFarEnough(_lastTargetPosition))
            return false;
        _lastProjectileTicket = _magicInstance.LevelGo.Projectiles.Spawn(
            new()
            {
                ProjectileId = id,
                StartGo = start,
                Start = _lastTargetPosition,
                TargetGo = next,
                Attacker = Caster,
                Power = _chainedPowerDef,
                TeamMask = teamMask,
                PowerTags = _magicInstance.PowerTags,
            }
        );
        return true;

        bool IsFarEnough(Vec2 from) => (next.Position - from).SqrLength > MinProjectileDistanceSq;
    }

    private string? GetProjectileId()
    {
        // A negative index means that there is no such projectile. The caster's own projectile
        // goes first, but a spell without a caster falls through to the spell's.
        if (_chainMagicDef.CharacterProjectileIndex >= 0 && Caster is { } caster)
            return NewCharacterAssets.GenerateProjectileId(caster.Def.CharTypeId, _chainMagicDef.CharacterProjectileIndex);
        return _chainMagicDef.SpellProjectileIndex >= 0
            ? NewCharacterAssets.GenerateProjectileId(Spell.Id, _chainMagicDef.SpellProjectileIndex)
            : null;
    }
}
