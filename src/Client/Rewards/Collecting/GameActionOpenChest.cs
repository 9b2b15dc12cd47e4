using Proto;

/// <summary>Opens a chest, or a prize in the manner of a chest, and waits until its modal has closed.</summary>
public sealed class GameActionOpenChest : GameActionBase
{
    private readonly ChestReward? _reward;
    private readonly Prize? _prize;
    private readonly GameplayConfig? _nextLevelConfig;
    private OpenChestModal? _modal;

    /// <param name="nextLevelConfig">The battle that the modal offers afterwards, if any.</param>
    public GameActionOpenChest(ChestReward reward, GameplayConfig? nextLevelConfig = null)
    {
        _reward = reward;
        _nextLevelConfig = nextLevelConfig;
    }

    public GameActionOpenChest(Prize prize) => _prize = prize;

    public override void OnStart()
    {
        if (_reward is not null)
        {
            RewardLocalInventory.ApplyChestRewardToLocalInventory(_reward);
            _modal = OpenChestModal.Open(_reward);
        }
        else
        {
            RewardLocalInventory.ApplyPrizeToLocalInventory(_prize!);
            _modal = OpenChestModal.Open(_prize!);
        }
        if (_nextLevelConfig is not null)
            _modal?.SetNextLevelGameplayConfig(_nextLevelConfig);
    }

    public override bool OnTick() => Exists(_modal);
}
