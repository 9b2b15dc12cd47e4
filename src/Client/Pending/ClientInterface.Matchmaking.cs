// TODO: start the matchmaking behind its modal.
public sealed partial class ClientInterface
{
    public void NetManagerShowMatchmakingModal(GameModeClientFlow flow) { }
}
