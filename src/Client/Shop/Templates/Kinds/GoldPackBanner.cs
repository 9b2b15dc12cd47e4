/*
 * Shows the amount of gold in a pack on a banner with a fixed image. The amount is counted from
 * the chest content of the pack and not taken from the template.
 */
using Brightoak.UI;
using Proto;

/// <summary>A banner with an amount of gold.</summary>
public class GoldPackBanner : ProductUiTemplateControllerTyped<GoldPackBannerTemplate>, ITemplate
{
    private LocalizedRichText _titleText = null!;
    private Label _goldText = null!;

    public void Build(UiRect root)
    {
        (_, _, _titleText, var stage, var body) = BuildBanner(root, "gold");
        BuildImage(stage, "gold_3");
        _goldText = body.Row(align: Anchor.Left).Amount("icon_coin", 96).Label;
    }

    protected override void Apply(GoldPackBannerTemplate template)
    {
        BindEntry(_titleText, template.Title);
        SetSticker(template.StickerInfo);
        // Without content, CountGold is given null.
        _goldText.Text = AmountText(RewardTools.CountGold(_content?.ChestContent));
    }
}
