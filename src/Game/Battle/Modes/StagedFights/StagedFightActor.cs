/*
 * Holds the action queue of a character in a staged fight. On the server Commandeer builds the
 * circle of actions; each round then goes through QueueNextAction, Ping until the charge is full,
 * and ConsumeQueuedAction, which marks the action as executing. PackUpdate and UnpackUpdate carry
 * the state, charge and aim to clients, where a timer follows the charge for display. Release ends
 * the director's hold on the character.
 */
using Network;
using static StagedFightDef;

/// <summary>
/// A character's part in a staged fight: a circle of actions, each of which is aimed, charged in plain view and then performed by
/// <see cref="BrainStagedFight"/>.
/// </summary>
public sealed partial class StagedFightActor(CharacterGo character) : CharacterComponentBase(character)
{
    /// <summary>
    /// Sent to clients as a number, so both sides must agree on the values.
    /// </summary>
    public enum QueueState
    {
        NothingQueued = 0,
        Charging = 1,
        Ready = 2,
        Executing = 3,
    }

    /// <summary>An action and the seconds for which it charges.</summary>
    public sealed record ActionRef(string ActionId, float Duration, AimAssistDef[]? AimAssistOverride = null)
    {
        public bool IsPause => ActionId == PAUSE;
    }

    public const string PAUSE = "pause";

    /// <summary>
    /// Used on clients only: UnpackUpdate gives it each received charge and Update moves it on.
    /// </summary>
    private readonly ReplicatedTimer _clientCharge = new(0.05f, 0, 1);
    private List<ActionRef> _actionsForStage = [];
    private QueueState _state;
    /// <summary>
    /// The slot that QueueNextAction takes next; the current index trails it and is -1 until the
    /// stage's first action is queued.
    /// </summary>
    private int _nextActionIndex;
    private int _currentActionIndex = -1;
    /// <summary>
    /// Set with each queued action and cleared by PackUpdate, so the aim isn't sent with every
    /// update.
    /// </summary>
    private bool _syncTargets;
    private float _charge;
    /// <summary>
    /// Covers any pauses ahead of the action as well as the action's own charge; see
    /// DeduceTimeToNextAction.
    /// </summary>
    private float _requiredChargeTime;
    private AimResult _targetsForNextAction = AimResult.NoneResults;

    private string _currentActionId = "";
    private bool _hasNewAimForDisplay;

    public StagedFightDirector? Fight { get; private set; }
    public StageDef? StageDef { get; private set; }

    /// <summary>The character has lost all its health in this stage.</summary>
    public bool FlaggedForCompletion { get; private set; }
    public bool IsCommandeered => Fight is not null;
    public bool IsExecuting => _state == QueueState.Executing;
    /// <summary>
    /// In a staged fight, running out of health sets FlaggedForCompletion instead of killing the
    /// character.
    /// </summary>
    public bool CanDieFromNoHitpoints => !IsCommandeered;
    public int DebugActionIndex => _currentActionIndex;
    public IReadOnlyList<ActionRef> DebugActionsForStage => _actionsForStage;

    /// <summary>
    /// The director that already holds the character may take it again, as for a further stage.
    /// </summary>
    public bool CanBeCommandeeredBy(StagedFightDirector fight) => Fight is null || Fight == fight;

    /// <summary>Null for a pause, and for an action that the character doesn't have.</summary>
    public AbilityDef? GetAbilityForStageAction(string actionId) =>
        actionId is CharacterGo.REGULAR_ATTACK_ID or CharacterGo.SPECIAL_ABILITY_ID || _character.GetGenericActionList().Contains(actionId)
            ? _character.Acts.GetAbilityForAction(actionId)
            : null;

    public CharacterGo? GetNextTarget() =>
        _targetsForNextAction.Mode == AimResult.ModeType.Character ? _targetsForNextAction.Character : null;

    public QueueState GetChargeState() => _state;

    /// <summary>The action that will be queued next. Server only, during a stage.</summary>
    public ActionRef PeekNextAction() => _actionsForStage[_nextActionIndex];

    /// <summary>Null until the stage's first action is queued. Server only.</summary>
    public ActionRef? GetQueuedAction() => _currentActionIndex >= 0 ? _actionsForStage[_currentActionIndex] : null;

    /// <summary>The next action that isn't a pause; empty if there is none.</summary>
    public string GetQueuedActionId() => _currentActionId;

    public AimResult GetAimResultForQueuedAction() => _targetsForNextAction;

    /// <summary>
    /// A charge of 1 out of 2 seconds gives 0.5 on the server. A required time of 0 skips the
    /// division and counts as full, as do the ready and executing states.
    /// </summary>
    public float GetChargeProgress() =>
        _state switch
        {
            QueueState.NothingQueued => 0,
            QueueState.Charging when _requiredChargeTime > 0 => _character.IsServer
                ? _charge / _requiredChargeTime
                : _clientCharge.Progress,
            _ => 1,
        };

    public LocalizationGlobals.LocalizedKey GetQueuedActionDisplayName() =>
        GetAbilityForStageAction(GetQueuedActionId())?.LocalizedName ?? LocalizationEntries.EMPTY;

    /// <summary>True once for each aim that arrives.</summary>
    public bool ConsumeAimResultForDisplay(out AimResult aim)
    {
        var isNew = _hasNewAimForDisplay;
        aim = isNew ? _targetsForNextAction : AimResult.NoneResults;
        _hasNewAimForDisplay = false;
        return isNew;
    }

    public void Commandeer(StagedFightDirector fight, StageDef stageDef, ControlledCharacterDef stageCharacterDef)
    {
        // Comes first because it clears the fight and stage set below, and because it removes the
        // damage rule of an earlier stage, which would otherwise be installed twice.
        Release();
        Fight = fight;
        StageDef = stageDef;
        _character.RuleTrigger.InstallRule(
            new() { Trigger = RuleTriggerComponent.TriggerType.TakeDamageWhenCrossedThreshold },
            HandleTakeDamage
        );
        _actionsForStage = BuildActionSequence(stageCharacterDef);
        _actionsForStage.ForEach(CheckAction);
        _nextActionIndex = 0;
        _currentActionIndex = -1;
        _charge = 0;
        _requiredChargeTime = 0;
        _currentActionId = "";
        _state = QueueState.NothingQueued;
    }

    /// <summary>
    /// Server only. With Fight back to null the character can die from lack of health again.
    /// </summary>
    public void Release()
    {
        _character.AssertIsServer();
        _character.RuleTrigger.RemoveRule(HandleTakeDamage);
        FlaggedForCompletion = false;
        Fight = null;
        StageDef = null;
    }

    public ActionRef QueueNextAction()
    {
        _character.AssertIsServer();
        // Asks about the action queued before this one, so it must run before the current index
        // moves on.
        var followsPause = GetQueuedAction() is { IsPause: true };
        var action = PeekNextAction();
        _currentActionIndex = _nextActionIndex;
        // Wraps round: with three actions, index 2 is followed by 0.
        _nextActionIndex = (_nextActionIndex + 1) % _actionsForStage.Count;
        _state = QueueState.Charging;
        _syncTargets = true;
        // A pause has charged for the action after it as well.
        if (followsPause)
            return action;
        // With a pause of 1 second and then a slam of 2, queueing the pause requires 3 seconds.
        // The slam keeps that full charge when its turn comes, so its first Ping makes it ready.
        _charge = 0;
        (_currentActionId, _requiredChargeTime) = DeduceTimeToNextAction(_currentActionIndex);
        PickTargetForAction(action, ref _targetsForNextAction);
        return action;
    }

    /// <summary>
    /// Valid only between QueueNextAction and the moment the charge is full; a call in another
    /// state throws. A required time of 0 is met by the first call.
    /// </summary>
    public void Ping(float dt)
    {
        if (_state != QueueState.Charging)
            throw new InvalidOperationException($"An action cannot charge in state {_state}");
        _charge += dt;
        if (_charge >= _requiredChargeTime)
            _state = QueueState.Ready;
    }

    /// <summary>
    /// Needs an action queued in this stage, since before that GetQueuedAction is null. The state
    /// isn't checked here, so the caller has to wait for Ready.
    /// </summary>
    public ActionRef ConsumeQueuedAction()
    {
        _character.AssertIsServer();
        _state = QueueState.Executing;
        return GetQueuedAction()!;
    }

    public void PickTargetForAction(ActionRef action, ref AimResult aim)
    {
        // Clears the last target first, so a pause or an unknown action ends up with no aim.
        aim = AimResult.NoneResults;
        if (GetAbilityForStageAction(action.ActionId) is not { } ability)
            return;
        var isSpecial = action.ActionId == CharacterGo.SPECIAL_ABILITY_ID;
        if (action.AimAssistOverride is { Length: > 0 } assist)
        {
            var area = _character.GetModifiedAbilityCatchAreaForAiming(ability, isSpecial);
            Targeting.DoAimAssist(_character, assist, ability.AimFilters, area, 0, ref aim, null, null, false);
        }
        // The ability's own aim assist is the fallback, used when there is no override or the
        // override found no target.
        if (aim.IsNone() && ability.AimAssist is { Length: > 0 })
            Targeting.DoAimAssist(_character, ability, 0, ref aim, isSpecial, null, null, false);
    }

    public void Update()
    {
        if (_character.IsClient)
            _clientCharge.Update();
    }

    /// <summary>
    /// UnpackUpdate must read the same fields in the same order and under the same conditions: the
    /// two charge times only while charging, the aim only after a true flag.
    /// </summary>
    public void PackUpdate(TypedBinaryWriter writer)
    {
        writer.WriteInt((int)_state);
        if (_state == QueueState.Charging)
        {
            writer.WriteFloat(_charge);
            writer.WriteFloat(_requiredChargeTime);
        }
        writer.WriteString(_currentActionId);
        writer.WriteBool(_syncTargets);
        if (_syncTargets)
            AimResult.Serialize(_targetsForNextAction, writer);
        // Packing changes the actor: the aim goes out once, and later updates carry just the false
        // flag until another action is queued.
        _syncTargets = false;
    }

    public void UnpackUpdate(TypedBinaryReader reader)
    {
        var state = (QueueState)reader.ReadInt();
        // Outside charging no time is sent, and the timer is given 0 to follow.
        _charge = 0;
        if (state == QueueState.Charging)
        {
            _charge = reader.ReadFloat();
            _requiredChargeTime = reader.ReadFloat();
            // Compares with the state before this update, which is why the field is assigned only
            // further down. The timer restarts when charging begins, not with each update during
            // it.
            if (_state != QueueState.Charging)
                _clientCharge.Reset(0, _requiredChargeTime);
        }
        _clientCharge.SetRabbitValue(_charge);
        _state = state;
        _currentActionId = reader.ReadString();
        if (!reader.ReadBool())
            return;
        // Without a new aim the method has already returned, and the previous target stays in
        // place.
        _targetsForNextAction = AimResult.Deserialize(reader, _character);
        _hasNewAimForDisplay = true;
    }

    private void HandleTakeDamage() => FlaggedForCompletion = true;

    /// <summary>
    /// Adds up durations from the given index to the first action that isn't a pause, wrapping
    /// round the circle: a pause of 1 and a slam of 2 give the slam and 3. The loop visits each
    /// action once at most, so a circle of nothing but pauses ends with an empty name and their
    /// total.
    /// </summary>
    private (string Name, float TotalTime) DeduceTimeToNextAction(int startingIndex)
    {
        var time = 0f;
        for (var i = 0; i < _actionsForStage.Count; i++)
        {
            var action = _actionsForStage[(startingIndex + i) % _actionsForStage.Count];
            time += action.Duration;
            if (!action.IsPause)
                return (action.ActionId, time);
        }
        return ("", time);
    }
}
