/*
 * Sets up a character from its map entity and decides how it gets into the battle. SetupEnemy
 * copies the entity onto the character, picks squad and default brain, and ends in
 * SetupEnemyProperties, which installs the arrival act and hides a character that may not fight
 * yet. Activate later shows a hidden one and, on the server, calls TriggerArrivalBehaviour, which
 * starts the arrival brain or the default one. The path methods read the behaviour and both
 * activation flags sit on the Blackboard, so SetupEnemyProperties has to run before any of the
 * others give a useful answer.
 */
using CharacterAssets;
using LevelData;
using static Blackboard;
using static CharacterGo;
using static CombatMaths;

/// <summary>How a character that a map places is set up and enters the battle.</summary>
public sealed class ArrivalComponent(CharacterGo character) : CharacterComponentBase(character)
{
    private const float EnemySpawnAngle = 270;

    /// <summary>
    /// Counted in path finder cells. FindWalkableGround takes the first direction that yields an
    /// open cell, so the order is a preference: sideways, then along the other axis, then the
    /// diagonals.
    /// </summary>
    private static readonly Vec2i[] _arrivalPathSearchOffsets =
    [
        new(9, 0),
        new(-9, 0),
        new(0, -9),
        new(0, 9),
        new(9, -9),
        new(-9, -9),
        new(9, 9),
        new(-9, 9),
    ];
    private static readonly LevelMarkup.PathOptions s_engageOnArrival = new() { PathAi = PathAi.Engage };
    private static readonly LevelMarkup.PathOptions s_ignoreOnArrival = new() { PathAi = PathAi.Ignore };

    /// <summary>
    /// Activate sets this before it splits by side, so a late activation marks the character on
    /// server and client alike. A call that returns early leaves it unchanged.
    /// </summary>
    private bool _hasBeenLateActivated;

    public bool HasBeenLateActivated
    {
        get => _hasBeenLateActivated;
        set => _hasBeenLateActivated = value;
    }

    /// <summary>
    /// Raises the flag only. The character stays hidden until Activate runs and finds the other
    /// flag raised too.
    /// </summary>
    public void ActivateForEncounterActivation() => _character.Blackboard.IsActiveForEncounter = true;

    public void ActivateDeactivatedTileActiveBooleanFlag() => _character.Blackboard.IsActiveInTiled = true;

    /// <summary>Brings in a character that was held back, once both the map and its encounter allow it.</summary>
    public void Activate(string debugReason)
    {
        // Whichever flag is raised first, the call made after it ends here, and only the call that
        // finds both raised goes on. The last test keeps a character that is already active from
        // arriving twice.
        if (!_character.Blackboard.IsActiveForEncounter || !_character.Blackboard.IsActiveInTiled || _character.IsActive())
            return;
        HasBeenLateActivated = true;
        _character.Object.SetActive(true);
        // A client only shows the character. Powers, brains and the command below belong to the
        // server, and TriggerArrivalBehaviour would fail its server assertion here.
        if (_character.IsClient)
        {
            _character.EnableCollision(true);
            _character.TriggerAppearAffect();
            return;
        }
        // A character that died while hidden gets no collision and no arrival, but the command
        // below is still sent for it.
        if (!_character.IsDead())
        {
            // The other arrivals switch collision on when they end.
            if (_character.Blackboard.ArrivalBehaviour is ArrivalBehaviourType.None or ArrivalBehaviourType.Animate)
                _character.EnableCollision(true);
            TriggerArrivalBehaviour("late activation");
        }
        _character.BuildCommand(CmdActivate).Send();
    }

    public void TriggerArrivalBehaviour(string debugReason)
    {
        _character.AssertIsServer();
        // The power is resolved at the character's own position before a brain is chosen, so its
        // effects come ahead of the first arrival step.
        if (_character.Def.ActivatePower is { } power)
            _character.ServerLevelScene.Combat.ResolvePower(
                _character,
                _character.Level,
                _character,
                _character.Abilities.AimAtOwnPosition(),
                power,
                0,
                Combat.PowerTags.None
            );
        // Without an arrival there is no act in the arrival slot to run, so the character goes
        // straight to its default brain.
        if (_character.Blackboard.ArrivalBehaviour != ArrivalBehaviourType.None)
            _character.ActivateBrain(BrainId.Arrival, false, debugReason);
        else
            _character.ActivateDefaultBrain(debugReason, false);
    }

    /// <summary>
    /// The result goes into the arrival slot, where null means no act. FollowPath and
    /// GetOntoPathfinder share one act because they differ only in the path that BuildArrivalPath
    /// gives them. A new behaviour needs an arm here, in GetArrivalPathOptions and, if it walks, in
    /// BuildArrivalPath.
    /// </summary>
    public ActBase? CreateArrivalAct(ArrivalBehaviourType arrivalBehaviour) =>
        arrivalBehaviour switch
        {
            ArrivalBehaviourType.None => null,
            ArrivalBehaviourType.Spawning => new SpawningAct(_character),
            ArrivalBehaviourType.FollowPath or ArrivalBehaviourType.GetOntoPathfinder => new FollowPathAct(_character),
            ArrivalBehaviourType.Animate => new EmoteAct(_character),
            _ => throw UnknownArrival(arrivalBehaviour),
        };

    /// <summary>
    /// Looks at the installed act and not at the Blackboard, so it is only meaningful once
    /// SetupEnemyProperties has filled the slot.
    /// </summary>
    public ActParameters GetArrivalActParams() =>
        _character.Acts.GetAct(ActSlotId.Arrival) is EmoteAct
            ? new EmoteActParameters { EmoteAnim = AnimationId.Arrive }
            : ActParameters.Default;

    /// <summary>
    /// The order of the arms matters: FollowPath with an authored path takes the options stored
    /// with that path, and only FollowPath without one drops to the later arm with the defaults.
    /// </summary>
    public LevelMarkup.PathOptions GetArrivalPathOptions() =>
        _character.Blackboard.ArrivalBehaviour switch
        {
            ArrivalBehaviourType.Spawning => s_engageOnArrival,
            ArrivalBehaviourType.FollowPath when _character.LevelSetup is { arrivalPath.Length: > 0 } =>
                _character.LevelGo.LevelMarkup.GetEnemyPathOptionsFromLevelSetup(_character.LevelSetup.arrivalPath),
            ArrivalBehaviourType.FollowPath or ArrivalBehaviourType.None => LevelMarkup.PathOptions.Default,
            ArrivalBehaviourType.GetOntoPathfinder or ArrivalBehaviourType.Animate => s_ignoreOnArrival,
            _ => throw UnknownArrival(_character.Blackboard.ArrivalBehaviour),
        };

    /// <summary>
    /// Covers just the two behaviours that walk; None, Spawning and Animate throw, so the caller
    /// has to check first. Null means that no authored path exists or no goal was found.
    /// </summary>
    public PathSequence? BuildArrivalPath() =>
        _character.Blackboard.ArrivalBehaviour switch
        {
            ArrivalBehaviourType.FollowPath => FindAuthoredArrivalPath(),
            ArrivalBehaviourType.GetOntoPathfinder => FindWalkableGround() is { } goal
                ? new PathSequence([_character.Position, goal], 0)
                : null,
            _ => throw UnknownArrival(_character.Blackboard.ArrivalBehaviour),
        };

    /// <summary>Sets up a character that no player owns, from its map entity.</summary>
    public void SetupEnemy(Entity entityData, Vec2 spawnOffset, TeamId team, CharacterLevel levelOverride)
    {
        _character.AssertIsServer();
        // Has to be stored before PickArrivalBehaviour runs below, because FindAuthoredArrivalPath
        // reads the arrival path from it.
        _character.LevelSetup = entityData;
        _character.Blackboard.MoveWhenSpawned = entityData.moveWhenSpawned;
        _character.Blackboard.AiModeFromLevelSetup = entityData.mode;
        _character.Blackboard.HealthDrainMultiplier = entityData.healthDrainMultiplier;
        _character.InstanceName = entityData.name;
        if (entityData.damageSpawnedWith > 0)
            _character.SelfDamageOnSpawn = new SelfDamageOnSpawnComponent(_character, entityData.damageSpawnedWith);
        _character.SpawnedBy = entityData.spawnedBy;
        _character.SetSkin(entityData.skinName);

        // The entity's coordinates count from spawnOffset: x 200 with an offset of 1000 gives
        // 1200. The squad, brain and arrival choices below read the definition, traits and
        // position, so they stay after this call.
        _character.Setup(
            SyncedObjectId.Invalid,
            NewCharacterAssets.CharacterTypeIdConverter(entityData.type),
            entityData.type,
            team,
            levelOverride,
            spawnOffset.x + entityData.x,
            spawnOffset.y + entityData.y,
            EnemySpawnAngle,
            false,
            entityData.scaleMultiplier,
            entityData.overrideHealthBarOffset,
            entityData.healthBarOffsetOverrideY
        );

        // The normal priority is not registered, so the level setup adds a priority change only
        // where the map asks for one.
        if (entityData.priorityType != CharacterDef.PriorityType.Normal)
            _character.SetTargetingPriority(PriorityChanger.LevelSetup, entityData.priorityType);
        JoinEnemySquad(entityData.combatGroupName);

        // Attack-only characters are tested first, so even a building of that kind fights
        // passively. A building that has a regular attack follows the map's AI mode like other
        // characters, and only one without an attack ends in the last branch.
        if (_character.Def.OnlyPerformAttacks)
            _character.SetDefaultBrain(BrainId.PassiveFighting, "Only performs attacks");
        else if (_character.Def.ArcheType != ArcheType.Building || _character.HasRegularAttack())
            _character.SetDefaultBrainFromAiMode(entityData.mode, "Level setup");
        else
            _character.SetDefaultBrain(BrainId.Turnip, "Building without an attack");

        var tags = new GameplayTags { SetupTags = entityData.tags, EncounterTag = entityData.encounterTag };
        // PickArrivalBehaviour is evaluated with the arguments, before the called method places
        // the stamp. The character's own blocked cells therefore do not make its tile look
        // blocked.
        SetupEnemyProperties(
            entityData.isBoss,
            tags,
            PickArrivalBehaviour(),
            entityData.appearEffect,
            entityData.active,
            entityData.IsEnabledForEncounter,
            entityData.isElevated,
            entityData.collisionStamp,
            _character.Blackboard.MoveWhenSpawned,
            -1,
            _character.GetSquad()
        );
    }

    /// <param name="stayInsideRadius">-1 for a character that is not bound to its squad.</param>
    public void SetupEnemyProperties(
        bool isBoss,
        GameplayTags? gameplayTags,
        Blackboard.ArrivalBehaviourType arrivalBehaviour,
        string? appearEffectOverride,
        bool isActiveInTiled,
        bool isEnabledForEncounter,
        bool isElevated,
        DistanceFieldStamp? collisionStamp,
        bool moveWhenSpawned,
        float stayInsideRadius,
        ISquad? ownedBySquad
    )
    {
        // Has a client branch and no server assertion, so both sides can run it. It installs the
        // arrival act but does not start it.
        _character.Blackboard.DestroyOnDeath = true;
        _character.IsBoss = isBoss;
        _character.Blackboard.ArrivalBehaviour = arrivalBehaviour;
        _character.Blackboard.MoveWhenSpawned = moveWhenSpawned;
        // A squad that the character already has wins; ownedBySquad only fills the gap.
        _character.SetSquad(_character.GetSquad() ?? ownedBySquad);
        _character.Targets.SetupDetection(stayInsideRadius);
        // The tags are passed along because the character's own GameplayTags are replaced only
        // further down.
        _character.Body.PlaceStamp(collisionStamp, gameplayTags ?? _character.GameplayTags);
        _character.Acts.InstallAct(ActSlotId.Arrival, CreateArrivalAct(arrivalBehaviour));

        if (_character.IsClient)
        {
            GlobalAudioHandler.Instance?.CheckEnemySoundbankFromSoundDefPath(_character.Def.DeathSound.Path);
            // Starts fully transparent, so the sprite is not seen standing there before the
            // spawning act plays.
            if (arrivalBehaviour == Blackboard.ArrivalBehaviourType.Spawning)
                _character.Renderer.SetAlpha(0);
        }

        _character.Visuals.AppearEffectOverride = appearEffectOverride ?? "";
        _character.GameplayTags = gameplayTags ?? _character.GameplayTags;
        _character.Blackboard.IsActiveForEncounter = isEnabledForEncounter;
        _character.Blackboard.IsActiveInTiled = isActiveInTiled;
        // One missing flag is enough to hide the character. Activate undoes both steps once the
        // two flags are raised.
        if (!isEnabledForEncounter || !isActiveInTiled)
        {
            _character.Object.SetActive(false);
            _character.EnableCollision(false);
        }
        _character.IsElevated = isElevated;
    }

    private ArrivalBehaviourType PickArrivalBehaviour()
    {
        // Buildings and immovable characters cannot walk in, so they skip the path and tile
        // checks.
        if (_character.Def.ArcheType != ArcheType.Character || _character.Def.CollisionCategory == CollisionCategory.Immovable)
            return ArrivalBehaviourType.None;
        // An authored path wins even if the spawn tile is blocked. Without one, a character on an
        // open tile needs no arrival, and one that stands off the grid or in a blocked cell must
        // first walk onto open ground.
        if (FindAuthoredArrivalPath() is not null)
            return ArrivalBehaviourType.FollowPath;
        var tile = LevelGo.ToPathFinderTile(_character.Position);
        return _character.Body.PathFinder.IsValidCoordinate(tile) && !_character.Body.PathFinder.IsBlocked(tile)
            ? ArrivalBehaviourType.None
            : ArrivalBehaviourType.GetOntoPathfinder;
    }

    private PathSequence? FindAuthoredArrivalPath() =>
        _character.LevelSetup is { arrivalPath.Length: > 0 }
            ? _character.LevelGo.LevelMarkup.GetEnemyPathFromLevelSetup(_character.LevelSetup.arrivalPath)
            : null;

    /// <summary>Looks around first, then towards the nearest squad path.</summary>
    private Vec2? FindWalkableGround()
    {
        // Clamped because the character may stand outside the grid. From cell (20, 20) the first
        // trace then runs to (29, 20) and the second to (11, 20).
        var start = _character.Body.PathFinder.ClampCoordinate(LevelGo.ToPathFinderTile(_character.Position));
        foreach (var offset in _arrivalPathSearchOffsets)
        {
            if (FirstOpenCell(start, start + offset) is { } ground)
                return ground;
        }
        if (NearestSquadPathPoint() is not { } nearest)
            return null;
        // If the line towards the squad path gives no open cell, the path point itself becomes the
        // goal, so null is returned only when no player's squad has a path.
        return FirstOpenCell(start, LevelGo.ToPathFinderTile(nearest)) ?? nearest;
    }

    private Vec2? FirstOpenCell(Vec2i from, Vec2i to)
    {
        Vec2i cell = default;
        // The trace hands its cell back through the ref argument. That cell may lie off the grid
        // or be blocked, so it is checked before it is turned into a world position.
        _character.Body.PathFinder.TraceLine(from, to, false, ref cell, false);
        return _character.Body.PathFinder.IsValidCoordinate(cell) && !_character.Body.PathFinder.IsBlocked(cell)
            ? LevelGo.FromPathFinderTile(cell)
            : null;
    }

    private Vec2? NearestSquadPathPoint()
    {
        Vec2? nearest = null;
        foreach (var player in _character.LevelScene.Registry.AllPlayers)
        {
            if (player.Squad?.Path is not { } path)
                continue;
            PathSequence.Trolley trolley = default;
            Vec2 point = default,
                direction = default;
            path.FindClosestPoint(_character.Position, 10000, 0, ref trolley);
            path.CalcWorldPosFromTrolley(trolley, ref point, ref direction);
            // The first path found is taken as it is; later ones must be strictly closer, so a tie
            // keeps the earlier player's point. Squared distances order the same way and save the
            // root.
            if (
                nearest is not { } best
                || MathTools.DistanceSq(point, _character.Position) < MathTools.DistanceSq(best, _character.Position)
            )
                nearest = point;
        }
        return nearest;
    }

    /// <summary>
    /// Returns the exception instead of throwing it, so that the switch arms can use it in a throw
    /// expression.
    /// </summary>
    private static ArgumentOutOfRangeException UnknownArrival(ArrivalBehaviourType arrivalBehaviour) =>
        new(nameof(arrivalBehaviour), arrivalBehaviour, "Unknown arrival behaviour");

    private void JoinEnemySquad(string combatGroupName)
    {
        // The ghost trait is tested first and decides for a character that has both.
        EnemySquad? squad =
            _character.HasTrait(Proto.CharacterTrait.Ghosts) ? _character.LevelGo.GetGhostSquad(combatGroupName)
            : _character.HasTrait(Proto.CharacterTrait.Psions) ? _character.LevelGo.GetPsionSquad(combatGroupName)
            : null;
        squad?.AddToSquad(_character);
        // Also runs with null, which leaves characters without either trait outside a squad.
        _character.SetSquad(squad);
    }
}
