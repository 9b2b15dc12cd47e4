namespace Brightoak.UI;

/// <summary>Tells the collecting widget that its reward has been shown, unless the widget is gone by then.</summary>
public sealed class GameActionRewardApplyFinished(IApplyRewardHandler? sender) : GameActionBase
{
    public override void OnStart()
    {
        if (Exists(sender))
            sender.OnRewardApplyFinished();
    }

    public override bool OnTick() => false;
}
