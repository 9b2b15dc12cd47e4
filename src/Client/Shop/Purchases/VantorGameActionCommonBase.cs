using Proto;
using Proto.Api.Session;
using Session;
using static LocalizationEntries;
using static LocalizationGlobals;
using CollectUiType = Proto.PurchaseBonusClientInfo.Types.CollectUiType;
using Purchase = Proto.Api.Session.PurchasedProduct;
using Recipient = Proto.ProductBonus.Types.Recipient;

/// <summary>Delivers a store purchase that the server has confirmed, whether it was made just now or earlier.</summary>
public abstract class VantorGameActionCommonBase : GameActionBase
{
    private const float PauseSeconds = 0.25f;

    protected static void RefreshWallet() =>
        Init.Vantor.Billing?.RefreshPurchases(
            static () => Log.Vantor.Log("Successfully updated Vantor purchases"),
            static (code, message) => Log.Vantor.Warning($"Failed to update Vantor purchases ({code}): {message}")
        );

    protected static void LogPurchase(string storeProductName, Vantor.Billing.Price usdPrice) =>
        Init.Analytics.LogIAP(storeProductName, usdPrice.PriceAmountMicros / 1_000_000.0);

    protected static void ReportPurchaseApiError(ResponseError responseError, ApiCallBase request)
    {
        var modal = ErrorBroker.ReportServerError(responseError, request);
        if (responseError.Error == Proto.Error.ReceiptForUnknownProduct)
            modal
                .SetLocalizedTitleToNotice()
                .SetLocalizedButtonText(ERR_UNKNOWN_RECEIPT_ALT_BUTTON)
                .SetClickHandler(OpenSupportCase)
                .SetShowCloseButton(true);
    }

    protected static void ReportBillingNotReady() =>
        ErrorBroker.ReportClientError(ErrorBroker.ClientErrorCode.IapSystemNotAvailable, "billing system not initialized");

    protected static GameActionCreateModal Message(
        LocalizedKey title,
        LocalizedKey message,
        LocalizedKey button,
        bool? tapOutsideCloses = null
    ) =>
        new(
            () =>
            {
                var box = MessageBoxSmallModal
                    .Open()
                    .SetLocalizedTitle(title)
                    .SetLocalizedMessage(message, message.Arguments)
                    .SetLocalizedButtonText(button);
                return tapOutsideCloses is { } closes ? box.SetTapOutsideToClose(closes) : box;
            },
            true
        );

    /// <summary>Updates the player at once and queues the presentations after <paramref name="last"/>. Returns the last of them.</summary>
    protected GameActionBase UpdateGameStateFromSuccessfulPurchase(
        Player instancePlayer,
        GameActionBase last,
        PurchaseIAPProductResponse response,
        string debugReason
    )
    {
        var bought = response.Product;
        RewardLocalInventory.SetLocalInventory(instancePlayer.Inventory);
        var xpBefore = instancePlayer.Inventory.Wallet.Xp;
        instancePlayer.UpdateInventoryByServer(bought.NewInventory, debugReason);
        foreach (var presentation in Presentations(bought))
            last = QueueAfter(presentation, last);
        instancePlayer.UpdateShopInventoryByServer(bought.ShopInventory, debugReason);
        if (bought.EventProgress is not null)
            instancePlayer.UpdateEventProgressByServer(bought.EventProgress, debugReason);
        last = QueueAfter(new GameActionCleanLocalInventory(), last);
        if (instancePlayer.Inventory.Wallet.Xp != xpBefore)
            Queue(new GameActionPlayerLevelUpAll());
        return last;
    }

    private static void OpenSupportCase() => SupportDeskWrapper.Instance?.OpenCreateRequest("kxq-" + Init.GetLongVersion());

    private static IEnumerable<GameActionBase> Presentations(Purchase bought)
    {
        if (bought.BoughtChest is not null)
            yield return new GameActionOpenChest(bought.BoughtChest);
        yield return new GameActionTimeout(PauseSeconds);
        foreach (var bonus in bought.AppliedPurchaseBonuses)
        {
            if (BonusMessage(bonus.BonusClientInfo) is { } message)
                yield return message;
            if (bonus.BonusPlan is { } plan)
                yield return new GameActionCreateModal(() => ShopPlanInfoModal.Open(plan).SetTapOutsideToClose(false), true);
            if (bonus.BonusChest is not null)
                yield return new GameActionOpenChest(bonus.BonusChest);
        }
        yield return new GameActionTimeout(PauseSeconds);
        foreach (
            var gift in bought.AppliedProductBonus.Where(static gift =>
                gift.Recipient is Recipient.ClanButNotSelf or Recipient.AllClanMembers
            )
        )
            yield return Message(UI_CLAN_BONUS, MSG_CLAN_WIDE_REWARD_FOR_BUYER_BODY.CopyWithArguments(gift.InboxMessageTimeoutDays), UI_OK);
    }

    private static GameActionCreateModal? BonusMessage(PurchaseBonusClientInfo? info) =>
        info?.CollectType switch
        {
            CollectUiType.Generic => Message(MSG_FIRST_PURCHASE_TITLE, MSG_FIRST_PURCHASE, UI_COLLECT, false),
            CollectUiType.Custom => Message(
                LocalizedKey.FromCompoundFormat(info.InfoPopupTitle),
                LocalizedKey.FromCompoundFormat(info.InfoPopupBody),
                LocalizedKey.FromCompoundFormat(info.InfoPopupButton),
                false
            ),
            _ => null,
        };
}
