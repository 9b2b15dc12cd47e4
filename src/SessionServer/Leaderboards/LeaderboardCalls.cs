namespace Brightoak.Server;

internal static class LeaderboardCalls
{
    private const string ClanSuffix = ":clan";
    private const int MaxPageSize = 50;
    private const int PreviousEntries = 3;

    /// <summary>The season's board, and those on which the player has scored until a week after their end.</summary>
    public static GetLeaderBoardsListResponse List(PlayerRecord player, GetLeaderBoardsListRequest request)
    {
        var scored = player.Db.Query(
            $"SELECT id, payout, title, subtitle, ends FROM scores JOIN boards ON id = board WHERE player = {player.Id} AND ends > {player.Now - GameCalendar.Week} ORDER BY ends DESC, id",
            Leaderboards.ReadBoard
        );
        return new()
        {
            Entries =
            {
                from board in scored.Prepend(Boards.OfSeason(player.Config.Season)).DistinctBy(board => board.Id)
                let standing = Leaderboards.Standing(player.Db, board.Id, player.Id)
                select new BoardEntry
                {
                    BoardId = board.Id,
                    PayoutId = board.PayoutId,
                    LocalizedKeys = { $"[{board.Title}]", $"[{board.Subtitle}]" },
                    ExpireAt = board.Ends,
                    PlayerScore = standing.Score,
                    PlayerRank = standing.Rank,
                },
            },
        };
    }

    public static GetLeaderBoardResponse Page(PlayerRecord player, GetLeaderBoardRequest request)
    {
        Refusal.If(request.Offset < 0 || request.Limit < 0, Error.RequestMalformed);
        var limit = Math.Min(request.Limit, MaxPageSize);
        var byClan = request.BoardId.EndsWith(ClanSuffix);
        var boardId = byClan ? request.BoardId[..^ClanSuffix.Length] : request.BoardId;
        var reply = new GetLeaderBoardResponse
        {
            ExpireAt = player.Db.Number($"SELECT ends FROM boards WHERE id = {boardId}"),
            PreviousEntries = { Players(player.Db, request.PreviousBoardId, null, PreviousEntries, 0) },
        };
        if (!byClan)
        {
            reply.Entries.Add(Players(player.Db, boardId, null, limit, request.Offset));
            (reply.PlayerScore, reply.PlayerRank) = Leaderboards.Standing(player.Db, boardId, player.Id);
            return reply;
        }

        var ranking = Leaderboards.ClanRanking(player.Db, boardId);
        reply.Entries.Add(
            ranking
                .Skip(request.Offset)
                .Take(limit)
                .Select(entry => ClanEntry(ClanStore.Find(player.Realm, entry.ClanId)?.Info ?? Dissolved(entry.ClanId), entry.Score))
        );
        var ownClan = Leaderboards.ClanOn(player.Db, boardId, player.Id);
        var own = ranking.FindIndex(entry => entry.ClanId == ownClan);
        reply.PlayerRank = own < 0 ? Leaderboards.None : own + 1;
        reply.PlayerScore = own < 0 ? Leaderboards.None : ranking[own].Score;
        return reply;
    }

    public static GetLeaderBoardClanContributionResponse Contributions(PlayerRecord player, GetLeaderBoardClanContributionRequest request)
    {
        var entries = Players(player.Db, request.BoardId, request.ClanId, player.Config.ClanRules.MemberCapacity, 0);
        return new() { Entries = { entries }, TotalScore = entries.Sum(entry => entry.Score) };
    }

    private static List<LeaderboardEntry> Players(Database db, string boardId, string? clanId, int limit, int offset) =>
        db.Query(
            $"""
            SELECT score, accounts.id, accounts.name, icon, frame, coalesce(clans.name, '')
            FROM scores JOIN accounts ON accounts.id = scores.player
            LEFT JOIN members ON members.player = accounts.id LEFT JOIN clans ON clans.id = coalesce(scores.clan, members.clan)
            WHERE board = {boardId} AND ({clanId} IS NULL OR coalesce(scores.clan, members.clan) = {clanId})
            ORDER BY score DESC, turn LIMIT {limit} OFFSET {offset}
            """,
            row => new LeaderboardEntry
            {
                Score = row.GetInt64(0),
                PlayerEntry = new()
                {
                    PlayerKey = row.GetString(1),
                    PlayerData = new()
                    {
                        PlayerName = row.GetString(2),
                        PlayerIcon = (PlayerIconId)row.GetInt32(3),
                        PlayerIconFrame = (PlayerIconFrameId)row.GetInt32(4),
                    },
                    ClanName = row.GetString(5),
                },
            }
        );

    /// <summary>It keeps its rank, so that those below it keep theirs.</summary>
    private static ClanShortInfo Dissolved(string clanId) => new() { ClanDbKey = clanId, Name = "–" };

    private static LeaderboardEntry ClanEntry(ClanShortInfo clan, long score) =>
        new()
        {
            Score = score,
            ClanEntry = new()
            {
                ClanKey = clan.ClanDbKey,
                ClanData = new()
                {
                    ClanName = clan.Name,
                    BannerIcon = clan.BannerIcon,
                    MemberCount = clan.MemberCount,
                },
            },
        };
}
