/*
 * Passes catalogue, purchase and refresh requests to an optional IStore and guards them with a
 * single in-progress flag. Initialize has to succeed before Purchase or RefreshPurchases reaches
 * the store. Results return through Finish, which queues them for Application.Update, so callers
 * never hear back inside their own call. Disposing the service drops results that are still
 * queued.
 */
namespace Vantor;

/// <summary>The store's catalogue, purchases and wallet. Runs one operation at a time.</summary>
public sealed partial class Billing : AsyncService
{
    private const string Busy = "Another async operation is in progress";

    private readonly IStore? _store;
    private bool _initialized;

    /// <summary>
    /// Clears the static factory when the engine host resets, so a store registered earlier does
    /// not carry over.
    /// </summary>
    static Billing() => EngineHost.OnReset(static () => CreateStore = null);

    /// <summary>Every provider is served by the store that <see cref="CreateStore"/> makes.</summary>
    public Billing(Session session, Provider provider, bool migrateOldWallet)
    {
        ArgumentNullException.ThrowIfNull(session);
        // Rejects numbers cast to Provider that match no member; the provider has no further
        // influence.
        if (!Enum.IsDefined(provider))
            throw new NotSupportedException("Requested billing provider is not available!");
        // The factory is read only here, so setting CreateStore later does not affect an existing
        // instance.
        _store = CreateStore?.Invoke(session);
    }

    /// <summary>Set by the feature that supplies the store. Without one, billing starts with an empty catalogue and wallet.</summary>
    public static Func<Session, IStore>? CreateStore { get; set; }

    public bool OperationInProgress { get; private set; }

    public void Initialize(SuccessCallback onSuccess, ErrorCallback onError, PurchaseSuccessCallback onPendingPurchaseSuccess)
    {
        ArgumentNullException.ThrowIfNull(onPendingPurchaseSuccess);
        if (!TryBegin(onSuccess, onError))
            return;
        // A repeated initialization makes billing unavailable until it succeeds, and a failed one
        // leaves it so.
        _initialized = false;
        if (_store is null)
            Succeed();
        else
            _store.Initialize(
                Succeed,
                (code, message) => Finish(() => onError(code, message)),
                info => Post(() => onPendingPurchaseSuccess(info))
            );

        void Succeed() =>
            Finish(() =>
            {
                // Set before the callback, so that onSuccess can already start a purchase.
                _initialized = true;
                onSuccess();
            });
    }

    public IReadOnlyList<Product> GetProducts()
    {
        ThrowIfDisposed();
        return _store?.Products ?? [];
    }

    public IReadOnlyList<Consumable> GetConsumables()
    {
        ThrowIfDisposed();
        return _store?.Consumables ?? [];
    }

    public void Purchase(
        Product product,
        Dictionary<string, string> properties,
        PurchaseSuccessCallback onSuccess,
        PurchaseErrorCallback onError
    )
    {
        ArgumentNullException.ThrowIfNull(onSuccess);
        ArgumentNullException.ThrowIfNull(onError);
        // GetProducts also performs the disposed check. Without a store the catalogue is empty, so
        // this throws and _store cannot be null further down.
        if (!GetProducts().Contains(product))
            throw new ArgumentException("Product not found", nameof(product));
        // Both refusals arrive as ErrorOperationFailed through the queue; only the trace line
        // tells them apart.
        if (!_initialized || OperationInProgress)
        {
            Application.Trace(OperationInProgress ? Busy : "Billing has not been initialized");
            var failed = new PurchaseInfo
            {
                Status = PurchaseInfo.PurchaseStatus.Failed,
                Product = product,
                Properties = properties,
            };
            Post(() => onError(ErrorCode.ErrorOperationFailed, failed));
            return;
        }
        OperationInProgress = true;
        Application.Trace($"Initiating purchase for virtual product: {product.VirtualProductName}");
        _store!.Purchase(product, properties, info => Finish(() => onSuccess(info)), (code, info) => Finish(() => onError(code, info)));
    }

    public void RefreshPurchases(SuccessCallback onSuccess, ErrorCallback onError)
    {
        ThrowIfDisposed();
        ArgumentNullException.ThrowIfNull(onError);
        // Checked before TryBegin, so that this early return does not leave the in-progress flag
        // set.
        if (!_initialized)
        {
            Post(() => onError(ErrorCode.ErrorNotInitialized, "Billing has not been initialized"));
            return;
        }
        if (!TryBegin(onSuccess, onError))
            return;
        if (_store is null)
            Finish(onSuccess.Invoke);
        else
            _store.RefreshPurchases(() => Finish(onSuccess.Invoke), (code, message) => Finish(() => onError(code, message)));
    }

    /// <summary>
    /// Claims the single operation slot. On true, the caller must make sure that Finish runs
    /// eventually, or every later operation is refused; on false, the error is already queued.
    /// </summary>
    private bool TryBegin(SuccessCallback onSuccess, ErrorCallback onError)
    {
        ThrowIfDisposed();
        ArgumentNullException.ThrowIfNull(onSuccess);
        ArgumentNullException.ThrowIfNull(onError);
        if (OperationInProgress)
        {
            Post(() => onError(ErrorCode.ErrorOperationInProgress, Busy));
            return false;
        }
        OperationInProgress = true;
        return true;
    }

    /// <summary>
    /// The slot stays taken until the queued callback runs, not just until the store answers. It is
    /// freed before the callback, so the callback can start the next operation. Pending purchases
    /// bypass this method because they do not end the initialization.
    /// </summary>
    private void Finish(Action callback) =>
        Post(() =>
        {
            OperationInProgress = false;
            callback();
        });
}
