/// <summary>Opens a modal when its turn comes, and optionally waits until that has been closed.</summary>
public sealed class GameActionCreateModal(Func<Modal?> setupModal, bool waitForModal) : GameActionBase
{
    private Modal? _modal;

    public override void OnStart() => _modal = setupModal();

    public override bool OnTick() => waitForModal && Exists(_modal);
}
