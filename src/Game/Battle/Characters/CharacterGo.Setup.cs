using CharacterAssets;
using LevelData;
using static CombatMaths;

// Builds the character from its definition. Clients run the same steps from the spawn state.
public abstract partial class CharacterGo
{
    private const float MinFriendlyRadius = 14.999999f;
    private const float EnemySpawnAngle = 270;

    private string? _characterLogContext;

    public override string ProvideLogContext() => _characterLogContext ?? base.ProvideLogContext();

    public override void OnNetworkSetup()
    {
        _aiDebug = new AiDebug(SyncedObjectId);
        _isDebuggingBrain = false;
        _isPlayerControlled = ClientId != ClientId.Nobody;
    }

    public void SetSkin(string skinName) => _skinName = skinName;

    public void Setup(
        SyncedObjectId owningPlayer,
        Proto.CharacterTypeId typeId,
        string subtype,
        TeamId team,
        CharacterLevel level,
        float x,
        float y,
        float angle,
        bool isLeader,
        float scale,
        bool overrideHealthBarOffset,
        float healthBarOffsetOverrideY
    )
    {
        var typeName = typeId.ToString();
        _characterLogContext = $"{ProvideLogContext()}, {typeName[..Math.Min(5, typeName.Length)]}, SID {SyncedObjectId}";
        _owningPlayer = owningPlayer;
        _subType = subtype;
        _characterLevel = level;
        _teamId = team;
        IsLeader = isLeader;
        LoadDefinition(typeId, subtype);
        _alwaysRun = OwningPlayer?.HeroesAlwaysRun ?? false;

        _targetingPriorityGate.Open(PriorityChanger.Default, CharacterDef.PriorityType.Normal);
        _targetingPriorityGate.Open(PriorityChanger.CharacterSetup, _def.PriorityTargetingType);
        _clientSidePriorityType = _def.PriorityTargetingType;

        CreateComponents(scale, overrideHealthBarOffset, healthBarOffsetOverrideY);
        CreateRenderer();
        SetupBody(new Vec2(x, y));
        CreateActs();
        if (IsServer)
            CreateBrains();
        _defaultBrain = _isPlayerControlled ? BrainId.Travelling : BrainId.Seek;
        Blackboard.DestroyOnDeath = IsServerControlled;
        if (_isPlayerControlled)
            Blackboard.DefaultFormationBehaviour = Blackboard.FormationBehaviourMode.Catchup;

        SetupMovement(angle);
        LevelGo.Projectiles.AddPredictedUsage(
            (RegularAttack?.RangedCombat is null ? 0 : 1) + (_def.SpecialAbility?.RangedCombat is null ? 0 : 1)
        );
        _chargeNormalised = Math.Clamp(_def.InitialChargeFraction, 0, 1);
        if (IsServer)
            SetupStats();
        else
            SetupColor();
        foreach (var passive in _def.CustomPassiveBonuses)
            AssignPassive(passive, 1);

        _showHealthBar = true;
        UpdateHealthBar();
        if (IsActive())
            EnableCollision(Blackboard.ArrivalBehaviour == Blackboard.ArrivalBehaviourType.None);
    }

    /// <summary>Sets up a character that no player owns, from its map entity.</summary>
    public void SetupEnemy(Entity entityData, Vec2 spawnOffset, TeamId team, CharacterLevel levelOverride)
    {
        AssertIsServer();
        _setup = entityData;
        Blackboard.MoveWhenSpawned = entityData.moveWhenSpawned;
        Blackboard.AiModeFromLevelSetup = entityData.mode;
        Blackboard.HealthDrainMultiplier = entityData.healthDrainMultiplier;
        InstanceName = entityData.name;
        if (entityData.damageSpawnedWith > 0)
            SelfDamageOnSpawn = new SelfDamageOnSpawnComponent(this, entityData.damageSpawnedWith);
        _spawnedBy = entityData.spawnedBy;
        _skinName = entityData.skinName;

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

        if (entityData.priorityType != CharacterDef.PriorityType.Normal)
            SetTargetingPriority(PriorityChanger.LevelSetup, entityData.priorityType);
        JoinEnemySquad(entityData.combatGroupName);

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
        _ownedBySquad ??= ownedBySquad;
        _targetDetectionRange = stayInsideRadius < 0 ? DefaultDetectionRange : stayInsideRadius;
        _stayInsideRadius = stayInsideRadius != -1;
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
        if (!isEnabledForEncounter || !isActiveInTiled)
        {
            Object.SetActive(false);
            EnableCollision(false);
        }
        IsElevated = isElevated;
    }

    public void OnServerReady()
    {
        AssertIsServer();
        if (RegularAttack is not null)
            _targetFinder.Setup();
    }

    /// <summary>Creates the drawers and the health bar, before the renderer takes them over.</summary>
    protected virtual void CreateVisuals() { }

    private void LoadDefinition(Proto.CharacterTypeId typeId, string subtype)
    {
        var catalogue = NewCharacterAssets.Instance ?? throw new InvalidOperationException("The character catalogue is not loaded");
        _typeId = typeId;
        _charAsset =
            catalogue.GetCharacterAsset(typeId, true) ?? throw new ArgumentException($"There is no character {typeId}", nameof(typeId));
        _def = catalogue.GetCharacterDef(typeId, subtype);
        _spritesMeta = catalogue.GetCharacterSpritesMeta(typeId);
        _curVariation = Array.Find(_def.CharacterVariations, static variation => variation.IsDefault());
        _specialAbilityBuilder = new AbilityBuilder(_def.SpecialAbility!);
        if (FindHeroConfig(typeId) is { } hero)
            _elementalType = hero.ElementalType;
    }

    private Proto.Config.Hero? FindHeroConfig(Proto.CharacterTypeId typeId) =>
        LevelScene.GameConfiguration.Heroes?.Heroes_.LastOrDefault(hero => hero.Id == typeId);

    private void CreateComponents(float scale, bool overrideHealthBarOffset, float healthBarOffsetOverrideY)
    {
        // Not in the constructor: the finder draws a random number, and when the pool builds its objects depends on real time.
        _targetFinder = new TargetFinder(this);
        Impacts = new ImpactComponent(this);
        Pulls = new PullComponent(this);
        RemoteControl = new RemoteControlComponent(this);
        CombatPositioning = new CombatPositioningComponent(this);
        SizeComponent = new SizeComponent(this, scale, overrideHealthBarOffset, healthBarOffsetOverrideY);
        SideEffectComponent = new SideEffectComponent(this);
        if (IsClient)
        {
            SoundsComponent = new SoundsComponent(this);
            VisualTweaks = new VisualTweaksComponent(this);
            return;
        }
        Harvest = new HarvestComponent(this);
        AttackComponent = new AttackComponent(this);
        if (_def.EvolveOnDeath is { CharacterId: not Proto.CharacterTypeId.None })
            EvolveOnDeathComponent = new EvolveComponment(this);
        SummonComponent = new SummonComponent(this, _setup?.summoningSetups, _setup?.characterSpawnerDef);
        StatBonusComponent = new StatBonusComponent(this);
        RandomPowerTriggerComponent = new RandomPowerTriggerComponent(this);
        Timers = new TimersComponent(this);
        CombatCounter = new CombatCounterComponent(this);
    }

    private void CreateRenderer()
    {
        _visualOffset = new Vec2(_def.CenterOffsetX, _def.CenterOffsetY + (MirrorHeight != 0 ? _def.MirrorOffsetY : 0));
        CreateVisuals();
        _charRender = new CharacterRenderer(
            this,
            _typeId,
            _skinName,
            Transform,
            SizeComponent.GetRenderedScale(),
            _renderer,
            _shadowRenderer,
            IsClient,
            EffectPool
        );
        _charRender.SetShadowOffsetY(_def.ShadowOffsetY);
    }

    private void SetupBody(Vec2 position)
    {
        SetInitialPosition(position);
        PathfinderPreferredDist = SizeComponent.PathfinderSizeLookup[_def.Size];
        _collision.Team = ExpandToTrueTeam(_teamId);
        _collision.CollisionSort = _def.CollisionCategory;
        _collision.Radius = SizeComponent.Body.InscribedCircleRadius();
        var fraction =
            _def.FriendlyCollisionSizeFraction >= 0
                ? _def.FriendlyCollisionSizeFraction
                : DefaultFriendlyCollisionSizeFraction[_def.ArcheType];
        _collision.FriendlyRadius = MinFriendlyRadius + (_collision.Radius - MinFriendlyRadius) * Math.Clamp(fraction, 0, 1);
    }

    private void SetupMovement(float angle)
    {
        var walk = _def.GetWalkSpeed(_curVariation);
        var run = _def.GetRunSpeed(_curVariation);
        _walkSpeedAnim = new AnimatedRange(walk, run > 0 ? run : walk, Easing.SmoothStep, Easing.SmoothStep);
        SelectPose(LogicalPose.Idle, 1, true, true);
        _serverAngle = angle;
        _targetAngle = angle;
        _turnSpeed = IsServer ? 80 : 10;
        ForceUpdateAngle();
    }

    private void SetupStats()
    {
        // A random head start keeps equal characters from landing their critical hits in step.
        if (RegularAttack is not null)
            _criticalHitBucket = Rng.Value() * 0.8f;
        if (_isPlayerControlled)
            SetChargeNormalised(GameRules.InitialHeroCharge);
        ResetHealth();
    }

    private void SetupColor()
    {
        _charRender.SetPrimaryColor(ColorTools.ColorFromString(_def.Color, Color.White));
        ClientLevelScene?.SetCharacterColor(this);
    }

    private void JoinEnemySquad(string combatGroupName)
    {
        EnemySquad? squad =
            HasTrait(Proto.CharacterTrait.Ghosts) ? LevelGo.GetGhostSquad(combatGroupName)
            : HasTrait(Proto.CharacterTrait.Psions) ? LevelGo.GetPsionSquad(combatGroupName)
            : null;
        squad?.AddToSquad(this);
        _ownedBySquad = squad;
    }

    private void PlaceStamp(DistanceFieldStamp? fromMap, GameplayTags tags)
    {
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
        if (_collisionStamp is not null)
            PathFinder.StampTiles(_collisionStamp, true, AStar.DfStampOwner.Character(SyncedObjectId));
    }
}
