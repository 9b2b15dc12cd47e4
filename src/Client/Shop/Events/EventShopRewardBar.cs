using Brightoak.UI;
using Proto;

/// <summary>One level of the spender meter: what it takes and what it gives.</summary>
public class EventShopRewardBar : Component, ITemplate
{
    private LocalizedRichText _levelText = null!;
    private Label _spentRequirementText = null!;
    private UiImage _checkMarkImage = null!;
    private ProductContentArea _productContentArea = null!;

    public void Build(UiRect root)
    {
        root.AsRow().Backed(PanelStyle.Paper).Height(190);
        var texts = root.Column(2, Anchor.Center).Width(200);
        _levelText = texts.Heading().FontSize(40).Show(LocalizationEntries.UI_LEVEL_NUMBER, 0);
        texts.Caption(LocalizationEntries.UI_SPENT);
        _spentRequirementText = texts.Number();
        _productContentArea = root.ContentArea(120, 3, 1).Height(152);
        _checkMarkImage = root.Image("icon_check", 80).Tinted(Theme.GoodBright).At(Anchor.Right, -14);
    }

    public void Setup(int level, Prize prize, int spentRequirement, EventCurrencyType eventCurrencyType, bool hasBeenCollected)
    {
        _levelText.SetArguments(level);
        _productContentArea.Fill(prize, null, true);
        _spentRequirementText.Text =
            $"{spentRequirement}<sprite name=\"{Init.Instance.MetaGame.GetEventCurrencyDefinition(eventCurrencyType)?.TextIconAddress}\">";
        _checkMarkImage.Enabled = hasBeenCollected;
    }
}
