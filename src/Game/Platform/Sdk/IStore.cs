namespace Vantor;

/// <summary>The store behind <see cref="Billing"/>. It may call back at any time on the main thread; billing queues the callbacks.</summary>
public interface IStore
{
    IReadOnlyList<Billing.Product> Products { get; }
    IReadOnlyList<Billing.Consumable> Consumables { get; }

    void Initialize(
        Billing.SuccessCallback onSuccess,
        Billing.ErrorCallback onError,
        Billing.PurchaseSuccessCallback onPendingPurchaseSuccess
    );
    void Purchase(
        Billing.Product product,
        Dictionary<string, string> properties,
        Billing.PurchaseSuccessCallback onSuccess,
        Billing.PurchaseErrorCallback onError
    );
    void RefreshPurchases(Billing.SuccessCallback onSuccess, Billing.ErrorCallback onError);
}
