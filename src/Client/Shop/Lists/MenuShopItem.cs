using Brightoak.UI;
using CharacterAssets;
using Proto;
using static LocalizationEntries;
using BannerType = Proto.ShopProductV2Presentation.Types.BannerType;
using EShopItemType = MenuShopItem.ShopItemTypeSetup.EShopItemType;
using PriceKind = Proto.ShopProductV2.PriceOneofCase;

/// <summary>One tile of the standard shop. A tap starts the kind of purchase that fits the product and its price.</summary>
public partial class MenuShopItem : Component
{
    public sealed record ShopItemTypeSetup(EShopItemType ItemType, Sprite? SpriteBackground, Color TextColor)
    {
        public enum EShopItemType
        {
            Normal = 0,
            Free = 1,
        }
    }

    private const float SpinnerSpeed = 60;

    public LocalizedRichText Title = null!;
    public Label AmountText = null!;
    public LocalizedRichText CostText = null!;
    public ScalingButton Button = null!;

    private readonly ProductIapAnalytics _iapAnalytics;
    private UiImage _productImage = null!;
    private UiImage? _currencyImage;
    private UiImage _backgroundImage = null!;
    private ShopItemTypeSetup[] _shopItemTypeSetup = [];
    private UiRect _yellowBannerImage = null!;
    private LocalizedRichText _yellowBannerText = null!;
    private UiRect _redBannerImage = null!;
    private LocalizedRichText _redBannerText = null!;
    private UiRect _blueBannerImage = null!;
    private LocalizedRichText _blueBannerText = null!;
    private UiImage _checkmarkImage = null!;
    private UiImage _spinnerImage = null!;
    private UiRect _productBonusAnchor = null!;
    private UiRect _effectAnchor = null!;
    private List<UiImage> _imagesToGray = [];
    private AssetAddressTools.AsyncOpFlags? _productBonusAsyncOpFlags;
    private Handle<Template>? _effectLoad;
    private SceneObject? _currentEffect;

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
        var look = _shopItemTypeSetup.First(setup => setup.ItemType == (product.HasFree ? EShopItemType.Free : EShopItemType.Normal));
        _backgroundImage.Sprite = look.SpriteBackground;
        Title.Color = look.TextColor;
        AmountText.Color = look.TextColor;
        Title.Show(product.Title == "" ? NameOfPrize() : ShopKit.ServerText(product.Title));
        SetupVisuals(product);
        SetupCostText(product);
        SetupAmountText();
        SetupButton(product);
        SetupProductBonus(product);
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

    private void SetupVisuals(ShopProductV2 product)
    {
        var presentation = product.Presentation;
        SetupEffect(presentation?.ParticleEffect);
        SetupVisualsInternal(Prize);
        SetupBanner(BannerType.BannerRed, _redBannerImage, _redBannerText);
        SetupBanner(BannerType.BannerBlue, _blueBannerImage, _blueBannerText);
        SetupBanner(BannerType.BannerYellow, _yellowBannerImage, _yellowBannerText);

        void SetupBanner(BannerType type, UiRect image, LocalizedRichText text)
        {
            var entry = presentation?.BannerType == type ? presentation.BannerText : "";
            text.Show(ShopKit.ServerText(entry));
            image.Object.SetActive(entry != "");
        }
    }

    private void SetupEffect(string? address)
    {
        if (Exists(_currentEffect))
            Destroy(_currentEffect);
        _effectLoad = string.IsNullOrWhiteSpace(address) ? null : Assets.Load<Template>(address);
        _effectLoad?.Completed += load =>
        {
            if (Exists(this) && load == _effectLoad)
            {
                if (load.Result is { } effect)
                    _currentEffect = Instantiate(effect, _effectAnchor);
                else
                    ErrorBroker.SilentClientError(
                        ErrorBroker.ClientErrorCode.ResourceError,
                        "Unable to load ui effect " + address,
                        load.Error
                    );
            }
            load.Release();
        };
    }

    private void SetupVisualsInternal(Prize? prize)
    {
        var assets = NewCharacterAssets.Instance;
        _productImage.Enabled = true;
        switch (prize)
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
        var isCurrency = !_productImage.Enabled && prize is { Gems: > 0 } or { Gold: > 0 } or { MaxEnergyMultiple: > 0 };
        _currencyImage?.Enabled = isCurrency;
        _spinnerImage.Enabled = !_productImage.Enabled && !isCurrency;

        void Load(string address) => Init.Instance.LoadSpriteFromAddress(_productImage, address, releaseAfterLoad: true);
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

    private void SetupAmountText() => SetupAmountTextFromPrize(Prize ?? new());

    private void SetupAmountTextFromPrize(Prize prize)
    {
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

    private void SetupButton(ShopProductV2 product) =>
        Button.Interactable =
            product.CanPurchase && product.PriceCase != PriceKind.IapId && (!product.HasCatalogTag || Init.Vantor.BillingReady);

    private void SetupProductBonus(ShopProductV2 product)
    {
        _productBonusAsyncOpFlags?.Cancel();
        _productBonusAsyncOpFlags = ProductBonusUi.Load(product.ProductBonus, _productBonusAnchor, product.ProductBonus?.PackUiTrs);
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
