using System.Collections;
using Proto;
using Proto.Api.Session;
using Session;
using static LocalizationEntries;
using static Vantor.Billing;
using ClientError = ErrorBroker.ClientErrorCode;

/// <summary>Buys a product in the store: announces it to the server, lets the store take the payment, then asks the server to deliver.</summary>
public sealed class VantorIapGameAction : VantorGameActionCommonBase
{
    private const string SpinnerId = "VantorIap";
    private const float RecheckSeconds = 2;
    private const int MaxPendingCallbackAgeSeconds = 300;

    private readonly ShopProductV2? _product;
    private readonly IAPClientContext? _iapContext;
    private bool _done;

    public VantorIapGameAction(ShopProductV2? product, IAPClientContext? iapContext)
    {
        _product = product;
        _iapContext = iapContext;
        PrettyName = "Vantor IAP";
    }

    private static SessionClient Client => Init.Instance.Player.SessionClient;

    public override void OnStart()
    {
        _done = true;
        if (ShopUtils.IsIapDisabled)
        {
            Log.Init.Log("IAPs are disabled");
            ShopUtils.ShowToastOnIapDisabled();
        }
        else if (_product is not { CanPurchase: true, CatalogTag.Length: > 0 })
            ErrorBroker.ReportClientError(ClientError.IapPreparationError, "Misconfigured product");
        else if (!Init.Vantor.BillingReady)
            ReportBillingNotReady();
        else
        {
            Init.Instance.BusySpinner.Show(SpinnerId, immediately: true, allowCobWeb: false);
            _done = false;
            Init.Instance.Run(RunPurchaseLoop(_product));
        }
    }

    public override bool OnTick()
    {
        if (_done)
            Init.Instance.BusySpinner.Hide(SpinnerId);
        return !_done;
    }

    private IEnumerator RunPurchaseLoop(ShopProductV2 product)
    {
        yield return PurchaseLoop(product);
        _done = true;
    }

    private IEnumerator PurchaseLoop(ShopProductV2 product)
    {
        var tag = product.CatalogTag;
        var virtualId = Init.Vantor.GetVirtualProductId(tag);
        var storeId = Init.Vantor.GetStoreProductId(tag);
        if (string.IsNullOrEmpty(virtualId) || string.IsNullOrEmpty(storeId))
        {
            var kind = string.IsNullOrEmpty(virtualId) ? "virtual" : "store";
            ErrorBroker.ReportClientError(
                ClientError.IapPreparationError,
                $"Could not find Vantor {kind} product id matching catalog tag {tag}"
            );
            yield break;
        }

        var queue = Client.QueueIAPProduct(
            new()
            {
                UniqueProductId = product.UniqueId,
                IapContext = _iapContext,
                PlatformIapId = virtualId,
                ProductId = product.ProductId,
                StoreProductId = storeId,
            }
        );
        yield return queue;
        if (queue.State != State.Success || !IsQueued(queue, virtualId))
            yield break;

        var payment = Init.Vantor.Purchase(tag, queue.Response.Payload.ToDictionary());
        yield return payment;
        if (!payment.Rejected)
        {
            yield return Complete(payment.Value!);
            yield break;
        }
        if (payment.Error < 0)
        {
            yield return NotifyDelayed(virtualId, (PurchaseInfo.PurchaseStatus)(-payment.Error));
            yield break;
        }

        // A store that verifies a payment at length reports a failure first, and the success a moment later.
        var code = (ErrorCode)payment.Error;
        if (code == ErrorCode.ErrorOperationFailed)
            yield return Wait.RealSeconds(RecheckSeconds);
        if (code == ErrorCode.ErrorOperationFailed && CheckForPendingPurchaseSuccess(payment.Value?.Product.VirtualProductId))
        {
            var late = Init.Vantor.GetLastPendingPurchaseCallback()!;
            Log.Vantor.Warning(
                "Purchase initially failed, but a successful pending purchase callback was found, may be due to extended verification, "
                    + $"status {late.Status} for product {late.Product.VirtualProductId} and purchase id {late.PurchaseId}"
            );
            yield return Complete(late);
        }
        else
            ReportStoreError(code);
    }

    private bool IsQueued(ApiCall<QueueIAPProductRequest, QueueIAPProductResponse> call, string virtualId)
    {
        var reply = call.Response;
        if (reply.Error?.Error == Proto.Error.WaitingForDelayedPendingPurchase)
        {
            Log.Vantor.Warning(
                $"A delayed product purchase for virtual product id '{virtualId}' was found in the queue. Abort purchase loop"
            );
            QueueAfter(Message(MSG_DUPLICATE_PAYMENT_TITLE, MSG_DUPLICATE_PAYMENT, UI_OK));
        }
        else if (reply.Error.IsFailure())
            ErrorBroker.ReportServerError(reply.Error, call);
        else if (reply.Payload is null)
            ShopUtils.ReportIncompleteReply(call);
        else
            return true;
        return false;
    }

    private IEnumerator Complete(PurchaseInfo info)
    {
        var call = Client.PurchaseIAPProduct2(new() { PurchaseId = info.PurchaseId, VirtualProductId = info.Product.VirtualProductId });
        yield return call;
        if (call.State != State.Success)
            yield break;
        if (call.Response.Error.IsFailure())
            ReportPurchaseApiError(call.Response.Error, call);
        else if (call.Response.Product?.ShopInventory is null)
            ShopUtils.ReportIncompleteReply(call);
        else
        {
            LogPurchase(info.Product.StoreProductName, info.Product.UsdDefaultPrice);
            UpdateGameStateFromSuccessfulPurchase(Init.Instance.Player, this, call.Response, ShopUtils.PurchaseReason);
            RefreshWallet();
        }
    }

    private IEnumerator NotifyDelayed(string virtualId, PurchaseInfo.PurchaseStatus status)
    {
        Log.Vantor.Warning($"Vantor purchase delayed with status '{status}'");
        var call = Client.NotifyIAPProductDelayed(new() { VirtualProductId = virtualId });
        yield return call;
        if (call.State != State.Success)
            Report($"NotifyIAPProductPending request failed: ({call.Error})");
        else if (call.Response.Error.IsFailure())
            Report($"NotifyIAPProductPending request returned error: ({call.Response.Error.Error}) {call.Response.Error.DevError}");
        QueueAfter(Message(MSG_SLOW_PAYMENT_TITLE, MSG_SLOW_PAYMENT, UI_OK));

        static void Report(string text)
        {
            Log.Vantor.Error(text);
            CrashReports.LogException(new VantorIntegration.VantorErrorReporting(text));
        }
    }

    private static bool CheckForPendingPurchaseSuccess(string? virtualProductId) =>
        !string.IsNullOrEmpty(virtualProductId)
        && Init.Vantor.GetLastPendingPurchaseCallback()?.Product.VirtualProductId == virtualProductId
        && Init.Vantor.GetTimeSinceLastPendingPurchaseCallback() is >= 0 and <= MaxPendingCallbackAgeSeconds;

    private void ReportStoreError(ErrorCode code)
    {
        var number = (int)code;
        switch (code)
        {
            case ErrorCode.ErrorOperationCanceled:
                break;
            case ErrorCode.ErrorOperationFailed:
                QueueAfter(
                    new GameActionCreateModal(
                        static () =>
                            MessageBoxLargeModal
                                .Open()
                                .SetLocalizedTitle(MSG_PAYMENT_NOT_COMPLETED_TITLE)
                                .SetLocalizedMessage(MSG_PAYMENT_NOT_COMPLETED),
                        true
                    )
                );
                break;
            case ErrorCode.ErrorNetwork:
                ErrorBroker.ReportClientError(ClientError.IapNetworkError, number, $"Vantor error code {number}");
                break;
            case ErrorCode.ErrorOther or ErrorCode.ErrorOperationInProgress:
                ErrorBroker.ReportClientError(ClientError.IapPurchaseError, number, $"Vantor error code {number}");
                break;
            default:
                ErrorBroker.ReportClientError(
                    ClientError.IapPurchaseError,
                    number,
                    $"Vantor purchase did not succeed. Vantor error code {number} ({code})"
                );
                break;
        }
    }
}
