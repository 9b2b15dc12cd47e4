using BoardType = Proto.LeaderBoards.Types.LeaderBoardType;

namespace Brightoak.Server;

/// <summary>Scores and their ranking. Of equal scores the earlier one ranks higher; a clan's score is the sum of its members'.</summary>
internal static class Leaderboards
{
    public const int None = -1;

    /// <summary>Replaces the player's score. A score of 0 puts nobody on a board, and an ended board takes none.</summary>
    public static void Post(PlayerRecord player, Board board, long score)
    {
        var record = player.Rules.GetLeaderBoardProgress(board.Id);
        if (score == (record?.LastPostedScore ?? 0) || board.Ends <= player.Now)
            return;
        if (record is null)
            player.Progress.LeaderBoardProgress.Boards.Add(record = new() { Id = board.Id, PlayerLevelAtFirstPost = player.Level });
        record.LastPostedScore = score;
        record.LastPostTimestamp = player.Now;
        Write(player.Db, board, player.Id, score);
    }

    /// <summary>A board shows its end even before anybody has scored.</summary>
    public static void Open(Database db, Board board) =>
        db.Execute($"INSERT OR IGNORE INTO boards VALUES ({board.Id}, {board.PayoutId}, {board.Title}, {board.Subtitle}, {board.Ends})");

    public static bool Exists(Database db, string boardId) => db.Text($"SELECT id FROM boards WHERE id = {boardId}") is not null;

    public static void Write(Database db, Board board, string playerId, long score)
    {
        Open(db, board);
        // If the machine's clock was ahead for a while, a board may have paid before its end. It doesn't pay again.
        db.Execute(
            $"""
            INSERT OR REPLACE INTO scores (board, player, score, paid) VALUES ({board.Id}, {playerId}, {score},
                coalesce((SELECT paid FROM scores WHERE board = {board.Id} AND player = {playerId}), 0))
            """
        );
    }

    public static bool IsClosed(Database db, string boardId) =>
        db.Number($"SELECT count(*) FROM scores WHERE board = {boardId} AND clan IS NOT NULL") > 0;

    /// <summary>
    /// Fixes for which clan each player has scored, because they may leave it before they are paid. Returns false if that was done before.
    /// </summary>
    public static bool Close(Database db, string boardId) =>
        db.Execute(
            $"""
            UPDATE scores SET clan = coalesce((SELECT members.clan FROM members WHERE members.player = scores.player), '')
            WHERE board = {boardId} AND clan IS NULL
            """
        ) > 0;

    public static (long Score, long Rank) Standing(Database db, string boardId, string playerId) =>
        db.Query(
                $"""
                SELECT own.score, (SELECT count(*) FROM scores other WHERE other.board = own.board
                    AND (other.score > own.score OR (other.score = own.score AND other.turn <= own.turn)))
                FROM scores own WHERE board = {boardId} AND player = {playerId}
                """,
                row => (row.GetInt64(0), row.GetInt64(1))
            )
            .FirstOrDefault((None, None));

    /// <summary>The clan for which the player scores on a board, or has scored if it is closed; null or empty for none.</summary>
    public static string? ClanOn(Database db, string boardId, string playerId) =>
        db.Text($"SELECT clan FROM scores WHERE board = {boardId} AND player = {playerId} AND clan IS NOT NULL")
        ?? ClanStore.ClanIdOf(db, playerId);

    /// <summary>Best first. The clans of a closed board may have been dissolved since.</summary>
    public static List<(string ClanId, long Score)> ClanRanking(Database db, string boardId) =>
        db.Query(
            $"""
            SELECT coalesce(scores.clan, members.clan) AS side, sum(score) FROM scores LEFT JOIN members USING (player)
            WHERE board = {boardId} AND side != '' GROUP BY side ORDER BY 2 DESC, max(turn)
            """,
            row => (row.GetString(0), row.GetInt64(1))
        );

    /// <summary>Puts the rewards of the player's ended boards into the inbox, once each.</summary>
    public static void PayEnded(PlayerRecord player)
    {
        var ended = player.Db.Query(
            $"SELECT id, payout, title, subtitle, ends FROM scores JOIN boards ON id = board WHERE player = {player.Id} AND paid = 0 AND ends BETWEEN 1 AND {player.Now}",
            ReadBoard
        );
        foreach (var board in ended)
        {
            var (score, rank) = Standing(player.Db, board.Id, player.Id);
            Pay(player, board, BoardType.TypeSolo, score, rank);
            if (ClanOn(player.Db, board.Id, player.Id) is { Length: > 0 } clanId)
                Pay(
                    player,
                    board,
                    BoardType.TypeClan,
                    score,
                    ClanRanking(player.Db, board.Id).FindIndex(entry => entry.ClanId == clanId) + 1
                );
            player.Db.Execute($"UPDATE scores SET paid = 1 WHERE board = {board.Id} AND player = {player.Id}");
            player.Progress.LeaderBoardProgress.Boards.RemoveAll(record => record.Id == board.Id);
        }
    }

    public static Board ReadBoard(Microsoft.Data.Sqlite.SqliteDataReader row) =>
        new(row.GetString(0), row.GetString(1), row.GetString(2), row.GetString(3), row.GetInt64(4));

    private static void Pay(PlayerRecord player, Board board, BoardType type, long score, long rank)
    {
        var payout = player.Rules.GetLeaderBoardPayoutByType(board.Id, board.PayoutId, type);
        if (payout is null || score < payout.MinContribution)
            return;
        var reached = payout.RankPayouts.FirstOrDefault(tier => tier.Rank[0] <= rank && (rank <= tier.Rank[^1] || tier.Rank[^1] == None));
        if (reached is null)
            return;
        Inbox.Send(
            player,
            new()
            {
                Type = InboxItem.Types.Type.LeaderboardReward,
                Icon = InboxItem.Types.Icon.Leaderboard,
                Title = "msg:leaderboard_reward_title",
                Message = type == BoardType.TypeClan ? "msg:leaderboard_clan_place" : "msg:leaderboard_place",
                MessageArgs = { $"{rank}", $"[{board.Title}]" },
                Prize = reached.Reward,
            }
        );
    }
}
