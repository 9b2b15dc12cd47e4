namespace Brightoak.Notification;

/// <summary>Hands local notifications to the platform at once, without a queue of its own, and remembers which are pending.</summary>
public sealed class GameNotificationsManager : Component
{
    private static GameNotificationsManager? s_instance;

    static GameNotificationsManager() => EngineHost.OnReset(static () => s_instance = null);

    public static GameNotificationsManager? Instance =>
        Exists(s_instance) ? s_instance : s_instance = FindFirst<GameNotificationsManager>();

    public bool Initialized => Platform is not null;
    public IGameNotificationsPlatform? Platform { get; private set; }
    public List<PendingNotification> PendingNotifications { get; } = [];

    private IGameNotificationsPlatform ReadyPlatform => Platform ?? throw new InvalidOperationException("Must call Initialize() first.");

    public void Initialize(IGameNotificationsPlatform platform)
    {
        Platform = platform;
        platform.OnForeground();
    }

    public IGameNotification CreateNotification() => ReadyPlatform.CreateNotification();

    public PendingNotification ScheduleNotification(IGameNotification notification)
    {
        ReadyPlatform.ScheduleNotification(notification);
        var pending = new PendingNotification(notification);
        PendingNotifications.Add(pending);
        return pending;
    }

    public void CancelNotification(int id)
    {
        ReadyPlatform.CancelNotification(id);
        PendingNotifications.RemoveAll(pending => pending.Notification.Id == id);
    }

    public IGameNotification? GetLastRespondedNotification() => Platform?.GetLastRespondedNotification();

    protected override void OnWake() => Initialize(new LocalNotificationsPlatform());

    protected override void OnAppPaused(bool paused)
    {
        if (!paused)
            Platform?.OnForeground();
    }
}
