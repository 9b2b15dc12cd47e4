/*
 * Offers each refresh in two forms that share the request type and the installing method. Refresh
 * queues a game action that waits for the reply and handles its errors; Follow attaches callbacks
 * to the call and returns, so failures are mostly just logged. In both, the reply is installed
 * before the caller's callback runs, so the callback sees the new state.
 */
using Brightoak.Rules;
using Brightoak.UI;
using Google.Protobuf;
using Proto;
using Proto.Api.Session;
using Session;

// Asking the server for fresh progress. The callback only runs if the reply carries no error.
public sealed partial class Player
{
    public void RequestUpdateEventProgress(Action? onSuccess = null) =>
        Refresh(SessionClient.UpdateEventProgress(new EventProgressUpdateRequest()), onSuccess, InstallEvents);

    /// <summary>
    /// The reply may bring a new inventory as well, which InstallMiniEvents passes on.
    /// </summary>
    public void RequestUpdateMiniEventProgress(Action? onSuccess = null) =>
        Refresh(SessionClient.UpdateMiniEventProgress(new MiniEventProgressUpdateRequest()), onSuccess, InstallMiniEvents);

    public void RequestUpdateAdBannerUpdate(Action? onSuccess = null) =>
        Refresh(SessionClient.UpdateAdBannerProgress(new AdBannerProgressUpdateRequest()), onSuccess, InstallAdBanners);

    /// <summary>Asks in the background for the events and what the player has reached in them. Only the session's end disturbs the player.</summary>
    public void FollowEvents(Action? onSuccess = null) =>
        Follow(SessionClient.UpdateEventProgress(new EventProgressUpdateRequest()), onSuccess, InstallEvents);

    /// <summary>Asks in the background for the inventory and the mini events.</summary>
    public void FollowInventory(Action? onSuccess = null) =>
        Follow(SessionClient.UpdateMiniEventProgress(new MiniEventProgressUpdateRequest()), onSuccess, InstallMiniEvents);

    /// <summary>Asks in the background for the small shops behind the main menu's banners.</summary>
    public void FollowAdBanners(Action? onSuccess = null) =>
        Follow(SessionClient.UpdateAdBannerProgress(new AdBannerProgressUpdateRequest()), onSuccess, InstallAdBanners);

    /// <summary>
    /// Runs a call through the queue of game actions. The static method knows nothing of the
    /// player; what happens to the reply is decided by the install delegate.
    /// </summary>
    private static void Refresh<TReq, TResp>(ApiCall<TReq, TResp> call, Action? onSuccess, Action<TResp> install)
        where TReq : IMessage
        where TResp : class, IMessage, new()
    {
        var actions = Init.Instance.GameActions;
        actions.Queue(new GameActionWaitForServer2<TResp>(call, OnReply, null));
        actions.Start(false);

        void OnReply(GameActionWaitForServer2<TResp> action)
        {
            // If the action is held for an error, neither the installation nor the callback takes
            // place.
            if (action.HoldForError(call))
                return;
            install(call.Response);
            onSuccess?.Invoke();
        }
    }

    /// <summary>
    /// Runs a call without queueing an action. Problems arrive in two ways: OnFailure for a call
    /// that failed, and an error inside a reply that was delivered.
    /// </summary>
    private static void Follow<TReq, TResp>(ApiCall<TReq, TResp> call, Action? onSuccess, Action<TResp> install)
        where TReq : IMessage
        where TResp : class, IMessage, new()
    {
        call.OnFailure = error =>
        {
            Log.Player.Warning($"{typeof(TReq).Name} failed: {error}");
            // With the session lost or taken over by another login, further calls can't help, so
            // the game restarts. Other errors are ignored and the state held so far remains.
            return error is Session.Error.NotAuthenticated or Session.Error.LoginConflict
                ? OnFailureResult.RestartGame
                : OnFailureResult.IgnoreError;
        };
        call.OnSuccess = reply =>
        {
            // OnSuccess only means that a reply came. A refusal is caught here, before its missing
            // parts could be installed as if they were data.
            if (ServerCall.ErrorOf(reply) is { } refusal)
            {
                Log.Player.Warning($"{typeof(TReq).Name} was refused: {refusal.Error}");
                return;
            }
            install(reply);
            onSuccess?.Invoke();
        };
    }

    /// <summary>
    /// Serves tapped and background requests alike, so the reason text appears for both.
    /// </summary>
    private void InstallEvents(EventProgressUpdateResponse reply)
    {
        const string Reason = "Tapped on Event Banner";
        UpdateEventProgressByServer(reply.EventProgress, Reason);
        SetAvailableEvents(reply.CurrentEvents, Reason);
        // The inventory is optional; without one, the current inventory stays.
        if (reply.NewInventory is not null)
            UpdateInventoryByServer(reply.NewInventory, Reason);
    }

    private void InstallMiniEvents(MiniEventProgressUpdateResponse reply)
    {
        // Replaces the whole list, so mini events that the reply leaves out disappear. It is
        // emptied and refilled because a repeated protobuf field has no setter. The modifiers are
        // looked up afterwards through MetaGame, which exists only once Begin has run.
        GameProgress.MiniEvent.Clear();
        GameProgress.MiniEvent.AddRange(reply.MiniEventProgress);
        // Their modifiers began with this reply.
        foreach (var modifier in MetaGame.GetMiniEventModifiers())
            Modifiers.AddOnce(modifier);
        if (reply.NewInventory is not null)
            UpdateInventoryByServer(reply.NewInventory, "Update mini event");
    }

    /// <summary>
    /// A reply without progress leaves the banners' held progress alone instead of clearing it.
    /// </summary>
    private void InstallAdBanners(AdBannerProgressUpdateResponse reply)
    {
        if (reply.AdBannerProgresses is not null)
            UpdateAdBannerProgressByServer(reply.AdBannerProgresses, "server update");
    }
}
