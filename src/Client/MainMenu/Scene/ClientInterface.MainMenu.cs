public sealed partial class ClientInterface
{
    /// <summary>
    /// A missing scene gives null, which counts as false here.
    /// </summary>
    public bool IsMultiSalvageInProgress() => MainMenuScene.Instance?.IsMultiSalvageBottomPanelActive() == true;
}
