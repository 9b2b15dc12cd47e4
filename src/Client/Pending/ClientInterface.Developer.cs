// TODO: open the developers' server selection and login modals.
public sealed partial class ClientInterface
{
    public void ShowDevServerSelectionModal(string message, bool showCloseButton) { }

    public Modal? ShowDevLoginModal() => null;
}
