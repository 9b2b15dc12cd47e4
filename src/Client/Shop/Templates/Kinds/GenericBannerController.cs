/*
 * Builds a banner with default texts and lets the template override them. Build must run before
 * Apply, since it creates the labels and also the flag that Apply passes on for the title.
 */
using Brightoak.UI;
using Proto;

/// <summary>A banner whose image belongs to its template, and whose texts and counters the server places.</summary>
public class GenericBannerController : ProductUiTemplateControllerTyped<GenericBannerTemplate>, ITemplate
{
    private LocalizedRichText _titleText = null!;
    private bool _titleIsNotPlaceholder;
    private LocalizedRichText _descriptionTextHeadline = null!;
    private LocalizedRichText _descriptionTextBody = null!;

    public void Build(UiRect root)
    {
        (_, _, _titleText, var stage, var body) = BuildBanner(root, "purple");
        _titleText.Show(ShopKit.ServerText("shop:specialoffer"));
        // Records that the title already holds a real text, shown just above. Apply hands this to
        // SetupTextEx, which the two descriptions do without.
        _titleIsNotPlaceholder = true;
        BuildImage(stage, "featured_armored_otho");
        _descriptionTextHeadline = BuildDescription(body, 30);
        _descriptionTextBody = BuildDescription(body, 24);
        // Stored in the inherited field, and not filled by Apply in this class.
        _fallbackContentArea = body.ContentArea(96, 4, 1).Grow();
    }

    protected override void Apply(GenericBannerTemplate template)
    {
        SetupTextEx(_titleText, template.Title, _titleIsNotPlaceholder);
        SetupTextEx(_descriptionTextHeadline, template.DescriptionHeadline);
        SetupTextEx(_descriptionTextBody, template.DescriptionBody);
        SetupProductAnchors(template.ProductAnchors);
    }
}
