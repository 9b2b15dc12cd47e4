using Brightoak.Notification;
using static Brightoak.Notification.LocalNotificationSettings;

public sealed class NotificationQueueTests : GameTest
{
    [Theory]
    [InlineData(OperatingMode.NoQueue, true, true, true)]
    [InlineData(OperatingMode.Queue, false, true, true)]
    [InlineData(OperatingMode.QueueAndClear, false, false, false)]
    [InlineData(OperatingMode.QueueClearAndReschedule, false, false, true)]
    public void The_mode_decides_when_the_platform_holds_a_notification(OperatingMode mode, bool atOnce, bool onReturn, bool onLeavingAgain)
    {
        var manager = New("Notifications").Add<GameNotificationsManager>();
        manager.Settings = new() { Mode = mode };
        Frames(1);
        var notification = manager.CreateNotification();
        notification.DeliveryTime = MathTools.TimeProvider.GetUtcNow().AddHours(1);
        manager.ScheduleNotification(notification);

        bool[] held = [notification.Scheduled, AfterFocus(false), AfterFocus(true), AfterFocus(false)];
        Assert.Equal([atOnce, true, onReturn, onLeavingAgain], held);

        bool AfterFocus(bool hasFocus)
        {
            Mouse.WindowHasFocus = hasFocus;
            Frames(3);
            return notification.Scheduled;
        }
    }
}
