/*
 * Decides when the inventory is fetched again and sends purchases to the server. Each new
 * inventory leads to SchedulePoll, which derives the next poll from its refresh times.
 * CheckScheduledShopPoll sends a poll once it is due; it is called from OnUpdate, or from
 * ShopPanel in focus if the refresh times set the poll. Replies pass through the queue of
 * ShopUtils. The two waiting flags keep polls from overlapping with each other or with a purchase,
 * so every path that ends a request must clear its flag.
 */
using Brightoak.UI;
using Proto;
using Proto.Api.Session;
using PurchaseAction = GameActionWaitForServer2<Proto.Api.Session.PurchaseProductResponse>;

/// <summary>Keeps the shop inventory current, and buys everything that is not paid for in the store. Times are server Unix seconds.</summary>
public class Shop : Component
{
    /// <summary>
    /// The largest value, so that the Math.Min in SchedulePoll leaves the refresh times in charge.
    /// </summary>
    private const long NoCustomTime = long.MaxValue;
    private const int MaxJitterSeconds = 19;
    private const int MinSecondsBetweenTimerPolls = 30;
    private const int MinSecondsBetweenPolls = 10;
    private const int RetrySeconds = 240;
    private const int MaxRetryJitterSeconds = 58;

    /// <summary>
    /// 0 means that nothing is scheduled, and long.MaxValue that the inventory names no refresh
    /// time.
    /// </summary>
    private long _nextPollAtServerTime;
    private bool _nextPollWasScheduledByShopTimers;
    private long _lastPollAtServerTime;
    private bool _waitingForInventoryRefresh;
    private bool _waitingForPurchase;
    private bool _hasBeenSetup;

    static Shop() => EngineHost.OnReset(static () => Instance = null);

    /// <summary>Exists only with the main menu.</summary>
    public static Shop? Instance
    {
        // A destroyed component is reported as null, so callers need only a null check.
        get => Exists(field) ? field : null;
        set;
    }

    public long RefreshDailyDealsServerTime { get; private set; }
    public long NextPollAtServerTime => _nextPollAtServerTime;

    private static Player Player => Init.Instance.Player;
    /// <summary>
    /// A purchase reply brings its own inventory, so polling waits for it. It also waits while the
    /// app is in the background.
    /// </summary>
    private bool CanPoll => !_waitingForInventoryRefresh && !_waitingForPurchase && App.HasFocus;

    /// <summary>
    /// Negative once the refresh time has passed and no new inventory has arrived.
    /// </summary>
    public TimeSpan GetDailyRefreshTimeSpan() => TimeSpan.FromSeconds(RefreshDailyDealsServerTime - Player.ServerTimeRaw);

    public void CheckScheduledShopPoll()
    {
        if (_hasBeenSetup && CanPoll && _nextPollAtServerTime != 0 && _nextPollAtServerTime < Player.ServerTimeRaw)
            RequestShopInventoryRefresh();
    }

    /// <param name="onPurchaseSuccessCallback">Queued behind everything else once the purchase has succeeded.</param>
    public void PurchaseProduct(ShopProductV2 product, GameActionCallback? onPurchaseSuccessCallback = null)
    {
        // The spinner blocks the button only once the action runs, which is too late for a double click.
        if (_waitingForPurchase)
            return;
        var call = Player.SessionClient.PurchaseProduct(new PurchaseProductRequest { UniqueProductId = product.UniqueId });
        // Cleared by both callbacks below. If either left it set, further purchases and polls
        // would be blocked.
        _waitingForPurchase = true;
        ShopUtils.Enqueue(
            new PurchaseAction(
                call,
                action =>
                {
                    // The reply is applied first, and the caller's callback is queued only if that
                    // succeeded.
                    if (HandleRequestEndSuccess(product, action) && onPurchaseSuccessCallback is not null)
                        action.Queue(onPurchaseSuccessCallback);
                },
                _ => _waitingForPurchase = false
            )
        );
    }

    /// <summary>Applies a purchase reply, except for its shop inventory. Reports an error reply and returns false.</summary>
    internal static bool ApplyPurchase(PurchaseAction action)
    {
        // The caller must apply the shop inventory after a true result. The check below ensures
        // that it is there.
        var reply = action.Response!;
        if (action.HoldForError(action.Request))
            return false;
        if (reply.Product is not { ShopInventory: not null } bought)
        {
            ShopUtils.ReportIncompleteReply(action.Request);
            return false;
        }
        // The inventory is updated with each successful purchase; the chest, event and banner
        // parts only if the reply has them.
        Player.UpdateInventoryByServer(bought.NewInventory, ShopUtils.PurchaseReason);
        if (bought.BoughtChest is not null)
            OpenChestModal.Open(bought.BoughtChest);
        if (bought.EventProgress is not null)
            Player.UpdateEventProgressByServer(bought.EventProgress, ShopUtils.PurchaseReason);
        if (bought.AdBannerProgresses is not null)
            Player.UpdateAdBannerProgressByServer(bought.AdBannerProgresses, ShopUtils.PurchaseReason);
        return true;
    }

    protected override void OnWake() => Instance = this;

    protected override void OnUpdate()
    {
        if (!Init.IsItSasfe)
            return;
        if (!_hasBeenSetup && Player.HasShopInventoryBeenSet)
        {
            // The first inventory arrived before this subscribed to updates, so it is handled by
            // hand.
            OnShopInventoryUpdated();
            Player.ShopUpdated += OnShopInventoryUpdated;
            _hasBeenSetup = true;
        }
        // A poll that the refresh times ask for waits until the player looks at the shop.
        if (!_nextPollWasScheduledByShopTimers)
            CheckScheduledShopPoll();
        // While a request is running, the mark stays set and is handled in a later frame.
        if (!CanPoll || !Player.InventoryShopVersionChanged)
            return;
        // Cleared before scheduling, so each change schedules one poll.
        Player.InventoryShopVersionChanged = false;
        SchedulePoll(Player.ServerTimeRaw);
    }

    /// <summary>
    /// Instance also reads as null when it holds a destroyed Shop, so the assignment releases that
    /// one too. A different Shop that is still alive is left in place.
    /// </summary>
    protected override void OnDestroyed()
    {
        Init.Instance?.Player?.ShopUpdated -= OnShopInventoryUpdated;
        // Or the whole menu would stay in memory during battles.
        if (Instance is null || Instance == this)
            Instance = null;
    }

    private void OnShopInventoryUpdated()
    {
        StoreTimers();
        SchedulePoll(NoCustomTime);
    }

    private void StoreTimers() => RefreshDailyDealsServerTime = Player.ShopInventoryInfo.DailyOffersNextRefreshAt;

    private void SchedulePoll(long customPollTime)
    {
        var shop = Player.ShopInventoryInfo;
        long[] refreshes =
        [
            shop.DailyOffersNextRefreshAt,
            shop.ProductPacksNextRefreshAt,
            shop.ShopPlansNextRefreshAt,
            shop.ScheduledDealsNextRefreshAt,
        ];
        // Times of 0 or less are ignored. From 0, 5000, 4200 and 0 the result is 4200; with none
        // left, it is long.MaxValue.
        var due = refreshes.Where(static time => time > 0).DefaultIfEmpty(long.MaxValue).Min();
        // The random delay spreads the requests of many players. Adding it to long.MaxValue would
        // overflow, hence the check.
        if (due != long.MaxValue)
            due += Rng.Range(0, MaxJitterSeconds + 1);
        if (customPollTime > 0)
            due = Math.Min(due, customPollTime);

        var now = Player.ServerTimeRaw;
        // A time in the past becomes now.
        _nextPollAtServerTime = Math.Max(due, now);
        _nextPollWasScheduledByShopTimers |= customPollTime is 0 or NoCustomTime;
        // Keeps a minimum distance from the last request. If that was at 1000 and the next is
        // wanted at 1005, the refresh times have to wait until 1030, any other poll until 1010.
        var floor = _lastPollAtServerTime + (customPollTime == NoCustomTime ? MinSecondsBetweenTimerPolls : MinSecondsBetweenPolls);
        if (_nextPollAtServerTime < floor)
        {
            Log.Shop.Warning($"Scheduled poll clamped by min poll time; poll delayed by {floor - _nextPollAtServerTime}s");
            _nextPollAtServerTime = floor;
        }
        Log.Shop.Log($"Scheduling shop inventory refresh in {_nextPollAtServerTime - now}s");
    }

    private void RequestShopInventoryRefresh()
    {
        Log.Shop.Log("Requesting new shop inventory");
        var call = Player.SessionClient.ShopInventoryRefresh(new ShopInventoryRequest());
        // Set together with the zero below, so the check in the next frame doesn't send a second
        // request.
        _waitingForInventoryRefresh = true;
        // Counts from sending, not from the reply, so the minimum distance also holds after a
        // failure.
        _lastPollAtServerTime = Player.ServerTimeRaw;
        _nextPollAtServerTime = 0;
        _nextPollWasScheduledByShopTimers = false;
        ShopUtils.Enqueue(
            new GameActionWaitForServer2<ShopInventoryResponse>(
                call,
                action => OnInventoryReply(action.Response!),
                _ => PostponePoll("API call shop inventory refresh failed")
            )
        );
    }

    private void OnInventoryReply(ShopInventoryResponse reply)
    {
        // An error and a missing inventory are treated alike: the old inventory stays and the poll
        // is repeated later.
        if (reply.Error2.IsFailure() || reply.ShopInventory is null)
        {
            PostponePoll($"API call shop inventory refresh returned error {reply.Error}. Postponing shop refresh for a little bit.");
            return;
        }
        // No new poll is scheduled here. That is done by OnShopInventoryUpdated when the player's
        // ShopUpdated event is raised.
        _waitingForInventoryRefresh = false;
        Player.UpdateShopInventoryByServer(reply.ShopInventory, "Refresh shop inventory");
    }

    private void PostponePoll(string error)
    {
        Log.Shop.Error(error);
        _waitingForInventoryRefresh = false;
        // Waits at least 240 seconds, plus a random part that keeps players from all retrying
        // together after an outage.
        _nextPollAtServerTime = Player.ServerTimeRaw + RetrySeconds + Rng.Range(0, MaxRetryJitterSeconds + 1);
        // Lets OnUpdate send the retry even if the player isn't looking at the shop.
        _nextPollWasScheduledByShopTimers = false;
    }

    private bool HandleRequestEndSuccess(ShopProductV2 product, PurchaseAction action)
    {
        // Released before the reply is judged, so a refused purchase can be tried again.
        _waitingForPurchase = false;
        if (!ApplyPurchase(action))
        {
            // What was refused may no longer be on sale.
            Player.InventoryShopVersionChanged = true;
            return false;
        }
        // Needs both a free product and at least one chest among its prizes.
        if (product is { HasFree: true, Prize.ChestPrizes.Count: > 0 })
            Init.Analytics.BoughtFreeChest();
        // Comes last, when the player's inventory already contains the purchase.
        Player.UpdateShopInventoryByServer(action.Response!.Product.ShopInventory, "Shop: Purchase product response");
        return true;
    }
}
