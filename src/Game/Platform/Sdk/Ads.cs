/*
 * Tracks a state for each registered placement and reports changes and rewards through two
 * handlers. A placement starts as Hidden, turns Ready once the session has started, is Shown while
 * its card is open, and passes through Hidden back to Ready afterwards. GetState sees a change at
 * once, but the handlers are called through Post and so run in a later step of Application.Update.
 */
namespace Vantor;

/// <summary>Full-screen ads by placement. In place of an ad a card says that the reward is free. It comes however the card is closed.</summary>
public sealed class Ads : AsyncService
{
    public enum State
    {
        Hidden = 0,
        Shown = 1,
        Expanded = 2,
        Ready = 3,
        Failed = 4,
    }

    public enum RewardResult
    {
        RewardCanceled = 0,
        RewardCompleted = 1,
        RewardConfirmed = 2,
        RewardFailed = 3,
    }

    public enum EventType
    {
        Impression = 0,
        Click = 1,
        Available = 2,
        Unavailable = 3,
    }

    public delegate void StateChangedHandler(string placement, State state);

    public delegate void RewardResultHandler(string placement, RewardResult result, string voucher);

    public const float CardSeconds = 3;

    private readonly Dictionary<string, State> _placements = [];
    private StateChangedHandler? _stateChanged;
    private RewardResultHandler? _rewardResult;
    /// <summary>
    /// Decides whether a newly added placement becomes Ready immediately or waits as Hidden for
    /// StartSession.
    /// </summary>
    private bool _started;

    public Ads(Session session) => ArgumentNullException.ThrowIfNull(session);

    public void SetStateChangedHandler(StateChangedHandler handler) => _stateChanged = handler;

    public void SetRewardResultHandler(RewardResultHandler handler) => _rewardResult = handler;

    /// <summary>Registers a placement. The card always covers the screen, whatever the rectangle.</summary>
    public void AddPlacementNormalized(string placement, float x, float y, float width, float height)
    {
        ThrowIfDisposed();
        if (string.IsNullOrEmpty(placement))
            throw new ArgumentException("Placement identifier cannot be null or empty");
        // Adding a known placement again changes nothing and reports nothing, so a shown one is
        // not reset.
        if (_placements.TryAdd(placement, State.Hidden) && _started)
            SetState(placement, State.Ready);
    }

    public void StartSession()
    {
        ThrowIfDisposed();
        _started = true;
        // Walks a snapshot, since SetState writes to the dictionary inside the loop.
        foreach (var (placement, state) in _placements.ToList())
        {
            if (state == State.Hidden)
                SetState(placement, State.Ready);
        }
    }

    public State GetState(string placement)
    {
        ThrowIfDisposed();
        return _placements.TryGetValue(placement, out var state)
            ? state
            : throw new ArgumentException($"{placement} is not a valid placement identifier");
    }

    /// <summary>The state is <see cref="State.Shown"/> when this returns true: callers poll it from the next frame on.</summary>
    public bool Show(string placement)
    {
        // One card at a time: a Shown state on any placement refuses the call. GetState throws for
        // an unregistered placement, so false means only "not now".
        if (GetState(placement) != State.Ready || _placements.ContainsValue(State.Shown))
            return false;
        SetState(placement, State.Shown);
        SystemSheet
            .Show(
                "A gift for you",
                "Others would show an ad here. This game has none, so it's simply free.",
                new SystemSheet.Choice(LocalizationEntries.UI_COLLECT.GetLocalizedString(), Confirm, IsCancel: true)
            )
            .CloseAfter(CardSeconds, Confirm);
        return true;

        // Runs for both the button and the timeout, so either way of closing grants the reward.
        void Confirm()
        {
            Post(() => _rewardResult?.Invoke(placement, RewardResult.RewardConfirmed, ""));
            SetState(placement, State.Hidden);
            // Ready is set from the queue, so code that polls GetState can observe Hidden in
            // between. The handlers hear the reward first, then Hidden, and Ready after that.
            Post(() => SetState(placement, State.Ready));
        }
    }

    public void TrackEvent(string placement, EventType type, string? id = null)
    {
        ThrowIfDisposed();
        var name = type switch
        {
            EventType.Available => "ads_placement_available",
            EventType.Unavailable => "ads_placement_unavailable",
            EventType.Impression => "ads_placement_impression",
            EventType.Click => "ads_placement_click",
            _ => throw new ArgumentException($"You are not allowed to post {type} event for the given placement"),
        };
        // Without a living Analytics instance the event is dropped silently.
        Analytics.LogStatic(name, new() { ["placement"] = placement });
    }

    private void SetState(string placement, State state)
    {
        _placements[placement] = state;
        // The lambda captures the state passed in, so the handler hears each change in order even
        // if the placement has moved on by then.
        Post(() => _stateChanged?.Invoke(placement, state));
    }
}
