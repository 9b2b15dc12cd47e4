/*
 * Fetches the player's mail, lists it in recycled rows and claims items one at a time. Reload
 * starts the list request, OnUpdate polls it, and OnListReply fills _items, whose indexes the
 * recycling list uses for heights and contents. A claim runs from Accept through the game actions
 * or RewardManager to OnAcceptReply, which puts the item into _taken; RemoveTaken later removes it
 * from _items. Until then the item keeps its row, so _items and the list stay in step. The spinner
 * turns while _listReq or _acceptReq is set.
 */
using Brightoak.UI;
using Proto;
using Proto.Api.Session;
using Session;
using RewardCase = Proto.InboxItem.RewardOneofCase;

/// <summary>Gifts, prizes and notices from the server. It closes when the last one has been taken.</summary>
public class InboxModal : Modal, ITemplate
{
    private const float SpinnerDegreesPerSecond = 200;

    private readonly List<Proto.InboxItem> _items = [];

    /// <summary>Those that the server no longer holds. After a refused claim an item stays.</summary>
    private readonly List<Proto.InboxItem> _taken = [];

    /// <summary>How high the rows are, by the texts that they show. Most mail is alike.</summary>
    private readonly Dictionary<string, float> _heights = [];
    private UiImage _loadingSpinner = null!;
    private RecyclingList _list = null!;
    private InboxItem _itemTemplate = null!;
    private UiRect _emptyText = null!;
    private ScalingButton _redeemVoucherButton = null!;
    private ApiCall<InboxListRequest, InboxListResponse>? _listReq;
    private ApiCall<InboxAcceptRequest, InboxAcceptResponse>? _acceptReq;

    public IReadOnlyList<Proto.InboxItem> Items => _items;

    /// <summary>The rows in view.</summary>
    public IReadOnlyList<InboxItem> Rows =>
        [.. Enumerable.Range(0, _items.Count).Select(_list.RowAt).OfType<SceneObject>().Select(static row => row.Get<InboxItem>()!)];

    private static Player Player => Init.Instance.Player;

    public static InboxModal Open() => OpenModal<InboxModal>();

    public void Build(UiRect root)
    {
        var body = Frame(LocalizationEntries.UI_INBOX_TITLE, 1080, tone: Tone.Blue);
        var view = body.ScrollList(out var rows, style: PanelStyle.Inset);
        var list = view.Object.Rect;

        // The recycling list places the rows and sizes the content itself.
        DestroyNow(rows.Object.Get<VerticalLayout>());
        // Like the layout removed above, the fitter would compete with the recycling list over the
        // size of the content.
        DestroyNow(rows.Object.Get<SizeFitter>());
        view.Viewport.Stretch(5, Theme.Gap + 5, 5, 5);
        _itemTemplate = rows.Widget<InboxItem>();
        _list = list.Object.Add<RecyclingList>();
        _list.Row = _itemTemplate.Stretch(Theme.Gap, 0, Theme.Gap, 0).Object;
        _list.Spacing = 10;
        // Both callbacks read _items by index, so an item must be in _items before the list is
        // extended to cover it.
        _list.HeightOf = index => HeightOf(_items[index]);
        _list.Fill = (index, row) => row.Get<InboxItem>()!.Set(_items[index]);
        _emptyText = list.EmptyNote(LocalizationEntries.UI_INBOX_EMPTY, "icon_letter").Hidden();
        _loadingSpinner = list.Image("spinner", 120);
        _redeemVoucherButton = body.Button(
                ButtonRole.Neutral,
                AppTexts.General("live:redeem_code"),
                static () => EnterVoucherModal.Open(),
                icon: "icon_ticket"
            )
            .Width(380);
    }

    public void Reload()
    {
        // Items and rows are emptied together, as a row left over would point at an index that is
        // gone. A list request still under way is aborted, so its reply cannot add the same mail a
        // second time.
        _items.Clear();
        _list.RecycleAll();
        _listReq?.Abort();
        _listReq = Player.SessionClient.InboxList(new());
    }

    public void AddInboxItem(Proto.InboxItem item)
    {
        // The item goes in first, because the list may ask for the height of the new index as soon
        // as it is extended.
        _items.Add(item);
        _list.Extend(1);
    }

    public override void OnBackPressed() => OnClosePressed();

    /// <summary>Claims the row's item.</summary>
    internal void Accept(InboxItem row)
    {
        // Held here rather than read from the row when the reply comes, since the row may show
        // another item by then.
        var item = row.Item;
        Log.MainMenu.Log($"accept {item.Id}");
        // Stays off until EndAccept, which runs on a reply as well as on a failed call.
        InputEnabled = false;
        _acceptReq = Player.SessionClient.InboxAccept(new() { InboxId = item.Id });
        var wait = GameActionWaitForServer.New(_acceptReq, (call, action) => OnAcceptReply(call, action, item));
        wait.Failed += EndAccept;

        // A bare chest id is wrapped in a prize with one chest, so that it takes the same path as
        // a real prize. Items with neither, such as a notice or a link, give null.
        var prize =
            item.RewardCase == RewardCase.ChestId ? new Prize { ChestPrizes = { new ChestPrize { Id = item.ChestId } } } : item.Prize;
        if (prize is not null)
        {
            // RewardManager receives the row as handler and the wait action, so nothing is queued
            // here on this path.
            RewardManager.Instance.ApplyReward(prize, row, wait);
            return;
        }

        // Without a prize the same two steps are queued by hand: first the server's reply, then
        // the row's OnRewardApplyFinished, which leads to RemoveTaken. In the other order the item
        // would not yet be in _taken.
        Init.Instance.GameActions.Queue(wait);
        Init.Instance.GameActions.Queue(new GameActionRewardApplyFinished(row));
        Init.Instance.GameActions.Start(false);
    }

    /// <summary>After a claim, or a failed one, which leaves its item here.</summary>
    internal void RemoveTaken()
    {
        // Also true for an empty list, so the modal closes then as well.
        if (_items.TrueForAll(_taken.Contains))
        {
            Close();
            return;
        }
        // Zero means that the claim was refused and the rows are still right. With three items of
        // which one was taken, RemoveAll returns 1 and the list is rebuilt with two rows.
        if (_items.RemoveAll(_taken.Contains) == 0)
            return;
        _taken.Clear();
        // Removal shifts the indexes behind it, so the rows are handed back and filled afresh.
        _list.RecycleAll();
        _list.Extend(_items.Count);
    }

    protected override void OnStart()
    {
        base.OnStart();
        // The template sits among the rows and would otherwise show as an empty item; HeightOf
        // shows it briefly to measure.
        _itemTemplate.SetShown(false);
        _redeemVoucherButton.SetShown(
            Player.MetaGameSetup.ClientFeatures?.VouchersEnabled == true && Player.Inventory.HasUnlockedFeature(FeatureId.Shop)
        );
        Reload();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (_listReq is { State: not (State.Pending or State.Running) } list)
        {
            // Cleared before the reply is handled, so it is processed once and the spinner stops
            // even if the call failed.
            _listReq = null;
            if (list.State == State.Success)
                OnListReply(list);
        }

        _loadingSpinner.SetShown(_listReq is not null || _acceptReq is not null);
        // Follows from the clock instead of adding up steps: at 0.9 seconds the angle is -180
        // degrees. Unscaled time keeps it turning when game time is slowed or paused.
        _loadingSpinner.Transform.LocalRotation = Rotation.FromDegrees(-SpinnerDegreesPerSecond * Clock.UnscaledTime);
    }

    protected override void OnDestroyed()
    {
        _listReq?.Abort();
        _acceptReq?.Abort();
        base.OnDestroyed();
    }

    private void OnListReply(ApiCall<InboxListRequest, InboxListResponse> call)
    {
        // A reply can arrive successfully and still carry a server error; it is reported and the
        // list stays as it was.
        if (ServerCall.ErrorOf(call.Response) is { } error)
        {
            ErrorBroker.ReportServerError(error, call);
            return;
        }

        // Counts the whole reply, including expired items that the filter below leaves out.
        Player.InboxItemCount = call.Response.InboxItems.Count;
        foreach (
            var item in call.Response.InboxItems.Where(static item => item.ExpireAt == 0 || item.ExpireAt >= Player.ServerTimeClientAhead)
        )
            AddInboxItem(item);
        _emptyText.SetShown(_items.Count == 0);
    }

    private float HeightOf(Proto.InboxItem item)
    {
        // The height depends on the texts alone, as the art box has a fixed size. Two gifts with
        // equal title, message and arguments therefore share one measurement.
        var texts = string.Join('\n', [item.Title, item.Message, .. item.MessageArgs]);
        if (_heights.TryGetValue(texts, out var height))
            return height;
        _itemTemplate.SetShown(true);
        height = _heights[texts] = _itemTemplate.Measure(item);
        _itemTemplate.SetShown(false);
        return height;
    }

    private void OnAcceptReply(ApiCall<InboxAcceptRequest, InboxAcceptResponse> call, GameActionBase action, Proto.InboxItem item)
    {
        // Comes before the error checks, so that input returns on each way out of this method.
        EndAccept();
        var reply = call.Response;
        // InvalidItem is treated like a successful claim as far as the list goes: the item is
        // marked as taken and counted down, but no reward is applied. For other errors that
        // HoldForError holds, the item stays out of _taken and keeps its row.
        var isGone = ServerCall.ErrorOf(reply)?.Error == Proto.Error.InvalidItem;
        if (!isGone && action.HoldForError(call))
            return;

        // An item that the server no longer has goes without a word.
        _taken.Add(item);
        Player.InboxItemCount = Math.Max(0, Player.InboxItemCount - 1);
        if (isGone)
            return;

        if (reply.NewInventory is not null)
        {
            Player.UpdateInventoryByServer(reply.NewInventory, "Accepted inbox entry");
            Player.SaveGame.Save();
        }

        // Adds what the server rolled for the chests to the rewards that RewardManager was given
        // in Accept.
        RewardManager.Instance.TopUpChestRewards(reply.ChestsRewards);
        LegacyShowReward(reply.Reward);
        if (item.RewardCase == RewardCase.Url)
            App.OpenUrl(item.Url);
    }

    private static void LegacyShowReward(Proto.InboxItem? reward)
    {
        if (reward?.RewardCase == RewardCase.Chest)
            OpenChestModal.Open(reward.Chest);
        else if (reward?.RewardCase == RewardCase.ChestType)
            Log.MainMenu.Error("Got 'ChestType' as reward from inbox. server should have returned a resolved 'Chest'");
    }

    private void EndAccept()
    {
        _acceptReq = null;
        // The reply may come after the modal has been destroyed, when its input must not be
        // touched.
        if (Exists(this))
            InputEnabled = true;
    }
}
