public sealed partial class ClientLevelScene
{
    /// <summary>Lets the local player's bot act. It sees what the user sees, and sends the commands that the user would.</summary>
    public void PickAndRunBotAction(bool allowSpecials, bool allowSpells)
    {
        if (_localPlayer is not { BotActionPicker: { } picker, BotActionRunner: { } runner })
            return;
        picker.SetGameProperties(_localPlayer.CameraRectForAutoPlay, allowSpells, allowSpecials);
        var action = picker.GetBotAction();
        if (!action.IsNone())
            runner.RunBotAction(action, runner.CreateAutoPlayParams(action));
    }
}
