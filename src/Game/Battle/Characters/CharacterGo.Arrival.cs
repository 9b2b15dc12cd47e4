/*
 * Holds a character back until two Blackboard flags are set, then switches it on and starts its
 * arrival. On the server, Activate goes through TriggerArrivalBehaviour to the arrival brain or
 * the default brain and then sends CmdActivate; on a client it stops after collision and the
 * appear effect. Blackboard.ArrivalBehaviour selects the path and its options, so a new kind needs
 * an arm in each switch that can meet it. Setting a flag starts nothing by itself: Activate has to
 * be called afterwards.
 */
using LevelData;
using static Blackboard;

// How a character enters the battle.
public abstract partial class CharacterGo
{
    private static readonly LevelMarkup.PathOptions s_engageOnArrival = new() { PathAi = PathAi.Engage };
    private static readonly LevelMarkup.PathOptions s_ignoreOnArrival = new() { PathAi = PathAi.Ignore };

    public void ActivateForEncounterActivation() => Blackboard.IsActiveForEncounter = true;

    public void ActivateDeactivatedTileActiveBooleanFlag() => Blackboard.IsActiveInTiled = true;

    /// <summary>Brings in a character that was held back, once both the map and its encounter allow it.</summary>
    public void Activate(string debugReason)
    {
        // A call that comes too early, or a second one, changes nothing, so Activate can be tried
        // after either flag is set.
        if (!Blackboard.IsActiveForEncounter || !Blackboard.IsActiveInTiled || IsActive())
            return;
        _hasBeenLateActivated = true;
        Object.SetActive(true);
        if (IsClient)
        {
            EnableCollision(true);
            TriggerAppearAffect();
            return;
        }
        // A dead character becomes active without collision or arrival, but clients are still told
        // below.
        if (!IsDead())
        {
            // The other arrivals switch collision on when they end.
            if (Blackboard.ArrivalBehaviour is ArrivalBehaviourType.None or ArrivalBehaviourType.Animate)
                EnableCollision(true);
            TriggerArrivalBehaviour("late activation");
        }
        BuildCommand(CmdActivate).Send();
    }

    public void TriggerArrivalBehaviour(string debugReason)
    {
        AssertIsServer();
        // Runs before the brain is chosen, so the power is resolved for characters with and
        // without an arrival.
        if (_def.ActivatePower is { } power)
            ServerLevelScene.Combat.ResolvePower(this, Level, this, AimAtOwnPosition(), power, 0, Combat.PowerTags.None);
        if (Blackboard.ArrivalBehaviour != ArrivalBehaviourType.None)
            ActivateBrain(BrainId.Arrival, false, debugReason);
        else
            ActivateDefaultBrain(debugReason, false);
    }

    public ActBase? CreateArrivalAct(ArrivalBehaviourType arrivalBehaviour) =>
        arrivalBehaviour switch
        {
            ArrivalBehaviourType.None => null,
            ArrivalBehaviourType.Spawning => new SpawningAct(this),
            ArrivalBehaviourType.FollowPath or ArrivalBehaviourType.GetOntoPathfinder => new FollowPathAct(this),
            ArrivalBehaviourType.Animate => new EmoteAct(this),
            _ => throw UnknownArrival(arrivalBehaviour),
        };

    /// <summary>
    /// Asks the act in the Arrival slot and not the Blackboard, so the parameters fit the act that
    /// will receive them.
    /// </summary>
    public ActParameters GetArrivalActParams() =>
        GetAct(ActSlotId.Arrival) is EmoteAct ? new EmoteActParameters { EmoteAnim = AnimationId.Arrive } : ActParameters.Default;

    /// <summary>
    /// FollowPath without an authored path name fails the guarded arm and gets the default options,
    /// as None does.
    /// </summary>
    public LevelMarkup.PathOptions GetArrivalPathOptions() =>
        Blackboard.ArrivalBehaviour switch
        {
            ArrivalBehaviourType.Spawning => s_engageOnArrival,
            ArrivalBehaviourType.FollowPath when _setup is { arrivalPath.Length: > 0 } =>
                LevelGo.LevelMarkup.GetEnemyPathOptionsFromLevelSetup(_setup.arrivalPath),
            ArrivalBehaviourType.FollowPath or ArrivalBehaviourType.None => LevelMarkup.PathOptions.Default,
            ArrivalBehaviourType.GetOntoPathfinder or ArrivalBehaviourType.Animate => s_ignoreOnArrival,
            _ => throw UnknownArrival(Blackboard.ArrivalBehaviour),
        };

    /// <summary>
    /// Null means that no path was found. Kinds other than these two throw, so ask only for an
    /// arrival that walks. GetOntoPathfinder gives a straight line of two points, from the present
    /// position to the goal.
    /// </summary>
    public PathSequence? BuildArrivalPath() =>
        Blackboard.ArrivalBehaviour switch
        {
            ArrivalBehaviourType.FollowPath => FindAuthoredArrivalPath(),
            ArrivalBehaviourType.GetOntoPathfinder => FindWalkableGround() is { } goal ? new PathSequence([Position, goal], 0) : null,
            _ => throw UnknownArrival(Blackboard.ArrivalBehaviour),
        };

    /// <summary>
    /// An authored path beats the check of the ground. A character without one has to walk only if
    /// it stands outside the grid or on a blocked tile.
    /// </summary>
    private ArrivalBehaviourType PickArrivalBehaviour()
    {
        if (_def.ArcheType != ArcheType.Character || _def.CollisionCategory == CollisionCategory.Immovable)
            return ArrivalBehaviourType.None;
        if (FindAuthoredArrivalPath() is not null)
            return ArrivalBehaviourType.FollowPath;
        var tile = LevelGo.ToPathFinderTile(Position);
        return PathFinder.IsValidCoordinate(tile) && !PathFinder.IsBlocked(tile)
            ? ArrivalBehaviourType.None
            : ArrivalBehaviourType.GetOntoPathfinder;
    }

    /// <summary>
    /// A missing setup, a null name and an empty name all fail the pattern and give null.
    /// </summary>
    private PathSequence? FindAuthoredArrivalPath() =>
        _setup is { arrivalPath.Length: > 0 } ? LevelGo.LevelMarkup.GetEnemyPathFromLevelSetup(_setup.arrivalPath) : null;

    /// <summary>Looks around first, then towards the nearest squad path.</summary>
    private Vec2? FindWalkableGround()
    {
        // The character may stand outside the grid, so the search starts from the nearest
        // coordinate inside it.
        var start = PathFinder.ClampCoordinate(LevelGo.ToPathFinderTile(Position));
        // The first offset that leads to open ground wins, so the order of the offsets is the
        // order of preference.
        foreach (var offset in _arrivalPathSearchOffsets)
        {
            if (FirstOpenCell(start, start + offset) is { } ground)
                return ground;
        }
        if (NearestSquadPathPoint() is not { } nearest)
            return null;
        // If the trace meets no open cell, the squad path point itself is the goal. Null is
        // therefore left for the case where no player has a squad path.
        return FirstOpenCell(start, LevelGo.ToPathFinderTile(nearest)) ?? nearest;
    }

    /// <summary>
    /// The trace reports its cell through the ref argument. The cell is tested for being inside the
    /// grid before it is tested for being blocked.
    /// </summary>
    private Vec2? FirstOpenCell(Vec2i from, Vec2i to)
    {
        Vec2i cell = default;
        PathFinder.TraceLine(from, to, false, ref cell, false);
        return PathFinder.IsValidCoordinate(cell) && !PathFinder.IsBlocked(cell) ? LevelGo.FromPathFinderTile(cell) : null;
    }

    private Vec2? NearestSquadPathPoint()
    {
        Vec2? nearest = null;
        foreach (var player in LevelScene.Registry.AllPlayers)
        {
            if (player.Squad?.Path is not { } path)
                continue;
            PathSequence.Trolley trolley = default;
            Vec2 point = default,
                direction = default;
            path.FindClosestPoint(Position, 10000, 0, ref trolley);
            path.CalcWorldPosFromTrolley(trolley, ref point, ref direction);
            // Squared distances sort like distances: points 3 and 5 away compare as 9 and 25. On a
            // tie the earlier player's point stays.
            if (nearest is not { } best || MathTools.DistanceSq(point, Position) < MathTools.DistanceSq(best, Position))
                nearest = point;
        }
        return nearest;
    }

    private static ArgumentOutOfRangeException UnknownArrival(ArrivalBehaviourType arrivalBehaviour) =>
        new(nameof(arrivalBehaviour), arrivalBehaviour, "Unknown arrival behaviour");
}
