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

    /// <summary>
    /// For each second of a battle. The best squad found among thousands deals 5,100 to a mega boss, at the highest levels and with the finest
    /// gear, skills and souls.
    /// </summary>
    private const double MostBossDamage = 7500;

    private readonly Dictionary<string, (long Timestamp, DateTimeOffset Time)> _starts = [];

    public void Start(string playerId) => _starts[playerId] = (clock.GetTimestamp(), clock.GetUtcNow());

    /// <param name="seconds">How long the battle ran, in its own time.</param>
    public bool CanBeWon(string playerId, double seconds) =>
        Elapsed(playerId) is var elapsed && elapsed >= ShortestWin && !(seconds > elapsed * FastestSpeed + Tolerance);

    /// <summary>Returns the most damage that a mega boss can have taken since the player's battle began.</summary>
    public int MostDamageToBoss(string playerId) => (int)Math.Min(Elapsed(playerId) * FastestSpeed * MostBossDamage, int.MaxValue);

    /// <summary>In seconds; without end if nobody knows.</summary>
    private double Elapsed(string playerId) =>
        // One clock stands still while the machine sleeps, and the other may be set back.
        _starts.TryGetValue(playerId, out var start)
            ? Math.Max(clock.GetElapsedTime(start.Timestamp).TotalSeconds, (clock.GetUtcNow() - start.Time).TotalSeconds)
            : double.PositiveInfinity;
}
