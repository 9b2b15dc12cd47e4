using Proto.Api.Session;
using Proto.Player;
using Session;

/// <summary>The main menu's poll for what has changed on the server without the player's doing.</summary>
internal sealed class NotificationPoll(Player player)
{
    private const long PendingNotificationsCheckInterval = 60;

    // Every time zone has its midnight on a quarter of an hour.
    private const long RenewalPeriod = 15 * 60;

    private readonly List<Notification> _pendingNotifications = [];
    private long _renewedIn;
    private long _lastPendingNotificationCheck;
    private bool _isPollingForPendingNotifications;
    private bool _notificationCheckPending;

    public bool HasPending => _pendingNotifications.Count > 0;

    public bool IsDue =>
        !_isPollingForPendingNotifications
        && (_notificationCheckPending || ServerClock.SteadyTime >= _lastPendingNotificationCheck + PendingNotificationsCheckInterval);

    /// <summary>A login brings what a first poll would.</summary>
    public void Begin(IEnumerable<Notification> notifications)
    {
        _pendingNotifications.AddRange(notifications);
        _lastPendingNotificationCheck = ServerClock.SteadyTime;
        _renewedIn = player.ServerTimeRaw / RenewalPeriod;
    }

    public List<Notification> Consume()
    {
        List<Notification> notifications = [.. _pendingNotifications];
        _pendingNotifications.Clear();
        return notifications;
    }

    /// <summary>Asks for a check before the interval is over.</summary>
    public void Hasten() => _notificationCheckPending = true;

    public void Check()
    {
        if (!IsDue)
            return;
        _isPollingForPendingNotifications = true;
        _lastPendingNotificationCheck = ServerClock.SteadyTime;
        var call = player.SessionClient.GetPendingNotifications(new PendingNotificationsRequest());
        call.OnSuccess = OnNotificationsPolled;
        call.OnFailure = error =>
        {
            OnNotificationPollFailed(error.ToString());
            // Only another call tells the player that the session has ended, and whoever just looks at the menu sends none.
            if (error is Error.NotAuthenticated or Error.LoginConflict)
                player.FollowInventory();
            return OnFailureResult.IgnoreError;
        };
    }

    public void Add(IEnumerable<Notification>? notifications, string source)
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
        player.UpdatePlayerClanInfoByServer(reply.PlayerClanInfo, "Polling");
        Add(reply.PendingNotifications, "Main menu");
        FollowServer(reply.PendingNotifications.Count > 0);
        player.UpdateClanMegaBossProgressByServer(reply.ClanMegaBossProgress, "Polling");
        player.SetAvailableAdPlacements(reply.AdPlacementStatus);
        EndNotificationPoll();
        player.InboxItemCount = reply.InboxItemCount;
    }

    /// <summary>Fetches what time has changed on the server, or a battle of which a notification tells.</summary>
    private void FollowServer(bool hasNews)
    {
        var period = player.ServerTimeRaw / RenewalPeriod;
        if (period == _renewedIn && !hasNews)
            return;
        player.FollowInventory(() => _renewedIn = period);
        player.FollowEvents();
        player.FollowAdBanners();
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
