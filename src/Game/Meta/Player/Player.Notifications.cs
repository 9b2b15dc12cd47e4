using Proto.Api.Session;
using Proto.Player;
using Session;

// The main menu's poll for what has changed on the server without the player's doing.
public sealed partial class Player
{
    private const long PendingNotificationsCheckInterval = 60;

    private readonly List<Notification> _pendingNotifications = [];
    private long _lastPendingNotificationCheck;
    private bool _isPollingForPendingNotifications;
    private bool _notificationCheckPending;

    private bool IsNotificationCheckDue =>
        !_isPollingForPendingNotifications
        && (_notificationCheckPending || ClientTime >= _lastPendingNotificationCheck + PendingNotificationsCheckInterval);

    public bool HasPendingNotifications() => _pendingNotifications.Count > 0;

    public List<Notification> ConsumePendingNotifications()
    {
        List<Notification> notifications = [.. _pendingNotifications];
        _pendingNotifications.Clear();
        return notifications;
    }

    /// <summary>Asks for a check before the interval is over.</summary>
    public void SetPendingNotifications() => _notificationCheckPending = true;

    public bool ShouldCheckForPendingNotifications() => App.HasFocus && IsNotificationCheckDue;

    /// <summary>Once a frame, for what is shown while the main menu's own checks rest under a modal.</summary>
    public void KeepPolling()
    {
        if (ShouldCheckForPendingNotifications())
            CheckForPendingNotifications();
    }

    public void CheckForPendingNotifications()
    {
        if (!IsNotificationCheckDue)
            return;
        _isPollingForPendingNotifications = true;
        _lastPendingNotificationCheck = ClientTime;
        var call = SessionClient.GetPendingNotifications(new PendingNotificationsRequest());
        call.OnSuccess = OnNotificationsPolled;
        call.OnFailure = error =>
        {
            OnNotificationPollFailed(error.ToString());
            return OnFailureResult.IgnoreError;
        };
    }

    public void UpdatePendingNotificationsByServer(IEnumerable<Notification>? notifications, string source)
    {
        if (notifications is null)
            return;
        Log.Player.Log("Received pending notifications from server: " + source);
        _pendingNotifications.AddRange(notifications);
    }

    private void OnNotificationsPolled(PendingNotificationsResponse reply)
    {
        // A refusal carries none of the parts, which would read as "no clan, no ads, no mail".
        if (reply.Error is { Error: not Proto.Error.Ok })
        {
            OnNotificationPollFailed(reply.Error.Error.ToString());
            return;
        }
        UpdatePlayerClanInfoByServer(reply.PlayerClanInfo, "Polling");
        UpdatePendingNotificationsByServer(reply.PendingNotifications, "Main menu");
        // They tell of battles that have changed trophies and keys.
        if (reply.PendingNotifications.Count > 0)
            RequestUpdateMiniEventProgress();
        UpdateClanMegaBossProgressByServer(reply.ClanMegaBossProgress, "Polling");
        SetAvailableAdPlacements(reply.AdPlacementStatus);
        EndNotificationPoll();
        InboxItemCount = reply.InboxItemCount;
    }

    private void OnNotificationPollFailed(string error)
    {
        Log.MainMenu.Warning($"GetPendingNotifications returned error: {error}");
        EndNotificationPoll();
    }

    private void EndNotificationPoll()
    {
        _isPollingForPendingNotifications = false;
        _notificationCheckPending = false;
    }
}
