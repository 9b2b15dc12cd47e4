using Network;

// The act slots, the generic actions and the switch from one act to the next.
public abstract partial class CharacterGo
{
    /// <summary>On the wire, in place of an act's name while no act runs.</summary>
    protected const string NoActName = "_";

    public ActBase? CurrentAct => _currentAct;
    public ActSlotId CurrentActSlotId => _currentActSlotId;
    public MovementAct? MovementAct => GetAct(ActSlotId.Movement) as MovementAct;
    public DeathAct? DeathAct => GetAct(ActSlotId.DeathAct) as DeathAct;

    public bool IsMoving() => IsRunning(ActSlotId.Movement);

    public bool IsRegularAttacking() => IsRunning(ActSlotId.RegularAttack);

    public bool IsPerformingGenericAction() => IsRunning(ActSlotId.GenericAction);

    public bool IsSpecialAbilityRunning() => IsRunning(ActSlotId.SpecialAbility);

    public bool IsPassiveAbilityRunning() => IsRunning(ActSlotId.PassiveAbility);

    public bool CanInterruptAct() => _currentAct is null || _currentAct.CanBeInterrupted() || _currentAct.IsDone();

    public bool HasRegularAttack() => _actSlots.ContainsKey(ActSlotId.RegularAttack);

    public bool HasSpecialAbility() => _actSlots.ContainsKey(ActSlotId.SpecialAbility);

    public bool HasOnDeathAbility() => _actSlots.ContainsKey(ActSlotId.OnDeathAbility);

    public bool HasLocomotion() =>
        _def.WalkSpeed > 0 && _def.CollisionCategory != CollisionCategory.Immovable && _actSlots.ContainsKey(ActSlotId.Movement);

    public bool CanMove() => HasLocomotion() && CalculateWalkSpeedMultiplier() > 0;

    public bool CanTeleport() => !Has(CombatMaths.SideEffectId.Trapped);

    public AttackActBase? GetRegularAttack()
    {
        if (!HasRegularAttack())
            Log.Characters.Error($"Character SID {SyncedObjectId} has no regular attack", this);
        return GetAct(ActSlotId.RegularAttack) as AttackActBase;
    }

    public AttackActBase? GetOnDeathAbility() => GetAct(ActSlotId.OnDeathAbility) as AttackActBase;

    public ActBase? GetPassiveAbility() => GetAct(ActSlotId.PassiveAbility);

    public void StartAct(ActSlotId id, ActParameters? actParams, string debugReason)
    {
        AssertIsServer();
        SwitchAct(id, actParams, "", "", debugReason);
    }

    /// <param name="actionId">In lower case.</param>
    public void StartGenericAct(string actionId, ActParameters? actParams, string debugReason)
    {
        AssertIsServer();
        SwitchAct(ActSlotId.GenericAction, actParams, actionId, "", debugReason);
    }

    public void SwitchAct(ActSlotId id, ActParameters? actParams, string genericActionId, string regularActionId, string debugReason)
    {
        var version = ++_actChangeVersion;
        var previous = _currentAct;
        previous?.End();
        // Ending an act can resolve a power that kills the character. The switch which that caused is the later one.
        if (version != _actChangeVersion)
            return;
        _currentActAbortedPreviousAct = previous?.Cancelled ?? false;
        _currentActSlotId = id;
        _currentActParameters = actParams;
        if (id == ActSlotId.GenericAction)
            InstallGenericAction(genericActionId);

        _currentAct = GetAct(id);
        if (_currentAct is not null)
            _currentAct.Run(actParams ?? ActParameters.Default);
        else if (id != ActSlotId.None)
            Log.Characters.Error($"Act slot {id} is not defined for character SID {SyncedObjectId}", this);
    }

    /// <summary>The first kind that the ability defines decides the act.</summary>
    public ActBase? CreateActFromAbility(AbilityDef ability, Combat.PowerTags tagsToPassAlong)
    {
        ActBase? act = ability switch
        {
            { CloseCombat: not null } => new CloseCombatAct(this, ability, tagsToPassAlong),
            { RangedCombat: not null } => new RangedCombatAct(this, ability, tagsToPassAlong),
            { Incantation: not null } => new IncantationAct(this, ability, tagsToPassAlong),
            { Suicide: not null } => new SuicideAct(this, ability, tagsToPassAlong),
            { GoldenFist: not null } => new GoldenFistAct(this, ability, tagsToPassAlong),
            { Charge: not null } => new ChargeAct(this, ability, tagsToPassAlong),
            { ChargeChain: not null } => new ChargeChainAct(this, ability, tagsToPassAlong),
            { Beam: not null } => new BeamAct(this, ability, tagsToPassAlong),
            { TargetedBeam: not null } => new TargetedBeamAct(this, ability, tagsToPassAlong),
            { LineAttack: not null } => new LineAttackAct(this, ability, tagsToPassAlong),
            { CastMagic: not null } => new CastMagicAct(this, ability, tagsToPassAlong),
            { Transform: not null } => new TransformAct(this, ability, tagsToPassAlong),
            { JumpAttack: not null } => new JumpAttackAct(this, ability, tagsToPassAlong),
            { MoveAttack: not null } => new MoveAttackAct(this, ability, tagsToPassAlong),
            { TeleportAttack: not null } => new TeleportAct(this, ability, tagsToPassAlong),
            _ => null,
        };
        if (act is null)
            Log.Characters.Error($"No attack specialisation defined on '{ability.DisplayName}' ability with ID '{ability.Id}'", this);
        return act;
    }

    public void CreateGenericActsFromActions()
    {
        _actions = [];
        AddGenericActions(_def.Actions ?? []);
    }

    public void AddGenericActions(AbilityDef[] actions)
    {
        _actions ??= [];
        foreach (var ability in actions)
        {
            if (string.IsNullOrEmpty(ability.Id))
            {
                Log.Characters.Error($"Character {SyncedObjectId} of type {_typeId} has an action defined with missing id");
                continue;
            }
            var name = ability.Id.ToLowerInvariant();
            if (_actions.ContainsKey(name))
                LogUncreatedAction(ability, " since an ability of this ID already exists");
            else if (CreateActFromAbility(ability, Combat.PowerTags.None) is not { } act)
                LogUncreatedAction(ability, "");
            else if (act is not AttackActBase attack)
                LogUncreatedAction(ability, " since the action is not attack act");
            else
                _actions[name] = attack;
        }
    }

    public void RemoveGenericActions(AbilityDef[] actions)
    {
        foreach (var ability in actions)
        {
            if (_actions?.Remove(ability.Id.ToLowerInvariant()) != true)
                Log.Characters.Error($"Unable to remove act {ability.Id} for {SyncedObjectId} of type {_typeId}", this);
        }
    }

    public void InstallGenericAction(string actionId)
    {
        if (_actions?.GetValueOrDefault(actionId) is not { } act)
        {
            Log.Characters.Error($"Unable to find action {actionId} for character {SyncedObjectId} of type {_typeId}", this);
            return;
        }
        _actSlots[ActSlotId.GenericAction] = act;
        _lastGenericActionInstalled = actionId;
    }

    public IEnumerable<string> GetGenericActionList() => _actions?.Keys ?? Enumerable.Empty<string>();

    public AbilityDef? GetGenericActionDef(string actionId)
    {
        if (_actions is null)
            Log.Characters.Error($"Character {_typeId} does not define any actions", this);
        else if (_actions.TryGetValue(actionId, out var act))
            return act.Def;
        else
            Log.Characters.Error($"Character {_typeId} does not define action id {actionId}", this);
        return null;
    }

    /// <summary>The ability behind an action id, which may also name the regular attack or the special ability.</summary>
    public AbilityDef? GetAbilityForAction(string actionId) =>
        actionId switch
        {
            REGULAR_ATTACK_ID => RegularAttack,
            SPECIAL_ABILITY_ID => SpecialAbility,
            _ => GetGenericActionDef(actionId),
        };

    /// <summary>Starts the act behind an action id, which may also name the regular attack or the special ability.</summary>
    public void StartAction(string actionId, ActParameters actParams, string debugReason)
    {
        if (actionId == REGULAR_ATTACK_ID)
            StartAct(ActSlotId.RegularAttack, actParams, debugReason);
        else if (actionId == SPECIAL_ABILITY_ID)
            StartAct(ActSlotId.SpecialAbility, actParams, debugReason);
        else
            StartGenericAct(actionId, actParams, debugReason);
    }

    protected static void SerializeActInfo(
        TypedBinaryWriter w,
        uint actVersion,
        ActSlotId actId,
        ActParameters? actParams,
        string actionId,
        string regularActionId,
        bool aborted
    )
    {
        w.WriteUInt(actVersion);
        w.WriteBool(aborted);
        w.WriteByte((byte)actId, true);
        w.WriteString(actionId);
        w.WriteString(regularActionId);
        if (actId == ActSlotId.None)
            return;
        w.WriteByte((byte)(actParams?.TheType ?? ActParameters.Type.None), true);
        actParams?.Pack(w);
    }

    protected void DeserializeActInfo(
        TypedBinaryReader r,
        out uint actVersion,
        out ActSlotId actId,
        out ActParameters actParams,
        out string actionId,
        out string regularActionId,
        out bool aborted
    )
    {
        actVersion = r.ReadUInt();
        aborted = r.ReadBool();
        actId = (ActSlotId)r.ReadByte();
        if (actId > ActSlotId.GenericAction)
            throw new UnexpectedNetworkStreamStateException($"Unknown act slot {actId}");
        actionId = r.ReadString();
        regularActionId = r.ReadString();
        actParams = ActParameters.Default;

        var type = actId == ActSlotId.None ? ActParameters.Type.None : (ActParameters.Type)r.ReadByte();
        if (type == ActParameters.Type.None)
            return;
        if (!ActParameters.Construct.TryGetValue(type, out var construct))
            throw new UnexpectedNetworkStreamStateException($"Unknown act parameter type {type}");
        actParams = construct();
        actParams.Unpack(r, this);
    }

    private ActBase? GetAct(ActSlotId id) => _actSlots.GetValueOrDefault(id);

    private bool IsRunning(ActSlotId id) => _currentActSlotId == id && _currentAct is not null && !_currentAct.IsDone();

    private void CreateActs()
    {
        _actSlots[ActSlotId.Idle] = new IdleAct(this);
        _actSlots[ActSlotId.DeathAct] = new DeathAct(this);
        _actSlots[ActSlotId.Reaction] = new ImpactAct(this);
        _actSlots[ActSlotId.MiniCut] = new MiniCutAct(this);
        _actSlots[ActSlotId.Emote] = new EmoteAct(this);
        FillSlot(ActSlotId.SpecialAbility, _def.SpecialAbility, Combat.PowerTags.SpecialAbility);
        FillSlot(ActSlotId.OnDeathAbility, _def.OnDeathAbility, Combat.PowerTags.None);
        if (_def.ArcheType == ArcheType.Character)
            _actSlots[ActSlotId.Movement] = new MovementAct(this);
        if (_def.CanTeleport)
            _actSlots[ActSlotId.GhostHoverAroundTarget] = new GhostHoverAroundTargetAct(this);
        FillSlot(ActSlotId.Teleport, _def.TeleportAbility, Combat.PowerTags.None);
        if (_def.Actions is not null)
            CreateGenericActsFromActions();

        if (FindVariationAttack() is not null && RegularAttack is not null)
            Log.Characters.Error("Regular attack already defined! Variations are going to override it", this);
        FillSlot(ActSlotId.RegularAttack, _def.RegularAttack, Combat.PowerTags.RegularAttack);
        SetupVariationActions();
    }

    /// <summary>An ability that gives no act leaves the slot as it was, so that an existing slot always holds one.</summary>
    private void FillSlot(ActSlotId id, AbilityDef? ability, Combat.PowerTags tags)
    {
        if (ability is not null && CreateActFromAbility(ability, tags) is { } act)
            _actSlots[id] = act;
    }

    private void LogUncreatedAction(AbilityDef ability, string cause) =>
        Log.Characters.Error($"Unable to create act {ability.Id} for {SyncedObjectId} of type {_typeId}{cause}", this);
}
