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

    /// <param name="subjectId">The player whom the entry is about.</param>
    /// <param name="subjectsMarker">Their new read marker, if the entry moves it.</param>
    public void Broadcast(string clanId, PlinxClientMessage entry, string subjectId = "", long subjectsMarker = 0)
    {
        foreach (var (_, session, link) in _listeners.Where(listener => listener.ClanId == clanId))
            link.Send(
                new PlinxClientMessages
                {
                    ReadMarker = session.PlayerId == subjectId ? subjectsMarker : 0,
                    Messages = { Chat.AsSeenBy(realm, session, entry) },
                }
            );
    }

    public void Disconnect(string playerId)
    {
        foreach (var listener in _listeners.Where(listener => listener.Session.PlayerId == playerId))
            listener.Link.Close();
        _listeners.RemoveAll(listener => listener.Session.PlayerId == playerId);
    }
}
