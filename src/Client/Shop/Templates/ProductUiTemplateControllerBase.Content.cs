/*
 * Fills the parts of a template that depend on the product's goods: counters, hero and spell
 * cards, level boosts, the bonus badge and the corner banner. Subclasses call the protected
 * methods for the parts they have, while MatchTemplate calls the private ones for all kinds. They
 * read _content and Product, so SetContent must have run. Optional parts are null where a frame
 * doesn't build them, and are then skipped.
 */
using Brightoak.UI;
using CharacterAssets;
using Proto;
using Proto.Ui;

// The ways to show what a product contains.
public abstract partial class ProductUiTemplateControllerBase
{
    /// <summary>
    /// Stays null unless a subclass assigns it. MatchTemplate fills it only if the common styling
    /// asks for that.
    /// </summary>
    protected ProductContentArea? _fallbackContentArea;

    /// <summary>
    /// Grows as needed and is reused when the template is bound again.
    /// </summary>
    private readonly List<ProductResourceCounter> _resourceCounters = [];
    private UiRect? _counterParent;
    private AsyncImageLoader? _stickerImage;
    private Label? _stickerText;
    private LocalizedRichText? _cardNameText;
    private UiRect? _productBonusAnchor;
    private UiRect? _cornerBannerParent;
    private LocalizedRichText? _cornerBannerText;
    /// <summary>
    /// Handle of the latest badge load, kept so that the next binding can cancel it.
    /// </summary>
    private AssetAddressTools.AsyncOpFlags? _productBonusAsyncOpFlags;

    /// <summary>
    /// Null unless the content holds its chest inline; a chest given only by id isn't looked up
    /// here.
    /// </summary>
    private Prize? FixedReward => _content?.ChestContent?.FixedReward;

    // A pack keeps its goods in its content; other products carry them themselves.
    private Prize? BoostPrize => Product.ChestContent?.FixedReward ?? FixedReward;

    protected void FillProductContentArea(ProductContentArea? area, GridLayoutSetup? gridLayout, bool showToastOnClick)
    {
        if (area is null || _content is null || _content.ContentCase == ProductContent.ContentOneofCase.None)
            return;
        // Inline chest contents win over a chest id. For an id, the first entry of the chest's
        // definition is used, and a chest that is unknown or has no entries is logged.
        if ((_content.ChestContent ?? World.GetChestDef(_content.ChestId)?.Contents.FirstOrDefault()) is { } contents)
            area.Fill(contents, gridLayout, showToastOnClick);
        else
            Log.Shop.Error("Product content contains unknown chest");
    }

    /// <summary>
    /// MatchTemplate hides all counters, so a subclass must call this after the base method has
    /// run.
    /// </summary>
    protected void SetupProductAnchors(IList<ProductCounterAnchor> anchors)
    {
        if (_counterParent is null || _content is null)
            return;
        while (_resourceCounters.Count < anchors.Count)
            _resourceCounters.Add(_counterParent.Widget<ProductResourceCounter>());
        // Zip stops at the shorter list: with five counters from an earlier binding and three
        // anchors, only the first three are shown again.
        foreach (var (counter, anchor) in _resourceCounters.Zip(anchors))
        {
            counter.SetupProduct(_content, anchor);
            counter.Object.SetActive(true);
        }
    }

    /// <summary>Without an id, shows the first hero of the content. Returns whether there was one.</summary>
    protected bool SetupHeroCardImage(CharacterTypeId heroId, UiImage image, UiTemplateImage? record)
    {
        var id = OrFirstHero(heroId);
        // An unknown name is shown as empty text, so that a reused template doesn't keep the
        // previous hero's name.
        _cardNameText?.Show(NameOf(id) ?? LocalizationEntries.EMPTY);
        return SetupImage(image, record, id == 0 ? null : NewCharacterAssets.Instance?.GetCharacterPortrait(id, true));
    }

    /// <inheritdoc cref="SetupHeroCardImage"/>
    protected bool SetupHeroCardImageAndAbility(
        CharacterTypeId heroId,
        UiImage portrait,
        UiTemplateImage? portraitRecord,
        UiImage ability,
        UiTemplateImage? abilityRecord
    )
    {
        // The pattern both rejects id 0 and names the id. Without a hero the ability image gets no
        // card.
        var abilityCard = OrFirstHero(heroId) is not 0 and var id ? NewCharacterAssets.Instance?.GetSpecialAbilityCard(id) : null;
        // The single bar makes both calls run. With a double bar, a portrait that was found would
        // leave the ability image unset.
        return SetupHeroCardImage(heroId, portrait, portraitRecord) | SetupImage(ability, abilityRecord, abilityCard);
    }

    /// <summary>Without an id, shows the first spell of the content.</summary>
    protected void SetupSpellCardImage(SpellTypeId spellId, UiImage image, UiTemplateImage? record)
    {
        var id = spellId != 0 ? spellId : FixedReward?.SpellCards.FirstOrDefault()?.TypeId ?? 0;
        // The spell overload of NameOf has no check for 0, unlike the one for heroes, so it is
        // made here.
        _cardNameText?.Show((id == 0 ? null : NameOf(id)) ?? LocalizationEntries.EMPTY);
        SetupImage(image, record, id == 0 ? null : NewCharacterAssets.Instance?.GetSpellCardFront(id, true));
    }

    /// <summary>Returns false, and hides the labels, unless the product boosts this hero and the player owns it.</summary>
    protected bool SetHeroBoostText(
        CharacterTypeId heroId,
        LocalizedRichText currentLevelText,
        LocalizedRichText newLevelText,
        LocalizedRichText plusLevelText
    ) =>
        SetBoostText(
            currentLevelText,
            newLevelText,
            plusLevelText,
            Player.Inventory.FindHero(heroId)?.Level,
            BoostPrize?.HeroLevelBoosts.FirstOrDefault(boost => boost.HeroId == heroId)?.LevelsToBoost,
            Player.MetaGameSetup.LevelCaps.MaxHeroLevel
        );

    /// <inheritdoc cref="SetHeroBoostText"/>
    protected bool SetSpellBoostText(
        SpellTypeId spellId,
        LocalizedRichText currentLevelText,
        LocalizedRichText newLevelText,
        LocalizedRichText plusLevelText
    ) =>
        SetBoostText(
            currentLevelText,
            newLevelText,
            plusLevelText,
            Player.Inventory.FindSpell(spellId)?.Level,
            BoostPrize?.SpellLevelBoosts.FirstOrDefault(boost => boost.SpellId == spellId)?.LevelsToBoost,
            Player.MetaGameSetup.LevelCaps.MaxSpellLevel
        );

    protected void SetSticker(UiStickerInfo? sticker) => SetupSticker(sticker, _stickerImage, _stickerText);

    protected void SetBackground(AsyncImageLoader background, string imageRef, ImageModConfig? imageMod)
    {
        LoadOrKeep(background, imageRef);
        ApplyMaterialConfig(background.Image, imageMod);
    }

    /// <summary>
    /// Amounts (2, 5) give "2-5". Equal ends such as (3, 3) give a smaller "x" followed by 3.
    /// </summary>
    protected static string AmountText((int Min, int Max) amount) =>
        amount.Min < amount.Max ? $"{amount.Min}-{amount.Max}" : $"<size=85%>x</size>{amount.Min}";

    /// <summary>
    /// A null level means the player doesn't own the card, and a null boost that the product
    /// doesn't raise it. At level 9 with a boost of 3 and a cap of 10, the labels get 9, 10 and 1.
    /// </summary>
    private static bool SetBoostText(
        LocalizedRichText currentLevelText,
        LocalizedRichText newLevelText,
        LocalizedRichText plusLevelText,
        int? ownedLevel,
        int? levelsToBoost,
        int maxLevel
    )
    {
        // The sum is null if either number is. Hiding the parent hides the whole row, so the
        // labels must share one, as BuildBoostLabels arranges.
        currentLevelText.Transform.Parent!.Object.SetActive(ownedLevel + levelsToBoost is not null);
        if (ownedLevel is not { } level || levelsToBoost is not { } boost)
            return false;
        var newLevel = Math.Min(level + boost, maxLevel);
        currentLevelText.SetArguments(level);
        newLevelText.SetArguments(newLevel);
        // Shows the levels really gained, which the cap can make fewer than the product's boost.
        plusLevelText.SetArguments(newLevel - level);
        return true;
    }

    /// <summary>
    /// Returns 0 when no id is given and the content has no hero cards.
    /// </summary>
    private CharacterTypeId OrFirstHero(CharacterTypeId id) => id != 0 ? id : FixedReward?.HeroCards.FirstOrDefault()?.Id ?? 0;

    private void SetupInstantiatedCardCollection(InstantiatedCardCollection collection)
    {
        collection.Object.SetActive(_content?.ChestContent is not null);
        collection.Fill(_content?.ChestContent, collection.ClickableCards);
    }

    private void SetProductBonusBadge(Proto.Math.Uniform2dTRS? defaultPlacement)
    {
        // A load still running for the previous product must not put its badge on this one.
        _productBonusAsyncOpFlags?.Cancel();
        var bonus = Product.ProductBonus;
        // A close button position marks a pop-up, so it selects the bonus's pop-up placement over
        // its banner one. The default applies if the bonus brings no placement.
        if (_productBonusAnchor is not null)
            _productBonusAsyncOpFlags = ProductBonusUi.Load(
                bonus,
                _productBonusAnchor,
                (ModalCloseButtonPos is null ? bonus?.PackUiTrs : bonus?.PopupUiTrs) ?? defaultPlacement
            );
    }

    private void SetCornerBanner(ShopProductV2Presentation? presentation)
    {
        // A missing presentation compares as false, so the banner is hidden and its text emptied.
        var isShown = presentation?.BannerType == ShopProductV2Presentation.Types.BannerType.BannerRed;
        _cornerBannerParent?.Object.SetActive(isShown);
        _cornerBannerText?.Show(ShopKit.ServerText(isShown ? presentation!.BannerText : ""));
    }
}
