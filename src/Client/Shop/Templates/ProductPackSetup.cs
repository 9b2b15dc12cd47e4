/*
 * Connects a template's buttons to what follows a press. SetOffer binds a banner and gives it
 * handlers that open a modal; the template in that modal goes through BindForPurchase, whose buy
 * button starts the purchase loop. The handlers receive only a product id and look the offer up
 * again when pressed, so a product that can no longer be found makes the press do nothing.
 */
using Proto;

/// <summary>Wires a pack's banner: its buttons open a pop-up or the info modal, and the button in those buys.</summary>
public static class ProductPackSetup
{
    public static void SetOffer(ProductUiTemplateControllerBase banner, ProductPackClientInfo? offer)
    {
        if (offer is null)
            return;
        Bind(banner, offer);
        // With no info handler set, the controller's OnClickInfo falls through to OnClickBuy,
        // which is how the hint makes the info button open the pop-up.
        if (offer.InfoModalStyling is not null && offer.ClientHints?.UsePopupModalAsInfoModal is not true)
            banner.SetClickInfoHandler(OnClickInfo);
        banner.SetClickBuyHandler(OnClickBuy);
    }

    public static void OnClickInfo(string productId, ProductIapAnalytics iapAnalytics)
    {
        if (Init.Instance.MetaGame.FindProductInfo(productId) is { } offer)
            BindForPurchase(ProductPackTemplateManager.InstantiateInfoModal(offer.InfoModalStyling, null, iapAnalytics).Controller, offer);
    }

    public static void OnClickBuy(string productId, ProductIapAnalytics iapAnalytics)
    {
        if (Init.Instance.MetaGame.FindProductInfo(productId) is not { } offer)
            return;
        // An offer with both stylings opens its pop-up, unless the hint sends it to the info
        // modal. With neither usable, a plain message box still lets the player buy.
        if (offer.PopUpStyling is not null && offer.ClientHints?.UseInfoModalAsPurchaseModal is not true)
            BindForPurchase(ProductPackTemplateManager.InstantiatePopUpModal(offer.PopUpStyling, null, iapAnalytics).Controller, offer);
        else if (offer.InfoModalStyling is not null)
            OnClickInfo(productId, iapAnalytics);
        else
        {
            Log.Shop.Error($"Product {productId} is missing styling setup for the info modal");
            MessageBoxSmallModal
                .Open()
                .SetMessage("Purchase", "Purchase product?")
                .SetClickHandler(() => ShopUtils.StartProductPackPurchaseLoop(productId, iapAnalytics))
                .RequireClick();
        }
    }

    /// <summary>Binds a template whose buy button buys the pack without a further question.</summary>
    internal static void BindForPurchase(ProductUiTemplateControllerBase? controller, ProductPackClientInfo offer)
    {
        if (controller is null)
            return;
        Bind(controller, offer);
        controller.SetClickBuyHandler(ShopUtils.StartProductPackPurchaseLoop);
    }

    private static void Bind(ProductUiTemplateControllerBase controller, ProductPackClientInfo offer)
    {
        // MatchTemplate reads the content and name tags that SetContent stores, so the order
        // matters.
        controller.SetContent(offer.Product, offer.Content, offer.ContentSelection);
        controller.MatchTemplate();
    }
}
