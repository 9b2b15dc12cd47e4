/*
 * Builds a pack banner once and then fills it from a template. Build creates the widgets and
 * stores them in the fields, which are null until then, so it has to run before Apply. Apply only
 * rewrites those widgets and creates none, so the layout stays as built while texts, images and
 * cards follow the template.
 */
using Brightoak.UI;
using Proto;

/// <summary>A banner with an image, descriptions and the cards of the pack.</summary>
public class BasicProductPackBanner : ProductUiTemplateControllerTyped<BasicProductPackBannerTemplate>, ITemplate
{
    private LocalizedRichText _titleText = null!;
    private AsyncImageLoader _leftImage = null!;
    private ProductContentArea _productContentArea = null!;
    private LocalizedRichText _descriptionLarge = null!;
    private LocalizedRichText _descriptionLarge2 = null!;
    private AsyncImageLoader _backgroundImage = null!;
    private ImageHost _ribbonImage = null!;

    public void Build(UiRect root)
    {
        (_backgroundImage, _ribbonImage, _titleText, var stage, var body) = BuildBanner(root, "blue");
        _leftImage = BuildImage(stage, "starter");
        _descriptionLarge = BuildDescription(body, 30);
        _descriptionLarge2 = BuildDescription(body, 24);
        _productContentArea = body.ContentArea(96, 4, 1).Grow();
    }

    protected override void Apply(BasicProductPackBannerTemplate template)
    {
        SetBackground(_backgroundImage, template.Banner, template.BannerImageMod);
        BindEntry(_titleText, template.Title);
        // A ribbon colour that parses selects sprite 1 and tints it. Otherwise sprite 0 is shown
        // in white, which leaves its own colours unchanged and also clears an earlier tint.
        var isTinted = TextColors.TryParse(template.RibbonColor, out var tint);
        _ribbonImage.SelectSpriteByIndex(isTinted ? 1 : 0);
        _ribbonImage.Color = isTinted ? tint : Color.White;
#pragma warning disable CS0612 // Still shown in place of the description.
        // A filled DescriptionLarge wins and is wrapped in a new text object. When it is empty,
        // the older Description takes its place in the same label.
        SetupText(_descriptionLarge, template.DescriptionLarge == "" ? template.Description : new() { Text = template.DescriptionLarge });
#pragma warning restore CS0612
        SetupTextEx(_descriptionLarge2, template.Description2);
        SetSticker(template.StickerInfo);
        SetupImage(_leftImage, template.TitleImage);
        _productContentArea.Object.SetActive(!template.DisableProductGrid);
        // A disabled grid is hidden above and not filled, so its cards keep whatever they held
        // before.
        if (!template.DisableProductGrid)
            FillProductContentArea(_productContentArea, template.GridLayout, false);
        SetColor(_packCount, template.PackCountColor);
        SetupProductAnchors(template.ProductAnchors);
    }
}
