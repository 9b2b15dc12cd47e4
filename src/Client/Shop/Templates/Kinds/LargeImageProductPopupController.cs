/*
 * Builds a pop-up with one image, a title and a description, and binds them to the template. Build
 * has to run before Apply, since it creates all three.
 */
using Brightoak.UI;
using Proto;

/// <summary>A pop-up around one large image.</summary>
public class LargeImageProductPopupController : ProductUiTemplateControllerTyped<LargeImageProductPackPopupTemplate>, ITemplate
{
    private LocalizedRichText _titleText = null!;
    private LocalizedRichText _descriptionText = null!;
    private AsyncImageLoader _modalImage = null!;

    public void Build(UiRect root)
    {
        (_, _, _titleText, var stage, var body) = BuildPopup(root, "gold");
        // The template's image goes into the stage, so the background that BuildPopup returns is
        // discarded above.
        _modalImage = BuildImage(stage, "gold_3");
        _descriptionText = BuildDescription(body, 32);
        _fallbackContentArea = body.ContentArea(140, 4, 1).Grow();
    }

    protected override void Apply(LargeImageProductPackPopupTemplate template)
    {
        BindEntry(_titleText, template.Title);
        BindEntry(_descriptionText, template.Description);
        SetupImage(_modalImage, template.ModalImage);
    }
}
