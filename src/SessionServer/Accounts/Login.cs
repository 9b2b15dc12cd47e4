using System.Text.Json.Nodes;

namespace Brightoak.Server;

internal static class Login
{
    public const string MapPackPath = "/maps/all.mpak";

    private const string ServerVersion = "1.0";
    private const int MaxTagLength = 64;

    /// <summary>Nobody can tell which of the two is the newer one.</summary>
    private const string OtherVersion =
        "Your game and this server are different versions of Brightoak. You can play alone here, but to fight together with others, "
        + "or against them, you need the same version as your host. Whoever has the older one has to update.";

    /// <summary>
    /// Never sends a pending game result: rewards are booked when a match ends, and clients show one only for the campaign. A notice
    /// tells of it.
    /// </summary>
    public static LoginResponse Handle(Realm realm, LoginAttempt attempt, string origin, System.Net.IPAddress localAddress)
    {
        var request = attempt.Request;
        var reply = new LoginResponse();
        if (Identities.Resolve(realm, attempt, reply) is not { } player)
            return reply;

        var session = new Session(player.Id, request.ServerTag[..Math.Min(request.ServerTag.Length, MaxTagLength)])
        {
            Origin = origin,
            LocalAddress = localAddress,
        };
        realm.AfterCommit(() => realm.Sessions.Add(session, realm.Now));
        realm.Db.Execute($"UPDATE accounts SET last_login = {realm.Now}, created = {player.CreateTimeUtc} WHERE id = {player.Id}");
        realm.Sessions.Store(session, realm.Published.Digest, realm.Now);
        player.Session = session;
        player.Doc.TotalNumLogins++;
        NewAccount.UnlockEarned(player);
        CatchUp.Run(player);
        Boosts.Renew(player, clientIsTold: true);

        reply.ResolvedProductGifts.Add(ProductGifts.Deliver(player));
        AddIdentity(reply, player, session);
        AddPlayerState(reply, player);
        AddContent(reply, realm, request, origin);
        if (session.ServerTag != realm.Options.ServerTag)
            reply.LoginAction = new() { Action = Proto.LoginAction.Types.Action.ShowMsg, Message = OtherVersion };
        return reply;
    }

    public static string SupportId(string playerId) => playerId[..8].ToUpperInvariant();

    public static string ChatId(string playerId) => "u_" + playerId;

    private static void AddIdentity(LoginResponse reply, PlayerRecord player, Session session)
    {
        reply.Cookie = session.Cookie;
        reply.CookieTimeout = Sessions.Timeout;
        reply.DisplayName = player.Name;
        reply.SupportId = SupportId(player.Id);
        reply.PlinxUid = ChatId(player.Id);
        reply.AnalyticsValues = new()
        {
            UserId = player.Id,
            DisplayName = player.Name,
            SessionId = Secrets.NewId(),
            ServerVersion = ServerVersion,
        };
        reply.VantorLoginPayload = new JsonObject
        {
            ["accessToken"] = session.AccessToken,
            ["accessTokenExpiresIn"] = Sessions.Timeout,
            ["player"] = new JsonObject { ["playerId"] = player.Id, ["customerId"] = reply.SupportId },
        }.ToJsonString();
        reply.Developer = player.Realm.Options.Developer;
        reply.AllowCheats = reply.Developer;
        reply.CreateTime = player.CreateTimeUtc;
        reply.UtcOffset = (int)player.UtcOffset;
        reply.TotalNumLogins = player.Doc.TotalNumLogins;
    }

    private static void AddPlayerState(LoginResponse reply, PlayerRecord player)
    {
        reply.Inventory = player.Inventory;
        reply.Progress = EventRecords.WithoutEmptyBanners(player);
        reply.SavedLoadouts.Add(player.Doc.SavedLoadouts);
        reply.Modifiers.Add(player.Doc.Modifiers);
        reply.RateTheGame = player.Doc.RateTheGame;
        reply.InboxItemCount = player.Doc.Inbox.Count;
        reply.PendingNotifications.Add(MatchBook.ReportUnseen(player));
        reply.ShopInventory = ShopWindow.For(player);
        reply.Assignment = MatchCalls.RunningAssignment(player);
        reply.ProductPlacement = Placements.AtLogin(player);
        reply.AdPlacementStatus = Ads.Status(player);
        reply.ElementalDungeonInfo = player.ElementalDungeonInfo;
        reply.PlayerClanInfo = ClanStore.MembershipOf(player);
        reply.ClanMegaBossProgress.Add(MegaBossCalls.ClanBosses(player));
    }

    private static void AddContent(LoginResponse reply, Realm realm, LoginRequest request, string origin)
    {
        reply.ServerNow = realm.Now;
        reply.Features = new() { MultiplayerEnabled = true, ClanChatEnabled = true };
        reply.AppConfiguration = realm.Content.AppConfiguration;
        reply.CurrentEvents = realm.Events;
        reply.AdBanners = realm.Banners;
        reply.ActivePvpModes.Add(realm.Content.ArenaModes(realm.Now));
        if (request.GameCfgDigest != realm.Published.Digest)
            reply.GameConfigurationBytes = realm.Published.ForClients;
        if (request.MapPakDigest != realm.MapPackDigest)
            reply.MapPakUrl = origin + MapPackPath;
    }
}
