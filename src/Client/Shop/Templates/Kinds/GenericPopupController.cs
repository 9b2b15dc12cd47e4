/*
 * Builds a pop-up with a default title and background, then applies the template's texts, image,
 * close button position and anchors. Build creates the widgets and sets two flags, so it has to
 * run before Apply.
 */
using Brightoak.UI;
using Proto;

/// <summary>A pop-up whose background, texts, counters and close button the server places.</summary>
public class GenericPopupController : ProductUiTemplateControllerTyped<GenericPopupTemplate>, ITemplate
{
    private LocalizedRichText _titleText = null!;
    private bool _titleIsNotPlaceholder;
    private LocalizedRichText _descriptionText = null!;
    private LocalizedRichText _descriptionText2 = null!;
    private AsyncImageLoader _modalImage = null!;
    private bool _modalBackgroundIsNotPlaceholder;

    public void Build(UiRect root)
    {
        (_modalImage, _, _titleText, var stage, var body) = BuildPopup(root, "purple");
        _titleText.Show(ShopKit.ServerText("shop:specialoffer"));
        _titleIsNotPlaceholder = true;
        // Both flags mark what Build provides as real content and not a placeholder. Apply passes
        // them on with the title and the background.
        _modalBackgroundIsNotPlaceholder = true;
        BuildImage(stage, "featured_armored_otho");
        _descriptionText = BuildDescription(body, 32);
        _descriptionText2 = BuildDescription(body);
        _fallbackContentArea = body.ContentArea(140, 4, 1).Grow();
    }

    protected override void Apply(GenericPopupTemplate template)
    {
        SetupTextEx(_titleText, template.Title, _titleIsNotPlaceholder);
        SetupTextEx(_descriptionText, template.Description);
        SetupTextEx(_descriptionText2, template.Description2);
        SetupImage(_modalImage, template.Background, _modalBackgroundIsNotPlaceholder);
        // Without a position from the template, ToVector gives null and the button stays where it
        // is. With one, ModalCloseButtonPos has to be set already.
        if (ToVector(template.CloseButtonPos) is { } position)
            ModalCloseButtonPos!.AnchoredPosition = position;
        SetupProductAnchors(template.ProductAnchors);
    }
}
