/// <summary>Enemies of one combat group that coordinate their attacks.</summary>
public abstract class EnemySquad(bool useSpecialAbilityCooldown) : ISquad
{
    private const float CooldownPerTarget = 1;
    private const float CooldownWithoutTarget = 0.5f;

    private readonly List<CharacterGo> _members = [];

    // Cooldowns are kept as the times, on the squad's own clock, at which they end.
    private readonly Dictionary<SyncedObjectId, float> _targetCooldownEnds = [];
    private float _coordinatedCooldownEnd;
    private float _time;

    /// <summary>Null unless the leader is alive.</summary>
    public CharacterGo? SquadLeader
    {
        get => Exists(field) && field.IsActiveAndNotDead() ? field : null;
        set;
    }
    public CharacterGo? AttackOrderTarget
    {
        get => Exists(field) ? field : null;
        private set;
    }
    public IEnumerable<CharacterGo> Members => _members;
    public int NumMembers => _members.Count;
    public int NumberAlive => _members.Count(member => member.IsActiveAndNotDead());
    public TargetSharingComponent? TargetSharing => null;

    public Vec2 SquadCenterPosition
    {
        get
        {
            var sum = Vec2.Zero;
            foreach (var member in _members)
                sum += member.Position;
            return sum / Math.Max(_members.Count, 1);
        }
    }

    public void AddToSquad(CharacterGo member)
    {
        if (!_members.Contains(member))
            _members.Add(member);
    }

    public void RemoveFromSquad(CharacterGo member)
    {
        if (_members.Remove(member))
        {
            _members.RemoveAll(other => other.IsDead());
            if (NumberAlive == 0)
                ClearAttackOrderTarget();
        }
        if (SquadLeader is null || SquadLeader == member)
            SquadLeader = null;
    }

    public virtual void SetAttackOrderTarget(CharacterGo? target, int interactionId) => AttackOrderTarget = target;

    public virtual void ClearAttackOrderTarget() => AttackOrderTarget = null;

    public void TriggerSpecialAbilityCooldown(CharacterGo? target)
    {
        if (!useSpecialAbilityCooldown)
            return;
        if (Exists(target))
            _targetCooldownEnds[target.SyncedObjectId] = _time + CooldownPerTarget;
        else
            _coordinatedCooldownEnd = _time + CooldownWithoutTarget;
    }

    public bool IsSpecialAbilityCooldownReady(CharacterGo? target) =>
        Exists(target) && _targetCooldownEnds.TryGetValue(target.SyncedObjectId, out var end)
            ? _time > end
            : _time >= _coordinatedCooldownEnd;

    public bool CalcPositionRelativeToSquad(CharacterGo character, float maxOffset, ref Vec2 formationPos)
    {
        formationPos = character.Position;
        return true;
    }

    public void Tick() => _time += Ticker.Dt.Fixed;
}
