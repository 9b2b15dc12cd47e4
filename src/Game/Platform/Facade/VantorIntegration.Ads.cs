/*
 * Registers ad placements, shows ads and reports their outcome. A placement counts only once it is
 * in _adPlacements; for others the state reads as Failed and showing is refused. The SDK's
 * handlers merely record what happened in _adRewardResults and _completedPlacements, and
 * coroutines poll those records once a frame. A reward ad therefore clears old records, mutes the
 * sound, shows, and polls until its outcome is known, which brings the sound back and calls the
 * caller.
 */
using System.Collections;
using Proto.Ad;
using Vantor;

public sealed partial class VantorIntegration
{
    private const string InterstitialPrefix = "LevelStartInterstitial";
    /// <summary>
    /// The polls log at frames 0, 600, 1200 and so on, about every ten seconds at 60 frames a
    /// second.
    /// </summary>
    private const int FramesPerWaitingLine = 600;

    public override void RegisterAdPlacement(string? placement)
    {
        // A blank name or a repeated registration is ignored, so the list holds each placement
        // once.
        if (string.IsNullOrWhiteSpace(placement) || _adPlacements.Contains(placement))
            return;
        Log.Ad.Log($"RegisterAdPlacement: {placement} called");
        _ads!.AddPlacementNormalized(placement, 0, 0, 1, 1);
        // Added only after the SDK has accepted it, so a throw above leaves the placement
        // unregistered.
        _adPlacements.Add(placement);
        Log.Ad.Log($"RegisterAdPlacement: {placement} completed");
    }

    public override bool IsAdReady(string placement) => AdsGetState(placement) == Ads.State.Ready;

    public override Ads.State AdState(string placement) =>
        IsRegistered(placement, nameof(AdState)) ? AdsGetState(placement) : Ads.State.Failed;

    /// <summary>
    /// An unregistered placement is never polled: the callback gets Failed once if it wants an
    /// initial state, otherwise nothing.
    /// </summary>
    public override void AddAdStateCallback(string placement, Component parent, Action<Ads.State> cb, bool callbackWithInitialState)
    {
        if (IsRegistered(placement, nameof(AddAdStateCallback)))
            parent.Run(StatePoll(placement, cb, callbackWithInitialState));
        else if (callbackWithInitialState)
            cb(Ads.State.Failed);
    }

    public override bool AdRewardResult(string placement, ref Ads.RewardResult result) =>
        _adRewardResults.TryGetValue(placement, out result);

    public override bool ShowAd(string placement) =>
        IsRegistered(placement, nameof(ShowAd)) && IsAdReady(placement) && _ads!.Show(placement);

    /// <summary>
    /// False means that no ad started and cb will not be called.
    /// </summary>
    public override bool ShowRewardAd(string placement, Action<AdRewardRequest?> cb)
    {
        Log.Ad.Log($"ShowRewardAd {placement}");
        if (!IsRegistered(placement, nameof(ShowRewardAd)))
            return false;
        var state = AdsGetState(placement);
        Log.Ad.Log($"ShowRewardAd {placement}: state={state}");
        if (state != Ads.State.Ready)
            return false;

        // A result left from an earlier showing would end the new poll at once.
        _adRewardResults.Remove(placement);
        GlobalAudioHandler.MuteMusicAndSfx(true);
        if (!_ads!.Show(placement))
        {
            Log.Ad.Log($"ShowRewardAd {placement}: show failed");
            GlobalAudioHandler.MuteMusicAndSfx(false);
            return false;
        }
        // Likewise for the mark of an earlier showing, which AdDonePoll would take for the end of
        // this one.
        _completedPlacements.Remove(placement);
        // Interstitials finish when hidden, the others when a reward result arrives:
        // LevelStartInterstitial.end_of_level_survey goes to AdDonePoll, PortfolioPromo.Promo to
        // RewardResultPoll.
        var isInterstitial = placement.StartsWith(InterstitialPrefix, StringComparison.Ordinal);
        global::Init.Instance.Run(isInterstitial ? AdDonePoll(placement, Complete) : RewardResultPoll(placement, Complete));
        return true;

        void Complete(AdRewardRequest? reward)
        {
            // The sound returns before the callback runs, so an exception there cannot leave the
            // game muted.
            GlobalAudioHandler.MuteMusicAndSfx(false);
            cb(reward);
        }
    }

    public override void TrackAdButtonShown(string placement, bool available) =>
        _ads?.TrackEvent(placement, available ? Ads.EventType.Available : Ads.EventType.Unavailable);

    public override bool AnyAdIsShowing()
    {
        foreach (var placement in _adPlacements)
        {
            if (AdsGetState(placement) is Ads.State.Shown or Ads.State.Expanded)
                return true;
        }
        return false;
    }

    private void AdStateChangedHandler(string placement, Ads.State state)
    {
        Log.Ad.Log($"AdStateChangedHandler {placement} {state}");
        // Only Hidden marks the end of a showing. Plain ShowAd calls leave marks here too.
        if (state == Ads.State.Hidden)
            _completedPlacements.Add(placement);
    }

    private void AdRewardResultHandler(string placement, Ads.RewardResult result, string voucher)
    {
        Log.Ad.Log($"AdRewardResultHandler {placement} {result}");
        _adRewardResults[placement] = result;
    }

    // The SDK throws for a placement that it does not know.
    private Ads.State AdsGetState(string placement) =>
        _ads is not null && _adPlacements.Contains(placement) ? _ads.GetState(placement) : Ads.State.Failed;

    private bool IsRegistered(string placement, string caller)
    {
        if (_adPlacements.Contains(placement))
            return true;
        Log.Ad.Log($"{caller}: placement {placement} has not been registered");
        return false;
    }

    /// <summary>
    /// Compares one frame with the next, so a state that comes and goes between two frames goes
    /// unreported. It has no end of its own and runs until the parent's coroutine is stopped.
    /// </summary>
    private IEnumerator StatePoll(string placement, Action<Ads.State> cb, bool callbackWithInitialState)
    {
        var previous = AdsGetState(placement);
        if (callbackWithInitialState)
            cb(previous);
        while (true)
        {
            yield return null;
            var state = AdsGetState(placement);
            if (state == previous)
                continue;
            Log.Ad.Log($"StatePoll {placement} {previous} -> {state}");
            cb(state);
            previous = state;
        }
    }

    private IEnumerator AdDonePoll(string placement, Action<AdRewardRequest?> complete)
    {
        for (var frame = 0; !_completedPlacements.Contains(placement); frame++)
        {
            if (frame % FramesPerWaitingLine == 0)
                Log.Ad.Log($"AdDonePoll {placement}: waiting for completion...");
            yield return null;
        }
        Log.Ad.Log($"AdDonePoll {placement}: {AdsGetState(placement)}...");
        // Being hidden is enough here: the caller gets an empty request, never null, whatever the
        // state is by then.
        complete(new AdRewardRequest());
    }

    /// <summary>
    /// Waits for a final result. With RewardCompleted and then RewardConfirmed, the first is
    /// removed and the wait goes on, and the second completes with a request. Any other result
    /// completes with null.
    /// </summary>
    private IEnumerator RewardResultPoll(string placement, Action<AdRewardRequest?> complete)
    {
        for (var frame = 0; ; frame++)
        {
            if (frame % FramesPerWaitingLine == 0)
                Log.Ad.Log($"RewardResultPoll {placement}: waiting for result...");
            if (_adRewardResults.TryGetValue(placement, out var result))
            {
                Log.Ad.Log($"RewardResultPoll {placement}: got result: {result}");
                // An undefined value is only logged here; it then ends the poll below without a
                // reward.
                if (!Enum.IsDefined(result))
                    Log.Ad.Error($"RewardResultPoll {placement}: got unknown result: {result}");
                if (result != Ads.RewardResult.RewardCompleted)
                {
                    complete(result == Ads.RewardResult.RewardConfirmed ? new AdRewardRequest() : null);
                    yield break;
                }
                // The ad has run to its end, but only the confirmation earns the reward.
                _adRewardResults.Remove(placement);
            }
            yield return null;
        }
    }
}
