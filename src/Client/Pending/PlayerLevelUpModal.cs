// TODO: the modal of a new player level.
public partial class PlayerLevelUpModal : Modal
{
    public static PlayerLevelUpModal? Open() => null;

    public static PlayerLevelUpModal? Open(int newLevel, Proto.Prize? prize, IList<Proto.ChestReward> chests) => null;
}
