using Brightoak.UI;
using Google.Protobuf;
using Proto;
using Proto.Api.Session;

// Asking the server for fresh progress. The callback only runs if the reply carries no error.
public sealed partial class Player
{
    public void RequestUpdateEventProgress(Action? onSuccess = null) =>
        Refresh(
            SessionClient.UpdateEventProgress(new EventProgressUpdateRequest()),
            onSuccess,
            reply =>
            {
                const string Reason = "Tapped on Event Banner";
                UpdateEventProgressByServer(reply.EventProgress, Reason);
                SetAvailableEvents(reply.CurrentEvents, Reason);
                if (reply.NewInventory is not null)
                    UpdateInventoryByServer(reply.NewInventory, Reason);
            }
        );

    public void RequestUpdateMiniEventProgress(Action? onSuccess = null) =>
        Refresh(
            SessionClient.UpdateMiniEventProgress(new MiniEventProgressUpdateRequest()),
            onSuccess,
            reply =>
            {
                GameProgress.MiniEvent.Clear();
                GameProgress.MiniEvent.AddRange(reply.MiniEventProgress);
                if (reply.NewInventory is not null)
                    UpdateInventoryByServer(reply.NewInventory, "Update mini event");
            }
        );

    public void RequestUpdateAdBannerUpdate(Action? onSuccess = null) =>
        Refresh(
            SessionClient.UpdateAdBannerProgress(new AdBannerProgressUpdateRequest()),
            onSuccess,
            reply =>
            {
                if (reply.AdBannerProgresses is not null)
                    UpdateAdBannerProgressByServer(reply.AdBannerProgresses, "server update");
            }
        );

    private static void Refresh<TReq, TResp>(Session.ApiCall<TReq, TResp> call, Action? onSuccess, Action<TResp> install)
        where TReq : IMessage
        where TResp : class, IMessage, new()
    {
        var actions = Init.Instance.GameActions;
        actions.Queue(new GameActionWaitForServer2<TResp>(call, OnReply, null));
        actions.Start(false);

        void OnReply(GameActionWaitForServer2<TResp> action)
        {
            if (action.HoldForError(call))
                return;
            install(call.Response);
            onSuccess?.Invoke();
        }
    }
}
