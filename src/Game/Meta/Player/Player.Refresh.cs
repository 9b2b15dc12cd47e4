using Google.Protobuf;
using Proto;
using Proto.Api.Session;

// Asking the server for fresh progress. The callback only runs if the reply carries no error.
public sealed partial class Player
{
    private int _storeDeliveries;

    /// <summary>
    /// Installs the inventory of a delivered store purchase. Refreshes that were answered during the payment wait behind it in the
    /// sequencer, and their older inventories must not replace this one.
    /// </summary>
    public void UpdateInventoryByStore(Proto.Player.Inventory? inventory, string debugReason)
    {
        _storeDeliveries++;
        UpdateInventoryByServer(inventory, debugReason);
    }

    public void RequestUpdateEventProgress(Action? onSuccess = null) =>
        Refresh(
            SessionClient.UpdateEventProgress(new EventProgressUpdateRequest()),
            reply => reply.Error,
            onSuccess,
            (reply, isCurrent) =>
            {
                const string Reason = "Tapped on Event Banner";
                UpdateEventProgressByServer(reply.EventProgress, Reason);
                SetAvailableEvents(reply.CurrentEvents, Reason);
                if (isCurrent && reply.NewInventory is not null)
                    UpdateInventoryByServer(reply.NewInventory, Reason);
            }
        );

    public void RequestUpdateMiniEventProgress(Action? onSuccess = null) =>
        Refresh(
            SessionClient.UpdateMiniEventProgress(new MiniEventProgressUpdateRequest()),
            reply => reply.Error,
            onSuccess,
            (reply, isCurrent) =>
            {
                GameProgress.MiniEvent.Clear();
                GameProgress.MiniEvent.AddRange(reply.MiniEventProgress);
                if (isCurrent && reply.NewInventory is not null)
                    UpdateInventoryByServer(reply.NewInventory, "Update mini event");
            }
        );

    public void RequestUpdateAdBannerUpdate(Action? onSuccess = null) =>
        Refresh(
            SessionClient.UpdateAdBannerProgress(new AdBannerProgressUpdateRequest()),
            reply => reply.Error,
            onSuccess,
            (reply, _) =>
            {
                if (reply.AdBannerProgresses is not null)
                    UpdateAdBannerProgressByServer(reply.AdBannerProgresses, "server update");
            }
        );

    private void Refresh<TReq, TResp>(
        Session.ApiCall<TReq, TResp> call,
        Func<TResp, ResponseError?> errorOf,
        Action? onSuccess,
        Action<TResp, bool> install
    )
        where TReq : IMessage
        where TResp : class, IMessage, new()
    {
        var deliveriesBefore = _storeDeliveries;
        var actions = Init.Instance.GameActions;
        actions.Queue(new GameActionWaitForServer2<TResp>(call, OnReply, null));
        actions.Start(false);

        void OnReply(GameActionWaitForServer2<TResp> action)
        {
            if (errorOf(call.Response) is { Error: not Error.Ok } error)
            {
                action.QueueFront(new GameActionWaitForModal(ErrorBroker.ReportServerError(error, call)));
                return;
            }
            install(call.Response, _storeDeliveries == deliveriesBefore);
            onSuccess?.Invoke();
        }
    }
}
