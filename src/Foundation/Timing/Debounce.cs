/// <summary>Follows its input only after that has held a new value for a while; how long may depend on the value.</summary>
public sealed class Debounce<T>(T initialValue, float defaultThresholdTime)
    where T : notnull
{
    private readonly float _defaultTimeThreshold = defaultThresholdTime;
    private readonly Dictionary<T, float> _alternateTimeThresholds = [];
    private T _rawValue = initialValue;
    private T _filteredValue = initialValue;
    private float _timer;

    public T Input
    {
        set
        {
            if (EqualityComparer<T>.Default.Equals(value, _rawValue))
                return;
            _rawValue = value;
            _timer = _alternateTimeThresholds.TryGetValue(value, out var threshold) ? threshold : _defaultTimeThreshold;
            if (_timer <= 0)
                Settle();
        }
    }

    public T Output => _filteredValue;

    /// <summary>Sets how many seconds the input must hold this value.</summary>
    public Debounce<T> SetAlternateTimeThreshold(T val, float timeThreshold)
    {
        _alternateTimeThresholds[val] = timeThreshold;
        return this;
    }

    public void Advance(float dt)
    {
        if (_timer <= 0)
            return;
        _timer -= dt;
        if (_timer <= 0)
            Settle();
    }

    public void Reset(T val)
    {
        _rawValue = val;
        Settle();
    }

    private void Settle()
    {
        _filteredValue = _rawValue;
        _timer = 0;
    }
}
