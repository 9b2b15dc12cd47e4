/*
 * Collects the context that accompanies a store purchase in a single message. For creates it with
 * a location and an element; the other setters add what the caller knows, in any order, and a
 * later call overwrites the same field. The alias above the class is global, so the whole project
 * can use the short name.
 */
global using IapLocation = Proto.IAPClientContext.Types.IAPContextLocation;
using Proto;

/// <summary>Records where and how a store purchase was started, for the server's statistics.</summary>
public sealed class ProductIapAnalytics
{
    /// <summary>
    /// -1 marks a number that was never set, which keeps it distinct from a real 0.
    /// </summary>
    public IAPClientContext IapClientContext { get; } =
        new()
        {
            ProductSecondsRemaining = -1,
            ProductSecondsSinceOffered = -1,
            ListIdx = -1,
            ListCount = -1,
        };

    public static ProductIapAnalytics For(Component element, IapLocation location)
    {
        var analytics = new ProductIapAnalytics();
        analytics.SetIapLocation(location);
        analytics.SetUpForUiElement(element);
        return analytics;
    }

    public void SetUiList(int listIdx, int listCount)
    {
        IapClientContext.ListIdx = listIdx;
        IapClientContext.ListCount = listCount;
    }

    public void SetIapLocation(IapLocation location) => IapClientContext.IapLocation = location;

    public void SetUpForProduct(ShopProductV2? product)
    {
        // Without a product or a player, the field keeps its earlier value.
        if (product is not null && Init.Instance?.Player is { } player)
            IapClientContext.ProductSecondsSinceOffered = ShopUtils.CalcProductShelfTime(product, player);
    }

    public void SetUpForProductTemplateController(ProductUiTemplateControllerBase? controller)
    {
        // Takes the controller's value at this moment; it doesn't count down afterwards.
        if (Exists(controller))
            IapClientContext.ProductSecondsRemaining = controller.LastSecondsLeft;
    }

    public void SetUpForModal(Modal modal) => SetUpForUiElement(modal);

    /// <summary>
    /// Records the runtime type, so a PlainShopPanel passed as Component gives "PlainShopPanel".
    /// Renaming such a class changes the reported value.
    /// </summary>
    public void SetUpForUiElement(Component element) => IapClientContext.IapUiElement = element.GetType().Name;
}
