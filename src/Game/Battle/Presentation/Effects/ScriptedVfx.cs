namespace Effects;

/// <summary>
/// A part of an effect. The root starts it when a phase begins in which it is valid, and lets it run out when one begins in which it is
/// not.
/// </summary>
public abstract class ScriptedVfx : Component
{
    [Flags]
    public enum ValidRootStates
    {
        Start = 1,
        Loop = 2,
        StartLoop = 3,
        End = 4,
        LoopEnd = 6,
        StartLoopEnd = 7,
    }

    private float _functionalRadius = -1;
    private float _runToEndTimer,
        _runToEndTime;
    private bool _running,
        _runningToEnd;
    private RootVfx? _rootVfx;

    /// <summary>The name under which the root hands the part out.</summary>
    public string FetchId { get; set; } = "";

    public ValidRootStates ValidState { get; set; } = ValidRootStates.StartLoop;

    public float FunctionalRadius => _functionalRadius;

    /// <summary>How far the part has run out, from 0 to 1.</summary>
    public float RunToEndProgress =>
        _runToEndTime > 0 ? MathF.Min(_runToEndTimer / _runToEndTime, 1)
        : _runToEndTime < 0 ? 0
        : 1;

    protected ClientLevelScene? ClientLevelScene { get; private set; }

    public void SetRootVfx(RootVfx rootVfx) => _rootVfx = rootVfx;

    public void SetClientLevelScene(ClientLevelScene? scene) => ClientLevelScene = scene;

    public void SetFunctionalRadius(float radius) => _functionalRadius = radius;

    public bool IsRunning() => _running;

    public bool IsRunningToEnd() => _runningToEnd;

    /// <summary>Whether the part keeps its effect alive.</summary>
    public virtual bool IsPlaying() => false;

    public virtual void Play()
    {
        if (!_runningToEnd)
            _running = true;
    }

    public virtual void Stop() => _running = _runningToEnd = false;

    /// <summary>Begins the part's end, which takes at most the given seconds; with a negative number the part ends by itself.</summary>
    public virtual void RunToEnd(RootVfx.StopMode stopMode, float runToEndDuration)
    {
        _runToEndTime = runToEndDuration;
        _runningToEnd = true;
        _runToEndTimer = 0;
    }

    /// <summary>Fits the part to a circle; a negative diameter asks for the authored size.</summary>
    public virtual void SetDiameter(float diameter) { }

    public virtual void SetSize(Vec2 size) { }

    protected override void OnUpdate()
    {
        if (!_runningToEnd || _runToEndTime < 0)
            return;
        _runToEndTimer += Clock.Delta;
        if (_runToEndTimer > _runToEndTime)
            Stop();
    }

    /// <summary>Called after the part has instantiated objects under its effect.</summary>
    protected void OnInstantiateChildObject() => _rootVfx?.MarkCachedChildComponentsDirty();
}
