using Brightoak.UI;
using Proto;
using static LocalizationEntries;
using LocalizedKey = LocalizationGlobals.LocalizedKey;

/// <summary>Offers one product that is not a chest, and warns before the player buys something of no use to them.</summary>
public class GenericPurchaseProductModal : Modal, ITemplate
{
    private CardBasic _productCard = null!;
    private ScalingButton _purchaseButton = null!;
    private LocalizedRichText _titleText = null!;
    private LocalizedRichText _incentiveText = null!;
    private LocalizedRichText _detailsText = null!;
    private ScalingButton _cardButton = null!;
    private ShopProductV2 _shopProduct = new();
    private Action? _onPurchaseSuccessCallback;
    private ProductIapAnalytics? _iapAnalytics;

    public static GenericPurchaseProductModal Open() => OpenModal<GenericPurchaseProductModal>();

    public void Build(UiRect root)
    {
        _tapOutsideToClose = true;
        var body = Frame(null, out _titleText, width: 620, tone: Tone.Blue);
        var stage = body.Box("Stage").Height(340);
        stage.Rays(480);
        _cardButton = stage.Tappable(name: "Card").Sized(250, CardBasic.HeightFor(250));
        _productCard = _cardButton.Face().Card(250);
        _productCard.SetEnableButtons(false);
        var texts = body.Column(0);
        _incentiveText = texts.Heading();
        _detailsText = texts.Caption(UI_TAP_FOR_DETAILS);
        _purchaseButton = body.Button(ButtonRole.Confirm, UI_PURCHASE, OnPurchasePressed).Width(340);
    }

    /// <summary>The product's prize must give at least one card.</summary>
    public GenericPurchaseProductModal Setup(ShopProductV2 productObject)
    {
        _shopProduct = productObject;
        List<CardSetup> cards = [];
        CardUtils.GenerateCardsFromPrize(productObject.Prize ?? productObject.ChestContent?.FixedReward, CardSpriteSettings.Default, cards);
        var card = cards[0];
        _productCard.Setup(card, CardUtils.GetDefaultCardLayoutOption(card.CardType));
        productObject.SetProductPriceToText(_purchaseButton.CaptionLabel());
        _purchaseButton.SetDimmed(!productObject.CanPlayerAfford());
        if ((productObject.Title == "" ? card.LocalizedName : ShopKit.ServerText(productObject.Title)) is { } title)
            _titleText.Show(title);
        else
            _titleText.SetNonLocalizedText(card.Name ?? "");

        var canInspect = cards is [{ CardType: CardType.Hero or CardType.Spell or CardType.Gear }];
        _incentiveText.Show(canInspect ? Incentive(productObject.Prize) : EMPTY);
        _detailsText.Object.SetActive(canInspect);
        _cardButton.Interactable = canInspect;
        _cardButton.OnClick.Clear();
        _cardButton.OnClick.Add(() => card.OpenInspectModalInExamineMode());
        return this;
    }

    public void SetOnPurchaseSuccessCallback(Action? callback) => _onPurchaseSuccessCallback = callback;

    public void SetIapAnalytics(ProductIapAnalytics? iapAnalytics) => _iapAnalytics = iapAnalytics;

    public override void OnBackPressed() => OnClosePressed();

    private static LocalizedKey Incentive(Prize? prize)
    {
        var inventory = Init.Instance.Player.Inventory;
        return prize switch
        {
            { HeroCards: [var stack, ..] } => inventory.FindHero(stack.Id) is { } hero
                ? UI_CURRENTLY_OWNED.CopyWithArguments(hero.CardsOwned)
                : UI_NEW_HERO,
            { SpellCards: [var stack, ..] } => inventory.FindSpell(stack.TypeId) is { } spell
                ? UI_CURRENTLY_OWNED.CopyWithArguments(spell.CardsOwned)
                : UI_NEW_SPELL,
            _ => EMPTY,
        };
    }

    private void OnPurchasePressed()
    {
        var rules = Init.Instance.MetaGame;
        var affordable = _shopProduct.CanPlayerAfford();
        if (affordable && rules.DoesPlayerAlreadyOwnCosmetics(_shopProduct))
            Warn(UI_WARN_PURCHASE_DUPLICATE_COSMETIC_TITLE, UI_WARN_PURCHASE_DUPLICATE_COSMETIC_DESC);
        else if (affordable && rules.DoesPlayerAlreadyOwnHeroOrSpellAtMaxLevel(_shopProduct))
            Warn(UI_WARN_PURCHASE_MAX_LEVEL_TITLE, UI_WARN_PURCHASE_MAX_LEVEL_DESC);
        else
            HandlePurchase();
    }

    private void Warn(LocalizedKey title, LocalizedKey message)
    {
        var box = MessageBoxSmallModal.Open().RequireClick();
        box.SetLocalizedTitle(title)
            .SetLocalizedMessage(message)
            .SetLocalizedButtonText(UI_PURCHASE)
            .SetClickHandler(HandlePurchase)
            .SetLocalizedButton2Text(UI_CANCEL)
            .SetClickButton2Handler(box.Close);
    }

    private void HandlePurchase() => ShopUtils.BuyFromModal(this, _shopProduct, _iapAnalytics, _onPurchaseSuccessCallback);
}
