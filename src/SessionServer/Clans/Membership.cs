using Proto.Plinx;

namespace Brightoak.Server;

/// <summary>Changes of who is in a clan, with their chat entries. The callers check the rights.</summary>
internal static class Membership
{
    public static Clan Found(PlayerRecord leader, string name, string banner, string description, ClanType type)
    {
        var id = Secrets.NewId();
        leader.Db.Execute(
            $"INSERT INTO clans (id, name, banner, description, type, created) VALUES ({id}, {name}, {banner}, {description}, {type}, {leader.Now})"
        );
        Join(leader, id, ClanMemberRole.Leader);
        return ClanStore.Find(leader.Realm, id)!;
    }

    /// <summary>A new member gets the lowest role unless another is given.</summary>
    public static void Join(PlayerRecord player, string clanId, ClanMemberRole? role = null)
    {
        Enrol(player, clanId, role ?? player.Config.ClanRules.ClanHierarchy[0]);
        player.Db.Execute($"DELETE FROM join_requests WHERE player = {player.Id}");
        Chat.Post(
            player,
            clanId,
            new PlinxSpecialMessage
            {
                UserJoined = new() { ChannelId = clanId, UserInfo = Chat.User(player) },
            }
        );
    }

    /// <summary>Adds a member without a word in the chat.</summary>
    public static void Enrol(PlayerRecord player, string clanId, ClanMemberRole role) =>
        player.Db.Execute(
            $"INSERT INTO members (player, clan, role, joined, week) VALUES ({player.Id}, {clanId}, {role}, {player.Now}, {GameCalendar.WeekNumber(player.Soon)})"
        );

    /// <summary>The player still gets the entry that tells of it; then their chat closes.</summary>
    public static void Remove(PlayerRecord player, Clan clan, bool kicked)
    {
        var realm = player.Realm;
        var wasLeader = clan.RoleOf(player.Id) == ClanMemberRole.Leader;
        Chat.Post(
            player,
            clan.Id,
            kicked
                ? new PlinxSpecialMessage
                {
                    UserKicked = new() { ChannelId = clan.Id, UserInfo = Chat.User(player) },
                }
                : new PlinxSpecialMessage
                {
                    UserLeft = new() { ChannelId = clan.Id, UserInfo = Chat.User(player) },
                }
        );
        realm.AfterCommit(() => realm.ChatRooms.Disconnect(player.Id));
        if (realm.Matchmaker.Waiting.Any(ticket => ticket.PlayerId == player.Id && ticket.Invitation?.ClanId == clan.Id))
        {
            realm.Matchmaker.Stop(player.Id);
            ShareCalls.WithdrawInvitations(player, new());
        }
        // Somebody who is kicked may not have been here since the last chest was won.
        ClanChest.Tally(player);
        ClanChest.MailPending(player);
        realm.Db.Execute($"DELETE FROM members WHERE player = {player.Id}");

        var rest = clan.Members();
        // Computer-run members don't keep a human's clan alive.
        if (rest.Count == 0 || (rest.All(member => member.IsCpu) && !NameRules.LooksComputerRun(clan.Info.Name)))
            Dissolve(clan);
        else if (wasLeader)
            ChooseLeader(clan);
    }

    /// <summary>The next in rank takes over: a human, if there is one.</summary>
    public static void ChooseLeader(Clan clan)
    {
        var realm = clan.Realm;
        var heir = clan.Members()
            .OrderBy(member => member.IsCpu)
            .ThenByDescending(member => realm.Config.ClanRules.ClanHierarchy.IndexOf(member.Role))
            .First();
        SetRole(realm.Db, heir.Id, ClanMemberRole.Leader);
        Mail(realm.Player(heir.Id), "clan_promotion");
    }

    public static void SetRole(Database db, string playerId, ClanMemberRole role) =>
        db.Execute($"UPDATE members SET role = {role} WHERE player = {playerId}");

    public static void Apply(Database db, string clanId, string playerId) =>
        db.Execute($"INSERT OR IGNORE INTO join_requests VALUES ({clanId}, {playerId})");

    /// <summary>Returns false if there was no such request.</summary>
    public static bool DropRequest(Database db, string clanId, string playerId) =>
        db.Execute($"DELETE FROM join_requests WHERE clan = {clanId} AND player = {playerId}") > 0;

    /// <summary>Takes in everybody who has asked, as long as there is room.</summary>
    public static void AcceptRequests(Clan clan)
    {
        foreach (var applicant in Applicants(clan).TakeWhile(_ => !clan.IsFull))
        {
            Join(applicant, clan.Id);
            Mail(applicant, "clan_request_accepted");
        }
    }

    public static void CloseRequests(Clan clan)
    {
        foreach (var applicant in Applicants(clan))
            MailNo(applicant, clan, "removed");
        clan.Realm.Db.Execute($"DELETE FROM join_requests WHERE clan = {clan.Id}");
    }

    /// <summary>Tells a player of what somebody else decided about them.</summary>
    public static void Mail(PlayerRecord player, string text) => Mail(player, text, "msg:" + text);

    /// <summary>Names the clan, because the player may have asked several.</summary>
    /// <param name="reason">"rejected" or "removed".</param>
    public static void MailNo(PlayerRecord applicant, Clan clan, string reason) =>
        Mail(applicant, "clan_request_" + reason, "clans:request_" + reason, clan.Info.Name);

    private static void Mail(PlayerRecord player, string text, string message, params string[] arguments)
    {
        // A full inbox would lose the older letter without taking the new one.
        if (player.IsCpu || Inbox.IsFull(player))
            return;
        var mail = new InboxItem
        {
            Type = InboxItem.Types.Type.ClanSystem,
            Title = $"msg:{text}_title",
            Message = message,
            MessageArgs = { arguments },
        };
        // The latest says it all, and nobody can fill another's inbox with these.
        var earlier = player.Doc.Inbox.LastOrDefault(IsEqual);
        player.Doc.Inbox.RemoveAll(IsEqual);
        Inbox.Send(player, mail);
        // An open inbox still shows the earlier one.
        if (earlier is not null)
            mail.Id = earlier.Id;

        bool IsEqual(InboxItem older) =>
            older.Type == mail.Type
            && older.Title == mail.Title
            && older.Message == mail.Message
            && older.MessageArgs.Equals(mail.MessageArgs);
    }

    private static List<PlayerRecord> Applicants(Clan clan) =>
        clan.Realm.Db.Query(
            $"SELECT player FROM join_requests WHERE clan = {clan.Id} ORDER BY rowid",
            row => clan.Realm.Player(row.GetString(0))
        );

    private static void Dissolve(Clan clan)
    {
        var (db, clanId) = (clan.Realm.Db, clan.Id);
        CloseRequests(clan);
        db.Execute($"DELETE FROM clans WHERE id = {clanId}");
        db.Execute($"DELETE FROM members WHERE clan = {clanId}");
        db.Execute($"DELETE FROM clan_wins WHERE clan = {clanId}");
        db.Execute($"DELETE FROM clan_bosses WHERE clan = {clanId}");
        db.Execute($"DELETE FROM chat WHERE clan = {clanId}");
    }
}
