// TODO: the list of leaderboards.
public partial class LeaderboardListModal : Modal
{
    public static LeaderboardListModal? Open() => null;

    public void Setup() { }
}
