namespace Ticker;

/// <summary>Cuts each frame into equal steps of about 1/35 s and ticks a scene's replicated objects in a fixed order.</summary>
public sealed class TickManager(ILevelScene levelScene)
{
    /// <summary>The length of a step in seconds.</summary>
    public const float NominalTickRate = 0.028571429f;
    public const int StepCountPerFrameCap = 6;
    public const float DisableStepCappingAtTimeScalesGreaterThan = 2;

    private readonly ILevelScene _levelScene = levelScene;
    private readonly List<ITickable> _ticks = new(512);
    private readonly NumericSampleStats _stepCountStat = new();
    private readonly NumericSampleStats _dtStat = new();
    private float _timeScaleForCurrentStats = -1;

    /// <summary>A client of an in-process server passes false and so repeats the server's steps.</summary>
    public void BeginFrame(bool recalculateDt)
    {
        if (recalculateDt)
            PrepareDt();
        Dt.SubStep = 0;
        PrepareRegistry();
    }

    public bool DoStep()
    {
        if (Dt.SubStep >= Dt.NumSubSteps)
            return false;
        Dt.SubStep++;
        return true;
    }

    public void TickRegistry()
    {
        foreach (var tickable in _ticks)
        {
            if (tickable.ShouldTick())
                tickable.Tick();
        }
    }

    public void EndFrame()
    {
        _ticks.Clear();
        if (Clock.Scale <= 0)
            return;
        if (Clock.Scale != _timeScaleForCurrentStats)
        {
            _timeScaleForCurrentStats = Clock.Scale;
            _stepCountStat.Clear();
            _dtStat.Clear();
        }
        _stepCountStat.AddSample(Dt.NumSubSteps);
        _dtStat.AddSample(Dt.Fixed * 1000);
    }

    public string GetDebugString() => $"dT {_dtStat.GetDebugString()}\nSteps {_stepCountStat.GetDebugString()}";

    public void PrintDebugStats()
    {
        Log.Ticker.Log($"Step count stat [{_stepCountStat.GetDebugString()}]");
        Log.Ticker.Log($"dT stat [{_dtStat.GetDebugString()}]");
    }

    private static void PrepareDt()
    {
        var dt = Clock.Delta;
        var scale = Clock.Scale;
        if (scale <= 0 || dt <= 0)
        {
            Dt.Fixed = 0;
            Dt.NumSubSteps = 0;
            return;
        }
        var steps = Math.Max(1, (int)MathF.Round(dt / NominalTickRate));
        Dt.Fixed = dt / steps;
        Dt.NumSubSteps = steps;
        if (scale > DisableStepCappingAtTimeScalesGreaterThan || steps <= StepCountPerFrameCap)
            return;
        Log.Ticker.LogFormat(
            "Capped {0} required steps at {1} steps for this frame. Engine dT={2}, scale={3}, missed time={4} sec",
            steps,
            StepCountPerFrameCap,
            dt,
            scale,
            dt - StepCountPerFrameCap * Dt.Fixed
        );
        Dt.NumSubSteps = StepCountPerFrameCap;
    }

    private void PrepareRegistry()
    {
        // A frame that ended in an exception has left its list behind.
        _ticks.Clear();
        var registry = _levelScene.Registry;
        Add(registry.CheatManager);
        Add(registry.Director);
        Add(registry.Level);
        AddAll(registry.AllPlayers);
        AddAll(registry.AllCharacters);
        AddAll(registry.AllMagic);
        AddAll(registry.AllCameras);
    }

    private void AddAll<T>(List<T> tickables)
        where T : class, ITickable
    {
        foreach (var tickable in tickables)
            Add(tickable);
    }

    private void Add(ITickable? tickable)
    {
        if (tickable?.ShouldTick() == true)
            _ticks.Add(tickable);
    }
}
