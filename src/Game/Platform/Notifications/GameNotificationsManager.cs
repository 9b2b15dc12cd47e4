/*
 * Schedules local notifications, at once or when the game leaves the foreground.
 * PendingNotifications holds those not yet known to be past, whether or not the platform has them.
 * Waking calls Initialize, which must come before scheduling or cancelling; after that, pausing
 * and quitting hand over what was held back, and resuming drops what is past and, depending on the
 * mode, clears the platform's schedule.
 */
using static Brightoak.Notification.LocalNotificationSettings;

namespace Brightoak.Notification;

/// <summary>
/// Hands local notifications to the platform and remembers which are pending. In a queuing mode they are held back while the game is
/// in the foreground.
/// </summary>
public sealed class GameNotificationsManager : Component
{
    private static GameNotificationsManager? s_instance;

    private bool _inBackground;

    static GameNotificationsManager() => EngineHost.OnReset(static () => s_instance = null);

    public static GameNotificationsManager? Instance =>
        Exists(s_instance) ? s_instance : s_instance = FindFirst<GameNotificationsManager>();

    public LocalNotificationSettings Settings { get; set; } = new();
    public bool Initialized => Platform is not null;
    public IGameNotificationsPlatform? Platform { get; private set; }
    public List<PendingNotification> PendingNotifications { get; } = [];

    private IGameNotificationsPlatform ReadyPlatform => Platform ?? throw new InvalidOperationException("Must call Initialize() first.");

    public void Initialize(IGameNotificationsPlatform platform)
    {
        Platform = platform;
        // Needs the platform set above, and applies the clearing mode at startup just as on a
        // return to the game.
        OnForegrounding();
    }

    public IGameNotification CreateNotification() => ReadyPlatform.CreateNotification();

    public PendingNotification ScheduleNotification(IGameNotification notification)
    {
        var platform = ReadyPlatform;
        // A notification without a delivery time is never held back, as DropPast would remove it
        // before it was handed over.
        if (!Settings.Mode.HasFlag(OperatingMode.Queue) || notification.DeliveryTime is null || _inBackground)
            platform.ScheduleNotification(notification);
        else
            notification.Id ??= Rng.Range(0, int.MaxValue);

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

    protected override void OnWake()
    {
        Initialize(new LocalNotificationsPlatform());
        // Quitting counts as leaving the foreground, so held notifications still reach the
        // platform.
        App.Quitting += OnBackgrounding;
    }

    protected override void OnAppPaused(bool paused)
    {
        if (paused)
            OnBackgrounding();
        else
            OnForegrounding();
    }

    protected override void OnDestroyed() => App.Quitting -= OnBackgrounding;

    private void OnBackgrounding()
    {
        _inBackground = true;
        DropPast();
        // Those that the platform already has are skipped. The query runs while the loop does, so
        // nothing may add to or remove from the list meanwhile.
        foreach (var pending in PendingNotifications.Where(static pending => !pending.Notification.Scheduled))
            ReadyPlatform.ScheduleNotification(pending.Notification);
    }

    private void OnForegrounding()
    {
        _inBackground = false;
        ReadyPlatform.OnForeground();
        DropPast();
        if (!Settings.Mode.HasFlag(OperatingMode.ClearOnForegrounding))
            return;

        // Those that stay pending are handed over again when the game next leaves the foreground.
        ReadyPlatform.CancelAllScheduledNotifications();
        if (!Settings.Mode.HasFlag(OperatingMode.RescheduleAfterClearing))
            PendingNotifications.Clear();
    }

    /// <summary>
    /// The negated comparison also removes entries without a delivery time, because comparing null
    /// gives false. One due exactly now goes as well.
    /// </summary>
    private void DropPast() =>
        PendingNotifications.RemoveAll(static pending => !(pending.Notification.DeliveryTime > MathTools.TimeProvider.GetUtcNow()));
}
