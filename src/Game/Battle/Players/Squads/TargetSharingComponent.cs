/// <summary>The opponents that any member of a squad has seen or been hurt by. They are remembered until they die.</summary>
public sealed class TargetSharingComponent(ISquad squad, NetworkBehaviour resolver) : SquadComponentBase(squad, resolver)
{
    private const float PruneInterval = 0.5f;

    // The list keeps the order of sighting, which decides between equally good targets.
    private readonly List<CharacterGo> _seenTargets = [];
    private readonly HashSet<SyncedObjectId> _seenIds = [];
    private readonly List<CharacterGo> _inSight = [];
    private float _timeSincePruning;

    public IEnumerable<CharacterGo> SeenTargets => _seenTargets.Where(target => target.IsActiveAndNotDead());

    /// <summary>Targets that died since the last pruning still count.</summary>
    public bool HasAnySeenTargets => _seenTargets.Count > 0;

    /// <summary>Fills a list with <see cref="SeenTargets"/> without allocating.</summary>
    public void GetSeenTargets(List<CharacterGo> targets)
    {
        targets.Clear();
        foreach (var target in _seenTargets)
        {
            if (target.IsActiveAndNotDead())
                targets.Add(target);
        }
    }

    public void AddSeenTarget(CharacterGo? target)
    {
        if (Exists(target) && target.IsActiveAndNotDead() && _seenIds.Add(target.SyncedObjectId))
            _seenTargets.Add(target);
    }

    /// <summary>Adds the opponents that one member sees now.</summary>
    public void UpdateTargetsFor(CharacterGo go)
    {
        Prune();
        Targeting.GetCharactersInCircle(
            _resolver.LevelScene.Registry,
            go.TargetDetectionPosition,
            go.TargetDetectionRange,
            false,
            SizeComponent.HitTest.Shape,
            go.GetOpponentTeamMask(),
            _inSight
        );
        foreach (var target in _inSight)
            AddSeenTarget(target);
        _inSight.Clear();
    }

    public void Tick()
    {
        if (!_resolver.IsServer)
            return;
        _timeSincePruning += Ticker.Dt.Fixed;
        if (_timeSincePruning < PruneInterval)
            return;
        _timeSincePruning = 0;
        Prune();
    }

    public void DebugDraw()
    {
        foreach (var target in SeenTargets)
            DebugTools.DrawCircle(target.Position, 10 + 10 * Easing.SineWave(2 * Clock.Time, 1), DebugTools.brightRed);
    }

    private void Prune()
    {
        for (var i = _seenTargets.Count - 1; i >= 0; i--)
        {
            if (Exists(_seenTargets[i]) && !_seenTargets[i].IsDead())
                continue;
            _seenIds.Remove(_seenTargets[i].SyncedObjectId);
            _seenTargets.RemoveAt(i);
        }
    }
}
