/// <summary>
/// Runs numbered tracks of keys, from which the owner reads values in the callback. The owner calls <see cref="Update"/> each frame.
/// </summary>
public sealed class TimelineAnim(TimelineAnim.UpdateFn? updateFn = null, bool loop = false)
{
    public delegate void UpdateFn(TimelineAnim anim);

    /// <summary>Eases between two keys, from 0 to 1; the result is not clamped.</summary>
    public delegate float RemapFn(float t);

    private sealed class TimelineDef
    {
        public readonly List<KeyDef> Keys = [];

        /// <summary>The first key that lies ahead.</summary>
        public int NextKey = -1;
    }

    private readonly record struct KeyDef(float Time, float Value, RemapFn? RemapFn);

    private readonly Dictionary<int, TimelineDef> _timelines = [];
    private readonly UpdateFn? _updateFn = updateFn;
    private readonly bool _loop = loop;
    private float _timer,
        _totalTime;
    private bool _animating;

    public float Time => _timer;
    public bool Animating => _animating;
    public float Progress => MathF.Max(_timer, 0) / _totalTime;

    /// <summary>Appends a key to its track. The function eases the segment that ends at this key.</summary>
    public void AddKey(int timeline, float time, float value, RemapFn? remapFn = null)
    {
        if (!_timelines.TryGetValue(timeline, out var track))
            _timelines[timeline] = track = new TimelineDef();
        track.Keys.Add(new KeyDef(time, value, remapFn));
        _totalTime = MathF.Max(_totalTime, time);
    }

    /// <summary>Starts at an offset; a negative one delays the animation.</summary>
    public void Start(float startTimeOffset = 0)
    {
        _animating = true;
        _timer = startTimeOffset;
        Rewind();
        _updateFn?.Invoke(this);
    }

    /// <summary>Stops at the end or else at the beginning.</summary>
    public void Stop(bool spoolToEnd)
    {
        _animating = false;
        _timer = spoolToEnd ? _totalTime : 0;
        if (spoolToEnd)
            FollowTimer();
        else
            Rewind();
        _updateFn?.Invoke(this);
    }

    public void Restart()
    {
        Stop(false);
        Start(0);
    }

    public void Update()
    {
        if (!_animating)
            return;
        _timer += Clock.Delta;
        if (_timer > _totalTime)
        {
            _animating = _loop;
            _timer = _loop ? _timer - _totalTime : _totalTime;
        }
        FollowTimer();
        _updateFn?.Invoke(this);
    }

    public float GetValue(int timeline)
    {
        var track = _timelines[timeline];
        var keys = track.Keys;
        if (keys.Count == 0)
            return 0;
        if (track.NextKey == keys.Count)
            return keys[^1].Value;
        if (track.NextKey <= 0 || keys.Count < 2)
            return keys[0].Value;

        KeyDef from = keys[track.NextKey - 1],
            to = keys[track.NextKey];
        var t = MathF.Max(_timer, 0);
        return to.RemapFn is null
            ? MathTools.RemapClamped(t, from.Time, to.Time, from.Value, to.Value)
            : from.Value + to.RemapFn((t - from.Time) / (to.Time - from.Time)) * (to.Value - from.Value);
    }

    private void Rewind()
    {
        foreach (var track in _timelines.Values)
            track.NextKey = 0;
        FollowTimer();
    }

    private void FollowTimer()
    {
        foreach (var track in _timelines.Values)
        {
            if (track.Keys.Count < 2)
                continue;
            for (var i = 0; i < track.Keys.Count && _timer > track.Keys[i].Time; i++)
                track.NextKey = i + 1;
        }
    }
}
