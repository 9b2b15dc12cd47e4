public sealed partial class ClientInterface
{
    /// <summary>
    /// Forwards to the extension method on NetManager, which starts the coroutine.
    /// </summary>
    public void NetManagerShowMatchmakingModal(GameModeClientFlow flow) => NetManager.ShowMatchmakingModal(flow);
}
