namespace Brightoak.Notification;

public sealed class LocalNotificationSettings
{
    [Flags]
    public enum OperatingMode
    {
        /// <summary>Notifications go to the platform at once.</summary>
        NoQueue = 0,

        /// <summary>Notifications with a delivery time go to the platform when the game leaves the foreground.</summary>
        Queue = 1,

        /// <summary>All notifications are cancelled when the game comes to the foreground.</summary>
        ClearOnForegrounding = 2,
        QueueAndClear = Queue | ClearOnForegrounding,

        /// <summary>Cleared notifications that still lie ahead stay pending.</summary>
        RescheduleAfterClearing = 4,
        QueueClearAndReschedule = QueueAndClear | RescheduleAfterClearing,
    }

    public OperatingMode Mode { get; init; }
}
