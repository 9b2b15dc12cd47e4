namespace Brightoak.Server;

/// <summary>
/// Ends boards and seasons. Players are paid only at their next login, which may be weeks later, so the first transaction after an end
/// fixes what they are paid for before it does anything else.
/// </summary>
internal sealed class Deadlines(Realm realm)
{
    private long _checkedUntil;

    public void CatchUp()
    {
        var now = realm.Now;
        if (now == _checkedUntil)
            return;
        // The clock may have been set back. What ends from then on is due again.
        var since = Math.Min(_checkedUntil, now);
        realm.AfterCommit(() => _checkedUntil = now);

        var db = realm.Db;
        var season = realm.Config.Season.CurrentSeason;
        var ended = db.Query(
            $"SELECT id, payout, title, subtitle, ends FROM boards WHERE ends > {since} AND ends <= {now}",
            Leaderboards.ReadBoard
        );
        foreach (var board in ended)
        {
            var isSeason = board.PayoutId == season.TrophyLeaderboardPayoutId;
            if (isSeason && !Leaderboards.IsClosed(db, board.Id))
                realm.InhabitantActivity.FinishSeason(board);
            if (Leaderboards.Close(db, board.Id) && isSeason && season.ResetTrophyProgression)
                db.Execute(
                    $"UPDATE accounts SET trophies = coalesce((SELECT score FROM scores WHERE board = {season.Id} AND player = accounts.id), 0)"
                );
        }
    }

    /// <summary>
    /// Starts the season for a player whose record is from an earlier one. Their trophies are those that the season's board has for them,
    /// which are none unless the clock was ahead. The trophy road asks for the most ever held, and these stay.
    /// </summary>
    public static void EnterSeason(PlayerRecord player)
    {
        var season = player.Config.Season.CurrentSeason;
        var inventory = player.Inventory;
        if (inventory.LastSeasonId == season.Id)
            return;
        inventory.LastSeasonId = season.Id;
        if (season.ResetTrophyProgression)
            inventory.Player.Trophies = (int)Math.Max(0, Leaderboards.Standing(player.Db, season.Id, player.Id).Score);
    }
}
