/*
 * Describes one chest: the constructor takes title and picture from the chest's definition, while
 * equality, hash and the inspector rely on the id alone.
 */
using static LocalizationGlobals;

public sealed class ChestCardSetup : CardSetup
{
    private readonly string _chestId;

    public ChestCardSetup(string chestId)
    {
        // An unknown id throws here, before any field is set.
        var chest = World.GetChestDef(chestId) ?? throw new ArgumentException($"There is no chest {chestId}", nameof(chestId));
        _chestId = chestId;
        CardType = CardType.Chest;
        SpriteAddress = Globals.GetChestSpriteAddress(chest.ChestVisual);
        LocalizedName = new LocalizedKey(LOC_METAGAME_TEXTS, chest.Title, null);
        ToastLocalizedText = LocalizedName;
        // Replaces the default NoAmount with -1, which shows no amount.
        Amount = -1;
    }

    public override bool Equals(object? obj) => obj is ChestCardSetup other && other._chestId == _chestId;

    public override int GetHashCode() => _chestId.GetHashCode();

    public override Modal? OpenInspectModalInExamineMode()
    {
        var modal = PurchaseChestModal.Open();
        modal.SetupChest(_chestId);
        modal.SetupCallback(LocalizationEntries.EMPTY, null);
        return modal;
    }
}
