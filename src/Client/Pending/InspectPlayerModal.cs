// TODO: the profile of a player.
public partial class InspectPlayerModal : Modal
{
    /// <summary>
    /// Returns null, so callers need a null check before either Setup overload, with or without the
    /// clan details.
    /// </summary>
    public static InspectPlayerModal? Open() => null;

    public void Setup(string displayName, string playerKey) { }

    public void Setup(
        string displayName,
        string playerKey,
        Proto.ClanMemberRole role,
        Proto.ClanShortInfo clanInfo,
        Proto.ClanMemberRole roleOfLocalPlayer
    ) { }
}
