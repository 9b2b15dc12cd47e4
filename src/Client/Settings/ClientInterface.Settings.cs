public sealed partial class ClientInterface
{
    public void ShowSettingsModal() => SettingsModal.Open(SettingsModal.Mode.Standard);

    /// <summary>
    /// Level mode offers at most a stop for the smoke test or an end-level button.
    /// </summary>
    public void ShowSettingsModalLevelMode() => SettingsModal.Open(SettingsModal.Mode.Level);

    public void CloseSettingsModal() => SettingsModal.CloseSettingsModalInstance();
}
