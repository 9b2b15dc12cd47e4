// TODO: the list of clans.
public partial class ClanBrowserPanel
{
    public static void SetClanListUpdatePending() { }
}
