public partial class LeaderboardModal
{
    public enum ELeaderboardTabs
    {
        Solo = 0,
        Clans = 1,
    }

    /// <summary>Describes one board.</summary>
    public sealed class Params
    {
        /// <summary>Without the suffix that asks for its clan variant.</summary>
        public string BoardId { get; init; } = "";
        public string BoardPayoutId { get; init; } = "";
        public LocalizationGlobals.LocalizedKey? LocalizedTitle { get; init; }
        public ELeaderboardTabs SelectedTab { get; set; }
    }
}
