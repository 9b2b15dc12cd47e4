/// <summary>Waits until a modal has been closed and destroyed.</summary>
public sealed class GameActionWaitForModal : GameActionBase
{
    private readonly Modal? _modal;

    public GameActionWaitForModal(Modal? modal)
    {
        _modal = modal;
        PrettyName = $"Modal {modal?.GetType().FullName}";
    }

    public override void OnStart() { }

    public override bool OnTick() => Exists(_modal);
}
