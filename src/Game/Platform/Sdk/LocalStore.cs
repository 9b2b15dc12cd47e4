using System.Collections;
using System.Globalization;
using System.Text.Json;
using Session;
using static Vantor.Billing;

namespace Vantor;

/// <summary>The test store of the local server. It keeps the catalogue and the open purchases there, and charges nothing.</summary>
public sealed class LocalStore(Session session) : IStore
{
    public enum Outcome
    {
        Paid,

        /// <summary>The payment goes through only after the purchase flow has ended.</summary>
        Pending,
        Failed,

        /// <summary>Reported as failed, and right after that as a pending purchase that has completed.</summary>
        VerifiedLate,
    }

    private sealed record CatalogueEntry(string Tag, int Cents);

    private sealed record Receipt(string Id, string Tag);

    private const ulong MicrosPerCent = 10_000;

    private PurchaseSuccessCallback? _onPendingPurchaseSuccess;

    static LocalStore() => EngineHost.OnReset(static () => PaymentOutcome = Outcome.Paid);

    /// <summary>What happens when the player confirms a purchase. Only tests change it.</summary>
    public static Outcome PaymentOutcome { get; set; }

    public IReadOnlyList<Product> Products { get; private set; } = [];
    public IReadOnlyList<Consumable> Consumables { get; private set; } = [];

    public void Initialize(SuccessCallback onSuccess, ErrorCallback onError, PurchaseSuccessCallback onPendingPurchaseSuccess)
    {
        _onPendingPurchaseSuccess = onPendingPurchaseSuccess;
        Request<CatalogueEntry[]>(
            "catalogue",
            entries =>
            {
                Products = [.. entries.Select(ToProduct)];
                RefreshPurchases(onSuccess, onError);
            },
            onError
        );
    }

    public void Purchase(
        Product product,
        Dictionary<string, string> properties,
        PurchaseSuccessCallback onSuccess,
        PurchaseErrorCallback onError
    )
    {
        SystemSheet.Show(
            $"Store: {product.Price?.LocalizedPrice}",
            "Nothing is charged: this shop takes no money.",
            new SystemSheet.Choice("Buy", Pay),
            new SystemSheet.Choice(
                "Cancel",
                () => onError(ErrorCode.ErrorOperationCanceled, Info(PurchaseInfo.PurchaseStatus.Canceled)),
                IsCancel: true
            )
        );

        void Pay()
        {
            if (PaymentOutcome == Outcome.Failed)
                Fail(ErrorCode.ErrorOperationFailed);
            else
                Request<Receipt>("buy?tag=" + Uri.EscapeDataString(product.StoreProductId), Report, FailUnanswered);
        }

        // The payment may have gone through although its answer was lost. The wallet then lists it, and the menu delivers it.
        void FailUnanswered(ErrorCode code, string message) => RefreshPurchases(() => Fail(code), (_, _) => Fail(code));

        void Report(Receipt receipt)
        {
            // Listed at once, so that the next visit to the menu delivers it if this flow doesn't.
            Consumables = [.. Consumables, ToConsumable(receipt)];
            var paid = Info(PurchaseInfo.PurchaseStatus.Succeeded, receipt.Id);
            if (PaymentOutcome != Outcome.VerifiedLate)
            {
                onSuccess(PaymentOutcome == Outcome.Pending ? Info(PurchaseInfo.PurchaseStatus.Pending) : paid);
                return;
            }
            Fail(ErrorCode.ErrorOperationFailed);
            _onPendingPurchaseSuccess?.Invoke(paid);
        }

        void Fail(ErrorCode code) => onError(code, Info(PurchaseInfo.PurchaseStatus.Failed));

        PurchaseInfo Info(PurchaseInfo.PurchaseStatus status, string id = "") =>
            new()
            {
                Status = status,
                PurchaseId = id,
                Product = product,
                Properties = properties,
            };
    }

    public void RefreshPurchases(SuccessCallback onSuccess, ErrorCallback onError) =>
        Request<Receipt[]>(
            "purchases",
            receipts =>
            {
                Consumables = [.. receipts.Select(ToConsumable)];
                onSuccess();
            },
            onError
        );

    private static Product ToProduct(CatalogueEntry entry)
    {
        var micros = (ulong)entry.Cents * MicrosPerCent;
        var text = string.Create(CultureInfo.InvariantCulture, $"${entry.Cents / 100m:0.00}");
        return new()
        {
            VirtualProductName = entry.Tag,
            VirtualProductId = entry.Tag,
            StoreProductName = entry.Tag,
            StoreProductId = entry.Tag,
            Price = new() { PriceAmountMicros = micros, LocalizedPrice = text },
            UsdDefaultPrice = new() { PriceAmountMicros = micros },
            Properties = new() { ["tag"] = entry.Tag },
        };
    }

    private Consumable ToConsumable(Receipt receipt) =>
        new()
        {
            VirtualProductName = receipt.Tag,
            StoreProductName = receipt.Tag,
            PurchaseDetails = new()
            {
                PurchaseId = receipt.Id,
                VirtualProductId = receipt.Tag,
                StoreProductId = receipt.Tag,
                UsdPrice = Products.FirstOrDefault(product => product.VirtualProductId == receipt.Tag)?.UsdDefaultPrice ?? new(),
            },
        };

    private void Request<T>(string path, Action<T> onReply, ErrorCallback onError)
        where T : class
    {
        var url = new Uri(new Uri(global::Player.EffectiveServerUrl), "/store/" + path);
        Dictionary<string, string> headers = new() { ["Authorization"] = "Bearer " + session.GetAccessToken().GetToken() };
        Init.Instance.Run(Await(SessionClient.Transport.PostAsync(url, headers, [], CancellationToken.None)));

        IEnumerator Await(Task<HttpReply> request)
        {
            while (!request.IsCompleted)
                yield return null;
            var reply = request.Result;
            if (reply.Status == 200 && Parse<T>(reply.Body) is { } value)
                onReply(value);
            else
                onError(
                    reply.Status == 0 ? ErrorCode.ErrorNetwork : ErrorCode.ErrorOther,
                    $"The store answered with status {reply.Status}"
                );
        }
    }

    private static T? Parse<T>(byte[] json)
        where T : class
    {
        try
        {
            return JsonSerializer.Deserialize<T>(json, JsonSerializerOptions.Web);
        }
        catch (JsonException)
        {
            return null;
        }
    }
}
