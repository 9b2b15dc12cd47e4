using Microsoft.AspNetCore.Http;
using Proto.Plinx;

namespace Brightoak.Server;

/// <summary>One client's connection to its clan's chat. The sender is always the cookie's player, whatever other headers say.</summary>
internal static class ChatSocket
{
    public static async Task Serve(Realm realm, ApiHandler api, HttpContext http)
    {
        var link = new SocketLink();
        realm.Transact(() =>
        {
            var session = api.Authenticate(http);
            if (ClanStore.ClanIdOf(realm.Db, session.PlayerId) is not { } clanId)
            {
                link.Close();
                return;
            }
            link.Send(Chat.History(realm.Db, session, clanId));
            realm.ChatRooms.Add(clanId, session, link);
        });
        try
        {
            await link.Serve(
                http,
                bytes =>
                    realm.Transact(() =>
                        Handle(realm.Player(api.Authenticate(http).PlayerId), PlinxWebsocketRequest.Parser.ParseFrom(bytes), link)
                    )
            );
        }
        finally
        {
            realm.Locked(() => realm.ChatRooms.Remove(link));
        }
    }

    private static void Handle(PlayerRecord player, PlinxWebsocketRequest request, SocketLink link)
    {
        if (ClanStore.ClanIdOf(player.Db, player.Id) is not { } clanId)
            return;
        if (request.RequestType == PlinxRequestType.Message)
            Chat.Say(player, clanId, request.Message);
        else if (request.RequestType is PlinxRequestType.ReadMessages or PlinxRequestType.ReadAllMessages)
        {
            var lastId =
                request.RequestType == PlinxRequestType.ReadAllMessages ? long.MaxValue : request.MessagesRead.DefaultIfEmpty().Max();
            link.Send(new PlinxClientMessages { ReadMarker = Chat.MarkRead(player, clanId, lastId) });
        }
    }
}
