using Brightoak.UI;
using Proto;
using static LocalizationGlobals;

public static class AreaSchedulerExtensions
{
    extension(SpecialEvents.Types.AreaScheduler area)
    {
        /// <summary>Returns the empty string for an area without a leaderboard.</summary>
        public string GetLeaderBoardPayoutId() => Init.Instance.MetaGame.GetLeaderBoardPayoutId(area);

        public LocalizedKey GetLocalizedTitle()
        {
            if (area.IsCampaignArea)
                return Init.Instance.MetaGame.GetAreaById(area.GamePlay.LevelId)?.LocalizedTitle ?? EMPTY;
            return area.Presentation is null ? EMPTY : AppTexts.MetaGame(area.Presentation.Title);
        }
    }
}
