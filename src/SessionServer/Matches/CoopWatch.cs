using Microsoft.AspNetCore.Http;

namespace Brightoak.Server;

/// <summary>The socket that tells a campaign map on which levels somebody waits for a partner.</summary>
internal static class CoopWatch
{
    /// <summary>One that the client has given up may arrive after its successor, which must stay.</summary>
    private const int MostOfOnePlayer = 2;

    private static readonly TimeSpan s_interval = TimeSpan.FromMilliseconds(250);

    public static async Task Serve(Realm realm, ApiHandler api, HttpContext http)
    {
        var link = new SocketLink();
        var playerId = await api.InTurn(
            http,
            () =>
            {
                var session = api.Authenticate(http);
                session.CoopWatches.Enqueue(link);
                if (session.CoopWatches.Count > MostOfOnePlayer)
                    session.CoopWatches.Dequeue().Close();
                return session.PlayerId;
            }
        );
        WatchMatchmakingUpdate? sent = null;
        void SendIfChanged(object? _) =>
            realm.Locked(() =>
            {
                var waiting = realm.Matchmaker.Waiting.Where(ticket =>
                    ticket.Battle.Mode == GameModeType.CoopCampaign
                    && ticket.PlayerId != playerId
                    && realm.Matchmaker.MayMeet(playerId, ticket.PlayerId)
                );
                var update = new WatchMatchmakingUpdate
                {
                    LevelsWithPendingMatches = { waiting.Select(ticket => ticket.Battle.LevelRef).Distinct() },
                };
                if (!update.Equals(sent))
                    link.Send(sent = update);
            });

        await using var timer = realm.Options.Clock.CreateTimer(SendIfChanged, null, TimeSpan.Zero, s_interval);
        realm.Locked(() => realm.Matchmaker.MapWatchers.Add(playerId));
        try
        {
            await link.Serve(http, _ => { });
        }
        finally
        {
            realm.Locked(() => realm.Matchmaker.MapWatchers.Remove(playerId));
        }
    }
}
