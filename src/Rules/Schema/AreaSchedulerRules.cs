public static class AreaSchedulerRules
{
    extension(SpecialEvents.Types.AreaScheduler area)
    {
        /// <summary>True if the area's level id names an area of the campaign, whose title and leaderboard it shares.</summary>
        public bool IsCampaignArea =>
            area.GamePlay?.GameMode is GameModeType.Campaign or GameModeType.CoopCampaign or GameModeType.EventsModeLevel;
    }
}
