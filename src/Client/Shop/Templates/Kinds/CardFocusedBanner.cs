/*
 * Builds a banner around a card with an ability image beside it, then fills both from a template
 * that names a hero or a spell. Build creates the widgets that Apply writes to, so it runs first.
 */
using Brightoak.UI;
using Proto;

/// <summary>A banner that features one hero or spell.</summary>
public class CardFocusedBanner : ProductUiTemplateControllerTyped<CardFocusedBannerTemplate>, ITemplate
{
    private LocalizedRichText _titleText = null!;
    private LocalizedRichText _descriptionText = null!;
    private UiImage _cardImage = null!;
    private UiImage _abilityImage = null!;
    private ProductContentArea _productContentArea = null!;
    private AsyncImageLoader _backgroundImage = null!;

    public void Build(UiRect root)
    {
        (_backgroundImage, _, _titleText, var stage, var body) = BuildBanner(root, "orange");
        (_cardImage, _abilityImage) = BuildCardPair(stage);
        // The name is built on the card image itself, and Apply doesn't set it directly.
        BuildCardName(_cardImage);
        _descriptionText = BuildDescription(body, 24);
        _productContentArea = body.ContentArea(96, 4, 1).Grow();
    }

    protected override void Apply(CardFocusedBannerTemplate template)
    {
        AddSmartTag(template.HeroCard);
        BindEntry(_titleText, template.Title);
        SetupText(_descriptionText, template.Description);
        SetBackground(_backgroundImage, template.Banner, template.BannerImageMod);
        SetColor(_packCount, template.PackCountColor);
        // The hero is tried first, and its result decides the rest: only when that call returns
        // false is the same card image set up for the spell.
        if (!SetupHeroCardImageAndAbility(template.HeroCard, _cardImage, template.CardImage, _abilityImage, template.AbilityImage))
            SetupSpellCardImage(template.SpellCard, _cardImage, template.CardImage);
        FillProductContentArea(_productContentArea, template.GridLayout, false);
        SetSticker(template.StickerInfo);
    }
}
