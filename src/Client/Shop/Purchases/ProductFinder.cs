/*
 * Turns "who offers this?" into a description and an action that leads there. Each public method
 * builds a test for a prize and passes it to a search. Skins and level boosts are looked up in the
 * tiles, then the packs, then the running event, and the first match wins. Timed currency goes
 * straight to the event. The search happens at once, whereas the returned action opens its window
 * only when it is invoked.
 */
using Brightoak.UI;
using Proto;
using static LocalizationEntries;
using static LocalizationGlobals;
using PopUpKind = Proto.ProductPopUpStyling.PopUpOneofCase;

/// <summary>Tells a screen where the player can get something: in the shop, in a pack, or in the running event.</summary>
public static class ProductFinder
{
    /// <param name="RedirectToProductAction">Takes the player to the offer, or says that there is none.</param>
    /// <param name="Product">Null for a reward of the spender meter, and when nothing was found.</param>
    /// <param name="LocalizedLocationDescription">Carries its own arguments.</param>
    public sealed record ProductInfo(Action RedirectToProductAction, ShopProductV2? Product, LocalizedKey LocalizedLocationDescription);

    /// <summary>
    /// One shared result for every failed search, so callers always get an action they can invoke
    /// and never null.
    /// </summary>
    private static readonly ProductInfo s_unavailable = new(
        static () => MessageBoxSmallModal.Open().SetLocalizedTitle(MSG_UNAVAILABLE_TITLE).SetLocalizedMessage(MSG_UNAVAILABLE_INFO),
        null,
        UI_PRODUCT_UNAVAILABLE
    );

    public static ProductInfo GetProductInfo(HeroSkinId skinId) => GetProductInfoInternal(SkinMatch(skinId));

    public static ProductInfo GetUnlockBoostProductInfo(CharacterTypeId heroId) => GetProductInfoInternal(UnlockBoostMatch(heroId));

    public static ProductInfo GetUnlockBoostProductInfo(SpellTypeId spellTypeId) =>
        GetProductInfoInternal(UnlockSpellBoostMatch(spellTypeId));

    /// <param name="eventId">Empty for whichever event is running.</param>
    public static ProductInfo GetProductInfo(TimedCurrencyType type, string eventId) =>
        GetProductInfoInternal(TimedCurrencyMatch(type), eventId);

    /// <summary>
    /// Like the other tests below, this gives false for a missing prize, because null is not true.
    /// The searches can therefore pass in prizes unchecked.
    /// </summary>
    private static Func<Prize?, bool> SkinMatch(HeroSkinId skinId) => prize => prize?.HeroSkins.Any(skin => skin.Id == skinId) is true;

    private static Func<Prize?, bool> UnlockBoostMatch(CharacterTypeId heroId) =>
        prize => prize?.HeroLevelBoosts.Any(boost => boost.HeroId == heroId) is true;

    private static Func<Prize?, bool> UnlockSpellBoostMatch(SpellTypeId spellId) =>
        prize => prize?.SpellLevelBoosts.Any(boost => boost.SpellId == spellId) is true;

    private static Func<Prize?, bool> TimedCurrencyMatch(TimedCurrencyType timedCurrencyType) =>
        prize => prize?.TimedCurrency.Any(stack => stack.CurrencyType == timedCurrencyType) is true;

    /// <summary>Searches the tiles, then the packs, then the running event.</summary>
    private static ProductInfo GetProductInfoInternal(Func<Prize?, bool> matches)
    {
        var shop = Init.Instance.Player.ShopInventoryInfo;
        // The action keeps the product found now, even if the inventory is replaced before the
        // player taps.
        if (shop.ProductsV2.FirstOrDefault(product => matches(product.Prize)) is { } found)
            return new(() => GenericPurchaseProductModal.Open().Setup(found), found, GetLocalizedKey(found));
        if (
            shop.PackOffers.FirstOrDefault(offer => matches(offer.Product?.Prize) || matches(offer.Content?.ChestContent?.FixedReward))
            is not { } pack
        )
            return GetProductInfoInternal(matches, "");
        // Takes the first title that is there: the info window's, then the product's, then an
        // empty one.
        var title = pack.InfoModalStyling?.BasicInfoModalTemplate?.Title ?? pack.Product?.Title ?? "";
        return new(
            () => OpenPack(pack),
            pack.Product,
            UI_PRODUCT_IN_PACK.CopyWithArguments(ShopKit.ServerText(title).GetLocalizedString())
        );
    }

    private static void OpenPack(ProductPackClientInfo pack)
    {
        // The action may be invoked long after the search, when the menu is gone. It then does
        // nothing.
        if (!Exists(MainMenuScene.Instance))
            return;
        // Only these three pop-up kinds open as a pop-up. Other kinds, and packs without pop-up
        // styling, open the info window.
        var (controller, _) = pack.PopUpStyling?.PopUpCase
            is PopUpKind.GenericPopUpVariation
                or PopUpKind.HeroCardPopUpTemplate
                or PopUpKind.LevelBoostPopUpTemplate
            ? ProductPackTemplateManager.InstantiatePopUpModal(pack.PopUpStyling, null, null)
            : ProductPackTemplateManager.InstantiateInfoModal(pack.InfoModalStyling, null, null);
        // Both kinds of window are bound to the pack here, after they have been created.
        ProductPackSetup.BindForPurchase(controller, pack);
    }

    /// <summary>Searches the running event: its products, then its spender meter.</summary>
    private static ProductInfo GetProductInfoInternal(Func<Prize?, bool> matches, string eventId)
    {
        var rules = Init.Instance.MetaGame;
        // An empty id accepts the running event. A given id must equal its id: asking for "a"
        // while "b" runs finds nothing.
        if (rules.GetCurrentActiveSpecialEventMode() is not { } live || (!string.IsNullOrEmpty(eventId) && eventId != live.Id))
            return s_unavailable;
        var title = ShopKit.ServerText(live.Title).GetLocalizedString();
        // Without progress for the event, its products are skipped and only the meter is searched.
        if (rules.GetEventProgress(live.Id)?.Products.FirstOrDefault(product => matches(product.Prize)) is { } found)
            return new(
                IfEventsUnlocked(() => EventShopModal.Open().Setup(live.Id)),
                found.Clone(),
                UI_PRODUCT_EVENT_SHOP.CopyWithArguments(title)
            );
        // A meter reward can't be bought by itself, so there is no product to return, only the way
        // to the rewards window.
        return live.SpenderBonusMeter.Any(checkpoint => matches(checkpoint.Reward))
            ? new(IfEventsUnlocked(() => EventShopRewardsModal.Open().Setup(live)), null, UI_PRODUCT_IN_BONUS.CopyWithArguments(title))
            : s_unavailable;
    }

    /// <summary>
    /// The unlock is checked when the action runs, so a result obtained earlier respects an unlock
    /// that came in between.
    /// </summary>
    private static Action IfEventsUnlocked(Action open) =>
        () =>
        {
            if (Init.Instance.Player.Inventory.HasUnlockedFeature(FeatureId.SpecialEvent))
                open();
            else
                ShowLockedToast(FeatureId.SpecialEvent, "events_locked");
        };
}
