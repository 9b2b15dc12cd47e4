using System.Net;
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Http.Features;

namespace Brightoak.Server;

/// <summary>
/// Bounds how many connections an address has on which nobody has signed in yet, and how many a player has. One too many closes the oldest,
/// so that a newcomer always gets in.
/// </summary>
internal sealed class ConnectionLimits
{
    private const int MaxOfStrangers = 200;

    /// <summary>A client uses up to five. Those that a broken line has left behind count too, until the server notices.</summary>
    private const int MaxOfPlayer = 20;

    private readonly Lock _lock = new();

    /// <summary>By address or player, the oldest first.</summary>
    private readonly Dictionary<string, List<Entry>> _byOwner = [];

    /// <summary>Wraps the handler of new connections.</summary>
    public ConnectionDelegate Watch(ConnectionDelegate next) =>
        async connection =>
        {
            var entry = new Entry(connection);
            connection.Features.Set(entry);
            Assign(entry, Limits.KeyOf((connection.RemoteEndPoint as IPEndPoint)?.Address), MaxOfStrangers);
            try
            {
                await next(connection);
            }
            finally
            {
                lock (_lock)
                    Remove(entry);
            }
        };

    /// <summary>The connection is this player's from now on.</summary>
    public void SignedIn(HttpContext http, string playerId) => Assign(http.Features.GetRequiredFeature<Entry>(), playerId, MaxOfPlayer);

    private void Assign(Entry entry, string owner, int max)
    {
        Entry oldest;
        lock (_lock)
        {
            if (entry.Owner == owner)
                return;
            Remove(entry);
            entry.Owner = owner;
            if (!_byOwner.TryGetValue(owner, out var entries))
                _byOwner[owner] = entries = [];
            entries.Add(entry);
            if (entries.Count <= max)
                return;
            oldest = entries[0];
            Remove(oldest);
        }
        oldest.Connection.Abort(new ConnectionAbortedException("Newer connections took its place."));
    }

    private void Remove(Entry entry)
    {
        if (entry.Owner is not { } owner)
            return;
        entry.Owner = null;
        _byOwner[owner].Remove(entry);
        if (_byOwner[owner].Count == 0)
            _byOwner.Remove(owner);
    }

    private sealed class Entry(ConnectionContext connection)
    {
        public ConnectionContext Connection => connection;

        public string? Owner { get; set; }
    }
}
