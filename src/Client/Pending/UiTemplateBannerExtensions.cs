// TODO: texts and stickers over a banner.
public partial class UiTemplateBannerExtensions : Component
{
    public void SetParentForComponents(Transform parent) { }

    public void AddFloatingText(Proto.Ui.UiTemplateTextEx text) { }

    public void AddSticker(Proto.Ui.UiStickerInfoEx sticker) { }
}
