using Proto.Plinx;

namespace Brightoak.Server;

/// <summary>Who is listening to which clan's chat. Use it within a transaction, or right after its commit.</summary>
internal sealed class ChatRooms(Realm realm)
{
    private readonly List<(string ClanId, Session Session, SocketLink Link)> _listeners = [];

    /// <summary>Replaces the player's earlier connection.</summary>
    public void Add(string clanId, Session session, SocketLink link)
    {
        Disconnect(session.PlayerId);
        _listeners.Add((clanId, session, link));
    }

    public void Remove(SocketLink link) => _listeners.RemoveAll(listener => listener.Link == link);

    public bool HasListenerBesides(string clanId, string playerId) =>
        _listeners.Exists(listener => listener.ClanId == clanId && listener.Session.PlayerId != playerId);

    public void Broadcast(string clanId, PlinxClientMessage entry)
    {
        foreach (var listener in _listeners.Where(listener => listener.ClanId == clanId))
            listener.Link.Send(new PlinxClientMessages { Messages = { Chat.AsSeenBy(realm, listener.Session, entry) } });
    }

    public void Disconnect(string playerId)
    {
        foreach (var listener in _listeners.Where(listener => listener.Session.PlayerId == playerId))
            listener.Link.Close();
        _listeners.RemoveAll(listener => listener.Session.PlayerId == playerId);
    }
}
