/*
 * Looks for a reminder to show and follows it until it is dismissed. While none is shown, OnUpdate
 * counts down to the next search, whose winner goes into ShownReminder and fills the one bubble,
 * which is reused. While one is shown, OnUpdate keeps the bubble at its target and waits for a
 * press, upon which OnReminderDismiss shrinks the bubble and calls the server. ShownReminder is
 * cleared when the call succeeds or fails or a scene loads, and no search runs before that.
 */
using Brightoak.UI;
using Proto;
using Proto.Api.Session;
using Session;

/// <summary>Every few seconds picks the most urgent reminder and shows it as a speech bubble until the next press. The server keeps the cooldowns.</summary>
public sealed class ReminderRunner : Component, ITemplate
{
    private const float ReminderCheckIntervalSeconds = 3;
    private const float DismissBubbleDelaySeconds = 0.5f;

    private ReminderSpeechBubble _cachedBubble = null!;
    private IList<Reminder> _reminders = [];
    private float _reminderCheckTimer;
    private float _dismissBubbleTimer;
    /// <summary>
    /// Set from the dismissal until ClearReminder. It prevents a second request and stops the
    /// repositioning while the bubble shrinks.
    /// </summary>
    private bool _isDismissingReminder;

    public static ReminderRunner? Instance { get; private set; }

    public Reminder? ShownReminder { get; private set; }

    private static Player Player => Init.Instance.Player;

    public void Build(UiRect root)
    {
        root.MakeCanvas().SortingOrder = 480;
        _cachedBubble = root.Widget<ReminderSpeechBubble>().Hidden();
    }

    public void SetReminders(IList<Reminder> reminders) => _reminders = reminders;

    public void OnReminderDismiss()
    {
        if (_isDismissingReminder || ShownReminder is null)
            return;

        _cachedBubble.Dismiss();
        _isDismissingReminder = true;
        var call = Player.SessionClient.DismissReminder(new ReminderDismissRequest { ReminderId = ShownReminder.Id });
        call.OnSuccess = OnDismissed;
        // A failed call has to free the runner too, or ShownReminder would stay set and block
        // further reminders until a scene loads.
        call.OnFailure = _ =>
        {
            ClearReminder();
            return OnFailureResult.IgnoreError;
        };
    }

    protected override void OnWake()
    {
        Instance = this;
        Get<UiCanvas>()!.Camera = Init.Instance.UICamera;
    }

    /// <summary>
    /// Without tracking data the cooldown is null and the comparison false, so the negated test
    /// lets the search run.
    /// </summary>
    protected override void OnUpdate()
    {
        if (Init.Instance.IsLoadingScene())
        {
            ClearReminder();
            // Hides the bubble at once, because ClearReminder resets only the runner's own state
            // and would leave it on screen.
            _cachedBubble.Object.SetActive(false);
        }
        else if (ShownReminder is { } shown)
            UpdateShown(shown);
        else if (
            _reminders.Count > 0
            && Player.IsLoggedIn
            && !(Player.ServerTimeRaw < Player.Inventory.ReminderTracking?.GlobalCooldownEnds)
        )
            CheckForReminder();
    }

    protected override void OnDestroyed()
    {
        if (Instance == this)
            Instance = null;
    }

    private void UpdateShown(Reminder shown)
    {
        // Does nothing during a dismissal, or while a modal is open that the trigger says nothing
        // about. In the second case the delay stands still and a press does not dismiss the
        // reminder.
        if (_isDismissingReminder || shown.TriggerCondition.ModalOpen is null && Init.Instance.IsModalOpen())
            return;

        _cachedBubble.Reposition();
        _dismissBubbleTimer += Clock.Delta;
        if (_dismissBubbleTimer > DismissBubbleDelaySeconds && Pointer.Pressed)
            OnReminderDismiss();
    }

    private void CheckForReminder()
    {
        // Starts at 0, so the first search needs no wait. During a tutorial it keeps falling, and
        // the search then follows as soon as the tutorial is over.
        _reminderCheckTimer -= Clock.Delta;
        if (_reminderCheckTimer > 0 || TutorialRunner.Instance.TutorialInProgress())
            return;

        _reminderCheckTimer = ReminderCheckIntervalSeconds;
        Reminder? best = null;
        foreach (var reminder in _reminders)
        {
            // Among equal priorities the last one wins: of 2, 5 and 5 it is the third. The start
            // value of -1 lets priority 0 take part. IsPlaceable comes last, so its error is
            // logged only for a reminder that would otherwise have been chosen.
            if (
                reminder.Priority >= (best?.Priority ?? -1)
                && !Init.Instance.MetaGame.IsReminderOnCooldown(reminder)
                && TutorialHelper.IsTriggerTrue(reminder.TriggerCondition)
                && IsPlaceable(reminder)
            )
                best = reminder;
        }

        if (best is null)
            return;

        ShownReminder = best;
        _dismissBubbleTimer = 0;
        // DoPunch has to follow, since Setup activates the bubble but leaves its scale, and a
        // shrinking still under way, as they were.
        _cachedBubble.Setup(best.Bubble);
        _cachedBubble.DoPunch();
    }

    private static bool IsPlaceable(Reminder reminder)
    {
        // Position 0 is what protobuf gives for an enum that was not set. IsDefined also turns
        // away numbers that this enum does not know.
        if (reminder.Bubble is { Position: not 0 and var position } && Enum.IsDefined(position))
            return true;

        Log.MainMenu.Error($"Reminder {reminder.Id} has no bubble position");
        return false;
    }

    private void OnDismissed(ReminderDismissResponse reply)
    {
        // Comes before the reply is examined, so that a reply with an error frees the runner as
        // well.
        ClearReminder();
        if (ServerCall.ErrorOf(reply) is { } error)
            Log.MainMenu.Warning($"Dismissing reminder returned error: {error.Error}");
        else if (reply.Inventory is not null)
            Player.UpdateInventoryByServer(reply.Inventory, "Reminder dismissed");
    }

    // The bubble hides itself once it has shrunk, however fast the server answers.
    private void ClearReminder()
    {
        ShownReminder = null;
        _isDismissingReminder = false;
    }
}
