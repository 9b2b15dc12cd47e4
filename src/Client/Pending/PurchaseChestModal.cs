// TODO: what a chest contains.
public partial class PurchaseChestModal : Modal
{
    public static PurchaseChestModal Open() => OpenModal<PurchaseChestModal>();

    /// <summary>
    /// Returns the modal itself, so a caller can chain SetupCallback onto the same expression.
    /// </summary>
    public PurchaseChestModal SetupChest(string chestId) => this;

    public void SetupCallback(LocalizationGlobals.LocalizedKey buttonText, Action? onClick) { }
}
