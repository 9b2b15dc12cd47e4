namespace Brightoak.Server;

/// <summary>Allows each key some actions at once, and after those one per interval. Use it from any thread.</summary>
internal sealed class RateLimit(TimeProvider clock, int burst, TimeSpan interval)
{
    private const int MinKeysToPrune = 1000;

    private readonly Lock _lock = new();
    private readonly long _start = clock.GetTimestamp();

    /// <summary>When the actions of each key will have been waited out.</summary>
    private readonly Dictionary<string, TimeSpan> _busyUntil = [];
    private int _pruneAt = MinKeysToPrune;

    /// <summary>Returns false, and counts nothing, if the key has to wait.</summary>
    public bool TryTake(string key)
    {
        lock (_lock)
        {
            var now = clock.GetElapsedTime(_start);
            var busyUntil = _busyUntil.GetValueOrDefault(key);
            if (busyUntil < now)
                busyUntil = now;
            if (busyUntil - now > interval * (burst - 1))
                return false;
            _busyUntil[key] = busyUntil + interval;
            if (_busyUntil.Count >= _pruneAt)
                Prune(now);
            return true;
        }
    }

    /// <summary>Takes back what an action has counted.</summary>
    public void Return(string key)
    {
        lock (_lock)
            if (_busyUntil.TryGetValue(key, out var busyUntil))
                _busyUntil[key] = busyUntil - interval;
    }

    private void Prune(TimeSpan now)
    {
        foreach (var (key, _) in _busyUntil.Where(entry => entry.Value <= now))
            _busyUntil.Remove(key);
        _pruneAt = Math.Max(MinKeysToPrune, 2 * _busyUntil.Count);
    }
}
