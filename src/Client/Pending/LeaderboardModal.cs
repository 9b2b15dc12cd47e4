// TODO: a leaderboard.
public partial class LeaderboardModal : Modal
{
    public enum ELeaderboardTabs
    {
        Solo,
        Clans,
    }

    public sealed class Params
    {
        /// <summary>
        /// Both ids start as empty strings rather than null, while the title may be null.
        /// </summary>
        public string BoardId = "";
        public string BoardPayoutId = "";
        public LocalizationGlobals.LocalizedKey? LocalizedTitle;
    }
}
