/*
 * Gives the computer-run accounts trophies, logins, clan wins and leaderboard scores, worked out
 * from the clock and a hash. CatchUp does the round: profiles and wins first, then the clans
 * through ReturnClans, then the boards that RunningBoards yields. Zeal and Noise depend on nothing
 * but an inhabitant's index and an occasion number, so a repeated round finds the same zeal and
 * Elapsed makes the results grow. A restart or a missed hour thus needs no repair, as long as the
 * order of Inhabitants.Ids stays the same.
 */
using AreaScheduler = Proto.SpecialEvents.Types.AreaScheduler;

namespace Brightoak.Server;

/// <summary>
/// What the inhabitants have achieved is a function of the clock. It is written out by the first call of each hour, so nothing
/// runs in the background.
/// </summary>
internal sealed class InhabitantActivity(Realm realm)
{
    private const int MostTrophies = 700;
    /// <summary>
    /// Wins are rounded, so a full week with a zeal just above 0.9 already gives 5.
    /// </summary>
    private const int MostWinsPerWeek = 5;
    private const double ShareOnBoards = 0.4;

    /// <summary>
    /// No hour equals -1, so the first call after a start does the round.
    /// </summary>
    private long _hour = -1;

    public void CatchUp()
    {
        var hour = realm.Now / GameCalendar.Hour;
        if (hour == _hour)
            return;
        // Set on commit, so that a round that is rolled back is done again by the next call.
        realm.AfterCommit(() => _hour = hour);

        var ids = Inhabitants.Ids(realm.Db);
        var season = Boards.OfSeason(realm.Config.Season);
        Leaderboards.Open(realm.Db, season);
        foreach (var (index, id) in ids.Index())
        {
            var player = realm.Player(id);
            var profile = player.Inventory.Player;
            // Occasion 0 gives an inhabitant the same zeal in every season. A zeal of 0.25 halfway
            // through the month makes 87 trophies, and a new month starts near 0 again, which is
            // why the maximum is kept apart.
            profile.Trophies = (int)(MostTrophies * Zeal(index, 0) * Elapsed(GameCalendar.MonthOf(realm.Now)));
            profile.MaxTrophies = Math.Max(profile.MaxTrophies, profile.Trophies);
            if (profile.Trophies > 0)
                Leaderboards.Write(realm.Db, season, id, profile.Trophies);
            // The last login lies within the past day: a zeal of 0.25 puts it 18 hours back. The
            // hour is the occasion, so it changes with each round.
            realm.Db.Execute(
                $"UPDATE accounts SET last_login = {realm.Now - (long)(GameCalendar.Day * (1 - Zeal(index, hour)))} WHERE id = {id}"
            );
            // Last week is written again as complete, since its last round may have come before
            // its end or not at all.
            WriteWins(id, index, GameCalendar.WeekNumber(realm.Now) - 1, elapsed: 1);
            WriteWins(id, index, GameCalendar.WeekNumber(realm.Now), Elapsed(GameCalendar.WeekOf(realm.Now)));
        }
        ReturnClans();
        // A new server shows the last winners, too.
        if (Boards.OfPreviousSeason(realm.Config.Season) is var previous && !Leaderboards.Exists(realm.Db, previous.Id))
            FinishSeason(previous);
        // The salt is the board's position in RunningBoards, so changing the order there changes
        // who enters and with what score. Entry uses occasions from Ends upwards and the score
        // those below Ends, which keeps the two independent for a board.
        foreach (var (salt, (board, best, elapsed)) in RunningBoards().Index())
        foreach (var (index, id) in ids.Index())
            if (
                Noise(index, board.Ends + salt) < ShareOnBoards
                && (long)(best * elapsed * Zeal(index, board.Ends - salt - 1)) is > 0 and var score
            )
                Leaderboards.Write(realm.Db, board, id, score);
    }

    /// <summary>Writes what a season has ended with. The server may have been off for its last days.</summary>
    public void FinishSeason(Board season)
    {
        // The zeal is the one that CatchUp uses for trophies, here without Elapsed, so the final
        // standing continues the running one.
        foreach (var (index, id) in Inhabitants.Ids(realm.Db).Index())
            if ((int)(MostTrophies * Zeal(index, 0)) is > 0 and var trophies)
                Leaderboards.Write(realm.Db, season, id, trophies);
    }

    /// <summary>In older databases inhabitants may lead the clans of players, or accounts that nobody can open any more.</summary>
    private void ReturnClans()
    {
        // Accounts of players with neither a guest id nor a login name, while they are still in a
        // clan.
        var givenUp = realm.Db.Query(
            $"SELECT id FROM accounts JOIN members ON id = player WHERE NOT is_cpu AND guest_id IS NULL AND login_name IS NULL",
            row => realm.Player(row.GetString(0))
        );
        givenUp.ForEach(AccountStore.Abandon);

        // Read after the accounts above are given up, so a change of leader made there is seen.
        var leaders = realm.Db.Query(
            $"SELECT player, clan FROM members JOIN accounts ON id = player WHERE is_cpu AND role = {ClanMemberRole.Leader}",
            row => (Id: row.GetString(0), ClanId: row.GetString(1))
        );
        foreach (var (id, clanId) in leaders)
        {
            // Clans with a computer-run name keep their leader. In others the leader steps down to
            // the second-last role first, and then a new one is chosen.
            if (ClanStore.Require(realm, clanId) is var clan && NameRules.LooksComputerRun(clan.Info.Name))
                continue;
            Membership.SetRole(realm.Db, id, realm.Config.ClanRules.ClanHierarchy[^2]);
            Membership.ChooseLeader(clan);
        }
    }

    /// <summary>From 0 to 1, and mostly low: a few play much, most play little.</summary>
    private static double Zeal(int inhabitant, long occasion) => Math.Pow(Noise(inhabitant, occasion), 2);

    private static double Noise(int inhabitant, long occasion)
    {
        // The factor 1009 keeps pairs of occasion and inhabitant apart while indexes stay below
        // it. Adding 1 avoids an input of 0, which would hash to 0.
        var bits = (ulong)(occasion * 1009 + inhabitant + 1) * 0x9E3779B97F4A7C15;
        bits = (bits ^ bits >> 31) * 0xBF58476D1CE4E5B9;
        // The upper 53 bits fit a double exactly, so the result may be 0 but stays below 1.
        return (bits >> 11) / (double)(1UL << 53);
    }

    /// <summary>
    /// Runs from 0 at the start to 1 at the end and is not clamped, so callers pass periods that
    /// contain the present.
    /// </summary>
    private double Elapsed(TimeRange period) => (realm.Now - period.From.Seconds) / (double)(period.To.Seconds - period.From.Seconds);

    /// <summary>
    /// Selecting from members supplies the clan, and an inhabitant without one gets no row.
    /// </summary>
    private void WriteWins(string id, int index, long week, double elapsed) =>
        realm.Db.Execute(
            $"INSERT OR REPLACE INTO clan_wins SELECT clan, {week}, player, {(int)Math.Round(MostWinsPerWeek * elapsed * Zeal(index, week))} FROM members WHERE player = {id}"
        );

    /// <summary>Each with the score that the keenest inhabitant has by its end.</summary>
    private IEnumerable<(Board Board, int Best, double Elapsed)> RunningBoards()
    {
        var config = realm.Config;
        foreach (var area in config.Campaign.Pois.Where(area => area.LeaderboardPayoutId != "" && !area.Hidden))
            yield return (Boards.OfCampaignArea(config.Season, area), 12_000, 1);

        var runs = realm.Events.Events.Where(run => run.TimeValidity.IsInRange(realm.Now)).ToList();
        foreach (var run in runs)
        {
            foreach (var board in run.EventCurrencyLeaderboards)
                yield return (Boards.OfEventCurrency(run, board), 3_000, Elapsed(run.TimeValidity));
            // An area without a time range is left out, and the pattern on FindBoard's result does
            // not match null.
            foreach (var area in run.AreaScheduler.Where(area => area.TimeValidity?.IsInRange(realm.Now) == true))
                if (FindBoard(run, area) is var (board, best))
                    yield return (board, best, Elapsed(area.TimeValidity));
        }

        // The best is one and a half times the quest's goal in whole numbers: a goal of 25 gives
        // 37.
        foreach (var mini in config.Season.MiniEvents.MiniEvents_.Where(mini => mini.TimeValidity.IsInRange(realm.Now)))
        foreach (var quest in config.Quests.Quests_.Where(quest => quest.HasLeaderBoardId && mini.QuestIds.Contains(quest.Id)))
            yield return (
                Boards.OfMiniEvent(mini.Id, quest.LeaderBoardId, mini.Banner.Title, mini.TimeValidity.To.Seconds),
                (quest.Goal.KillCount?.Count ?? quest.Goal.LevelProgress?.TimesWon ?? quest.Goal.IntValue) * 3 / 2,
                Elapsed(mini.TimeValidity)
            );

        // An event also shows the boards of areas that ended before this server's first start.
        foreach (var run in runs)
        foreach (var area in run.AreaScheduler.Where(area => area.TimeValidity?.To.Seconds <= realm.Now))
            if (FindBoard(run, area) is var (board, best) && !Leaderboards.Exists(realm.Db, board.Id))
                yield return (board, best, 1);
    }

    private (Board Board, int Best)? FindBoard(SpecialEvent run, AreaScheduler area)
    {
        if (area.GamePlay is null)
            return null;

        // For a campaign area the id comes from the campaign's own place. The area's id is the
        // fallback when no place matches.
        var payout =
            realm.Config.Campaign.Pois.FirstOrDefault(poi => area.IsCampaignArea && poi.Id == area.GamePlay.LevelId)?.LeaderboardPayoutId
            ?? area.LeaderboardPayoutId;
        // Modes score on different scales, so each has its own best.
        var best = area.GamePlay.GameMode switch
        {
            GameModeType.WaveChallenge => 30,
            GameModeType.MegaBoss => 120_000,
            _ => 8_000,
        };
        return payout == "" ? null : (Boards.OfEventArea(run, area, payout), best);
    }
}
