/*
 * Defines the data and callback types that pass between Billing, the store behind it and their
 * callers. A Product from the catalogue goes into a purchase, which reports back with a
 * PurchaseInfo; a Consumable describes a paid purchase still to be delivered. The objects are
 * filled by initializers, and properties left out keep empty or zero defaults.
 */
namespace Vantor;

public sealed partial class Billing
{
    public enum Provider
    {
        Default = 0,
        Simulator = 1,
        GooglePlay = 2,
    }

    /// <summary>
    /// Billing itself raises ErrorNotInitialized, ErrorOperationInProgress and
    /// ErrorOperationFailed; codes reported by the store are passed on unchanged.
    /// </summary>
    public enum ErrorCode
    {
        ErrorNetwork = 0,
        ErrorOther = 1,
        ErrorNotInitialized = 2,
        ErrorOperationCanceled = 3,
        ErrorMigrationFailed = 4,
        ErrorOperationFailed = 5,
        ErrorInsufficientItems = 6,
        ErrorOperationInProgress = 7,
    }

    public enum ProductType
    {
        Consumable = 0,
        Nonconsumable = 1,
        Subscription = 2,
    }

    public delegate void SuccessCallback();

    public delegate void ErrorCallback(ErrorCode code, string message);

    public delegate void PurchaseSuccessCallback(PurchaseInfo info);

    /// <summary>
    /// Receives the whole PurchaseInfo instead of a message, so the caller can tell which product
    /// and properties the failed attempt had.
    /// </summary>
    public delegate void PurchaseErrorCallback(ErrorCode code, PurchaseInfo info);

    /// <summary>
    /// An amount of 4990000 with the currency code EUR stands for 4.99 euros.
    /// </summary>
    public class Price
    {
        public string CurrencyCode { get; init; } = "";

        /// <summary>Millionths of the currency unit.</summary>
        public ulong PriceAmountMicros { get; init; }
    }

    public sealed class CatalogPrice : Price
    {
        public string CountryCode { get; init; } = "";
        public string LocalizedPrice { get; init; } = "";
    }

    /// <summary>
    /// Compares by reference, as a class without its own Equals. Billing.Purchase looks the product
    /// up in the catalogue, so callers should pass an object obtained from GetProducts and not a
    /// rebuilt copy.
    /// </summary>
    public sealed class Product
    {
        public string VirtualProductName { get; init; } = "";
        public string VirtualProductId { get; init; } = "";
        public ProductType ProductType { get; init; }
        public string StoreProductName { get; init; } = "";
        public string StoreProductId { get; init; } = "";
        /// <summary>
        /// Null when no store price was supplied, unlike UsdDefaultPrice, which falls back to an
        /// empty currency and an amount of 0.
        /// </summary>
        public CatalogPrice? Price { get; init; }
        public Price UsdDefaultPrice { get; init; } = new();
        public string LocalizedTitle { get; init; } = "";
        public Dictionary<string, uint> Items { get; init; } = [];
        public Dictionary<string, string>? Properties { get; init; }
    }

    public sealed class PurchaseInfo
    {
        public enum PurchaseStatus
        {
            Succeeded = 0,
            Failed = 1,
            Canceled = 2,
            Pending = 3,
            Restored = 4,
            Waiting = 5,
            Expired = 6,
            Refunded = 7,
            Unavailable = 8,
        }

        /// <summary>
        /// Defaults to Succeeded, the zero value, so code that reports any other outcome has to set
        /// it explicitly, as Billing.Purchase does for a refused attempt.
        /// </summary>
        public PurchaseStatus Status { get; init; }

        /// <summary>Empty if the store did not complete the purchase.</summary>
        public string PurchaseId { get; init; } = "";
        public string StorePurchaseId { get; init; } = "";
        public string TransactionId { get; init; } = "";
        public Dictionary<string, string> ReceiptData { get; init; } = [];
        public Dictionary<string, string> Properties { get; init; } = [];
        public required Product Product { get; init; }
    }

    public sealed class PurchaseDetails
    {
        public string PurchaseId { get; init; } = "";
        public string VirtualProductId { get; init; } = "";
        public string StoreProductId { get; init; } = "";
        public string StoreId { get; init; } = "";
        public string ReceiptId { get; init; } = "";
        public Provider Store { get; init; }
        public ulong Created { get; init; }
        public ulong Purchased { get; init; }
        public Price Price { get; init; } = new();
        public Price UsdPrice { get; init; } = new();
        public Dictionary<string, string> Properties { get; init; } = [];
    }

    /// <summary>A purchase that was paid but not yet delivered.</summary>
    public sealed class Consumable
    {
        /// <summary>
        /// A record, so two items with equal name, amount and use count are equal, unlike the
        /// classes around it.
        /// </summary>
        public sealed record Item(string Name, uint Amount, uint Used);

        public string VirtualProductName { get; init; } = "";
        public string StoreProductName { get; init; } = "";
        public PurchaseDetails PurchaseDetails { get; init; } = new();
        public List<Item> Items { get; init; } = [];
    }
}
