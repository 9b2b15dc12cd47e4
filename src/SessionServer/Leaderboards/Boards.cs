namespace Brightoak.Server;

/// <summary>The boards, under the ids by which clients ask for them.</summary>
internal static class Boards
{
    private const string Meta = "MetaGameTexts/";

    public static Board OfSeason(GameSeasonConfiguration season) =>
        new(
            season.CurrentSeason.Id,
            season.CurrentSeason.TrophyLeaderboardPayoutId,
            "GeneralTexts/ui:season_leaderboard",
            Meta + "gm:arena_title",
            season.NextSeasonTimestamp.Seconds
        );

    public static Board OfPreviousSeason(GameSeasonConfiguration season) =>
        OfSeason(season) with
        {
            Id = season.PreviousSeason.Id,
            PayoutId = season.PreviousSeason.TrophyLeaderboardPayoutId,
            Ends = season.CurrentSeason.StartTime.Seconds,
        };

    /// <summary>It pays and starts over with each season.</summary>
    public static Board OfCampaignArea(GameSeasonConfiguration season, Campaign.Types.Area area) =>
        new(
            season.GetAreaBoardId(area),
            area.LeaderboardPayoutId,
            Meta + area.Title,
            Meta + "gm:campaign_title",
            season.NextSeasonTimestamp.Seconds
        );

    public static Board OfEventArea(SpecialEvent run, SpecialEvents.Types.AreaScheduler area, string payoutId) =>
        new(
            $"{run.Id}:{area.Id}",
            payoutId,
            Meta + area.Presentation.Title,
            Meta + run.Title,
            (area.TimeValidity ?? run.TimeValidity).To.Seconds
        );

    public static Board OfEventCurrency(SpecialEvent run, SpecialEvent.Types.EventCurrencyLeaderboard board) =>
        new(board.GetLeaderBoardId(run.Id), board.LeaderboardPayoutId, Meta + "cur:event", Meta + run.Title, run.TimeValidity.To.Seconds);

    public static Board OfMiniEvent(string id, string payoutId, string title, long ends) =>
        new(id, payoutId, Meta + title, Meta + "gm:mini_event_title", ends);
}
