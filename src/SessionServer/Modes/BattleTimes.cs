namespace Brightoak.Server;

/// <summary>
/// When each player's solo battle began. A player can stretch a battle by pausing it or by reporting it late, but not win it in less time
/// than it takes. After a restart the server doesn't know any more, and believes what it is told.
/// </summary>
internal sealed class BattleTimes(TimeProvider clock)
{
    /// <summary>Faster than the strongest squad at double speed, and with the time to load the map.</summary>
    private const double ShortestWin = 5;

    private const double FastestSpeed = 2;
    private const double Tolerance = 10;

    private readonly Dictionary<string, (long Timestamp, DateTimeOffset Time)> _starts = [];

    public void Start(string playerId) => _starts[playerId] = (clock.GetTimestamp(), clock.GetUtcNow());

    /// <param name="seconds">How long the battle ran, in its own time.</param>
    public bool CanBeWon(string playerId, double seconds)
    {
        if (!_starts.TryGetValue(playerId, out var start))
            return true;
        // One stands still while the machine sleeps, and the other may be set back.
        var elapsed = Math.Max(clock.GetElapsedTime(start.Timestamp).TotalSeconds, (clock.GetUtcNow() - start.Time).TotalSeconds);
        return elapsed >= ShortestWin && !(seconds > elapsed * FastestSpeed + Tolerance);
    }
}
