using Brightoak.UI;
using Proto;

/// <summary>A pop-up whose background, texts, counters and close button the server places.</summary>
public class GenericPopupController : ProductUiTemplateControllerTyped<GenericPopupTemplate>, ITemplate
{
    private LocalizedRichText _titleText = null!;
    private LocalizedRichText _descriptionText = null!;
    private LocalizedRichText _descriptionText2 = null!;
    private AsyncImageLoader _modalImage = null!;

    public void Build(UiRect root)
    {
        (_modalImage, _, _titleText, var stage, var body) = BuildPopup(root, "purple");
        BuildImage(stage, "gift");
        _descriptionText = BuildDescription(body, 32);
        _descriptionText2 = BuildDescription(body);
        _fallbackContentArea = body.ContentArea(140, 4, 1).Grow();
    }

    protected override void Apply(GenericPopupTemplate template)
    {
        SetupTextEx(_titleText, template.Title);
        SetupTextEx(_descriptionText, template.Description);
        SetupTextEx(_descriptionText2, template.Description2);
        SetupImage(_modalImage, template.Background, imageObjectContainsFallback: true);
        if (ToVector(template.CloseButtonPos) is { } position)
            ModalCloseButtonPos!.AnchoredPosition = position;
        SetupProductAnchors(template.ProductAnchors);
    }
}
