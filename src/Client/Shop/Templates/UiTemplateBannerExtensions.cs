/*
 * Creates new labels and images under a banner's rect and hands each to the base class, which
 * fills it from the server's record. The three match methods are empty, since records are applied
 * as they are added.
 */
using Brightoak.UI;
using Proto.Ui;

/// <summary>Adds texts and stickers that the server describes to a banner of the main menu.</summary>
public class UiTemplateBannerExtensions : UiTemplateController
{
    private Transform? _componentParentTransform;

    /// <summary>
    /// Without a parent set, the first use settles on the controller's own transform.
    /// </summary>
    private UiRect Parent => (_componentParentTransform ??= Transform).Object.Rect;

    public void SetParentForComponents(Transform parent) => _componentParentTransform = parent;

    public void AddFloatingText(UiTemplateTextEx text) => SetupTextEx(Parent.Text(TextRole.Number).Sized(200, 50).Named(text.Text), text);

    public void AddSticker(UiStickerInfoEx sticker)
    {
        var image = Parent.AsyncImage(100).Named("sticker:" + sticker.Text?.Text);
        SetupStickerEx(sticker, image, image.Object.Rect.Text(TextRole.Number).Fitted().Named("text"));
    }

    public override void MatchTemplate() { }

    public override void MatchChanges() { }

    public override void MatchConstantChanges() { }
}
