namespace Brightoak.Server;

/// <summary>
/// Who didn't come to a battle for which others had loaded it. For a while they only meet computer players, each time longer, so that
/// somebody who never comes can't keep the others from playing. Use it within a transaction.
/// </summary>
internal sealed class Absences(TimeProvider clock)
{
    private static readonly TimeSpan s_firstPause = TimeSpan.FromMinutes(2);
    private static readonly TimeSpan s_memory = TimeSpan.FromHours(1);

    /// <summary>The oldest first.</summary>
    private readonly List<(string PlayerId, long Time)> _entries = [];

    public void Note(Match match)
    {
        _entries.RemoveAll(entry => clock.GetElapsedTime(entry.Time) > s_memory);
        // Without anybody there, the network may have failed, and nobody has waited.
        if (match.Witnesses.Count == 0)
            return;
        foreach (var seat in match.Args.Players.Where(seat => !seat.IsBot && !match.Witnesses.Contains(seat.PlayerId)))
            _entries.Add((seat.PlayerId, clock.GetTimestamp()));
    }

    /// <param name="forgiven">How many times count for nothing.</param>
    public bool KeepApart(string playerId, int forgiven = 0)
    {
        var own = _entries.Where(entry => entry.PlayerId == playerId && clock.GetElapsedTime(entry.Time) < s_memory).ToList();
        var counted = Math.Max(0, own.Count - forgiven);
        return counted > 0 && clock.GetElapsedTime(own[^1].Time) < s_firstPause * (counted * counted);
    }
}
