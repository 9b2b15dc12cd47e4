using Network;
using static CharacterGo;

/// <summary>The act slots, the generic actions and the switch from one act to the next.</summary>
public sealed class ActsComponent(CharacterGo character) : CharacterComponentBase(character)
{
    /// <summary>On the wire, in place of an act's name while no act runs.</summary>
    private const string NoActName = "_";

    private ActBase? _currentAct;
    private ActSlotId _currentActSlotId;
    private ActParameters? _currentActParameters;
    private bool _currentActAbortedPreviousAct;

    // The server repeats the parameters of a running act in each update. A client reads them into these, which no act gets.
    private ActParameters? _repeatedParameters;
    private uint _actChangeVersion;
    private string? _lastGenericActionInstalled;
    private readonly Dictionary<ActSlotId, ActBase?> _actSlots = [];
    private Dictionary<string, AttackActBase>? _actions;

    // The regular attack's id is in every update of an attack, so its lower-case form is cached.
    private AbilityDef? _namedRegularAttack;
    private string _regularAttackId = "";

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
        _character.Def.WalkSpeed > 0
        && _character.Def.CollisionCategory != CollisionCategory.Immovable
        && _actSlots.ContainsKey(ActSlotId.Movement);

    public bool CanMove() => HasLocomotion() && _character.CalculateWalkSpeedMultiplier() > 0;

    public bool CanTeleport() => !_character.Has(CombatMaths.SideEffectId.Trapped);

    public AttackActBase? GetRegularAttack()
    {
        if (!HasRegularAttack())
            Log.Characters.Error($"Character SID {_character.SyncedObjectId} has no regular attack", _character);
        return GetAct(ActSlotId.RegularAttack) as AttackActBase;
    }

    public AttackActBase? GetOnDeathAbility() => GetAct(ActSlotId.OnDeathAbility) as AttackActBase;

    public ActBase? GetPassiveAbility() => GetAct(ActSlotId.PassiveAbility);

    public void StartAct(ActSlotId id, ActParameters? actParams, string debugReason)
    {
        _character.AssertIsServer();
        SwitchAct(id, actParams, "", "", debugReason);
    }

    /// <param name="actionId">In lower case.</param>
    public void StartGenericAct(string actionId, ActParameters? actParams, string debugReason)
    {
        _character.AssertIsServer();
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
            Log.Characters.Error($"Act slot {id} is not defined for character SID {_character.SyncedObjectId}", _character);
    }

    /// <summary>Of several kinds that an ability defines, the first in the list of <see cref="AbilityKind"/> decides the act.</summary>
    public ActBase? CreateActFromAbility(AbilityDef ability, Combat.PowerTags tagsToPassAlong)
    {
        ActBase? act = ability.GetAllSpecializations().FirstOrDefault() switch
        {
            CloseCombatAbilityDef => new CloseCombatAct(_character, ability, tagsToPassAlong),
            RangedAbilityDef => new RangedCombatAct(_character, ability, tagsToPassAlong),
            IncantationAbilityDef => new IncantationAct(_character, ability, tagsToPassAlong),
            SuicideAbilityDef => new SuicideAct(_character, ability, tagsToPassAlong),
            GoldenFistAbilityDef => new GoldenFistAct(_character, ability, tagsToPassAlong),
            ChargeAbilityDef => new ChargeAct(_character, ability, tagsToPassAlong),
            ChargeChainAbilityDef => new ChargeChainAct(_character, ability, tagsToPassAlong),
            BeamAbilityDef => new BeamAct(_character, ability, tagsToPassAlong),
            TargetedBeamAbilityDef => new TargetedBeamAct(_character, ability, tagsToPassAlong),
            LineAttackAbilityDef => new LineAttackAct(_character, ability, tagsToPassAlong),
            CastMagicAbilityDef => new CastMagicAct(_character, ability, tagsToPassAlong),
            TransformAbilityDef => new TransformAct(_character, ability, tagsToPassAlong),
            JumpAttackAbilityDef => new JumpAttackAct(_character, ability, tagsToPassAlong),
            MoveAttackAbilityDef => new MoveAttackAct(_character, ability, tagsToPassAlong),
            TeleportAttackAbilityDef => new TeleportAct(_character, ability, tagsToPassAlong),
            _ => null,
        };
        if (act is null)
            Log.Characters.Error($"No attack specialisation defined on '{ability.DisplayName}' ability with ID '{ability.Id}'", _character);
        return act;
    }

    public void CreateGenericActsFromActions()
    {
        _actions = [];
        AddGenericActions(_character.Def.Actions ?? []);
    }

    public void AddGenericActions(AbilityDef[] actions)
    {
        _actions ??= [];
        foreach (var ability in actions)
        {
            if (string.IsNullOrEmpty(ability.Id))
            {
                Log.Characters.Error(
                    $"Character {_character.SyncedObjectId} of type {_character.TypeId} has an action defined with missing id"
                );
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
                Log.Characters.Error(
                    $"Unable to remove act {ability.Id} for {_character.SyncedObjectId} of type {_character.TypeId}",
                    _character
                );
        }
    }

    public void InstallGenericAction(string actionId)
    {
        if (_actions?.GetValueOrDefault(actionId) is not { } act)
        {
            Log.Characters.Error(
                $"Unable to find action {actionId} for character {_character.SyncedObjectId} of type {_character.TypeId}",
                _character
            );
            return;
        }
        _actSlots[ActSlotId.GenericAction] = act;
        _lastGenericActionInstalled = actionId;
    }

    public IEnumerable<string> GetGenericActionList() => _actions?.Keys ?? Enumerable.Empty<string>();

    public AbilityDef? GetGenericActionDef(string actionId)
    {
        if (_actions is null)
            Log.Characters.Error($"Character {_character.TypeId} does not define any actions", _character);
        else if (_actions.TryGetValue(actionId, out var act))
            return act.Def;
        else
            Log.Characters.Error($"Character {_character.TypeId} does not define action id {actionId}", _character);
        return null;
    }

    /// <summary>The ability behind an action id, which may also name the regular attack or the special ability.</summary>
    public AbilityDef? GetAbilityForAction(string actionId) =>
        actionId switch
        {
            REGULAR_ATTACK_ID => _character.RegularAttack,
            SPECIAL_ABILITY_ID => _character.SpecialAbility,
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

    private static void SerializeActInfo(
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

    private void DeserializeActInfo(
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
        regularActionId = r.ReadString(GetRegularAttackId());
        actParams = ActParameters.Default;

        var type = actId == ActSlotId.None ? ActParameters.Type.None : (ActParameters.Type)r.ReadByte();
        if (type == ActParameters.Type.None)
            return;
        if (!ActParameters.Construct.TryGetValue(type, out var construct))
            throw new UnexpectedNetworkStreamStateException($"Unknown act parameter type {type}");
        var isRepeated = actVersion == _actChangeVersion;
        actParams = isRepeated && _repeatedParameters?.TheType == type ? _repeatedParameters : construct();
        if (isRepeated)
            _repeatedParameters = actParams;
        actParams.Unpack(r, _character);
    }

    public ActBase? GetAct(ActSlotId id) => _actSlots.GetValueOrDefault(id);

    private bool IsRunning(ActSlotId id) => _currentActSlotId == id && _currentAct is not null && !_currentAct.IsDone();

    public void CreateActs()
    {
        _actSlots[ActSlotId.Idle] = new IdleAct(_character);
        _actSlots[ActSlotId.DeathAct] = new DeathAct(_character);
        _actSlots[ActSlotId.Reaction] = new ImpactAct(_character);
        _actSlots[ActSlotId.MiniCut] = new MiniCutAct(_character);
        _actSlots[ActSlotId.Emote] = new EmoteAct(_character);
        FillSlot(ActSlotId.SpecialAbility, _character.Def.SpecialAbility, Combat.PowerTags.SpecialAbility);
        FillSlot(ActSlotId.OnDeathAbility, _character.Def.OnDeathAbility, Combat.PowerTags.None);
        if (_character.Def.ArcheType == ArcheType.Character)
            _actSlots[ActSlotId.Movement] = new MovementAct(_character);
        if (_character.Def.CanTeleport)
            _actSlots[ActSlotId.GhostHoverAroundTarget] = new GhostHoverAroundTargetAct(_character);
        FillSlot(ActSlotId.Teleport, _character.Def.TeleportAbility, Combat.PowerTags.None);
        if (_character.Def.Actions is not null)
            CreateGenericActsFromActions();

        if (_character.Variations.FindVariationAttack() is not null && _character.RegularAttack is not null)
            Log.Characters.Error("Regular attack already defined! Variations are going to override it", _character);
        FillSlot(ActSlotId.RegularAttack, _character.Def.RegularAttack, Combat.PowerTags.RegularAttack);
        _character.SetupVariationActions();
    }

    /// <summary>An ability that gives no act leaves the slot as it was, so that an existing slot always holds one.</summary>
    public void FillSlot(ActSlotId id, AbilityDef? ability, Combat.PowerTags tags)
    {
        if (ability is not null && CreateActFromAbility(ability, tags) is { } act)
            _actSlots[id] = act;
    }

    private void LogUncreatedAction(AbilityDef ability, string cause) =>
        Log.Characters.Error(
            $"Unable to create act {ability.Id} for {_character.SyncedObjectId} of type {_character.TypeId}{cause}",
            _character
        );

    public void PackUpdate(TypedBinaryWriter w)
    {
        var actionId = _currentActSlotId == ActSlotId.GenericAction ? _lastGenericActionInstalled ?? "" : "";
        var regularActionId = _currentActSlotId == ActSlotId.RegularAttack ? GetRegularAttackId() : "";
        SerializeActInfo(
            w,
            _actChangeVersion,
            _currentActSlotId,
            _currentActParameters,
            actionId,
            regularActionId,
            _currentActAbortedPreviousAct
        );
        w.WriteString(_currentAct?.Name ?? NoActName);
        _currentAct?.PackUpdate(w);
    }

    public void UnpackUpdate(TypedBinaryReader r)
    {
        UnpackActSwitch(r);
        UnpackActState(r);
    }

    private void UnpackActSwitch(TypedBinaryReader r)
    {
        DeserializeActInfo(
            r,
            out var version,
            out var slot,
            out var parameters,
            out var actionId,
            out var regularActionId,
            out var aborted
        );
        if (version == _actChangeVersion)
            return;
        if (aborted)
            _currentAct?.Cancel();
        SwitchAct(slot, parameters, actionId, regularActionId, "Server switched act");
        _actChangeVersion = version;
    }

    private void UnpackActState(TypedBinaryReader r)
    {
        var name = r.ReadString(_currentAct?.Name ?? NoActName);
        if (name == NoActName)
        {
            if (_currentAct is not null)
                Log.Characters.Error(
                    $"Server didn't pack any act update, but act '{_currentAct.Name}' is running on the client. SID {_character.SyncedObjectId} '{_character.TypeId}'",
                    _character
                );
            return;
        }
        if (_currentAct is null)
            throw new UnexpectedNetworkStreamStateException(
                $"Server expected act '{name}', but client isn't running any. SID {_character.SyncedObjectId} '{_character.TypeId}'"
            );
        if (_currentAct.Name != name)
            throw new UnexpectedNetworkStreamStateException(
                $"Server expected act '{name}', but client is running '{_currentAct.Name}'. SID {_character.SyncedObjectId} '{_character.TypeId}'"
            );
        _currentAct.UnpackUpdate(r);
    }

    private string GetRegularAttackId()
    {
        if (_character.RegularAttack != _namedRegularAttack)
        {
            _namedRegularAttack = _character.RegularAttack;
            _regularAttackId = _character.RegularAttack?.Id.ToLowerInvariant() ?? "";
        }
        return _regularAttackId;
    }

    /// <summary>Replaces whatever the slot holds.</summary>
    public void InstallAct(ActSlotId id, ActBase? act) => _actSlots[id] = act;

    public AttackActBase? FindGenericAct(string id) => _actions?.GetValueOrDefault(id.ToLowerInvariant());
}
