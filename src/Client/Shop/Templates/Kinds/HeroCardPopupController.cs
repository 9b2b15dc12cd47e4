/*
 * Builds a pop-up around a hero's card and ability, with reward cards below the texts. Build
 * creates the widgets first, and Apply then fills them for the hero that CharacterId names.
 */
using Brightoak.UI;
using Proto;
using Resource = Proto.RewardResourceRef.Types.RewardResourceType;

/// <summary>A pop-up that features a hero and its special ability.</summary>
public class HeroCardPopupController : ProductUiTemplateControllerTyped<HeroCardPopupTemplate>, ITemplate
{
    private LocalizedRichText _titleText = null!;
    private LocalizedRichText _descriptionText = null!;
    private LocalizedRichText _descriptionText2 = null!;
    private AsyncImageLoader _modalImage = null!;
    private UiImage _cardImage = null!;
    private UiImage _abilityImage = null!;

    public void Build(UiRect root)
    {
        (_modalImage, _, _titleText, var stage, var body) = BuildPopup(root, "orange");
        (_cardImage, _abilityImage) = BuildCardPair(stage);
        // This title has no field, because Apply never writes to it. It is listed in _autoTexts
        // with the HeroNameList method, which determines its text.
        _autoTexts.Add(new(ProductPackAutoText.Types.Method.HeroNameList, body.Title()));
        _descriptionText = BuildDescription(body, 28);
        _descriptionText2 = BuildDescription(body);
        // Cards are limited to these four resource types.
        BuildCards(body, 130, Resource.Hero, Resource.Spell, Resource.Gold, Resource.Gems);
    }

    protected override void Apply(HeroCardPopupTemplate template)
    {
        AddSmartTag(template.CharacterId);
        SetupTextEx(_titleText, template.Title);
        SetupTextEx(_descriptionText, template.Description);
        SetupTextEx(_descriptionText2, template.Description2);
        SetupImage(_modalImage, template.Background, imageObjectContainsFallback: true);
        SetupProductAnchors(template.ProductAnchors);
        // The result is ignored here, whereas CardFocusedBanner uses it to fall back to a spell.
        // This template features heroes only.
        SetupHeroCardImageAndAbility(template.CharacterId, _cardImage, template.CardImage, _abilityImage, template.AbilityImage);
    }
}
