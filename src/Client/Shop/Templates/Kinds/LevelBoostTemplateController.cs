/*
 * Builds a banner with a card, a glow behind its rarity and three level labels, and fills them for
 * the spell or hero in the template. Build has to run before Apply. From waking until it is
 * destroyed, the banner also listens to the player's inventory and runs MatchTemplate on each
 * change, which keeps the levels current.
 */
using Brightoak.UI;
using Proto;

/// <summary>A banner that offers extra levels for a hero or spell. Its levels follow the player's inventory.</summary>
public class LevelBoostTemplateController : ProductUiTemplateControllerTyped<LevelBoostBannerTemplate>, ITemplate
{
    private LocalizedRichText _titleText = null!;
    private LocalizedRichText _descriptionText = null!;
    private LocalizedRichText _descriptionText2 = null!;
    private AsyncImageLoader _backgroundImage = null!;
    private UiImage _cardImage = null!;
    private AsyncImageLoader _cardGlowImage = null!;
    private LocalizedRichText _plusLevelText = null!;
    private LocalizedRichText _currentLevelText = null!;
    private LocalizedRichText _newLevelText = null!;

    public void Build(UiRect root)
    {
        (_backgroundImage, _, _titleText, var stage, var body) = BuildBanner(root, "green");
        // Wider than the card, at 320 against 200, so that the glow can show around it.
        _cardGlowImage = stage.AsyncImage(320);
        _cardImage = stage.Image(null, 200).At(Anchor.Center, 0, 4);
        BuildCardName(_cardImage);
        _descriptionText = BuildDescription(body);
        _descriptionText2 = BuildDescription(body, 24);
        (_currentLevelText, _newLevelText, _plusLevelText) = BuildBoostLabels(body, 32);
    }

    protected override void Apply(LevelBoostBannerTemplate template)
    {
        BindEntry(_titleText, template.Title);
        SetupText(_descriptionText, template.Description);
        SetupText(_descriptionText2, template.Description2);
        SetBackground(_backgroundImage, template.Banner, template.BannerImageMod);
        // A spell wins when both ids are set. With neither, the card, glow and level labels keep
        // their state.
        if (template.HasSpellCard)
        {
            SetupSpellCardImage(template.SpellCard, _cardImage, template.CardImage);
            // An unknown spell gives null here, which SetGlow accepts.
            SetGlow(World.GetSpellDef(template.SpellCard)?.Rarity);
            SetSpellBoostText(template.SpellCard, _currentLevelText, _newLevelText, _plusLevelText);
        }
        else if (template.HasHeroCard)
        {
            SetupHeroCardImage(template.HeroCard, _cardImage, template.CardImage);
            SetGlow(World.GetHeroDef(template.HeroCard)?.Rarity);
            SetHeroBoostText(template.HeroCard, _currentLevelText, _newLevelText, _plusLevelText);
        }
    }

    /// <summary>
    /// Nothing is subscribed when there is no player yet.
    /// </summary>
    protected override void OnWake() => Init.Instance?.Player?.InventoryChangedEvent += MatchTemplate;

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        // Removes the handler that OnWake added. Otherwise the event would keep a reference to
        // this banner and call it after its destruction.
        Init.Instance?.Player?.InventoryChangedEvent -= MatchTemplate;
    }

    /// <summary>
    /// The image path is made from the rarity's name in lower case. A null rarity counts as Invalid
    /// and gives "shop/glow_invalid".
    /// </summary>
    private void SetGlow(Rarity? rarity) =>
        LoadOrKeep(_cardGlowImage, "shop/glow_" + (rarity ?? Rarity.Invalid).ToString().ToLowerInvariant());
}
