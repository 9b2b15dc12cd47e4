using System.Collections.Concurrent;

namespace Brightoak.Server;

/// <summary>The logins of this run of the server. After a restart clients log in again.</summary>
internal sealed class Sessions
{
    public const int Timeout = GameCalendar.Day;

    private const int KeptReplaced = 10;

    private readonly ConcurrentDictionary<string, Session> _byCookie = [];

    /// <summary>Replaces the player's earlier sessions. The latest are kept until they expire, to tell their clients why.</summary>
    public void Add(Session session, long now)
    {
        foreach (var expired in _byCookie.Values.Where(old => IsExpired(old, now)))
            _byCookie.TryRemove(expired.Cookie, out _);
        var replaced = _byCookie.Values.Where(old => old.PlayerId == session.PlayerId).OrderByDescending(old => old.LastUsed).ToList();
        foreach (var old in replaced)
        {
            old.IsReplaced = true;
            foreach (var watch in old.CoopWatches)
                watch.Close();
        }
        foreach (var old in replaced.Skip(KeptReplaced))
            _byCookie.TryRemove(old.Cookie, out _);
        session.LastUsed = now;
        _byCookie[session.Cookie] = session;
    }

    /// <summary>Returns whether there is such a session, even if it has expired. Can be called from any thread.</summary>
    public bool Knows(string? cookie) => cookie is not null && _byCookie.ContainsKey(cookie);

    public Session? Find(string? cookie, long now) =>
        cookie is not null && _byCookie.TryGetValue(cookie, out var session) && !IsExpired(session, now) ? session : null;

    public Session? FindByAccessToken(string token, long now)
    {
        var hash = Secrets.HashCode(token);
        return _byCookie.Values.FirstOrDefault(session =>
            !session.IsReplaced && !IsExpired(session, now) && Secrets.AreEqual(session.AccessTokenHash, hash)
        );
    }

    public bool WasUsedSince(string playerId, long time) =>
        _byCookie.Values.Any(session => session.PlayerId == playerId && session.LastUsed >= time);

    private static bool IsExpired(Session session, long now) => now - session.LastUsed > Timeout;
}
