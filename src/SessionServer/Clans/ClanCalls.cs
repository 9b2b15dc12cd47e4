namespace Brightoak.Server;

/// <summary>Finding, founding, joining and leaving clans.</summary>
internal static class ClanCalls
{
    private const int MaxListed = 30;
    private const int MaxDescriptionLength = 500;

    public static ClanInfoListResponse List(PlayerRecord player, ClanInfoListRequest request) =>
        new() { Clans = { Search(player.Realm, "") } };

    public static FindClanResponse Find(PlayerRecord player, FindClanRequest request) =>
        new() { Clans = { Search(player.Realm, request.QueryString.Trim()) } };

    public static ClanInfoResponse Describe(PlayerRecord player, ClanInfoRequest request)
    {
        var clan = ClanStore.Require(player.Realm, request.ClanKey);
        var members = clan.Members();
        return new()
        {
            Clan = clan.Info,
            Description = clan.Description,
            CreatedTimeUnix = clan.Created,
            RoleOfPlayer = clan.RoleOf(player.Id),
            LocalPlayerHasPendingRequest =
                player.Db.Number($"SELECT count(*) FROM join_requests WHERE clan = {clan.Id} AND player = {player.Id}") > 0,
            PlayerDbKeys = { members.Select(member => member.Id) },
            PlayerNames = { members.Select(member => member.Name) },
            PlayerTrophies = { members.Select(member => member.Trophies) },
            PlayerRoles = { members.Select(member => member.Role) },
            PlayerLastLoginTimeUnix = { members.Select(member => member.LastLogin) },
            PlayerIcons = { members.Select(member => member.Icon) },
            PlayerIconFrames = { members.Select(member => member.Frame) },
        };
    }

    public static CreateClanResponse Create(PlayerRecord player, CreateClanRequest request)
    {
        RequireClanless(player);
        var name = NameRules.Tidy(request.Name);
        var limit = player.Config.ClanRules.ClanNameCharacterLimit;
        Refusal.If(name.Length < limit.Min || name.Length > limit.Max, Error.RequestMalformed);
        // The form stays open on this error, so that the player can choose another name.
        Refusal.If(!NameRules.IsReadable(name) || NameRules.LooksComputerRun(name), Error.ClanNameHasProfanity);
        RequireValidSettings(player, request.BannerIcon, request.Description, request.ClanType);
        Refusal.If(player.Db.Number($"SELECT count(*) FROM clans WHERE name = {name} COLLATE ANY_CASE") > 0, Error.ClanAlreadyExist);

        player.SpendGold(player.Config.ClanRules.CreationCost);
        Inhabitants.Visit(Membership.Found(player, name, request.BannerIcon, request.Description, request.ClanType));
        return new();
    }

    public static JoinClanResponse Join(PlayerRecord player, ClanMemberStatusChangeRequest request)
    {
        var clan = ClanStore.Require(player.Realm, request.TargetClanKey);
        RequireClanless(player);
        Refusal.If(clan.IsFull, Error.ClanIsFull);
        Refusal.If(clan.Info.ClanType == ClanType.Closed, Error.NotUnlocked);
        Enter(player, clan);
        return new() { MegaBossProgress = { MegaBossCalls.ClanBosses(player) } };
    }

    public static RequestToJoinClanResponse Apply(PlayerRecord player, RequestToJoinClanRequest request)
    {
        var clan = ClanStore.Require(player.Realm, request.TargetClanKey);
        if (!request.WantsToJoin)
        {
            // A request that has been accepted can't be taken back.
            Refusal.If(clan.RoleOf(player.Id) != ClanMemberRole.NotMember, Error.AlreadyMemberOfClan);
            Membership.DropRequest(player.Db, clan.Id, player.Id);
            return new();
        }
        RequireClanless(player);
        Refusal.If(clan.IsFull, Error.ClanIsFull);
        // A computer-run leader takes everybody, at once.
        if (clan.Members().Any(member => member is { IsCpu: true, Role: ClanMemberRole.Leader }))
            Enter(player, clan);
        else
            Membership.Apply(player.Db, clan.Id, player.Id);
        return new();
    }

    public static LeaveClanResponse Leave(PlayerRecord player, ClanMemberStatusChangeRequest request)
    {
        if (ClanStore.ClanOf(player) is { } clan)
            Membership.Remove(player, clan, kicked: false);
        return new();
    }

    public static void RequireValidSettings(PlayerRecord player, string banner, string description, ClanType type) =>
        Refusal.Unless(
            (banner == "" || player.Realm.Content.ClanBanners.Contains(banner))
                && description.Length <= MaxDescriptionLength
                && Enum.IsDefined(type),
            Error.RequestMalformed
        );

    /// <summary>The chat tells of each newcomer, so joining and leaving again and again would empty it.</summary>
    private static void Enter(PlayerRecord player, Clan clan)
    {
        Refusal.Unless(player.Realm.Limits.ChatLines.TryTake(player.Id), Error.TimerNotReady);
        Membership.Join(player, clan.Id);
    }

    private static void RequireClanless(PlayerRecord player)
    {
        player.Require(FeatureId.Clan);
        Refusal.If(ClanStore.ClanIdOf(player.Db, player.Id) is not null, Error.AlreadyMemberOfClan);
    }

    /// <summary>First the one of exactly that name, then the newest, so that friends find each other's. SQLite knows only the case of A to Z.</summary>
    private static IEnumerable<ClanShortInfo> Search(Realm realm, string namePart) =>
        realm
            .Db.Query($"SELECT id, name FROM clans ORDER BY rowid DESC", row => (Id: row.GetString(0), Name: row.GetString(1)))
            .Where(clan => clan.Name.Contains(namePart, StringComparison.OrdinalIgnoreCase))
            .OrderByDescending(clan => clan.Name.Equals(namePart, StringComparison.OrdinalIgnoreCase))
            .Take(MaxListed)
            .Select(clan => ClanStore.Require(realm, clan.Id).Info);
}
