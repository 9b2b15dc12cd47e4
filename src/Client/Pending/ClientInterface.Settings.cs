// TODO: open SettingsModal in its Standard or Level mode, and close its instance.
public sealed partial class ClientInterface
{
    public void ShowSettingsModal() { }

    public void ShowSettingsModalLevelMode() { }

    public void CloseSettingsModal() { }
}
