/*
 * Takes a spawned object to a character that is ready to fight. OnNetworkSetup must come first,
 * because Setup reads _isPlayerControlled from it; Setup then loads the definition, creates the
 * components, renderer, body and acts, and ends with movement, stats and passives. The order
 * matters, as each step reads what earlier ones made: nearly everything needs _def, and the
 * renderer and body need SizeComponent. The server adds brains and stats, where a client only sets
 * its colour. OnServerReady follows on the server and starts the target finder.
 */
using CharacterAssets;
using LevelData;
using static CombatMaths;

// Builds the character from its definition. Clients run the same steps from the spawn state.
public abstract partial class CharacterGo
{
    private const float MinFriendlyRadius = 14.999999f;
    private const float EnemySpawnAngle = 270;

    private string? _characterLogContext;

    /// <summary>
    /// Until Setup has built the character's own context, the base class supplies it. Setup relies
    /// on that, since it puts this text in front of its own.
    /// </summary>
    public override string ProvideLogContext() => _characterLogContext ?? base.ProvideLogContext();

    public override void OnNetworkSetup()
    {
        _aiDebug = new AiDebug(SyncedObjectId);
        _isDebuggingBrain = false;
        // Setup chooses the default brain, the formation behaviour and the starting charge by this
        // flag, so the client id has to be known by now.
        _isPlayerControlled = ClientId != ClientId.Nobody;
    }

    /// <summary>
    /// Takes effect only before Setup, because CreateRenderer hands the name to the renderer when
    /// it builds it.
    /// </summary>
    public void SetSkin(string skinName) => _skinName = skinName;

    /// <param name="angle">In degrees.</param>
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
        // The type name is cut to five letters to keep log lines short, and Math.Min keeps shorter
        // names from running past their end: "Skeleton" becomes "Skele" and "Orc" stays whole.
        _characterLogContext = $"{ProvideLogContext()}, {typeName[..Math.Min(5, typeName.Length)]}, SID {SyncedObjectId}";
        _owningPlayer = owningPlayer;
        _subType = subtype;
        _characterLevel = level;
        _teamId = team;
        IsLeader = isLeader;
        LoadDefinition(typeId, subtype);
        _alwaysRun = OwningPlayer?.HeroesAlwaysRun ?? false;

        // Both requests stay open side by side, and the gate's HighestValue picks between them.
        // They are opened directly and not through SetTargetingPriority, which would ignore them
        // on a client.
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
        // Reserves one projectile for each ranged attack, so a character whose regular and special
        // attacks are both ranged adds 2, and a pure melee fighter adds 0.
        LevelGo.Projectiles.AddPredictedUsage(
            (RegularAttack?.RangedCombat is null ? 0 : 1) + (_def.SpecialAbility?.RangedCombat is null ? 0 : 1)
        );
        // Clamped so that a definition cannot start outside 0 to 1. For players' characters
        // SetupStats replaces this on the server with the charge from the game rules.
        _chargeNormalised = Math.Clamp(_def.InitialChargeFraction, 0, 1);
        if (IsServer)
            SetupStats();
        else
            SetupColor();
        foreach (var passive in _def.CustomPassiveBonuses)
            AssignPassive(passive, 1);

        _showHealthBar = true;
        UpdateHealthBar();
        // A character with an arrival behaviour starts without collision. An inactive one is not
        // touched here at all.
        if (IsActive())
            EnableCollision(Blackboard.ArrivalBehaviour == Blackboard.ArrivalBehaviourType.None);
    }

    public void OnServerReady()
    {
        AssertIsServer();
        // A character without a regular attack never gets its finder set up here. Setup must have
        // run before, as it creates the finder.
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
        // The form marked as default, or null if there is none. The stat and speed formulas take
        // it as an argument, so it must be chosen before they run.
        _curVariation = Array.Find(_def.CharacterVariations, static variation => variation.IsDefault());
        _specialAbilityBuilder = new AbilityBuilder(_def.SpecialAbility!);
        // Only a type listed among the configured heroes gets its element here; for others the
        // field is left as it was.
        if (FindHeroConfig(typeId) is { } hero)
            _elementalType = hero.ElementalType;
    }

    /// <summary>
    /// If a type is listed twice, the later entry wins. The result is null when the type is missing
    /// or the configuration has no heroes.
    /// </summary>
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
        // Clients stop here, so the components below, StatBonusComponent and Timers among them,
        // are not created there. Code that uses them must run on the server only.
        if (IsClient)
        {
            SoundsComponent = new SoundsComponent(this);
            VisualTweaks = new VisualTweaksComponent(this);
            return;
        }
        Harvest = new HarvestComponent(this);
        AttackComponent = new AttackComponent(this);
        // Stays unset when the definition has no evolution or names None as its target, so users
        // must expect null even on the server.
        if (_def.EvolveOnDeath is { CharacterId: not Proto.CharacterTypeId.None })
            EvolveOnDeathComponent = new EvolveComponment(this);
        SummonComponent = new SummonComponent(this, _setup?.summoningSetups, _setup?.characterSpawnerDef);
        StatBonusComponent = new StatBonusComponent(this);
        RandomPowerTriggerComponent = new RandomPowerTriggerComponent(this);
        Timers = new TimersComponent(this);
        CombatCounter = new CombatCounterComponent(this);
        Footing = new FootingComponent(this);
    }

    private void CreateRenderer()
    {
        // The mirror offset counts only for a character with a mirror height: a centre of 4 and a
        // mirror offset of -10 give -6 with it and 4 without.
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
        // A negative fraction means that the definition sets none, and the archetype's default is
        // used. Zero is a real value and gives the minimum radius.
        var fraction =
            _def.FriendlyCollisionSizeFraction >= 0
                ? _def.FriendlyCollisionSizeFraction
                : DefaultFriendlyCollisionSizeFraction[_def.ArcheType];
        // Friends may overlap more than enemies: the fraction moves this radius from the minimum,
        // at 0, to the full collision radius, at 1. A radius of 35 with a fraction of 0.5 gives
        // about 25. For a body smaller than the minimum the result lies above its own radius
        // unless the fraction is 1.
        _collision.FriendlyRadius = MinFriendlyRadius + (_collision.Radius - MinFriendlyRadius) * Math.Clamp(fraction, 0, 1);
    }

    private void SetupMovement(float angle)
    {
        var walk = _def.GetWalkSpeed(_curVariation);
        var run = _def.GetRunSpeed(_curVariation);
        // Without a run speed above 0 the walk speed serves for both ends, so the character keeps
        // its pace instead of stopping when it should run.
        _walkSpeedAnim = new AnimatedRange(walk, run > 0 ? run : walk, Easing.SmoothStep, Easing.SmoothStep);
        SelectPose(LogicalPose.Idle, 1, true, true);
        // Current and target angle start out equal, so the character does not turn on its first
        // update. ForceUpdateAngle comes last because the angles must be set by then.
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
        // Works out the capacity with the stat bonuses, so it needs the StatBonusComponent that
        // CreateComponents made.
        ResetHealth();
    }

    private void SetupColor()
    {
        _charRender.SetPrimaryColor(ColorTools.ColorFromString(_def.Color, Color.White));
        ClientLevelScene?.SetCharacterColor(this);
    }
}
