/// <summary>
/// Binds the generic panel tabs to the Solo and Clans tabs.
/// </summary>
public class LeaderboardTabController : PanelTabController<LeaderboardModal.ELeaderboardTabs>;
