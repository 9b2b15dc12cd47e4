using System.Collections;
using System.Diagnostics;
using System.Runtime.ExceptionServices;

/// <summary>
/// Runs a long task within a time budget per frame. The task yields null to continue at once, a name to begin a timed section and "" to
/// end it, a coroutine to run first, an action to run on another thread, or something to wait for.
/// </summary>
public sealed class AmortizedTaskRunner : WaitObject
{
    private readonly List<IEnumerator> _enumerator = new(4);
    private readonly List<(string Name, Stopwatch Time)> _samplerNames = new(4);
    private readonly float _maxSecsPerRun;
    private readonly string _profilerName;
    private readonly string? _profilerEventsPrefix;
    private Thread? _runningThread;
    private Exception? _threadError;
    private Handle? _loading;
    private double _nextYieldAt;

    /// <summary>Without a time budget there is no limit, and nothing runs on other threads.</summary>
    public AmortizedTaskRunner(IEnumerator routine, float maxSecsPerRun, string profilerName, string? profilerEventsPrefix)
    {
        _enumerator.Add(routine);
        _maxSecsPerRun = maxSecsPerRun > 0 ? maxSecsPerRun : float.MaxValue;
        _profilerName = profilerName;
        _profilerEventsPrefix = profilerEventsPrefix;
    }

    /// <summary>The exception that ended the task early. The caller must check it.</summary>
    public Exception? Error { get; private set; }

    private bool HasBudget => _maxSecsPerRun < float.MaxValue;

    /// <summary>Each poll does one frame's share of the work.</summary>
    public override bool KeepWaiting
    {
        get
        {
            if (_enumerator.Count == 0)
                return false;
            try
            {
                RunOnce();
            }
            catch (Exception exception)
            {
                Error = exception;
                while (_enumerator.Count > 0)
                    Pop();
            }
            return true;
        }
    }

    public override string ToString() => _profilerName;

    private void RunOnce()
    {
        _nextYieldAt = Clock.RealTime + _maxSecsPerRun;
        while (_enumerator.Count > 0)
        {
            var remaining = _nextYieldAt - Clock.RealTime;
            if (remaining <= 0)
                return;
            // Where time stands still within a frame, the thread is awaited until it ends.
            if (_runningThread is not null && !JoinThread((int)(remaining * 1000)))
                continue;
            if (_loading is { Done: false })
                return;
            _loading = null;

            var top = _enumerator[^1];
            if (!top.MoveNext())
                Pop();
            else if (Take(top.Current))
                return;
        }
    }

    /// <summary>True when the frame's share ends with what the work yielded.</summary>
    private bool Take(object? yielded)
    {
        switch (yielded)
        {
            case null:
                return false;
            case "":
                EndSection();
                return false;
            case string name:
                BeginSection(name);
                return false;
            case IEnumerator routine:
                _enumerator.Add(routine);
                return false;
            case Action action:
                Start(action);
                return false;
            case Handle<LevelAtlasSprites> atlas:
                _loading = atlas;
                return false;
            case WaitObject or Handle or Routine:
            case var other when other == Wait.EndOfFrame:
                return true;
            default:
                EngineLog.Write(LogLevel.Warning, $"{nameof(AmortizedTaskRunner)}: unknown value yielded: {yielded}");
                return false;
        }
    }

    private void Start(Action action)
    {
        if (!HasBudget)
        {
            action();
            return;
        }
        _runningThread = new Thread(() =>
        {
            try
            {
                action();
            }
            catch (Exception exception)
            {
                _threadError = exception;
            }
        })
        {
            IsBackground = true,
            Name = _profilerName,
        };
        _runningThread.Start();
    }

    private bool JoinThread(int milliseconds)
    {
        if (!_runningThread!.Join(milliseconds))
            return false;
        _runningThread = null;
        if (_threadError is { } exception)
            ExceptionDispatchInfo.Throw(exception);
        return true;
    }

    private void BeginSection(string name)
    {
        if (_profilerEventsPrefix is not null)
            Profiling.Instance?.LoadingEvent($">{_profilerEventsPrefix}:{name}");
        _samplerNames.Add((name, Stopwatch.StartNew()));
    }

    private void EndSection()
    {
        var (name, time) = _samplerNames[^1];
        _samplerNames.RemoveAt(_samplerNames.Count - 1);
        if (time.ElapsedMilliseconds > 0)
            Log.MapLoader.LogFormat("{0}: done: {1}", name, time.Elapsed);
        if (_profilerEventsPrefix is not null)
            Profiling.Instance?.LoadingEvent($"<{_profilerEventsPrefix}:{name}");
    }

    private void Pop()
    {
        var ended = _enumerator[^1];
        _enumerator.RemoveAt(_enumerator.Count - 1);
        (ended as IDisposable)?.Dispose();
    }
}
