using System.Globalization;

/// <summary>Combines named requests into the engine's time scale: the smallest one wins.</summary>
public sealed class GameTimeManager
{
    public sealed class Entry
    {
        public string Id = "";
        public float TimeScale;
    }

    private static GameTimeManager? _instance;

    private readonly Dictionary<string, Entry> _requests = [];
    private bool _isFading;
    private float _fadeStartTime;
    private float _fadeEndTime;
    private float _fadeStartValue;
    private float _fadeEndValue = 1;
    private float _smoothedDeltaTime = Clock.Delta;

    static GameTimeManager() => EngineHost.OnReset(static () => _instance = null);

    private GameTimeManager() => Clock.Scale = 1;

    public static GameTimeManager Instance => _instance ??= new GameTimeManager();

    /// <summary>The combined scale, which a fade may still be approaching.</summary>
    public float Current => _fadeEndValue;

    /// <summary>The smoothed length of a frame, in scaled seconds.</summary>
    public float Smoothed => _smoothedDeltaTime;

    /// <summary>Files or changes a request; a scale of 1 removes it. The duration is in unscaled seconds.</summary>
    public void SetTimeScale(string id, float timeScale, float interpolateDuration = 0)
    {
        if (timeScale == 1)
        {
            CancelTimeScale(id, interpolateDuration);
            return;
        }
        if (!_requests.TryGetValue(id, out var entry))
            _requests[id] = entry = new Entry { Id = id };
        else if (MathF.Abs(entry.TimeScale - timeScale) < 0.01f)
            return;
        entry.TimeScale = timeScale;
        PropagateTimeScale(interpolateDuration);
    }

    public void CancelTimeScale(string id, float interpolateDuration = 0)
    {
        if (_requests.Remove(id))
            PropagateTimeScale(interpolateDuration);
    }

    public void Clear()
    {
        _requests.Clear();
        PropagateTimeScale(0);
    }

    /// <summary>Once a frame.</summary>
    public void Update()
    {
        if (!_isFading)
        {
            _smoothedDeltaTime = _smoothedDeltaTime * 0.99f + Clock.Delta * 0.01f;
            return;
        }
        var now = Clock.UnscaledTime;
        if (now >= _fadeEndTime)
            EndFade();
        else
            Clock.Scale = _fadeStartValue + (_fadeEndValue - _fadeStartValue) * (now - _fadeStartTime) / (_fadeEndTime - _fadeStartTime);
        _smoothedDeltaTime = Clock.UnscaledDelta * Clock.Scale;
    }

    public string GetCurrentIds() => string.Join(", ", _requests.Keys);

    public string GetDebugString() =>
        string.Concat(
            _requests.Values.Select(static entry => string.Create(CultureInfo.InvariantCulture, $"{entry.Id} = {entry.TimeScale}\n"))
        );

    /// <summary>A release build has no read-out of the time scale.</summary>
    public void SetTimeScaleTextEnabled(bool enabled) { }

    private void PropagateTimeScale(float duration)
    {
        var combined = _requests.Count == 0 ? 1 : _requests.Values.Min(static entry => entry.TimeScale);
        if (MathF.Abs(combined - _fadeEndValue) > 0.001f)
        {
            Log.GameTime.LogFormat("Global time scale is now {0}", combined);
            _fadeEndValue = combined;
            if (duration > 0)
                StartFade(duration);
            else
                EndFade();
        }
        _smoothedDeltaTime = Clock.UnscaledDelta * Clock.Scale;
    }

    private void StartFade(float duration)
    {
        _isFading = true;
        _fadeStartValue = Clock.Scale;
        _fadeStartTime = Clock.UnscaledTime;
        _fadeEndTime = _fadeStartTime + duration;
    }

    private void EndFade()
    {
        _isFading = false;
        Clock.Scale = _fadeStartValue = _fadeEndValue;
    }
}
