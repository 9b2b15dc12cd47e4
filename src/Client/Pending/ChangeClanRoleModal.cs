using Proto;

// TODO: the picker of a clan member's new role.
public partial class ChangeClanRoleModal : Modal
{
    public static ChangeClanRoleModal? Open() => null;

    public void Setup(
        ClanMemberRole currentRole,
        List<ClanMemberRole> roles,
        ClanMemberRole roleOfLocalPlayer,
        Action<ClanMemberRole> callback
    ) { }
}
