namespace Brightoak.Notification;

/// <summary>The device's service for local notifications.</summary>
public interface IGameNotificationsPlatform
{
    IGameNotification CreateNotification();
    void ScheduleNotification(IGameNotification notification);
    void CancelNotification(int id);
    void CancelAllScheduledNotifications();

    /// <summary>The notification from which the game was last opened, or null.</summary>
    IGameNotification? GetLastRespondedNotification();

    void OnForeground();
}
