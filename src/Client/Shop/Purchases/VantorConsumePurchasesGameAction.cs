using Proto.Api.Session;
using Session;
using static LocalizationEntries;
using Consumable = Vantor.Billing.Consumable;

/// <summary>Delivers store purchases that were paid for but never arrived, for instance because the game was closed in between.</summary>
public sealed class VantorConsumePurchasesGameAction : VantorGameActionCommonBase
{
    private const string SpinnerId = "VantorConsumePurchases";

    // An unknown receipt stays in the wallet, and would otherwise be reported on every visit to the menu.
    private static bool _shownUnknownProductPurchaseErrorHack;

    private int _unansweredCalls;
    private bool _anyPurchasesConsumed;
    private GameActionBase _last;

    static VantorConsumePurchasesGameAction() => EngineHost.OnReset(static () => _shownUnknownProductPurchaseErrorHack = false);

    public VantorConsumePurchasesGameAction()
    {
        PrettyName = "Vantor Consume Purchases";
        _last = this;
    }

    public override void OnStart()
    {
        if (!Init.Vantor.BillingReady)
            ReportBillingNotReady();
        else if (!Init.Vantor.HasUnconsumedPurchases())
            Log.Vantor.Warning("Vantor Consume Purchases called when there were no unconsumed purchases");
        else
        {
            Init.Instance.BusySpinner.Show(SpinnerId, immediately: true, allowCobWeb: false);
            ProcessUnconsumedPurchases();
        }
    }

    public override bool OnTick()
    {
        if (_unansweredCalls > 0)
            return true;
        if (_anyPurchasesConsumed)
            RefreshWallet();
        Init.Instance.BusySpinner.Hide(SpinnerId);
        return false;
    }

    private void ProcessUnconsumedPurchases()
    {
        foreach (var purchase in Init.Vantor.Billing!.GetConsumables())
        {
            var details = purchase.PurchaseDetails;
            Log.Vantor.Log(
                $"Found an unconsumed purchase, virtual product id {details.VirtualProductId}, purchase id {details.PurchaseId}"
            );
            _unansweredCalls++;
            var call = Init.Instance.Player.SessionClient.PurchaseIAPProduct2(
                new()
                {
                    PurchaseId = details.PurchaseId,
                    VirtualProductId = details.VirtualProductId,
                    DelayedPurchase = true,
                }
            );
            call.OnSuccess = reply => OnReply(purchase, reply, call);
            call.OnFailure = OnFailure;
        }
    }

    private void OnReply(Consumable purchase, PurchaseIAPProductResponse reply, ApiCallBase call)
    {
        _unansweredCalls--;
        if (reply.Error.IsFailure())
        {
            if (reply.Error.Error != Proto.Error.ReceiptForUnknownProduct || !_shownUnknownProductPurchaseErrorHack)
                ReportPurchaseApiError(reply.Error, call);
            _shownUnknownProductPurchaseErrorHack = true;
            return;
        }
        if (reply.Product?.ShopInventory is null)
        {
            ShopUtils.ReportIncompleteReply(call);
            return;
        }
        LogPurchase(purchase.StoreProductName, purchase.PurchaseDetails.UsdPrice);
        if (!_anyPurchasesConsumed)
            _last = QueueAfter(Message(MSG_DELAYED_PURCHASE_TITLE, MSG_DELAYED_PURCHASE, UI_COLLECT), _last);
        _anyPurchasesConsumed = true;
        _last = UpdateGameStateFromSuccessfulPurchase(
            Init.Instance.Player,
            _last,
            reply,
            "Consume previously completed purchase successful"
        );
    }

    private OnFailureResult OnFailure(Error error)
    {
        _unansweredCalls--;
        Log.Vantor.Warning($"Consuming previously completed purchase returned error {error}");
        return OnFailureResult.RestartGame;
    }
}
