/// <summary>Shows a prize and waits until its modal has closed.</summary>
public sealed class GameActionDisplayPrize(Proto.Prize prize) : GameActionBase
{
    private Modal? _modal;

    public override void OnStart() => _modal = Init.ClientInterface.ShowPrizeModal(prize);

    public override bool OnTick() => Exists(_modal);
}
