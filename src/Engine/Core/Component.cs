using System.Collections;

namespace Brightoak.Engine;

/// <summary>A piece of behaviour on an object. Only the hooks that a type overrides are called.</summary>
public abstract class Component
{
    private bool _enabled = true,
        _isEnding;

    public SceneObject Object { get; private set; } = null!;
    public Transform Transform => Object.Transform;

    /// <summary>The component's own enabled flag; it also needs an active object to run.</summary>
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

    /// <summary>Starts a coroutine. It runs up to its first yield inside this call, and stops when the object is deactivated.</summary>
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

    /// <summary>Once, before the first frame hook, and never inside the call that created the object.</summary>
    protected internal virtual void OnStart() { }

    protected internal virtual void OnFixedStep() { }

    protected internal virtual void OnUpdate() { }

    protected internal virtual void OnLateUpdate() { }

    /// <summary>The object's <see cref="UiRect"/> changed its size.</summary>
    protected internal virtual void OnRectChanged() { }

    /// <summary>The window lost or regained the focus.</summary>
    protected internal virtual void OnAppPaused(bool paused) { }

    protected internal virtual void OnDisabled() { }

    protected internal virtual void OnDestroyed() { }

    /// <summary>Copies visible state from the original when a live object is instantiated.</summary>
    protected internal virtual void TakeStateFrom(Component source) { }

    internal void Attach(SceneObject owner, int number) => (Object, Number, Hooks) = (owner, number, HookSet.Of(GetType()));

    /// <summary>Wakes, enables or disables the component to match its enabled flag and its object's activity.</summary>
    internal void RefreshActivity()
    {
        if (Object is null || _isEnding)
            return;
        if (!IsAwake && Object.ActiveInHierarchy)
        {
            IsAwake = true;
            FrameDriver.Call(this, Hook.Wake);
        }

        // Waking may have disabled the component or deactivated its object.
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
