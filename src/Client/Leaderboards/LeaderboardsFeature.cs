/*
 * Registers the leaderboard modals with the UI templates and adds samples that open them with data
 * of the current player. The samples are lambdas, so the season, player and clan are read when a
 * sample is opened, not when Register runs.
 */
using Brightoak.UI;
using Proto;

namespace Brightoak;

[Feature]
public static class LeaderboardsFeature
{
    /// <summary>
    /// Worked out anew on each access, and needs a season that converts to board params.
    /// </summary>
    private static LeaderboardModal.Params Season =>
        LeaderboardButton.SeasonToBoardParams(Init.Instance.Player.GameConfiguration.Season.CurrentSeason)!;

    public static void Register()
    {
        UiTemplates.AddModal<LeaderboardModal>();
        UiTemplates.AddModal<LeaderboardListModal>();
        UiTemplates.AddModal<LeaderboardPayoutModal>();
        UiTemplates.AddModal<LeaderboardClanContributionModal>();
        AppSamples.Add("leaderboard-list", static () => LeaderboardListModal.Open().Setup(), "Veteran");
        // The season serves as its own previous board, so the winners panel is shown as well.
        AppSamples.Add("leaderboard", static () => LeaderboardModal.Open().Setup(Season, Season), "Veteran");
        AppSamples.Add(
            "leaderboard-clans",
            static () =>
                LeaderboardModal
                    .Open()
                    .Setup(Season.BoardId, Season.BoardPayoutId, Season.LocalizedTitle, LeaderboardModal.ELeaderboardTabs.Clans),
            "Veteran"
        );
        AppSamples.Add(
            "leaderboard-payouts",
            static () =>
                LeaderboardPayoutModal
                    .Open()
                    .Setup(Season.BoardId, Season.BoardPayoutId, Season.LocalizedTitle, LeaderBoards.Types.LeaderBoardType.TypeSolo, 2, 640)
        );
        // Needs a player who is in a clan, since the clan's key is read without a null check.
        AppSamples.Add(
            "leaderboard-contribution",
            static () => LeaderboardClanContributionModal.Open().Setup(Season.BoardId, Init.Instance.Player.ClanInfo!.ClanDbKey),
            "Veteran"
        );
    }
}
