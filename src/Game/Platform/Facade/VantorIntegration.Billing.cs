/*
 * Starts billing, retries it after failures, finds products and makes purchases. SetLoginPayload
 * starts the first attempt, and its outcome arrives in OnBillingInitSuccess or OnBillingInitError.
 * A failure sets a time for the next attempt, which Update checks through UpdateBillingRetry;
 * CheckForReinitialization can start it earlier. Success builds the catalog map, and until then
 * every product lookup finds nothing.
 */
using System.Text.Json;
using Vantor;

public sealed partial class VantorIntegration
{
    private sealed record VantorErrorResponse(int Status, string? Message, string? Source);

    private const string VANTOR_BILLING_CATALOG_TAG_PROPERTY_NAME = "tag";
    /// <summary>
    /// Counts retries after the first attempt, so the ninth failure in a row is the last.
    /// </summary>
    private const int MaxBillingInitRetries = 8;

    private static long Now => global::Init.ClientInterface.GetUnixTime();

    public override bool CheckForReinitialization()
    {
        // Also refuses when the billing service does not exist, since null does not match the
        // pattern either.
        if (!_retryBillingInit || _billing is not { OperationInProgress: false })
            return false;
        _billingAutoReInitTime = 0;
        _numBillingInitRetries++;
        Log.Vantor.Log($"Retrying initialization of Vantor billing, reattempt number {_numBillingInitRetries}");
        InitializeBilling();
        return true;
    }

    public override string? GetVirtualProductId(string catalogTag) => GetProductFromCatalogTag(catalogTag)?.VirtualProductId;

    public override string? GetStoreProductId(string catalogTag) => GetProductFromCatalogTag(catalogTag)?.StoreProductId;

    public override string GetLocalizedPrice(string catalogTag) =>
        GetProductFromCatalogTag(catalogTag)?.Price?.LocalizedPrice ?? LocalizationEntries.UI_NO_PRICE_FOUND.GetLocalizedString();

    public override (ulong Micros, string Localized) GetProductPrice(string catalogTag) =>
        GetProductFromCatalogTag(catalogTag)?.Price is { } price ? (price.PriceAmountMicros, price.LocalizedPrice) : (0, "");

    /// <summary>
    /// An unknown catalog tag yields a future that succeeds with null, not an error, so callers
    /// must check the value.
    /// </summary>
    public override MyFirstFuture<Billing.PurchaseInfo, int> Purchase(string catalogTag, Dictionary<string, string> payload)
    {
        var future = new MyFirstFuture<Billing.PurchaseInfo, int>();
        if (GetProductFromCatalogTag(catalogTag) is not { } product)
        {
            Log.Vantor.Warning($"Unable to find product from catalog tag {catalogTag}");
            future.SetValue(null);
            return future;
        }
        _billing!.Purchase(product, payload, OnSuccess, OnError);
        return future;

        void OnSuccess(Billing.PurchaseInfo info)
        {
            // The SDK may report success without a purchase id. That counts as incomplete, and the
            // negated status keeps it apart from error codes: a status numbered 3 becomes -3.
            var completed = !string.IsNullOrEmpty(info.PurchaseId);
            LogOutcome(completed ? "success" : "no error", info);
            if (completed)
                future.SetValue(info);
            else
                future.SetError(-(int)info.Status, info);
        }

        void OnError(Billing.ErrorCode code, Billing.PurchaseInfo info)
        {
            LogOutcome($"error {code}", info);
            future.SetError((int)code, info);
        }

        void LogOutcome(string outcome, Billing.PurchaseInfo info) =>
            Log.Vantor.Warning(
                $"Purchase returned {outcome} with status {info.Status} for product {product.VirtualProductId} and purchase id {info.PurchaseId}"
            );
    }

    public override bool HasUnconsumedPurchases() => BillingReady && _billing?.GetConsumables().Count > 0;

    public override Billing.PurchaseInfo? GetLastPendingPurchaseCallback() => _lastPendingPurchaseCallback;

    /// <summary>
    /// With a stamp of 940 and the clock at 1000 the answer is 60. A stamp below 1 means that no
    /// pending purchase has been received.
    /// </summary>
    public override long GetTimeSinceLastPendingPurchaseCallback() =>
        _lastPendingPurchaseCallbackTimestamp < 1 ? -1 : Now - _lastPendingPurchaseCallbackTimestamp;

    private void InitializeBilling() => _billing!.Initialize(OnBillingInitSuccess, OnBillingInitError, OnPendingPurchaseSuccess);

    private void UpdateBillingRetry()
    {
        // A time of 0 means that no automatic attempt is planned.
        if (BillingReady || _billingAutoReInitTime <= 0 || Now < _billingAutoReInitTime)
            return;
        // Cleared first, so that one planned time triggers one try and not one in each update.
        _billingAutoReInitTime = 0;
        CheckForReinitialization();
    }

    private void OnBillingInitSuccess()
    {
        Log.Vantor.Log($"Vantor Billing initialized after {_numBillingInitRetries} retries");
        _numBillingInitRetries = 0;
        _billingReady = true;
        _retryBillingInit = false;
        _billingAutoReInitTime = 0;
        // The map must be filled before the event is raised, so that listeners can already look up
        // products and prices.
        UpdateCatalogMap();
        OnBillingInitialized();
    }

    private void OnBillingInitError(Billing.ErrorCode errorCode, string message)
    {
        Log.Vantor.Log($"Vantor billing init error={errorCode}, message = {message}");
        var report = $"Vantor Billing init failed: ({errorCode}){DescribeError(message)}";
        Log.Vantor.Error($"{report}  , retries={_numBillingInitRetries}");
        _billingReady = false;
        _retryBillingInit = _numBillingInitRetries < MaxBillingInitRetries;
        // The wait in seconds doubles with each retry and stays at 64 from the sixth on: 1, 2, 4,
        // 8, 16, 32, 64, 64. After the eighth retry fails, 0 turns the automatic attempts off.
        _billingAutoReInitTime = _retryBillingInit ? Now + (1 << Math.Min(_numBillingInitRetries, 6)) : 0;
        // The crash service hears only of the final failure; earlier ones stay in the log.
        if (!_retryBillingInit)
            CrashReports.LogException(new VantorErrorReporting(report));
    }

    /// <summary>
    /// A message that starts with a brace is read as JSON and cut down to status and text; if it
    /// does not parse, it adds nothing to the report. Other messages are passed on whole.
    /// </summary>
    private static string DescribeError(string message)
    {
        if (!message.StartsWith('{'))
            return $"  {message}";
        try
        {
            var response = JsonSerializer.Deserialize<VantorErrorResponse>(message)!;
            return $"  Status={response.Status}, Msg={response.Message}";
        }
        catch (JsonException)
        {
            return "";
        }
    }

    private void OnPendingPurchaseSuccess(Billing.PurchaseInfo info)
    {
        _lastPendingPurchaseCallback = info;
        _lastPendingPurchaseCallbackTimestamp = Now;
        Log.Vantor.Log(
            $"Pending purchase received for product {info.Product.VirtualProductName} and status {info.Status}, purchase id {info.PurchaseId}"
        );
    }

    /// <summary>
    /// Rebuilt from nothing, so products that are gone leave no entries. A product is found by its
    /// name and, if it has one, by its tag property; when two share a key, the later one wins.
    /// </summary>
    private void UpdateCatalogMap()
    {
        _catalogTagToProductId = [];
        foreach (var product in _billing!.GetProducts())
        {
            if (product.Properties?.GetValueOrDefault(VANTOR_BILLING_CATALOG_TAG_PROPERTY_NAME) is { } tag)
                _catalogTagToProductId[tag] = product.VirtualProductId;
            _catalogTagToProductId[product.VirtualProductName] = product.VirtualProductId;
        }
    }

    /// <summary>
    /// The map gives only the id, and the product itself is searched for in the SDK's list on each
    /// call. Null when the map is not built, the tag is unknown or the product is not listed.
    /// </summary>
    private Billing.Product? GetProductFromCatalogTag(string catalogTag) =>
        _catalogTagToProductId?.GetValueOrDefault(catalogTag) is { } id
            ? _billing?.GetProducts().FirstOrDefault(product => product.VirtualProductId == id)
            : null;
}
