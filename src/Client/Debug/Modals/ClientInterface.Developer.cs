public sealed partial class ClientInterface
{
    /// <summary>
    /// Hands nothing back: the opened modal stays unknown to the caller.
    /// </summary>
    public void ShowDevServerSelectionModal(string message, bool showCloseButton) => DevServerSelectionModal.Open(message, showCloseButton);

    public Modal? ShowDevLoginModal() => DevLoginModal.Open();
}
