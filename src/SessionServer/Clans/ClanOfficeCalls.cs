/*
 * Handles the requests that run a clan: settings, message, join requests, kicks and roles. Each
 * method finds the sender's clan through ClanStore and checks the sender's role against
 * player.Rules before it changes or lists anything. Where the role alone decides, OwnClan does
 * both steps; Kick and ChangeRole also weigh the target's role. Membership then makes the changes
 * to members and requests, and checks no rights itself.
 */
namespace Brightoak.Server;

/// <summary>What a member may do by their role. It is always about the sender's own clan, whatever key the request names.</summary>
internal static class ClanOfficeCalls
{
    private const int MaxMessageLength = 100;
    /// <summary>
    /// Counted before duplicates are removed.
    /// </summary>
    private const int MaxAnswers = 1000;

    public static ChangeClanSettingsResponse ChangeSettings(PlayerRecord player, ChangeClanSettingsRequest request)
    {
        var clan = OwnClan(player, player.Rules.CanEditClanSettings);
        var settings = request.ClanInfo ?? throw new Refusal(Error.RequestMalformed);
        ClanCalls.RequireValidSettings(player, settings.BannerIcon, request.Description, settings.ClanType);
        player.Db.Execute(
            $"UPDATE clans SET banner = {settings.BannerIcon}, description = {request.Description}, type = {settings.ClanType} WHERE id = {clan.Id}"
        );
        // An open clan takes everybody, so nobody answers its requests any more.
        if (settings.ClanType == ClanType.Open)
        {
            // Accepting comes first: Join deletes the requests of those who get in, so
            // CloseRequests finds just the ones left without room and mails them a refusal.
            Membership.AcceptRequests(clan);
            Membership.CloseRequests(clan);
        }
        return new();
    }

    public static ChangeClanMessageResponse ChangeMessage(PlayerRecord player, ChangeClanMessageRequest request)
    {
        var clan = OwnClan(player, player.Rules.CanChangeClanMessage);
        Refusal.If(request.NewMessage.Length > MaxMessageLength, Error.RequestMalformed);
        // The time starts the message's expiry, which ClanStore.InfoFor works out on reading.
        player.Db.Execute($"UPDATE clans SET message = {request.NewMessage}, message_time = {player.Now} WHERE id = {clan.Id}");
        return new();
    }

    public static PlayerJoinRequestListResponse ListRequests(PlayerRecord player, PlayerJoinRequestListRequest request)
    {
        var clan = OwnClan(player, player.Rules.CanHandleJoinRequests);
        var applicants = player.Db.Query(
            $"SELECT id, name FROM join_requests JOIN accounts ON id = player WHERE clan = {clan.Id} ORDER BY name",
            row => (Id: row.GetString(0), Name: row.GetString(1))
        );
        // Both lists come from the same rows, so equal positions belong to the same applicant.
        return new()
        {
            PlayerDbKeys = { applicants.Select(applicant => applicant.Id) },
            PlayerNames = { applicants.Select(applicant => applicant.Name) },
        };
    }

    public static RequestToJoinClanAnswerResponse AnswerRequests(PlayerRecord player, RequestToJoinClanAnswerRequest request)
    {
        var clan = OwnClan(player, player.Rules.CanHandleJoinRequests);
        Refusal.If(request.TargetPlayerKeys.Count > MaxAnswers, Error.RequestMalformed);
        var reply = new RequestToJoinClanAnswerResponse();
        foreach (var id in request.TargetPlayerKeys.Distinct())
        {
            // The request is dropped whatever the answer, and the result tells whether there was
            // one. Without it, a key sent by the client could bring in or mail a player who never
            // asked.
            var hadAsked = Membership.DropRequest(player.Db, clan.Id, id);
            // Somebody who has joined a clan in the meantime is reported back instead of being
            // enrolled twice. A rejection skips this and goes by hadAsked alone.
            if (request.Accept && ClanStore.ClanIdOf(player.Db, id) is not null)
                reply.PlayersAlreadyInClanKeys.Add(id);
            else if (hadAsked)
            {
                var applicant = player.Realm.Player(id);
                if (request.Accept)
                {
                    Refusal.If(clan.IsFull, Error.ClanIsFull);
                    Membership.Join(applicant, clan.Id);
                    Membership.Mail(applicant, "clan_request_accepted");
                }
                else
                    Membership.MailNo(applicant, clan, "rejected");
            }
        }
        return reply;
    }

    public static KickClanMemberResponse Kick(PlayerRecord player, KickClanMemberRequest request)
    {
        var clan = ClanStore.RequireOwn(player);
        // RoleOfMember refuses a target outside this clan, so a key from another clan never
        // reaches Remove.
        Refusal.Unless(player.Rules.CanKickMember(clan.RoleOf(player.Id), RoleOfMember(clan, request.TargetPlayerKey)), Error.NotUnlocked);
        var member = player.Realm.Player(request.TargetPlayerKey);
        Membership.Remove(member, clan, kicked: true);
        // Their chat closes at once, so its line is no explanation.
        Membership.Mail(member, "clan_kick");
        return new();
    }

    public static ChangeClanMemberRoleResponse ChangeRole(PlayerRecord player, ChangeClanMemberRoleRequest request)
    {
        var rules = player.Rules;
        var clan = ClanStore.RequireOwn(player);
        var own = clan.RoleOf(player.Id);
        var current = RoleOfMember(clan, request.TargetPlayerKey);
        // Two conditions must hold: the sender may move this member at all, and the wanted role is
        // among those the rules offer for the pair of roles.
        var allowed = request.IsPromotion
            ? rules.CanPromoteMember(own, current) && rules.GetPromotionRoles(current, own).Contains(request.TargetRole)
            : rules.CanDemoteMember(own, current) && rules.GetDemotionRoles(current, own).Contains(request.TargetRole);
        Refusal.Unless(allowed, Error.NotUnlocked);
        // A computer player would accept every request, and never hand the clan back.
        Refusal.If(request.TargetRole == ClanMemberRole.Leader && player.Realm.Player(request.TargetPlayerKey).IsCpu, Error.NotUnlocked);

        // If the target becomes leader, the sender steps down to ClanHierarchy[^2]. The hierarchy
        // starts with the lowest role, so of four entries that is index 2, the second highest.
        Membership.SetRole(player.Db, request.TargetPlayerKey, request.TargetRole);
        Membership.Mail(player.Realm.Player(request.TargetPlayerKey), request.IsPromotion ? "clan_promotion" : "clan_demotion");
        // A clan has one leader.
        if (request.TargetRole == ClanMemberRole.Leader)
            Membership.SetRole(player.Db, player.Id, player.Config.ClanRules.ClanHierarchy[^2]);
        return new();
    }

    /// <summary>
    /// Without a clan the refusal is ClanNotFound; with one but without the right it is
    /// NotUnlocked.
    /// </summary>
    private static Clan OwnClan(PlayerRecord player, Func<ClanMemberRole, bool> hasRight)
    {
        var clan = ClanStore.RequireOwn(player);
        Refusal.Unless(hasRight(clan.RoleOf(player.Id)), Error.NotUnlocked);
        return clan;
    }

    /// <summary>
    /// Turns NotMember into a refusal, so callers compare real roles.
    /// </summary>
    private static ClanMemberRole RoleOfMember(Clan clan, string playerId) =>
        clan.RoleOf(playerId) is not ClanMemberRole.NotMember and var role ? role : throw Refusal.Unknown();
}
