// TODO: give the picker the player's CameraRectForAutoPlay, and run its action with the runner's auto-play parameters.
public sealed partial class ClientLevelScene
{
    public void PickAndRunBotAction(bool allowSpecials, bool allowSpells) { }
}
