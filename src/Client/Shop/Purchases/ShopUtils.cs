using System.Diagnostics.CodeAnalysis;
using Brightoak.UI;
using Proto;
using Session;

/// <summary>Sends each purchase down the road that its price asks for, and answers questions about a product's times and discount.</summary>
public static partial class ShopUtils
{
    internal const string PurchaseReason = "Purchase successful";

    internal static bool IsIapDisabled => Dizodo.Sunset.Get()?.ShouldDisableIap() is true;

    public static void StartPurchaseLoop(ShopProductV2 product, ProductIapAnalytics? iapAnalytics)
    {
        if (!product.CanPurchase || product.PriceCase == ShopProductV2.PriceOneofCase.IapId)
            return;
        if (RefuseIfEnded(product))
            return;
        if (product.HasCatalogTag)
            BuyInStore(product, iapAnalytics);
        else if (product.CanPlayerAfford())
            BuyWithCurrency(product, null);
        else
            ShowMissingFunds();
    }

    public static void StartProductPackPurchaseLoop(string productId, ProductIapAnalytics? iapAnalytics)
    {
        if (Init.Instance.MetaGame.FindProductInfo(productId)?.Product is { } product)
            StartPurchaseLoop(product, iapAnalytics);
    }

    public static void StartShopPlanPurchaseLoop(string productId, ProductIapAnalytics? iapAnalytics)
    {
        if (FindPlan(Init.Instance.Player, productId) is { } plan)
            StartPurchaseLoop(plan.Product, iapAnalytics);
    }

    /// <summary>Seconds until the offer ends, or -1 if it never does.</summary>
    public static long CalcProductExpirationDuration(ShopProductV2? product, Player player) =>
        product?.ValidUntil is { } end ? Math.Max(0, end.Seconds - player.ServerTimeRaw) : -1;

    /// <summary>Seconds since the offer began, or -1 if that is unknown.</summary>
    public static long CalcProductShelfTime(ShopProductV2? product, Player player) =>
        product?.WhenOffered is { } start ? Math.Max(0, player.ServerTimeRaw - start.Seconds) : -1;

    /// <summary>Prices are millionths of the store's currency; the discount is a fraction of the list price.</summary>
    public static (float Price, float ListPrice, float Discount, string ListPriceText) CalculateProductDiscount(ShopProductV2 product)
    {
        if (product.ListPriceCatalogTag == "")
            return (0, 0, 0, "");
        var (list, listText) = Init.Vantor.GetProductPrice(product.ListPriceCatalogTag);
        var (price, _) = Init.Vantor.GetProductPrice(product.CatalogTag);
        if (list == 0 || price == 0)
            return (price, list, 0, listText);
        if (list >= price)
            return (price, list, (float)(list - price) / list, listText);
        Log.Shop.Error($"Product {product.ProductId} has a list price ({list / 1000}) that is less than the actual price ({price / 1000})");
        return (price, 0, 0, "");
    }

    public static void ShowToastOnIapDisabled(Vec2 position) =>
        ZQFloatingTextManager.Instance?.ShowText(
            "card_toast",
            Init.Instance.UICamera.ScreenToWorld(position) with
            {
                z = 0,
            },
            LocalizationEntries.ERR_IAP_SYSTEM_DISABLED,
            "iap_disabled",
            null
        );

    internal static void ShowToastOnIapDisabled() =>
        ShowToastOnIapDisabled(new Vec2(Init.Instance.UICamera.PixelWidth, Init.Instance.UICamera.PixelHeight) / 2);

    /// <summary>What the button of a purchase modal does. The modal stays open until a purchase with currency has succeeded.</summary>
    internal static void BuyFromModal(Modal modal, ShopProductV2 product, ProductIapAnalytics? iapAnalytics, Action? onSuccess)
    {
        if (RefuseIfEnded(product))
            modal.Close();
        else if (product.PriceCase is ShopProductV2.PriceOneofCase.IapId or ShopProductV2.PriceOneofCase.CatalogTag)
        {
            if (product.HasCatalogTag)
                BuyInStore(product, iapAnalytics);
            modal.Close();
        }
        else if (product.CanPlayerAfford())
            BuyWithCurrency(
                product,
                new GameActionCallback(_ =>
                {
                    if (Exists(modal))
                        modal.Close();
                    onSuccess?.Invoke();
                })
            );
        else
            ShowMissingFunds();
    }

    internal static void Enqueue(GameActionBase action, bool startRightAway = false)
    {
        Init.Instance.GameActions.Queue(action);
        Init.Instance.GameActions.Start(startRightAway);
    }

    internal static bool IsFailure([NotNullWhen(true)] this ResponseError? error) => error is not null && error.Error != 0;

    internal static void ReportIncompleteReply(ApiCallBase call) =>
        ErrorBroker.ReportClientError(ErrorBroker.ClientErrorCode.IncompleteResponse, $"Incomplete reply from {call.Url.AbsolutePath}");

    /// <summary>An offer can end while its modal is open, and its tile stays until the next poll. Returns true after telling the player so.</summary>
    internal static bool RefuseIfEnded(ShopProductV2 product)
    {
        if (CalcProductExpirationDuration(product, Init.Instance.Player) != 0)
            return false;
        ZQFloatingTextManager.ShowToastText("not_available", LocalizationEntries.MSG_PRODUCT_NOT_AVAILABLE_ANYMORE);
        return true;
    }

    private static void ShowMissingFunds() =>
        ZQFloatingTextManager.ShowToastText("missing_funds", LocalizationEntries.MSG_NOT_ENOUGH_FUNDS);

    private static void BuyInStore(ShopProductV2 product, ProductIapAnalytics? iapAnalytics)
    {
        // While the purchase waits behind another action, no spinner stops a double click.
        if (Init.Instance.GameActions.Contains<VantorIapGameAction>())
            return;
        GlobalAudioHandler.Instance?.PlayPurchaseSound(product.PriceCase);
        Enqueue(new VantorIapGameAction(product, iapAnalytics?.IapClientContext), startRightAway: true);
    }

    private static void BuyWithCurrency(ShopProductV2 product, GameActionCallback? onSuccess)
    {
        if (Shop.Instance is not { } shop)
            return;
        GlobalAudioHandler.Instance?.PlayPurchaseSound(product.PriceCase);
        shop.PurchaseProduct(product, onSuccess);
    }

    private static ShopPlanClientInfo? FindPlan(Player player, string productId) =>
        player.ShopInventoryInfo.MonthlyPlans.FirstOrDefault(plan => plan.Product?.ProductId == productId);
}
