using CharacterAssets;
using Morrowen.Utils.Runtime.Extensions;
using Ticker;
using PowerTags = Combat.PowerTags;
using TeamId = CombatMaths.TeamId;

/// <summary>
/// A level's projectiles. The server flies points that resolve their powers on arrival; clients replay the same flights from the spawn
/// data and draw them. A projectile waits after its spawn until it is readied or cancelled.
/// </summary>
public sealed partial class Projectiles(LevelGo level)
{
    public enum ProjectileState
    {
        Unknown = 0,
        AwaitingActivation = 1,
        Active = 2,
        Cancelled = 3,
        Complete = 4,
    }

    public const uint INVALID_PROJECTILE_SPAWN_TICKET = 0;

    private const float DEFAULT_PROJECTILE_STATE_VALIDITY_TIME = 10;
    private const float COMPLETE_PROJECTILE_STATE_VALIDITY_TIME = 3;
    private const float PROJECTILE_STATE_TRIM_TIME = 1;
    private const int PoolGrowth = 25;

    /// <summary>How much of a moving target's predicted movement the first aim allows for.</summary>
    private const float LeadFraction = 0.75f;

    private readonly LevelGo _levelGo = level;
    private readonly List<ProjectileUnit> _inactiveProjectiles = [];
    private readonly List<ProjectileUnit> _awaitingActivationProjectiles = [];
    private readonly List<ProjectileUnit> _activeProjectiles = [];

    /// <summary>Spawned on the server and not yet sent.</summary>
    private readonly List<ProjectileUnit> _newProjectiles = [];

    /// <summary>Cancelled on a client before their spawn arrived, with the time at which each is forgotten.</summary>
    private readonly Dictionary<uint, float> _awaitedProjectilesToCancel = [];
    private readonly Dictionary<uint, (ProjectileState State, float ExpiresAt)> _projectileStates = [];
    private readonly List<CharacterGo> _swept = [];
    private uint _nextProjectileSpawnTicket = 1;
    private float _time;
    private float _nextTrimAt = PROJECTILE_STATE_TRIM_TIME;

    private Combat Combat => ((ServerLevelScene)_levelGo.LevelScene).Combat;

    /// <summary>Grows the pool ahead of the battle.</summary>
    public void AddPredictedUsage(int count) => AddToPool(count);

    /// <summary>Lets a waiting projectile fly.</summary>
    public void ReadyProjectile(uint spawnTicket)
    {
        if (spawnTicket == INVALID_PROJECTILE_SPAWN_TICKET)
            return;
        if (TakeAwaiting(spawnTicket) is not { } unit)
        {
            Log.Combat.Warning($"Tried to ready projectile with id {spawnTicket}, but it was not found in awaiting projectiles!");
            return;
        }
        _activeProjectiles.Add(unit);
        SetProjectileState(spawnTicket, ProjectileState.Active);
        if (_levelGo.IsClient)
            Show(unit);
    }

    /// <summary>Drops a waiting projectile. A client that has not received it yet drops it on arrival.</summary>
    public void CancelProjectile(uint spawnTicket, bool removeBooking)
    {
        if (spawnTicket == INVALID_PROJECTILE_SPAWN_TICKET)
            return;
        if (TakeAwaiting(spawnTicket) is { } unit)
        {
            if (removeBooking && _levelGo.IsServer)
                Combat.RemoveBooking(unit.DamageBookingTicket);
            Release(unit, ProjectileState.Cancelled);
        }
        else if (_levelGo.IsClient)
        {
            Log.Combat.Warning($"Tried to cancel projectile with id {spawnTicket}, but it was not found in awaiting projectiles!");
            _awaitedProjectilesToCancel[spawnTicket] = _time + DEFAULT_PROJECTILE_STATE_VALIDITY_TIME;
        }
    }

    /// <summary>A state is remembered for some seconds after its last change; then it is unknown again.</summary>
    public ProjectileState GetProjectileState(uint ticket) => _projectileStates.GetValueOrDefault(ticket).State;

    public void Tick()
    {
        // By index: an arrival can spawn further projectiles.
        for (var i = 0; i < _activeProjectiles.Count; i++)
        {
            var unit = _activeProjectiles[i];
            if (!TickProjectile(unit))
                continue;
            _activeProjectiles.RemoveAt(i--);
            Release(unit, ProjectileState.Complete);
        }

        _time += Dt.Fixed;
        if (_time < _nextTrimAt)
            return;
        _nextTrimAt += PROJECTILE_STATE_TRIM_TIME;
        TrimExpiredRecords();
    }

    private ProjectileUnit TakeProjectileUnit(uint ticket, string projectileId, ProjectileDef def, Vec2 start, Vec2 aimPoint)
    {
        if (_inactiveProjectiles.Count == 0)
        {
            AddToPool(PoolGrowth);
            Log.Combat.Log(
                $"{(_levelGo.IsServer ? "SERVER" : "CLIENT")}: Not enough projectiles! Adding more - the total is now {_activeProjectiles.Count + _inactiveProjectiles.Count}"
            );
        }
        var unit = _inactiveProjectiles.RemoveLast();
        unit.projectileSpawnTicket = ticket;
        unit.ProjectileId = projectileId;
        unit.Def = def;
        unit.Start = unit.Pos = start;
        unit.PredictedTargetPos = unit.LastTargetPos = aimPoint;
        unit.LastTargetDir = (aimPoint - start).Normalized;
        unit.Progress = 0;
        _awaitingActivationProjectiles.Add(unit);
        SetProjectileState(ticket, ProjectileState.AwaitingActivation);
        return unit;
    }

    private void AddToPool(int count)
    {
        for (; count > 0; count--)
            _inactiveProjectiles.Add(new ProjectileUnit { Sprite = CreateProjectileSprite() });
    }

    private ProjectileUnit? TakeAwaiting(uint ticket)
    {
        foreach (var unit in _awaitingActivationProjectiles)
        {
            if (unit.projectileSpawnTicket != ticket)
                continue;
            _awaitingActivationProjectiles.Remove(unit);
            return unit;
        }
        return null;
    }

    private void Release(ProjectileUnit unit, ProjectileState state)
    {
        Hide(unit);
        unit.TargetGo = unit.StartGo = unit.AttackerGo = null;
        unit.CharactersHitInFlight.Clear();
        _newProjectiles.Remove(unit);
        _inactiveProjectiles.Add(unit);
        SetProjectileState(unit.projectileSpawnTicket, state);
    }

    private void SetProjectileState(uint ticket, ProjectileState state)
    {
        var validFor = state is ProjectileState.Cancelled or ProjectileState.Complete
            ? COMPLETE_PROJECTILE_STATE_VALIDITY_TIME
            : DEFAULT_PROJECTILE_STATE_VALIDITY_TIME;
        _projectileStates[ticket] = (state, _time + validFor);
    }

    private void TrimExpiredRecords()
    {
        foreach (var (ticket, record) in _projectileStates)
        {
            if (record.ExpiresAt <= _time)
                _projectileStates.Remove(ticket);
        }
        foreach (var (ticket, expiresAt) in _awaitedProjectilesToCancel)
        {
            if (expiresAt <= _time)
                _awaitedProjectilesToCancel.Remove(ticket);
        }
    }
}
