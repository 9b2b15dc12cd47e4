/*
 * Builds a pop-up with three description labels around one card grid, and shows either the single
 * label or the pair. Build sets the fields that Apply relies on, so it has to run first.
 */
using Brightoak.UI;
using Proto;

/// <summary>The plain pop-up of a pack: an image, and its cards between up to two descriptions.</summary>
public class BasicProductPackPopUpController : ProductUiTemplateControllerTyped<BasicProductPackPopUpTemplate>, ITemplate
{
    private LocalizedRichText _titleText = null!;
    private AsyncImageLoader _titleImage = null!;
    private LocalizedRichText _descriptionTextUpper = null!;
    private LocalizedRichText _descriptionTextLower = null!;
    private LocalizedRichText _descriptionTextOnlyOne = null!;
    private ProductContentArea _productContentArea = null!;
    private AsyncImageLoader _titleBackgroundImage = null!;

    public void Build(UiRect root)
    {
        (_titleBackgroundImage, _, _titleText, var stage, var body) = BuildPopup(root, "blue");
        _titleImage = BuildImage(stage, "starter");
        _descriptionTextOnlyOne = BuildDescription(body, 32);
        _descriptionTextUpper = BuildDescription(body, 28);
        _productContentArea = body.ContentArea(140, 4, 1).Grow();
        _descriptionTextLower = BuildDescription(body);
    }

    protected override void Apply(BasicProductPackPopUpTemplate template)
    {
        BindEntry(_titleText, template.Title);
        // A missing description and one with empty text both become null here, so the choices
        // below need only one test.
        var upper = template.DescriptionUpper is { Text.Length: > 0 } ? template.DescriptionUpper : null;
        var lower = template.DescriptionLower is { Text.Length: > 0 } ? template.DescriptionLower : null;
        var hasBoth = upper is not null && lower is not null;
        // Upper and lower labels are used only when both texts exist. With the upper text alone,
        // both get null and the single label shows it through lower ?? upper. With neither, all
        // three get null.
        SetupTextEx(_descriptionTextUpper, hasBoth ? upper : null);
        SetupTextEx(_descriptionTextLower, hasBoth ? lower : null);
        SetupTextEx(_descriptionTextOnlyOne, hasBoth ? null : lower ?? upper);
        SetupImage(_titleImage, template.TitleImage);
        SetupImage(_titleBackgroundImage, template.TitleBackgroundImage, imageObjectContainsFallback: true);
        // No grid layout is passed, unlike in the other controllers that fill their grid here.
        FillProductContentArea(_productContentArea, null, true);
    }
}
