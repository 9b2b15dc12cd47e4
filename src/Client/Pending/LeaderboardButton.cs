using Brightoak.UI;

// TODO: the button that opens a leaderboard. The mode screens leave 96 x 96 for it.
public partial class LeaderboardButton : Component, ITemplate
{
    public void Build(UiRect root) => root.Sized(96, 96);

    public void SetButtonTitle(LocalizationGlobals.LocalizedKey title) { }

    public void SetupSeasonButton(LeaderboardModal.ELeaderboardTabs tab) { }

    public void Setup(LeaderboardModal.Params current, LeaderboardModal.Params? previous) { }

    public void Setup(Proto.GameModeContext context) { }

    public void Setup(string eventId, Proto.SpecialEvents.Types.AreaScheduler area) { }

    public void AddOnClickCallback(Action callback) { }
}
