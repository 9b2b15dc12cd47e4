// TODO: the copy of the inventory that rewards are revealed against.
public static partial class RewardLocalInventory
{
    public static Proto.Player.Inventory? Inventory => Init.Instance.Player?.Inventory;

    public static void ApplyChestRewardToLocalInventory(Proto.ChestReward chestsRewards) { }

    public static void ApplyPrizeToLocalInventory(Proto.Prize prize) { }

    public static void ClearLocalInventory() { }
}
