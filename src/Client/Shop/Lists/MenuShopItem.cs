using Brightoak.UI;
using CharacterAssets;
using Proto;
using static LocalizationEntries;
using PriceKind = Proto.ShopProductV2.PriceOneofCase;

/// <summary>One tile of the standard shop. A tap starts the kind of purchase that fits the product and its price.</summary>
public partial class MenuShopItem : Component
{
    private const float SpinnerSpeed = 60;

    public LocalizedRichText Title = null!;
    public Label AmountText = null!;
    public LocalizedRichText CostText = null!;
    public ScalingButton Button = null!;

    private readonly Dictionary<ShopProductV2Presentation.Types.BannerType, LocalizedRichText> _bannerTexts = [];
    private readonly ProductIapAnalytics _iapAnalytics;
    private UiImage _productImage = null!;
    private UiImage? _currencyImage;
    private ImageHost _backgroundImage = null!;
    private UiImage _checkmarkImage = null!;
    private UiImage _spinnerImage = null!;
    private UiRect _productBonusAnchor = null!;
    private UiRect _effectAnchor = null!;
    private List<UiImage> _imagesToGray = [];
    private AssetAddressTools.AsyncOpFlags? _productBonusAsyncOpFlags;
    private AssetAddressTools.AsyncOpFlags? _effectAsyncOpFlags;

    public MenuShopItem() => _iapAnalytics = ProductIapAnalytics.For(this, IapLocation.IapContextShopPlainPanel);

    /// <summary>The tile shows the product that has this UI id.</summary>
    public string ShopItemId { get; private set; } = "";

    public ShopProductV2? ShopProductObject { get; private set; }

    private Prize? Prize => ShopProductObject?.Prize ?? ShopProductObject?.ChestContent?.FixedReward;

    public void Setup(ShopProductV2? shopProductObject)
    {
        if (shopProductObject is not { } product)
        {
            _spinnerImage.Enabled = true;
            _productImage.Enabled = false;
            return;
        }
        ShopProductObject = product;
        _backgroundImage.SelectSpriteByIndex(product.HasFree ? 1 : 0);
        Title.Show(product.Title == "" ? NameOfPrize() : ShopKit.ServerText(product.Title));
        SetupImage();
        SetupPresentation(product.Presentation);
        SetupCostText(product);
        SetupAmountText();
        Button.Interactable =
            product.CanPurchase && product.PriceCase != PriceKind.IapId && (!product.HasCatalogTag || Init.Vantor.BillingReady);
        _productBonusAsyncOpFlags?.Cancel();
        _productBonusAsyncOpFlags = ProductBonusUi.Load(product.ProductBonus, _productBonusAnchor, product.ProductBonus?.PackUiTrs);
    }

    // Energy is sold in multiples of the player's maximum.
    protected override void OnStart() => Init.Instance?.Player?.InventoryChangedEvent += SetupAmountText;

    protected override void OnUpdate()
    {
        if (_spinnerImage.Enabled)
            _spinnerImage.Transform.LocalRotation *= Rotation.FromEuler(0, 0, -SpinnerSpeed * Clock.UnscaledDelta);
    }

    protected override void OnDestroyed() => Init.Instance?.Player?.InventoryChangedEvent -= SetupAmountText;

    private LocalizationGlobals.LocalizedKey NameOfPrize()
    {
        List<CardSetup> cards = [];
        CardUtils.GenerateCardsFromPrize(Prize, CardSpriteSettings.Default, cards);
        return cards.FirstOrDefault()?.LocalizedName ?? EMPTY;
    }

    private void SetupImage()
    {
        var assets = NewCharacterAssets.Instance;
        _productImage.Enabled = true;
        switch (Prize)
        {
            case { ChestPrizes: [var chest, ..] }:
                Load(Globals.GetChestSpriteAddressById(chest.Id));
                break;
            case { HeroCards: [var cards, ..] }:
                Init.SetSprite(_productImage, assets?.GetCharacterPortrait(cards.Id, true));
                break;
            case { SpellCards: [var cards, ..] }:
                Init.SetSprite(_productImage, assets?.GetSpellCardFront(cards.TypeId, true));
                break;
            case { GearPieces: [var piece, ..] } when World.GetGearDef(piece.Id) is { } gear:
                Load(Globals.GetGearSpriteAddress(gear));
                break;
            case { Stones: [var stack, ..] } when World.GetStoneDef(stack.Type) is { } stone:
                Load(Globals.GetStoneSpriteAddress(stone));
                break;
            default:
                _productImage.Enabled = false;
                break;
        }
        var isCurrency = !_productImage.Enabled && Prize is { Gems: > 0 } or { Gold: > 0 } or { MaxEnergyMultiple: > 0 };
        _currencyImage?.Enabled = isCurrency;
        _spinnerImage.Enabled = !_productImage.Enabled && !isCurrency;

        void Load(string address) => Init.Instance.LoadSpriteFromAddress(_productImage, address, releaseAfterLoad: true);
    }

    private void SetupPresentation(ShopProductV2Presentation? presentation)
    {
        foreach (var (type, label) in _bannerTexts)
        {
            var isShown = presentation is { BannerText.Length: > 0 } && presentation.BannerType == type;
            label.Show(ShopKit.ServerText(isShown ? presentation!.BannerText : "")).Transform.Parent!.Object.SetActive(isShown);
        }
        _effectAsyncOpFlags?.Cancel();
        _effectAnchor.ClearChildren();
        if (!string.IsNullOrWhiteSpace(presentation?.ParticleEffect))
            _effectAsyncOpFlags = AssetAddressTools.LoadTemplateAsyncOld<Component>(
                presentation.ParticleEffect,
                _effectAnchor,
                static _ => { }
            );
    }

    private void SetupCostText(ShopProductV2 product)
    {
        var isTaken = product is { CanPurchase: false, RefreshesDaily: true };
        ShopKit.SetGrey(_imagesToGray, isTaken);
        _checkmarkImage.Enabled = isTaken;
        if (isTaken)
            CostText.Show(product.HasFree ? UI_COLLECTED : UI_PURCHASED).Style = TextStyle.UpperCase;
        else
            product.SetProductPriceToText(CostText);
    }

    private void SetupAmountText()
    {
        var prize = Prize ?? new();
        var count =
            prize.HeroCards.Count > 0 ? prize.HeroCards.Sum(static stack => stack.Count)
            : prize.SpellCards.Count > 0 ? prize.SpellCards.Sum(static stack => stack.Count)
            : prize.Stones.Sum(static stack => stack.Count);
        AmountText.Text = prize switch
        {
            _ when count > 0 => $"x{count}",
            { Gems: > 0 } => $"x{prize.Gems}",
            { Gold: > 0 } => $"x{prize.Gold}",
            { MaxEnergyMultiple: > 0 } => $"+{prize.MaxEnergyMultiple * Init.Instance.Player.MaxEnergy()} <sprite name=\"energy\">",
            _ => "",
        };
    }

    private void OnClick()
    {
        var product = ShopProductObject!;
        var isChest = product.Prize?.ChestPrizes.Count > 0;
        if (product.HasCatalogTag || (isChest && product.HasFree))
        {
            _iapAnalytics.SetUpForProduct(product);
            ShopUtils.StartPurchaseLoop(product, _iapAnalytics);
        }
        else if (isChest)
            PurchaseChestModal.Open().Setup(product);
        else
            GenericPurchaseProductModal.Open().Setup(product);
    }
}
