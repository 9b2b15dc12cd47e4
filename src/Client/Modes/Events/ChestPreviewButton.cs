/*
 * Shows the first chest of a prize as a picture to tap, with a checkmark if it has been won. Build
 * makes the parts; Setup then fills them, or hides the whole component.
 */
namespace Brightoak.UI;

/// <summary>The chest that beating an opponent gives. A tap tells what is in it.</summary>
public sealed class ChestPreviewButton : Component, ITemplate
{
    private ScalingButton _button = null!;
    private AsyncImageLoader _chestRewardImage = null!;
    private UiImage _chestCheckmark = null!;

    public void Build(UiRect root)
    {
        _button = root.Sized(96, 96).Tappable().Stretch();
        _chestRewardImage = _button.Face().AsyncImage(104);
        _chestCheckmark = root.Image("icon_check", 56).Tinted(Theme.GoodBright).At(Anchor.BottomRight, 8, -8);
    }

    /// <summary>Hides itself if the prize holds no chest.</summary>
    public void Setup(Proto.Prize? prize, bool isWon, bool canInspect)
    {
        // A missing prize, an empty list and chests without an id all end up as null here.
        var chestId = prize?.ChestPrizes.FirstOrDefault(static chest => chest.Id != "")?.Id;
        this.SetShown(chestId is not null);
        if (chestId is null)
            return;
        _chestRewardImage.LoadSpriteByAddress(Globals.GetChestSpriteAddressById(chestId));
        _chestCheckmark.Enabled = isWon;
        _button.Interactable = canInspect;
        // Set even if canInspect is false; the Interactable flag is what keeps the tap out then.
        _button.SetOnClick(() => PurchaseChestModal.Open().SetupChest(chestId).SetupCallback(LocalizationGlobals.EMPTY, null));
    }
}
