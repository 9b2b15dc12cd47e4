/*
 * Builds a pop-up with a card and three level labels, and fills them for the spell or hero that
 * the template names. Build creates the widgets before Apply uses them. The card image and the
 * labels are set from the same id, so they describe the same card.
 */
using Brightoak.UI;
using Proto;

/// <summary>A pop-up that offers extra levels for a hero or spell.</summary>
public class LevelBoostPopupController : ProductUiTemplateControllerTyped<LevelBoostPopupTemplate>, ITemplate
{
    private LocalizedRichText _titleText = null!;
    private LocalizedRichText _descriptionText = null!;
    private LocalizedRichText _descriptionText2 = null!;
    private AsyncImageLoader _modalImage = null!;
    private UiImage _cardImage = null!;
    private LocalizedRichText _plusLevelText = null!;
    private LocalizedRichText _currentLevelText = null!;
    private LocalizedRichText _newLevelText = null!;

    public void Build(UiRect root)
    {
        (_modalImage, _, _titleText, var stage, var body) = BuildPopup(root, "green");
        // Created without a sprite. Apply sets one when the template names a card.
        _cardImage = stage.Image(null, 340);
        BuildCardName(_cardImage);
        _descriptionText = BuildDescription(body, 32);
        _descriptionText2 = BuildDescription(body);
        body.Spacer(Theme.Gap);
        (_currentLevelText, _newLevelText, _plusLevelText) = BuildBoostLabels(body, 44);
    }

    protected override void Apply(LevelBoostPopupTemplate template)
    {
        SetupTextEx(_titleText, template.Title);
        SetupTextEx(_descriptionText, template.Description);
        SetupTextEx(_descriptionText2, template.Description2);
        SetupImage(_modalImage, template.Background, imageObjectContainsFallback: true);
        // A spell wins when the template has both ids, for then the hero branch is not reached.
        // With neither, the card and the level labels stay as they were.
        if (template.HasSpellCard)
        {
            SetupSpellCardImage(template.SpellCard, _cardImage, template.CardImage);
            SetSpellBoostText(template.SpellCard, _currentLevelText, _newLevelText, _plusLevelText);
        }
        else if (template.HasHeroCard)
        {
            SetupHeroCardImage(template.HeroCard, _cardImage, template.CardImage);
            SetHeroBoostText(template.HeroCard, _currentLevelText, _newLevelText, _plusLevelText);
        }
    }
}
