using System.Collections;

namespace Brightoak.Engine;

/// <summary>A piece of behaviour on an object. The hooks are called by the frame, and only those that a type overrides.</summary>
public abstract class Component
{
    private bool _enabled = true,
        _isEnding;

    public SceneObject Object { get; private set; } = null!;
    public Transform Transform => Object.Transform;

    /// <summary>Whether the component itself is switched on; it also needs an active object to run.</summary>
    public bool Enabled
    {
        get => _enabled;
        set
        {
            if (_enabled == value)
                return;
            _enabled = value;
            RefreshActivity();
        }
    }

    public bool ActiveAndEnabled => _enabled && !IsDestroyed && Object.ActiveInHierarchy;

    internal int Number { get; private set; }
    internal HookSet Hooks { get; private set; } = null!;
    internal bool IsDestroyed { get; private set; }
    internal bool IsAwake { get; private set; }
    internal bool IsRunning { get; private set; }
    internal bool IsStarted { get; set; }
    internal bool WaitsForStart { get; set; }

    /// <summary>Runs a body over many frames. Its first stretch runs inside this call; it ends with the object's activity.</summary>
    public Routine Run(IEnumerator body) => Routine.Start(this, body);

    public void Stop(Routine? routine)
    {
        if (routine?.Owner == this)
            routine.Drop();
    }

    public void StopAll() => Routine.DropAllOf(this);

    public T? Get<T>()
        where T : class => Object.Get<T>();

    /// <summary>Once, when the object first becomes active.</summary>
    protected internal virtual void OnWake() { }

    protected internal virtual void OnEnabled() { }

    /// <summary>Once, before the first frame hook, and never inside the call that made the object.</summary>
    protected internal virtual void OnStart() { }

    protected internal virtual void OnFixedStep() { }

    protected internal virtual void OnUpdate() { }

    protected internal virtual void OnLateUpdate() { }

    /// <summary>The object's rectangle in the user interface changed its size.</summary>
    protected internal virtual void OnRectChanged() { }

    /// <summary>The game lost or regained the player's attention.</summary>
    protected internal virtual void OnAppPaused(bool paused) { }

    protected internal virtual void OnDisabled() { }

    protected internal virtual void OnDestroyed() { }

    /// <summary>Takes over what a copy should show of the component that it was copied from.</summary>
    protected internal virtual void TakeStateFrom(Component source) { }

    internal void Attach(SceneObject owner, int number) => (Object, Number, Hooks) = (owner, number, HookSet.Of(GetType()));

    /// <summary>Wakes, enables or disables the component, as its own switch and its object's activity ask.</summary>
    internal void RefreshActivity()
    {
        if (Object is null || _isEnding)
            return;
        if (!IsAwake && Object.ActiveInHierarchy)
        {
            IsAwake = true;
            FrameDriver.Call(this, Hook.Wake);
        }

        // Waking may have switched the component or its object off again.
        var run = ActiveAndEnabled && IsAwake;
        if (run == IsRunning)
            return;
        IsRunning = run;
        if (Transform is UiRect rect)
            rect.ComponentChanged(this);
        if (run && !IsStarted)
            FrameDriver.WaitForStart(this);
        FrameDriver.Call(this, run ? Hook.Enabled : Hook.Disabled);
    }

    internal void End()
    {
        if (_isEnding)
            return;
        _isEnding = true;
        if (IsRunning)
        {
            IsRunning = false;
            FrameDriver.Call(this, Hook.Disabled);
        }
        Routine.DropAllOf(this);
        if (IsAwake)
            FrameDriver.Call(this, Hook.Destroyed);
        IsDestroyed = true;
        FrameDriver.Forget(this);
    }
}
