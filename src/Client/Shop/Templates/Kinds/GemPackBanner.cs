/*
 * Shows the number of gems in a pack on a banner with a fixed image. The number is counted from
 * the chest content of the pack and not taken from the template.
 */
using Brightoak.UI;
using Proto;

/// <summary>A banner with an amount of gems.</summary>
public class GemPackBanner : ProductUiTemplateControllerTyped<GemPackBannerTemplate>, ITemplate
{
    private LocalizedRichText _titleText = null!;
    private Label _gemText = null!;

    public void Build(UiRect root)
    {
        (_, _, _titleText, var stage, var body) = BuildBanner(root, "pink");
        BuildImage(stage, "gems_4");
        _gemText = body.Row(align: Anchor.Left).Amount("icon_gem", 84).Label;
    }

    protected override void Apply(GemPackBannerTemplate template)
    {
        BindEntry(_titleText, template.Title);
        SetSticker(template.StickerInfo);
        // Without content, CountGems is given null.
        _gemText.Text = AmountText(RewardTools.CountGems(_content?.ChestContent));
    }
}
