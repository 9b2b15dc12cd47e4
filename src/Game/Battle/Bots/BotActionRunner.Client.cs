namespace Bots;

// On a client the bot calls the handlers that a finger calls, and moves the cards of the HUD as a finger would.
public sealed partial class BotActionRunner
{
    private bool ClientMayAct() => false;
    private Vec2? StartClientDrag() => null;
    private void MoveClientDrag(Vec2 position) { }
    private void ExecuteClientBotAction(BotAction action, bool instantaneous) { }
    private void CancelClientDrag() { }
}
