/*
 * Builds the info pop-up of a pack and fills it from its template. Build must come first, since it
 * sets the fields that Apply writes to. ShopFeature registers this controller as the body of a
 * ProductPackUiTemplateModal.
 */
using Brightoak.UI;
using Proto;

/// <summary>Lists what a pack holds, on cards that explain themselves when tapped.</summary>
public class BasicProductPackInfoModalController : ProductUiTemplateControllerTyped<BasicProductPackInfoModalTemplate>, ITemplate
{
    private LocalizedRichText _titleText = null!;
    private AsyncImageLoader _titleImage = null!;
    private ProductContentArea _productContentArea = null!;
    private LocalizedRichText _descriptionText = null!;

    public void Build(UiRect root)
    {
        (_, _, _titleText, var stage, var body) = BuildPopup(root, "violet");
        _titleImage = BuildImage(stage, "gift");
        _descriptionText = BuildDescription(body, 30);
        _productContentArea = body.ContentArea(140, 4, 1).Grow();
        body.Body(LocalizationEntries.UI_TAP_FOR_DETAILS).FontSize(Theme.CaptionSize);
    }

    protected override void Apply(BasicProductPackInfoModalTemplate template)
    {
        BindEntry(_titleText, template.Title);
        SetupText(_descriptionText, template.Description2);
        SetupImage(_titleImage, template.TitleImage);
        // The last argument is true here and in BasicProductPackPopUpController, while the banners
        // pass false.
        FillProductContentArea(_productContentArea, template.GridLayout, true);
    }
}
