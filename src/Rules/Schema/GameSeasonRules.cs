public static class GameSeasonRules
{
    extension(GameSeasonConfiguration seasons)
    {
        /// <summary>The id of a campaign area's leaderboard in the current season.</summary>
        public string GetAreaBoardId(Area area) => $"{seasons.CurrentSeason.Id}:{area.Id}";
    }
}
