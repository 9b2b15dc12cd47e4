/*
 * Binds account, shop, inbox, loadout, leaderboard and event operations to typed server calls.
 * Each method fixes four things at compile time: the request type, the response type, an
 * EndpointShorthand member and a route string. It hands them to Queue with the request, and the
 * ApiCall that Queue returns goes straight back to the caller. Nothing here reads the request,
 * looks at a response or keeps state, so no order between calls is enforced at this level. To add
 * an operation, choose all four parts together, since the compiler checks the types but cannot
 * tell whether the string belongs with them.
 */
using Proto.Api.Session;

namespace Session;

public sealed partial class SessionClient
{
    /// <summary>
    /// Both type arguments have to be written out, here and in the methods below, because the
    /// response type appears in no argument and C# does not infer type arguments from the expected
    /// return type.
    /// </summary>
    public ApiCall<HelloRequest, HelloResponse> Hello(HelloRequest req) =>
        Queue<HelloRequest, HelloResponse>(EndpointShorthand.Hello, "hello", req);

    public ApiCall<LoginRequest, LoginResponse> Login(LoginRequest req) =>
        Queue<LoginRequest, LoginResponse>(EndpointShorthand.Login, "login", req);

    /// <summary>
    /// Takes no parameter and builds a new EmptyRequest on each call, so two calls never share a
    /// request instance. Callers have nothing to fill in.
    /// </summary>
    public ApiCall<EmptyRequest, EmptyResponse> AcceptEula() =>
        Queue<EmptyRequest, EmptyResponse>(EndpointShorthand.AcceptEula, "accept_eula", new EmptyRequest());

    public ApiCall<CompletedTutorialRequest, CompletedTutorialResponse> CompletedTutorial(CompletedTutorialRequest req) =>
        Queue<CompletedTutorialRequest, CompletedTutorialResponse>(EndpointShorthand.CompletedTutorial, "completed_tutorial", req);

    public ApiCall<CompletedStoryRequest, CompletedStoryResponse> CompletedStory(CompletedStoryRequest req) =>
        Queue<CompletedStoryRequest, CompletedStoryResponse>(EndpointShorthand.CompletedStory, "completed_story", req);

    public ApiCall<ReminderDismissRequest, ReminderDismissResponse> DismissReminder(ReminderDismissRequest req) =>
        Queue<ReminderDismissRequest, ReminderDismissResponse>(EndpointShorthand.DismissReminder, "dismiss_reminder", req);

    public ApiCall<DialogueDismissRequest, DialogueDismissResponse> DismissDialogue(DialogueDismissRequest req) =>
        Queue<DialogueDismissRequest, DialogueDismissResponse>(EndpointShorthand.DismissDialogue, "dismiss_dialogue", req);

    public ApiCall<RatedTheGameRequest, RatedTheGameResponse> RatedTheGame(RatedTheGameRequest req) =>
        Queue<RatedTheGameRequest, RatedTheGameResponse>(EndpointShorthand.RatedTheGame, "rated_the_game", req);

    /// <summary>
    /// Uses the same EmptyRequest and EmptyResponse pair as AcceptEula, but the caller supplies the
    /// request. With identical types, only the shorthand and the route string tell the two calls
    /// apart, so swapping those would still compile.
    /// </summary>
    public ApiCall<EmptyRequest, EmptyResponse> Ping(EmptyRequest req) =>
        Queue<EmptyRequest, EmptyResponse>(EndpointShorthand.Ping, "ping", req);

    public ApiCall<StickyBitsRequest, StickyBitsResponse> StickyBits(StickyBitsRequest req) =>
        Queue<StickyBitsRequest, StickyBitsResponse>(EndpointShorthand.StickyBits, "sticky_bits", req);

    /// <summary>
    /// The word Refresh exists only in the method name. The shorthand, the message types and the
    /// route all say shop inventory, so search for those when tracing this call.
    /// </summary>
    public ApiCall<ShopInventoryRequest, ShopInventoryResponse> ShopInventoryRefresh(ShopInventoryRequest req) =>
        Queue<ShopInventoryRequest, ShopInventoryResponse>(EndpointShorthand.ShopInventory, "shop_inventory", req);

    public ApiCall<PurchaseProductRequest, PurchaseProductResponse> PurchaseProduct(PurchaseProductRequest req) =>
        Queue<PurchaseProductRequest, PurchaseProductResponse>(EndpointShorthand.PurchaseProduct, "purchase_product", req);

    /// <summary>
    /// The three in-app purchase calls share the "iap/" route prefix but have separate message
    /// types and shorthands. Nothing here chains them, so the caller decides which one to issue and
    /// when.
    /// </summary>
    public ApiCall<QueueIAPProductRequest, QueueIAPProductResponse> QueueIAPProduct(QueueIAPProductRequest req) =>
        Queue<QueueIAPProductRequest, QueueIAPProductResponse>(EndpointShorthand.QueueIAPProduct, "iap/queue", req);

    /// <summary>
    /// The trailing 2 is part of the method name and of the route "iap/purchase2", while the
    /// shorthand and the message types carry no number. Changing the route string changes which
    /// endpoint is addressed without any compile error.
    /// </summary>
    public ApiCall<PurchaseIAPProductRequest, PurchaseIAPProductResponse> PurchaseIAPProduct2(PurchaseIAPProductRequest req) =>
        Queue<PurchaseIAPProductRequest, PurchaseIAPProductResponse>(EndpointShorthand.PurchaseIAPProduct, "iap/purchase2", req);

    public ApiCall<NotifyIAPProductDelayedRequest, NotifyIAPProductDelayedResponse> NotifyIAPProductDelayed(
        NotifyIAPProductDelayedRequest req
    ) =>
        Queue<NotifyIAPProductDelayedRequest, NotifyIAPProductDelayedResponse>(
            EndpointShorthand.NotifyIAPProductDelayed,
            "iap/notify_delayed",
            req
        );

    /// <summary>
    /// Named as a consume, yet its shorthand and route both say get. This method only forwards the
    /// request and removes nothing locally, so look for "get_pending_game_result" when following
    /// the call.
    /// </summary>
    public ApiCall<PendingGameResultRequest, PendingGameResultResponse> ConsumePendingGameResult(PendingGameResultRequest req) =>
        Queue<PendingGameResultRequest, PendingGameResultResponse>(EndpointShorthand.GetPendingGameResult, "get_pending_game_result", req);

    public ApiCall<PendingNotificationsRequest, PendingNotificationsResponse> GetPendingNotifications(PendingNotificationsRequest req) =>
        Queue<PendingNotificationsRequest, PendingNotificationsResponse>(
            EndpointShorthand.GetPendingNotifications,
            "get_pending_notifications",
            req
        );

    /// <summary>
    /// Passes the same EventProgressUpdate shorthand as UpdateMiniEventProgress. The shorthand
    /// alone therefore does not identify this call; the route "events_mode/update_event_progress"
    /// and the message types do.
    /// </summary>
    public ApiCall<EventProgressUpdateRequest, EventProgressUpdateResponse> UpdateEventProgress(EventProgressUpdateRequest req) =>
        Queue<EventProgressUpdateRequest, EventProgressUpdateResponse>(
            EndpointShorthand.EventProgressUpdate,
            "events_mode/update_event_progress",
            req
        );

    public ApiCall<InboxListRequest, InboxListResponse> InboxList(InboxListRequest req) =>
        Queue<InboxListRequest, InboxListResponse>(EndpointShorthand.InboxList, "inbox/list", req);

    public ApiCall<InboxAcceptRequest, InboxAcceptResponse> InboxAccept(InboxAcceptRequest req) =>
        Queue<InboxAcceptRequest, InboxAcceptResponse>(EndpointShorthand.InboxAccept, "inbox/accept", req);

    /// <summary>
    /// The route abbreviates trophy progress to "tp", so a text search for the method name or the
    /// message types will not find the route by itself.
    /// </summary>
    public ApiCall<ConsumeTrophyProgressRewardRequest, ConsumeTrophyProgressRewardResponse> TrophyProgressConsume(
        ConsumeTrophyProgressRewardRequest req
    ) =>
        Queue<ConsumeTrophyProgressRewardRequest, ConsumeTrophyProgressRewardResponse>(
            EndpointShorthand.TrophyProgressConsume,
            "tp/consume",
            req
        );

    public ApiCall<ConsumeNewItemsRequest, ConsumeNewItemsResponse> NewItemsConsume(ConsumeNewItemsRequest req) =>
        Queue<ConsumeNewItemsRequest, ConsumeNewItemsResponse>(EndpointShorthand.NewItemsConsume, "newitems/consume", req);

    /// <summary>
    /// Three wordings meet here: the method says bonus, while the message types, shorthand and
    /// route say reward. They are tied together only by this one call to Queue.
    /// </summary>
    public ApiCall<CollectScratchRewardRequest, CollectScratchRewardResponse> CollectScratchBonus(CollectScratchRewardRequest req) =>
        Queue<CollectScratchRewardRequest, CollectScratchRewardResponse>(EndpointShorthand.ScratchReward, "scratch_reward", req);

    /// <summary>
    /// The route stops at "collect_daily_login", shorter than both the shorthand and the message
    /// names, so it cannot be derived from either by changing the case.
    /// </summary>
    public ApiCall<CollectDailyLoginBonusRewardRequest, CollectDailyLoginBonusRewardResponse> CollectDailyLoginBonusReward(
        CollectDailyLoginBonusRewardRequest req
    ) =>
        Queue<CollectDailyLoginBonusRewardRequest, CollectDailyLoginBonusRewardResponse>(
            EndpointShorthand.CollectDailyLoginBonus,
            "collect_daily_login",
            req
        );

    public ApiCall<ConsumeRewardRequest, ConsumeRewardResponse> ConsumeReward(ConsumeRewardRequest req) =>
        Queue<ConsumeRewardRequest, ConsumeRewardResponse>(EndpointShorthand.ConsumeReward, "consume_reward", req);

    public ApiCall<StoreLoadoutRequest, StoreLoadoutResponse> StoreLoadout(StoreLoadoutRequest req) =>
        Queue<StoreLoadoutRequest, StoreLoadoutResponse>(EndpointShorthand.StoreLoadout, "store_loadout", req);

    /// <summary>
    /// Differs from StoreLoadout by its own message types, shorthand and route. A
    /// StoreLoadoutRequest passed here is rejected by the compiler, which keeps the two kinds of
    /// store from being mixed up.
    /// </summary>
    public ApiCall<StoreSavedLoadoutRequest, StoreSavedLoadoutResponse> StoreSavedLoadout(StoreSavedLoadoutRequest req) =>
        Queue<StoreSavedLoadoutRequest, StoreSavedLoadoutResponse>(EndpointShorthand.StoreSavedLoadout, "store_saved_loadout", req);

    public ApiCall<LoadSavedLoadoutRequest, LoadSavedLoadoutResponse> LoadSavedLoadout(LoadSavedLoadoutRequest req) =>
        Queue<LoadSavedLoadoutRequest, LoadSavedLoadoutResponse>(EndpointShorthand.LoadSavedLoadout, "load_saved_loadout", req);

    /// <summary>
    /// Shares the "events_mode/" prefix with UpdateEventProgress and with the event level calls,
    /// although it has a shorthand of its own.
    /// </summary>
    public ApiCall<ConsumeEventSpenderRewardRequest, ConsumeEventSpenderRewardResponse> ConsumeEventSpenderReward(
        ConsumeEventSpenderRewardRequest req
    ) =>
        Queue<ConsumeEventSpenderRewardRequest, ConsumeEventSpenderRewardResponse>(
            EndpointShorthand.EventsConsumeSpenderReward,
            "events_mode/consume_spender_reward",
            req
        );

    public ApiCall<GetLeaderBoardRequest, GetLeaderBoardResponse> GetLeaderBoard(GetLeaderBoardRequest req) =>
        Queue<GetLeaderBoardRequest, GetLeaderBoardResponse>(EndpointShorthand.GetLeaderBoard, "leaderboard/get", req);

    /// <summary>
    /// The message types mention a clan contribution, but the method, shorthand and route say only
    /// contribution. The clan scope is visible solely in the types.
    /// </summary>
    public ApiCall<GetLeaderBoardClanContributionRequest, GetLeaderBoardClanContributionResponse> GetLeaderBoardContribution(
        GetLeaderBoardClanContributionRequest req
    ) =>
        Queue<GetLeaderBoardClanContributionRequest, GetLeaderBoardClanContributionResponse>(
            EndpointShorthand.GetLeaderBoardContribution,
            "leaderboard/contribution",
            req
        );

    public ApiCall<GetLeaderBoardsListRequest, GetLeaderBoardsListResponse> GetLeaderBoardsList(GetLeaderBoardsListRequest req) =>
        Queue<GetLeaderBoardsListRequest, GetLeaderBoardsListResponse>(EndpointShorthand.GetLeaderBoardsList, "leaderboard/list", req);

    public ApiCall<SetPlayerIconRequest, SetPlayerIconResponse> SetPlayerIcon(SetPlayerIconRequest req) =>
        Queue<SetPlayerIconRequest, SetPlayerIconResponse>(EndpointShorthand.SetPlayerIcon, "set_player_icon", req);

    /// <summary>
    /// Reuses the EventProgressUpdate shorthand of UpdateEventProgress with a different route and
    /// different message types. Anything keyed on the shorthand alone sees both calls as the same
    /// kind.
    /// </summary>
    public ApiCall<MiniEventProgressUpdateRequest, MiniEventProgressUpdateResponse> UpdateMiniEventProgress(
        MiniEventProgressUpdateRequest req
    ) =>
        Queue<MiniEventProgressUpdateRequest, MiniEventProgressUpdateResponse>(
            EndpointShorthand.EventProgressUpdate,
            "mini_event/update_progress",
            req
        );

    /// <summary>
    /// Unlike the mini event update above, this one has its own shorthand, AdBannerUpdate, so it
    /// stays distinguishable from the event progress calls by shorthand as well as by route.
    /// </summary>
    public ApiCall<AdBannerProgressUpdateRequest, AdBannerProgressUpdateResponse> UpdateAdBannerProgress(
        AdBannerProgressUpdateRequest req
    ) =>
        Queue<AdBannerProgressUpdateRequest, AdBannerProgressUpdateResponse>(
            EndpointShorthand.AdBannerUpdate,
            "ad_banner/update_progress",
            req
        );

    public ApiCall<GetAdRewardRequest, GetAdRewardResponse> GetAdReward(GetAdRewardRequest req) =>
        Queue<GetAdRewardRequest, GetAdRewardResponse>(EndpointShorthand.GetAdReward, "ad/reward", req);

    public ApiCall<AcceptVoucherRequest, AcceptVoucherResponse> AcceptVoucher(AcceptVoucherRequest req) =>
        Queue<AcceptVoucherRequest, AcceptVoucherResponse>(EndpointShorthand.AcceptVoucher, "voucher/accept", req);
}
