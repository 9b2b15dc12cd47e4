public static class MatchViewResultRules
{
    extension(MatchViewResult match)
    {
        /// <summary>
        /// The player's seat in the battle, which the recording knows them by, or -1. The first half of the seats fights the second,
        /// but the result lists players of both sides in turn.
        /// </summary>
        public int SeatOf(string playerId)
        {
            var index = match.Players.ToList().FindIndex(player => player.PlayerId == playerId);
            return index > 0 ? index / 2 + index % 2 * (match.Players.Count / 2) : index;
        }
    }
}
