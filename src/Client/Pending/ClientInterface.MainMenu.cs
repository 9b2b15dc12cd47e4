// TODO: true while the main menu's multi-salvage bar is active.
public sealed partial class ClientInterface
{
    public bool IsMultiSalvageInProgress() => false;
}
