/*
 * Turns a map entity into a configured character that no player owns. SetupEnemy runs on the
 * server: it copies entity values, calls the general Setup, then settles priority, squad and
 * default brain, and ends in SetupEnemyProperties. That second method also has a client branch and
 * applies what concerns presence in the level: arrival act, detection range, collision stamp and
 * whether the character starts active. The squad is joined before the brain is chosen and before
 * the properties are applied.
 */
using CharacterAssets;
using LevelData;
using static CombatMaths;

// Setting up the characters that a map places.
public abstract partial class CharacterGo
{
    /// <summary>Sets up a character that no player owns, from its map entity.</summary>
    public void SetupEnemy(Entity entityData, Vec2 spawnOffset, TeamId team, CharacterLevel levelOverride)
    {
        AssertIsServer();
        _setup = entityData;
        Blackboard.MoveWhenSpawned = entityData.moveWhenSpawned;
        Blackboard.AiModeFromLevelSetup = entityData.mode;
        Blackboard.HealthDrainMultiplier = entityData.healthDrainMultiplier;
        InstanceName = entityData.name;
        // Zero or a negative amount creates no component.
        if (entityData.damageSpawnedWith > 0)
            SelfDamageOnSpawn = new SelfDamageOnSpawnComponent(this, entityData.damageSpawnedWith);
        _spawnedBy = entityData.spawnedBy;
        _skinName = entityData.skinName;

        // The spawn point is the entity's position plus the offset: x 100 with offset 20 spawns at
        // 120.
        Setup(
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

        // Normal is not registered, so the level setup only adds a priority when the map asks for
        // a special one.
        if (entityData.priorityType != CharacterDef.PriorityType.Normal)
            SetTargetingPriority(PriorityChanger.LevelSetup, entityData.priorityType);
        JoinEnemySquad(entityData.combatGroupName);

        // OnlyPerformAttacks wins over the map's AI mode. A building with a regular attack still
        // follows that mode; one without gets the Turnip brain.
        if (_def.OnlyPerformAttacks)
            SetDefaultBrain(BrainId.PassiveFighting, "Only performs attacks");
        else if (_def.ArcheType != ArcheType.Building || HasRegularAttack())
            SetDefaultBrainFromAiMode(entityData.mode, "Level setup");
        else
            SetDefaultBrain(BrainId.Turnip, "Building without an attack");

        var tags = new GameplayTags { SetupTags = entityData.tags, EncounterTag = entityData.encounterTag };
        SetupEnemyProperties(
            entityData.isBoss,
            tags,
            PickArrivalBehaviour(),
            entityData.appearEffect,
            entityData.active,
            entityData.IsEnabledForEncounter,
            entityData.isElevated,
            entityData.collisionStamp,
            Blackboard.MoveWhenSpawned,
            -1,
            _ownedBySquad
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
        Blackboard.DestroyOnDeath = true;
        IsBoss = isBoss;
        Blackboard.ArrivalBehaviour = arrivalBehaviour;
        Blackboard.MoveWhenSpawned = moveWhenSpawned;
        // A squad joined earlier is kept; the argument only fills an empty field.
        _ownedBySquad ??= ownedBySquad;
        // One number carries two settings. A radius of 400 becomes the detection range and binds
        // the character; -1 selects DefaultDetectionRange and leaves it unbound.
        _targetDetectionRange = stayInsideRadius < 0 ? DefaultDetectionRange : stayInsideRadius;
        _stayInsideRadius = stayInsideRadius != -1;
        // _gameplayTags is only updated further down, so the new tags are passed in for the log
        // text.
        PlaceStamp(collisionStamp, gameplayTags ?? _gameplayTags);
        _actSlots[ActSlotId.Arrival] = CreateArrivalAct(arrivalBehaviour);

        if (IsClient)
        {
            GlobalAudioHandler.Instance?.CheckEnemySoundbankFromSoundDefPath(_def.DeathSound.Path);
            if (arrivalBehaviour == Blackboard.ArrivalBehaviourType.Spawning)
                _charRender.SetAlpha(0);
        }

        _appearEffectOverride = appearEffectOverride ?? "";
        _gameplayTags = gameplayTags ?? _gameplayTags;
        Blackboard.IsActiveForEncounter = isEnabledForEncounter;
        Blackboard.IsActiveInTiled = isActiveInTiled;
        // Either flag being false hides the character and takes its circle out of collision. When
        // both are true nothing is switched on here.
        if (!isEnabledForEncounter || !isActiveInTiled)
        {
            Object.SetActive(false);
            EnableCollision(false);
        }
        IsElevated = isElevated;
    }

    private void JoinEnemySquad(string combatGroupName)
    {
        // Ghosts is tested first, so a character with both traits joins the ghost squad. With
        // neither trait the owner becomes null.
        EnemySquad? squad =
            HasTrait(Proto.CharacterTrait.Ghosts) ? LevelGo.GetGhostSquad(combatGroupName)
            : HasTrait(Proto.CharacterTrait.Psions) ? LevelGo.GetPsionSquad(combatGroupName)
            : null;
        squad?.AddToSquad(this);
        _ownedBySquad = squad;
    }

    private void PlaceStamp(DistanceFieldStamp? fromMap, GameplayTags tags)
    {
        // The map's stamp is taken only while none is held. Otherwise a shape in the def is traced
        // around _localPosition, which must therefore be set already, and replaces what was held.
        if (fromMap is not null && _collisionStamp is null)
            _collisionStamp = fromMap;
        else if (_def.DistanceFieldStamp is { } shape)
        {
            Log.Characters.Log(
                $"Generating collision stamp for character type id {_typeId} with SID {SyncedObjectId} and tags {tags.GetDebugCombinedTagsString()}",
                this
            );
            _collisionStamp = BuildStampFromShapeDef(LevelGo, shape, _localPosition);
        }
        // Tracing returns null for a shape without extent or an invalid trace, and then no tiles
        // are blocked. LiftStampOnDeath releases the tiles under the same owner id, so the two
        // must match.
        if (_collisionStamp is not null)
            PathFinder.StampTiles(_collisionStamp, true, AStar.DfStampOwner.Character(SyncedObjectId));
    }
}
