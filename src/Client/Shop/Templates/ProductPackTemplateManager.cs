/*
 * Chooses a template by the record that is set in a styling, and gives the template that record.
 * Templates with an address are loaded through Load, while the basic pop-up and the basic info
 * modal already sit inside the modal that is opened for them. Both modal methods finish in Fit,
 * which passes on the analytics and adapts the modal's close button and backdrop to the template.
 * The returned controller shows no product until the caller has used SetContent and MatchTemplate.
 */
using Google.Protobuf;
using Proto;
using Hosted = (ProductUiTemplateControllerBase? Controller, ProductPackUiTemplateModal? Modal);

/// <summary>Turns a styling record into a live template. Binding the product is left to the caller.</summary>
public static class ProductPackTemplateManager
{
    /// <summary>The server names templates without it.</summary>
    public const string Extension = ".template";

    /// <summary>
    /// These stems apply when a styling names no address of its own. They leave out the extension,
    /// which Load appends.
    /// </summary>
    public const string BasicBannerStem = "PackBanners/BasicProductPackBanner";
    public const string GoldBannerStem = "PackBanners/GoldPackBanner";
    public const string GemBannerStem = "PackBanners/GemPackBanner";
    public const string CardBannerStem = "PackBanners/CardPackBanner";
    public const string LevelBoostBannerStem = "PackBanners/LevelBoostPackBanner";
    public const string LargePopupStem = "PackPopups/PopupModalLargeTemplate";
    public const string HeroCardPopupStem = "PackPopups/HeroCardPopup";
    public const string LevelBoostPopupStem = "PackPopups/LevelBoostPopup";

    /// <summary>
    /// Returns null for a null styling, for one with no known record, and when the template can't
    /// be loaded.
    /// </summary>
    public static ProductUiTemplateControllerBase? InstantiateBanner(ProductShopStyling? styling, UiRect parent)
    {
#pragma warning disable CS0612 // Older servers still send variations.
        // The first matching arm wins. A variation carries both its own stem and the record nested
        // in it, so it doesn't use the styling's address.
        var banner = styling switch
        {
            { BasicTemplate: { } record } => Load<BasicProductPackBanner>(Stem(BasicBannerStem), record, parent),
            { GoldPackTemplate: { } record } => Load<GoldPackBanner>(Stem(GoldBannerStem), record, parent),
            { GemPackTemplate: { } record } => Load<GemPackBanner>(Stem(GemBannerStem), record, parent),
            { CardPackTemplate: { } record } => Load<CardFocusedBanner>(Stem(CardBannerStem), record, parent),
            { LevelBoostPackTemplate: { } record } => Load<LevelBoostTemplateController>(Stem(LevelBoostBannerStem), record, parent),
            { GenericBannerVariation: { } variation } => Load<GenericBannerController>(variation.Variation, variation.Banner, parent),
            { GenericBanner: { } record } => Load<GenericBannerController>(styling.TemplateAddress, record, parent),
            _ => null,
        };
#pragma warning restore CS0612
        // A null styling matches no arm and so gives a null banner, in which case the argument
        // isn't evaluated.
        banner?.SetCommonStyling(styling!.Common);
        return banner;

        // A gold record with an empty address loads "PackBanners/GoldPackBanner.template". Generic
        // banners have no usual stem, so for them an empty address ends in null.
        string Stem(string usual) => styling.TemplateAddress == "" ? usual : styling.TemplateAddress;
    }

    /// <summary>Null also for the basic pop-up, which lives inside a modal of its own.</summary>
    public static ProductUiTemplateControllerBase? InstantiatePopupController(ProductPopUpStyling styling, UiRect? parent)
    {
#pragma warning disable CS0612 // Older servers still send variations.
        var popup = styling switch
        {
            { LargePopUpTemplate: { } record } => Load<LargeImageProductPopupController>(Stem(LargePopupStem), record, parent),
            { GenericPopUpVariation: { } variation } => Load<GenericPopupController>(variation.Variation, variation.PopUp, parent),
            { HeroCardPopUpTemplate: { } record } => Load<HeroCardPopupController>(Stem(HeroCardPopupStem), record, parent),
            { LevelBoostPopUpTemplate: { } record } => Load<LevelBoostPopupController>(Stem(LevelBoostPopupStem), record, parent),
            { GenericPopUp: { } record } => Load<GenericPopupController>(styling.TemplateAddress, record, parent),
            { ShopPlan: { } record } => Load<ShopPlanPopupController>(styling.TemplateAddress, record, parent),
            _ => null,
        };
#pragma warning restore CS0612
        popup?.SetCommonStyling(styling.Common);
        return popup;

        string Stem(string usual) => styling.TemplateAddress == "" ? usual : styling.TemplateAddress;
    }

    /// <summary>
    /// Returns both parts null if there is no usable record, and a null controller beside an open
    /// modal if that modal lacks the expected template.
    /// </summary>
    public static Hosted InstantiatePopUpModal(
        ProductPopUpStyling styling,
        ProductPromotionAnalytics? promotionAnalytics,
        ProductIapAnalytics? iapAnalytics
    )
    {
        // The template is loaded without a parent before a modal is opened, so a failed load
        // leaves no empty modal on screen and falls through to the basic record.
        if (InstantiatePopupController(styling, null) is { } popup)
        {
            var host = ProductPackUiTemplateModal.Open(ProductPackUiTemplateModal.HostName);
            // SetTemplateController registers the pop-up as well as returning its parent. Without
            // the registration the modal wouldn't notice the press on the buy button.
            popup.Transform.SetParent(host.SetTemplateController(popup), false);
            return Fit(popup, host, promotionAnalytics, iapAnalytics);
        }
        if (styling.BasicPopUpTemplate is null)
        {
            Log.Shop.Error("Unable to create product pop up modal");
            return default;
        }
        var modal = ProductPackUiTemplateModal.Open(ProductPackUiTemplateModal.BasicPopUpName);
        // A modal holding another type of controller logs an error and gives null here, which Fit
        // accepts.
        var basic = modal.GetTemplateController<BasicProductPackPopUpController>()?.SetTemplate(styling.BasicPopUpTemplate);
        basic?.SetCommonStyling(styling.Common);
        return Fit(basic, modal, promotionAnalytics, iapAnalytics);
    }

    public static Hosted InstantiateInfoModal(
        ProductInfoModalStyling? styling,
        ProductPromotionAnalytics? promotionAnalytics,
        ProductIapAnalytics? iapAnalytics
    )
    {
        // The record is checked before the modal opens, so a missing styling returns two nulls and
        // opens nothing.
        if (styling?.BasicInfoModalTemplate is not { } record)
        {
            Log.Shop.Error("Unable to create product info modal");
            return default;
        }
        var modal = ProductPackUiTemplateModal.Open(ProductPackUiTemplateModal.BasicInfoName);
        return Fit(
            modal.GetTemplateController<BasicProductPackInfoModalController>()?.SetTemplate(record),
            modal,
            promotionAnalytics,
            iapAnalytics
        );
    }

    /// <summary>
    /// Waits for the template to load. An empty stem or a failed load gives null, and SetTemplate
    /// is then skipped.
    /// </summary>
    private static ProductUiTemplateControllerBase? Load<T>(string stem, IMessage? record, UiRect? parent)
        where T : ProductUiTemplateControllerBase =>
        stem == "" ? null : AssetAddressTools.LoadTemplateBlocking<T>(stem + Extension, parent)?.SetTemplate(record);

    /// <summary>
    /// Needs a controller that already has its record, because the close button and backdrop values
    /// are read from it once, here.
    /// </summary>
    private static Hosted Fit(
        ProductUiTemplateControllerBase? controller,
        ProductPackUiTemplateModal modal,
        ProductPromotionAnalytics? promotionAnalytics,
        ProductIapAnalytics? iapAnalytics
    )
    {
        // Set even without a controller, so that closing an empty modal is still reported to the
        // promotion.
        modal.SetPromotionAnalytics(promotionAnalytics);
        if (controller is null)
            return (null, modal);
        // Null keeps the analytics object that the controller created for itself.
        if (iapAnalytics is not null)
            controller.SetIapAnalytics(iapAnalytics);
        if (controller.CloseButtonAlt is { } content)
            modal.SetCloseButtonContent(content);
        if (controller.ModalCloseButtonPos is { } place)
            modal.MoveCloseButton(place);
        // Zero, the value of a template that sets none, keeps the modal's own backdrop.
        if (controller.ModalFadeOutCanvasAlpha > 0)
            modal.SetCustomFadeoutAlpha(controller.ModalFadeOutCanvasAlpha);
        return (controller, modal);
    }
}
