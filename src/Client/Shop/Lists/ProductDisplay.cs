/*
 * Shows one product as a tile and handles the click on it. Setup takes the product, fills the card
 * and calls ShowState, which derives price text, lock, greying and countdown from the product and
 * the clock. OnUpdate compares the current phase with the stored _phase and calls ShowState again
 * when it has changed. OnButtonClick explains a refusal, opens a purchase modal or takes a free
 * product directly. Build must have run before Setup, because the widget fields are null until
 * then.
 */
using Brightoak.UI;
using Proto;
using Proto.Api.Session;
using static CardLayoutOption;
using static LocalizationEntries;
using LocalizedKey = LocalizationGlobals.LocalizedKey;
using Requirement = Proto.SpecialEvents.Types.Event.Types.PurchaseRequirement;

/// <summary>One product of a list such as the event shop, with its stock, its countdown and the reason why it is locked.</summary>
public partial class ProductDisplay : Component
{
    /// <summary>
    /// Untimed covers more than a missing start time: a product that has started but has no end
    /// also lands here and shows no countdown. A product without a start stays Untimed even after
    /// its end, which is why ShowState checks HasEnded as well.
    /// </summary>
    private enum Phase
    {
        Untimed,
        Upcoming,
        Running,
        Ended,
    }

    /// <summary>
    /// A stock of -1 means sold out, while 0 is no obstacle in ShowState and just leaves the count
    /// empty; numbers show from 1 upward.
    /// </summary>
    private const int SoldOut = -1;

    private readonly ProductIapAnalytics _iapAnalytics;
    private CardBasic _productContentCard = null!;
    private LocalizedRichText _priceText = null!;
    private LocalizedRichText _stockText = null!;
    private ScalingButton _button = null!;
    private ClockTimer _clockTimer = null!;
    private UiImage _lockImage = null!;
    private SceneObject _banner = null!;
    private LocalizedRichText _bannerText = null!;
    private string _eventId = "";
    private Action? _onPurchasedSuccessAction;
    private Phase _phase;

    public ProductDisplay() => _iapAnalytics = ProductIapAnalytics.For(this, IapLocation.IapContextEventShop);

    public ShopProductV2 Product { get; private set; } = new();

    /// <summary>Where the flying points of a purchase start.</summary>
    public SceneObject FlyingOrigin => Object;

    private static long Now => Init.Instance.Player.ServerTimeRaw;
    /// <summary>
    /// An end of 0 seconds, like a missing one, means no end. The end second itself is not yet
    /// past: with an end of 1000 this turns true at 1001.
    /// </summary>
    private bool HasEnded => Product.ValidUntil is { Seconds: not 0 and var end } && end < Now;

    /// <param name="bannerText">An entry of the meta-game texts; empty for no banner.</param>
    public void Setup(ShopProductV2 product, string eventId, Action? onPurchasedSuccess, string bannerText)
    {
        Product = product;
        _eventId = eventId;
        _onPurchasedSuccessAction = onPurchasedSuccess;
        List<CardSetup> cards = [];
        CardUtils.GenerateCardsFromPrize(product.Prize ?? product.ChestContent?.FixedReward, CardSpriteSettings.Default, cards);
        _productContentCard.Object.SetActive(cards.Count > 0);
        // The scroll view hands the same display to another product later, so options left from
        // the last card have to go first.
        _productContentCard.ResetLayoutOptions();
        if (cards is [var card, ..])
            _productContentCard.Setup(card, LayoutOptionsFor(card.CardType));
        _banner.SetActive(bannerText != "");
        _bannerText.Show(ShopKit.ServerText(bannerText));
        ShowState();
    }

    /// <summary>Returns why the event doesn't sell the product yet, or null if it names no reason.</summary>
    public LocalizedKey? GetProductUnlockMessage(ShopProductV2 product) =>
        Init.Instance.MetaGame.GetEventModeItemById(_eventId) is { } run
            ? run
                .PurchaseRequirements.Where(requirement => requirement.ProductId == product.ProductId)
                .Select(requirement => Explain(requirement, run))
                .FirstOrDefault(static reason => reason is not null)
            : null;

    protected override void OnUpdate()
    {
        if (CurrentPhase() != _phase)
            ShowState();
        if (_phase is Phase.Upcoming or Phase.Running)
            _clockTimer.UpdateTimer((_phase == Phase.Upcoming ? Product.WhenOffered : Product.ValidUntil).Seconds - Now);
    }

    private static CardLayoutOption[] LayoutOptionsFor(CardType type) =>
        type switch
        {
            CardType.Gear => [ShowCardName(true), ShowAmount(false)],
            CardType.Chest => [ShowAmount(false)],
            CardType.PlayerIcon => [ShowCardName(true), SpecialGraphicsMode(SpecialGraphics.PlayerIcon)],
            CardType.HeroSkin or CardType.PlayerIconFrame or CardType.LevelBoost or CardType.HeroSoul or CardType.Unknown => [],
            _ => [ShowCardName(false)],
        };

    private static LocalizedKey? Explain(Requirement requirement, SpecialEvents.Types.Event run)
    {
        // A time range settles the answer by itself, and the other fields are not looked at. A
        // missing bound makes its comparison false, so it blocks nothing; inside the range the
        // result is null and GetProductUnlockMessage goes on to the product's next requirement.
        if (requirement.TimeRange is { } range)
            return Now < range.From?.Seconds ? MSG_PRODUCT_NOT_AVAILABLE_YET
                : Now > range.To?.Seconds ? MSG_PRODUCT_NOT_AVAILABLE_ANYMORE
                : null;
        // No test is made here whether the player has the area; OnButtonClick asks for a reason
        // once CanPurchase is false. An area id that the event doesn't list falls through to the
        // check for a previous product.
        if (requirement.HasAreaUnlocked && run.AreaScheduler.FirstOrDefault(area => area.Id == requirement.AreaUnlocked) is { } locked)
            return MSG_UNLOCK_AREA_TO_UNLOCK_PRODUCT.CopyWithArguments(locked.GetLocalizedTitle().GetLocalizedString());
        if (
            !requirement.HasBoughtProductId
            || run.Products.FirstOrDefault(product => product.ProductId == requirement.BoughtProductId) is not { } previous
        )
            return null;
        return previous.Title == ""
            ? MSG_BUY_PREVIOUS_PRODUCT_TO_UNLOCK_PRODUCT
            : MSG_BUY_PRODUCT_TO_UNLOCK_PRODUCT.CopyWithArguments(ShopKit.ServerText(previous.Title).GetLocalizedString());
    }

    /// <summary>Only a product with a start time follows the clock.</summary>
    private Phase CurrentPhase() =>
        Product.WhenOffered is not { Seconds: not 0 and var start } ? Phase.Untimed
        : Now < start ? Phase.Upcoming
        : HasEnded ? Phase.Ended
        : Now < Product.ValidUntil?.Seconds ? Phase.Running
        : Phase.Untimed;

    private void ShowState()
    {
        _phase = CurrentPhase();
        var rules = Init.Instance.MetaGame;
        var isSoldOut = Product.ProductStock == SoldOut;
        // The first match wins, so the order picks the text. An owned product with a start and a
        // past end says that the deal ended, but one without a start is Untimed and says owned,
        // because HasEnded comes after the ownership checks.
        var obstacle =
            _phase == Phase.Ended ? UI_DEAL_ENDED
            : rules.DoesPlayerAlreadyOwnCosmetics(Product) ? UI_OWNED
            : rules.DoesPlayerAlreadyOwnHeroOrSpellAtMaxLevel(Product) ? UI_MAX_LEVEL
            : HasEnded ? UI_DEAL_ENDED
            : isSoldOut ? UI_SOLD_OUT
            : null;
        var canPay = obstacle is null && Product.CanPlayerAfford();
        if (obstacle is null)
            Product.SetProductPriceToText(_priceText);
        else
            _priceText.Show(obstacle).Style &= ~TextStyle.UpperCase;
        _priceText.Color = canPay ? Color.White : Theme.MutedOnDark;
        _stockText.Show(obstacle is null && Product.ProductStock > 0 ? UI_NR_AVAILABLE.CopyWithArguments(Product.ProductStock) : EMPTY);
        // An obstacle stops clicks, but a price the player can't afford just dims the button and
        // lets the click through. Being upcoming or locked is no obstacle either, so OnButtonClick
        // can tell the reason.
        _button.Interactable = obstacle is null;
        _button.SetDimmed(!canPay);
        _lockImage.Enabled = _phase == Phase.Upcoming || (_phase != Phase.Ended && !Product.CanPurchase && !isSoldOut);
        ShopKit.SetGrey(Object.AllInChildren<UiImage>(inactive: true), isSoldOut || _phase is Phase.Upcoming or Phase.Ended);
        ArrangeCard(_phase is Phase.Upcoming or Phase.Running);
        if (_phase is Phase.Upcoming or Phase.Running)
            _clockTimer.Show(false, _phase == Phase.Upcoming ? UI_AVAILABLE_IN : UI_DEAL_ENDS_IN);
        else
            _clockTimer.Hide(false);
    }

    private void OnButtonClick()
    {
        _iapAnalytics.SetUpForProduct(Product);
        if (!Product.CanPurchase)
        {
            if (GetProductUnlockMessage(Product) is { } reason)
                ZQFloatingTextManager.ShowToastText("not_unlocked", reason, [.. reason.Arguments ?? []]);
            else
                ZQFloatingTextManager.ShowToastText("not_available", MSG_PRODUCT_NOT_AVAILABLE);
        }
        else if (Product.Prize?.ChestPrizes.Count > 0)
        {
            // Chest prizes are tested before Free, so a free chest goes through its modal too.
            var modal = PurchaseChestModal.Open().Setup(Product);
            modal.SetOnPurchaseSuccessCallback(_onPurchasedSuccessAction);
            modal.SetIapAnalytics(_iapAnalytics);
        }
        else if (Product.Free)
            TakeForFree(_onPurchasedSuccessAction);
        else
        {
            var modal = GenericPurchaseProductModal.Open().Setup(Product);
            modal.SetOnPurchaseSuccessCallback(_onPurchasedSuccessAction);
            modal.SetIapAnalytics(_iapAnalytics);
        }
    }

    /// <summary>Leaves the shop inventory alone: the list's owner refreshes its products.</summary>
    private void TakeForFree(Action? onSuccess)
    {
        // While the call waits behind another action, no spinner stops a double click.
        if (Init.Instance.GameActions.Contains<GameActionWaitForServer2<PurchaseProductResponse>>() || ShopUtils.RefuseIfEnded(Product))
            return;
        GlobalAudioHandler.Instance?.PlayPurchaseSound(Product.PriceCase);
        var call = Init.Instance.Player.SessionClient.PurchaseProduct(new PurchaseProductRequest { UniqueProductId = Product.UniqueId });
        ShopUtils.Enqueue(
            new GameActionWaitForServer2<PurchaseProductResponse>(
                call,
                action =>
                {
                    // onSuccess is the callback from the time of the click, so a later Setup of
                    // this tile with another product doesn't change whom the reply informs. It
                    // runs only when ApplyPurchase returns true.
                    if (Shop.ApplyPurchase(action))
                        onSuccess?.Invoke();
                },
                null
            )
        );
    }
}
