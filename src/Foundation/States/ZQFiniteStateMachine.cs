using Morrowen.Utils.Runtime.Extensions;

namespace Brightoak.ZelFSM;

/// <summary>A component that is in at most one state. A subclass creates its states when it wakes.</summary>
public class ZQFiniteStateMachine : Component
{
    public delegate void OnStateChanged(FSMState newState);

    private readonly Dictionary<int, FSMState> _stateList = [];
    private string _currentStateString = "";
    private FSMState? _currentState;

    /// <summary>Raised after a state was entered, not when the machine is left without one.</summary>
    public event OnStateChanged? StateChangedEvent;

    public FSMState? CurrentState => _currentState;

    /// <summary>The current state's name; empty if there is no state.</summary>
    public string CurrentStateString => _currentStateString;
    public float CurrentStateTime => _currentState?.StateTime ?? 0;
    public float CurrentStateTimeUnscaled => _currentState?.StateTimeUnscaled ?? 0;

    /// <summary>Creates a state. If one of this name exists, it is returned and the callbacks are ignored.</summary>
    public virtual FSMState CreateState(
        Enum name,
        FSMState.OnUpdateState? onUpdate = null,
        FSMState.OnEnterState? onEnter = null,
        FSMState.OnExitState? onExit = null
    )
    {
        if (_stateList.TryGetValue(FSMState.Number(name), out var known))
        {
            EngineLog.Write(
                LogLevel.Warning,
                $"{Object.Name} does already have a state called '{name}'. Please choose another name",
                Object
            );
            return known;
        }

        var state = new FSMState(name);
        state.onUpdateState += onUpdate;
        state.onEnterState += onEnter;
        state.onExitState += onExit;
        _stateList.Add(state.GetStateRawValue(), state);
        return state;
    }

    public virtual FSMState CreateState(
        Enum name,
        FSMState.OnUpdateState? onUpdate,
        FSMState.OnEnterState? onEnter,
        FSMState.OnExitState? onExit,
        FSMState.OnFixedUpdateState? onFixedUpdate,
        FSMState.OnLateUpdateState? onLateUpdate = null
    )
    {
        var state = CreateState(name, onUpdate, onEnter, onExit);
        state.onFixedUpdateState += onFixedUpdate;
        state.onLateUpdateState += onLateUpdate;
        return state;
    }

    public void AddState(FSMState state)
    {
        if (!_stateList.TryAdd(state.GetStateRawValue(), state))
        {
            EngineLog.Write(
                LogLevel.Warning,
                $"{Object.Name} does already have a state called '{state}'. Cannot add new state with this name.",
                Object
            );
        }
    }

    public bool HasState(Enum name) => _stateList.ContainsKey(FSMState.Number(name));

    public bool HasState(FSMState state) => _stateList.ContainsKey(state.GetStateRawValue());

    public bool IsInState<T>(T name)
        where T : struct, Enum => IsInState(name.ToInt());

    public bool IsInState(int value) => _currentState == value;

    /// <summary>Leaves the current state without raising events.</summary>
    public virtual void ClearState() => SetCurrent(null);

    /// <summary>Changes to the state of that name, or to null when there is no such state.</summary>
    public virtual void ChangeState(Enum name)
    {
        if (_stateList.TryGetValue(FSMState.Number(name), out var state))
        {
            ChangeState(state);
            return;
        }
        EngineLog.Write(
            LogLevel.Error,
            $"No state named '{name}' was found for game object '{Object.Name}'. Changing to null state!",
            Object
        );
        _currentState?.onExitState(null);
        SetCurrent(null);
    }

    /// <summary>Nothing happens when the state is the current one.</summary>
    public virtual void ChangeState(FSMState? newState)
    {
        if (ReferenceEquals(newState, _currentState))
            return;
        _currentState?.onExitState(newState);
        if (newState is null)
        {
            SetCurrent(null);
            return;
        }

        if (!HasState(newState))
        {
            EngineLog.Write(
                LogLevel.Warning,
                "Changing to a state that is not registered in the state list! This might not be what you want to do."
            );
        }
        var previous = _currentState;
        SetCurrent(newState);
        newState.onEnterState(previous);
        StateChangedEvent?.Invoke(newState);
    }

    /// <summary>Overrides must call the base, or the state's time doesn't advance.</summary>
    protected override void OnUpdate() => _currentState?.onUpdateState();

    protected override void OnFixedStep() => _currentState?.onFixedUpdateState();

    protected override void OnLateUpdate() => _currentState?.onLateUpdateState();

    private void SetCurrent(FSMState? state)
    {
        _currentState = state;
        _currentStateString = state?.ToString() ?? "";
    }
}
