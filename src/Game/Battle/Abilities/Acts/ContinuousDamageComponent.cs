/// <summary>Resolves a power once on everybody whom a running character sweeps through. Server only.</summary>
public sealed class ContinuousDamageComponent(CharacterGo character, AttackActBase act) : ActComponent(character, act)
{
    /// <summary>
    /// Kept with its own type because DealDamage reads EndedDuringStep from it.
    /// </summary>
    private readonly AttackActBase _act = act;
    /// <summary>
    /// Ids of characters already hit, together with those excluded by DisableTargets. Clear empties
    /// both kinds, so exclusions have to be made again after it.
    /// </summary>
    private readonly HashSet<SyncedObjectId> _damagedTargets = [];
    private List<CharacterGo> _targetsCache = [];
    private Combat.ResolvePowerParcel _powerParcel = Combat.ResolvePowerParcel.NonePowerParcel;
    /// <summary>
    /// Null until Configure has run on the server; DealDamage does nothing while it is null.
    /// </summary>
    private TargetFilterDef? _filters;

    private Combat Combat => ((ServerLevelScene)_character.LevelScene).Combat;

    /// <param name="powerClusterTicket">0 starts a cluster of its own.</param>
    public void Configure(uint powerClusterTicket, Combat.PowerTags tags, PowerDef? powerDef, TargetFilterDef filters)
    {
        if (_character.IsClient)
            return;
        _filters = filters;
        // Template for the hits of one sweep. Level and team are read here, not at the moment of a
        // hit, and the hits share one cluster ticket. DealDamage copies the parcel and fills in
        // Target and Aim.
        _powerParcel = new Combat.ResolvePowerParcel
        {
            Power = powerDef,
            PowerTags = tags,
            PowerCluster = powerClusterTicket != 0 ? powerClusterTicket : Combat.GetPowerClusterTicket(),
            Attacker = _character,
            AttackerLevel = _character.Level,
            AttackerTeam = _character.Team,
        };
    }

    /// <summary>The sweep never hits these characters.</summary>
    public void DisableTargets(params ReadOnlySpan<CharacterGo?> targets)
    {
        foreach (var target in targets)
        {
            if (Exists(target))
                _damagedTargets.Add(target.SyncedObjectId);
        }
    }

    /// <summary>A step of zero length hits nothing.</summary>
    public void DealDamage(Vec2 oldPos, Vec2 newPos, float sweepWidth)
    {
        _character.AssertIsServer();
        // Equal positions would also leave no direction to normalise below.
        if (_filters is null || oldPos == newPos)
            return;
        var step = newPos - oldPos;
        // The line covers just the ground of this step: from (0, 0) to (3, 4) it starts at the old
        // position, is 5 long and points along (0.6, 0.8).
        var area = new CatchArea
        {
            AreaShape = CatchArea.Shape.Line,
            LineLength = step.Length,
            LineWidth = sweepWidth,
        };
        Targeting.GetCharactersInCatchArea(
            _character,
            _filters,
            AimResult.Create(oldPos, step.Normalized, CatchArea.None),
            area,
            true,
            ref _targetsCache
        );
        var aim = AimResult.Create(newPos, step.Normalized, CatchArea.None);
        // The act's state is read again before each target, so once it has ended the remaining
        // characters in the cache are spared.
        for (var i = 0; i < _targetsCache.Count && !_act.EndedDuringStep; i++)
        {
            // Add returns false for an id already in the set, so overlapping steps do not hit a
            // character twice.
            if (_damagedTargets.Add(_targetsCache[i].SyncedObjectId))
                Combat.ResolvePower(_powerParcel with { Target = _targetsCache[i], Aim = aim });
        }
    }

    public void Clear()
    {
        _damagedTargets.Clear();
        _powerParcel = Combat.ResolvePowerParcel.NonePowerParcel;
        _filters = null;
    }
}
