// TODO: the chest opening.
public partial class OpenChestModal : Modal
{
    /// <summary>
    /// The three overloads return null whatever they are given, so callers must go on without a
    /// modal to wait for.
    /// </summary>
    public static OpenChestModal? Open(Proto.ChestReward reward) => null;

    public static OpenChestModal? Open(Proto.Prize prize) => null;

    public static OpenChestModal? Open(Proto.ChestPrize chest) => null;

    public void SetupReward(Proto.ChestReward reward) { }

    public void SetNextLevelGameplayConfig(Proto.GameplayConfig config) { }
}
