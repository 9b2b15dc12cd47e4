using Proto;

namespace Brightoak.UI;

/// <summary>Opens a chest whose contents may still be on their way from the server, and waits until its modal has closed.</summary>
public sealed class GameActionOpenChestAsync(ChestPrize chestPrize, OpenChestModal? modal) : GameActionBase
{
    private OpenChestModal? _modal = modal;
    private ChestReward? _reward;

    public void TopUpChestRewards(ChestReward reward)
    {
        if (Exists(_modal))
            _modal.SetupReward(reward);
        else
            _reward = reward;
    }

    public void CloseModal()
    {
        if (Exists(_modal))
            _modal.Close();
    }

    public override void OnStart() => _modal ??= _reward is not null ? OpenChestModal.Open(_reward) : OpenChestModal.Open(chestPrize);

    public override bool OnTick() => Exists(_modal);
}
