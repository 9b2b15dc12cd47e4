// TODO: what replaying an area can give.
public partial class ReplayRewardInfoModal : Modal
{
    public static void Open(string lootId, string dropTableId) { }
}
