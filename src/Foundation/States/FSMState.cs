using System.Diagnostics.CodeAnalysis;

namespace Brightoak.ZelFSM;

/// <summary>
/// One state of a machine, named by a value of any enumeration. Only the value's number counts: names of two enumerations with the
/// same number are the same state.
/// </summary>
public class FSMState
{
    public delegate void OnEnterState(FSMState? fromState);
    public delegate void OnUpdateState();
    public delegate void OnFixedUpdateState();
    public delegate void OnLateUpdateState();
    public delegate void OnExitState(FSMState? toState);

    private const int NotComputed = int.MinValue;

    public Enum? Name;
    public OnEnterState onEnterState;
    public OnUpdateState onUpdateState;
    public OnFixedUpdateState onFixedUpdateState;
    public OnLateUpdateState onLateUpdateState;
    public OnExitState onExitState;

    private int _intValue = NotComputed;

    public FSMState()
    {
        // The state's own handlers always run before those of others.
        onEnterState = OnEnter;
        onUpdateState = OnUpdate;
        onFixedUpdateState = OnFixedUpdate;
        onLateUpdateState = OnLateUpdate;
        onExitState = OnExit;
    }

    public FSMState(Enum name)
        : this()
    {
        Name = name;
        _intValue = Number(name);
    }

    /// <summary>Scaled seconds since the state was entered.</summary>
    public float StateTime { get; set; }

    /// <summary>Unscaled seconds since the state was entered.</summary>
    public float StateTimeUnscaled { get; set; }

    public static bool operator ==(FSMState? state, Enum? name) => state is null ? name is null : state.Equals(name);

    public static bool operator !=(FSMState? state, Enum? name) => !(state == name);

    public static bool operator ==(FSMState? state, int value) => state is not null && state.EqualsAsInt(value);

    public static bool operator !=(FSMState? state, int value) => !(state == value);

    public virtual void OnUpdate()
    {
        StateTime += Clock.Delta;
        StateTimeUnscaled += Clock.UnscaledDelta;
    }

    public virtual void OnFixedUpdate() { }

    public virtual void OnLateUpdate() { }

    public virtual void OnEnter(FSMState? fromState) => StateTime = StateTimeUnscaled = 0;

    public virtual void OnExit(FSMState? toState) => StateTime = StateTimeUnscaled = 0;

    public int GetStateRawValue()
    {
        if (_intValue == NotComputed && Name is not null)
            _intValue = Number(Name);
        return _intValue;
    }

    public bool EqualsAsInt(int value) => GetStateRawValue() == value;

    public override bool Equals([NotNullWhen(true)] object? obj) =>
        obj switch
        {
            FSMState other => EqualsAsInt(other.GetStateRawValue()),
            Enum name => EqualsAsInt(Number(name)),
            _ => false,
        };

    public override int GetHashCode() => GetStateRawValue();

    public override string ToString() => Name?.ToString() ?? "NULL";

    internal static int Number(Enum name) => Convert.ToInt32(name);
}
