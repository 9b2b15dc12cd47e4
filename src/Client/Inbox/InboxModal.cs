using Brightoak.UI;
using Proto;
using Proto.Api.Session;
using Session;
using RewardCase = Proto.InboxItem.RewardOneofCase;

/// <summary>Gifts, prizes and notices from the server. It closes when the last one has been taken.</summary>
public class InboxModal : Modal, ITemplate
{
    private const float SpinnerDegreesPerSecond = 200;

    private readonly List<InboxItem> _rows = [];
    private UiImage _loadingSpinner = null!;
    private InboxItem _itemTemplate = null!;
    private UiRect _emptyText = null!;
    private ScalingButton _redeemVoucherButton = null!;
    private ApiCall<InboxListRequest, InboxListResponse>? _listReq;
    private ApiCall<InboxAcceptRequest, InboxAcceptResponse>? _acceptReq;

    public IReadOnlyList<InboxItem> Rows => _rows;

    private static Player Player => Init.Instance.Player;

    public static InboxModal Open() => OpenModal<InboxModal>();

    public void Build(UiRect root)
    {
        var body = Frame(LocalizationEntries.UI_INBOX_TITLE, 1080, tone: Tone.Blue);
        var list = body.ScrollList(out var rows, 10, PanelStyle.Inset).Object.Rect;
        _itemTemplate = rows.Widget<InboxItem>();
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
        _rows.ForEach(static row => Destroy(row.Object));
        _rows.Clear();
        _listReq?.Abort();
        _listReq = Player.SessionClient.InboxList(new());
    }

    public void AddInboxItem(Proto.InboxItem item)
    {
        var row = Instantiate(_itemTemplate, _itemTemplate.Transform.Parent);
        row.SetShown(true);
        row.Set(item);
        row.OpenButton.OnClick.Add(() => OnAcceptEntry(row));
        _rows.Add(row);
    }

    public override void OnBackPressed() => OnClosePressed();

    internal void Remove(InboxItem row)
    {
        _rows.Remove(row);
        if (_rows.Count == 0)
            Close();
        else
            Destroy(row.Object);
    }

    protected override void OnStart()
    {
        base.OnStart();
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
            _listReq = null;
            if (list.State == State.Success)
                OnListReply(list);
        }

        _loadingSpinner.SetShown(_listReq is not null || _acceptReq is not null);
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
        if (ServerCall.ErrorOf(call.Response) is { } error)
        {
            ErrorBroker.ReportServerError(error, call);
            return;
        }

        Player.InboxItemCount = call.Response.InboxItems.Count;
        foreach (
            var item in call.Response.InboxItems.Where(static item => item.ExpireAt == 0 || item.ExpireAt >= Player.ServerTimeClientAhead)
        )
            AddInboxItem(item);
        _emptyText.SetShown(_rows.Count == 0);
    }

    private void OnAcceptEntry(InboxItem row)
    {
        var item = row.Item;
        Log.MainMenu.Log($"accept {item.Id}");
        InputEnabled = false;
        _acceptReq = Player.SessionClient.InboxAccept(new() { InboxId = item.Id });
        var wait = GameActionWaitForServer.New(_acceptReq, (call, action) => OnAcceptReply(call, action, row));
        wait.Failed += EndAccept;

        var prize =
            item.RewardCase == RewardCase.ChestId ? new Prize { ChestPrizes = { new ChestPrize { Id = item.ChestId } } } : item.Prize;
        if (prize is not null)
        {
            RewardManager.Instance.ApplyReward(prize, row, wait);
            return;
        }

        Init.Instance.GameActions.Queue(wait);
        Init.Instance.GameActions.Queue(new GameActionRewardApplyFinished(row));
        Init.Instance.GameActions.Start(false);
    }

    private void OnAcceptReply(ApiCall<InboxAcceptRequest, InboxAcceptResponse> call, GameActionBase action, InboxItem row)
    {
        EndAccept();
        var reply = call.Response;
        var isGone = ServerCall.ErrorOf(reply)?.Error == Proto.Error.InvalidItem;
        if (!isGone && action.HoldForError(call))
            return;

        // An item that the server no longer has goes without a word.
        row.IsTaken = true;
        Player.InboxItemCount = Math.Max(0, Player.InboxItemCount - 1);
        if (isGone)
            return;

        if (reply.NewInventory is not null)
        {
            Player.UpdateInventoryByServer(reply.NewInventory, "Accepted inbox entry");
            Player.SaveGame.Save();
        }

        RewardManager.Instance.TopUpChestRewards(reply.ChestsRewards);
        LegacyShowReward(reply.Reward);
        if (row.Item.RewardCase == RewardCase.Url)
            App.OpenUrl(row.Item.Url);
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
        if (Exists(this))
            InputEnabled = true;
    }
}
