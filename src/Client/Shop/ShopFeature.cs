/*
 * Connects the shop to the rest of the client through one call to Register. It hands billing a
 * factory for its stores, adds the shop panel to the menu, and then fills the UiTemplates registry
 * with modals and product templates before the samples are registered. Modals are looked up by
 * type or by an explicit name, while product templates are looked up by an address made of a stem
 * and an extension.
 */
using Brightoak.UI;
using static ProductPackTemplateManager;

namespace Brightoak;

[Feature]
public static class ShopFeature
{
    public static void Register()
    {
        // Only the factory is stored here. A LocalStore is made each time billing calls it with a
        // session.
        Vantor.Billing.CreateStore = static session => new Vantor.LocalStore(session);
        MenuPanels.AddRoot<ShopPanel>(MenuColumn.Shop);
        AddModals();
        AddProductTemplates();
        ShopSamples.Register();
    }

    private static void AddModals()
    {
        UiTemplates.AddModal<PurchaseChestModal>();
        UiTemplates.AddModal<GenericPurchaseProductModal>();
        UiTemplates.AddModal<GenericProductScrollModal>();
        UiTemplates.AddModal<ShopPlanInfoModal>();
        UiTemplates.AddModal<EnterVoucherModal>();
        UiTemplates.AddModal<OutOfEnergyModal>();
        UiTemplates.AddModal<EventShopModal>();
        UiTemplates.AddModal<EventShopRewardsModal>();
        // One modal type is registered under three names. HostName has no build callback, while
        // the other two names build the modal around a fixed controller.
        UiTemplates.AddModal<ProductPackUiTemplateModal>(ProductPackUiTemplateModal.HostName);
        UiTemplates.AddModal<ProductPackUiTemplateModal>(
            ProductPackUiTemplateModal.BasicPopUpName,
            static (modal, root) => modal.BuildAround<BasicProductPackPopUpController>(root)
        );
        UiTemplates.AddModal<ProductPackUiTemplateModal>(
            ProductPackUiTemplateModal.BasicInfoName,
            static (modal, root) => modal.BuildAround<BasicProductPackInfoModalController>(root)
        );
    }

    private static void AddProductTemplates()
    {
        UiTemplates.Add<BasicProductPackBanner>(BasicBannerStem + Extension);
        UiTemplates.Add<GoldPackBanner>(GoldBannerStem + Extension);
        UiTemplates.Add<GemPackBanner>(GemBannerStem + Extension);
        UiTemplates.Add<CardFocusedBanner>(CardBannerStem + Extension);
        UiTemplates.Add<LevelBoostTemplateController>(LevelBoostBannerStem + Extension);
        UiTemplates.Add<LargeImageProductPopupController>(LargePopupStem + Extension);
        UiTemplates.Add<HeroCardPopupController>(HeroCardPopupStem + Extension);
        UiTemplates.Add<LevelBoostPopupController>(LevelBoostPopupStem + Extension);

        // These kinds have no default: the server's stylings name them.
        UiTemplates.Add<GenericBannerController>("PackBanners/GenericBanner" + Extension);
        UiTemplates.Add<GenericPopupController>("PackPopups/GenericPopup" + Extension);
        UiTemplates.Add<ShopPlanPopupController>("PackPopups/ShopPlanPopup" + Extension);

        // Visuals without an address are skipped, so they get no template. The loop variable is
        // new on each pass, so each builder keeps its own value and passes its name in lower case.
        foreach (var visuals in Enum.GetValues<Proto.ProductBonus.Types.Visuals>())
        {
            if (Globals.GetProductBonusTemplateAddress(new() { Visuals = visuals }) is { } address)
                UiTemplates.Add(address, root => root.Object.Add<ProductBonusUi>().Build(root, visuals.ToString().ToLowerInvariant()));
        }
    }
}
