using System.Net;
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Http;

namespace Brightoak.Server;

/// <summary>
/// The connections on which nobody has signed in yet. One too many from an address closes its oldest, so that a newcomer always gets in.
/// </summary>
internal sealed class Strangers
{
    private const int MaxOfOneAddress = 200;

    private readonly Lock _lock = new();

    /// <summary>Those of each address, the oldest first.</summary>
    private readonly Dictionary<string, LinkedList<ConnectionContext>> _connections = [];

    /// <summary>Returns the next step of a new connection with this one around it.</summary>
    public ConnectionDelegate Watch(ConnectionDelegate next) =>
        async connection =>
        {
            var address = Limits.KeyOf((connection.RemoteEndPoint as IPEndPoint)?.Address);
            Add(address, connection)?.Abort(new ConnectionAbortedException("Newer connections took its place."));
            try
            {
                await next(connection);
            }
            finally
            {
                Remove(address, connection.ConnectionId);
            }
        };

    /// <summary>The connection is a player's from now on.</summary>
    public void SignedIn(HttpContext http) => Remove(Limits.KeyOf(http.Connection.RemoteIpAddress), http.Connection.Id);

    /// <summary>Returns the connection that has to give way.</summary>
    private ConnectionContext? Add(string address, ConnectionContext connection)
    {
        lock (_lock)
        {
            if (!_connections.TryGetValue(address, out var strangers))
                _connections[address] = strangers = [];
            strangers.AddLast(connection);
            if (strangers.Count <= MaxOfOneAddress)
                return null;
            var oldest = strangers.First!.Value;
            strangers.RemoveFirst();
            return oldest;
        }
    }

    private void Remove(string address, string id)
    {
        lock (_lock)
        {
            if (!_connections.TryGetValue(address, out var strangers))
                return;
            for (var node = strangers.First; node is not null; node = node.Next)
                if (node.Value.ConnectionId == id)
                {
                    strangers.Remove(node);
                    break;
                }
            if (strangers.Count == 0)
                _connections.Remove(address);
        }
    }
}
