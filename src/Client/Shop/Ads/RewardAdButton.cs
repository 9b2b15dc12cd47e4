/*
 * Polls a list of ad placements, shows a button for the first usable one and carries a click
 * through to the reward. Build or Setup must supply the placements and the button before OnStart,
 * which looks up the configurations. From then on OnUpdate passes the result of FindReadyPlacement
 * to Offer, which keeps the choice in _visiblePlacement. A click plays that placement's video,
 * OnResult queues the server request, and OnRewardReply updates the inventory and presents the
 * reward.
 */
using Brightoak.UI;
using Proto.Ad;
using Proto.Api.Session;
using Placement = Proto.Ad.AdPlacementStatus.Types.Placement;

/// <summary>Offers a rewarded ad for the first of its placements that has stock and a video ready, and collects the reward.</summary>
public class RewardAdButton : Component, IApplyRewardHandler
{
    /// <summary>
    /// Show and Hide must use the same id, or the spinner would stay up.
    /// </summary>
    private const string SpinnerId = "videoad";
    private const float CheckSeconds = 1;

    /// <summary>
    /// Holds the placements whose configuration was found in OnStart. Those missing here are passed
    /// over.
    /// </summary>
    private readonly Dictionary<PlacementId, Placement> _placementCfgs = [];
    /// <summary>
    /// Placements already tracked by this component. Without it, the polling would report them
    /// again every second.
    /// </summary>
    private readonly HashSet<PlacementId> _reportedReady = [];
    private PlacementId[] _placements = [];
    private ScalingButton _button = null!;
    private LocalizedRichText _text = null!;
    private PlacementId _visiblePlacement;
    private float _nextUpdateAt;

    public Vec3 RewardWorldPoint => Transform.Position;

    private static Player Player => Init.Instance.Player;

    public void Build(UiRect root, PlacementId[] placements)
    {
        // In a row it takes up no room while there is no ad.
        var button = root.AsRow(0).Hug().Button(ButtonRole.Special, null, size: ButtonSize.Small, icon: "icon_play").Sized(250, 88);
        Setup(placements, button, button.CaptionLabel().FontSize(27).Fitted().Grow().Height(70));
    }

    /// <param name="placements">In order of preference.</param>
    public void Setup(PlacementId[] placements, ScalingButton button, LocalizedRichText text)
    {
        _placements = placements;
        _button = button;
        _text = text;
    }

    public void OnRewardApplyFinished() { }

    /// <summary>Plays an ad under the busy spinner. Returns false, and never calls back, if there is none to play.</summary>
    internal static bool ShowVideo(string placementName, Action<AdRewardRequest?> onResult)
    {
        var spinner = Init.Instance.BusySpinner;
        // Shown before the ad is requested, so that a callback can't hide the spinner before it is
        // up.
        spinner.Show(SpinnerId, immediately: true, allowCobWeb: false);
        var started = Init.Vantor.ShowRewardAd(
            placementName,
            reward =>
            {
                spinner.Hide(SpinnerId);
                onResult(reward);
            }
        );
        // The callback doesn't run in this case, so the spinner has to be hidden here.
        if (!started)
            spinner.Hide(SpinnerId);
        return started;
    }

    protected override void OnStart()
    {
        foreach (var id in _placements)
        {
            if (Player.GetPlacementConfig(id, out var placement))
                _placementCfgs[id] = placement;
            else
                Log.Ad.Warning($"RewardAdButton: unknown placement: {id}");
        }
        _button.OnClick.Add(OnButtonClick);
        // Stays hidden until Offer is given a placement with a configuration.
        _button.Object.SetActive(false);
        if (_placementCfgs.Count > 0)
            return;
        Log.Ad.Warning("RewardAdButton: no valid placements");
        Object.SetActive(false);
    }

    protected override void OnUpdate()
    {
        // Unscaled time keeps the check going at the same pace when game time is slowed or
        // stopped.
        if (Clock.UnscaledTime < _nextUpdateAt)
            return;
        _nextUpdateAt = Clock.UnscaledTime + CheckSeconds;
        Offer(FindReadyPlacement());
    }

    /// <summary>
    /// An argument of another or no kind becomes an empty string instead of being dropped, so later
    /// arguments keep their positions: 5, unset, 7 gives 5, "", 7.
    /// </summary>
    private static object[]? ConvertArgs(IList<TextArg> arguments) =>
        arguments.Count == 0
            ? null
            :
            [
                .. arguments.Select(static argument =>
                    argument.ArgCase switch
                    {
                        TextArg.ArgOneofCase.Int => argument.Int,
                        TextArg.ArgOneofCase.String => argument.String,
                        TextArg.ArgOneofCase.Double => argument.Double,
                        _ => (object)"",
                    }
                ),
            ];

    private PlacementId FindReadyPlacement()
    {
        // The order of the list decides. If the first placement has no stock and the second has a
        // video ready, the second is returned and the first isn't tracked.
        foreach (var id in _placements)
        {
            if (!_placementCfgs.TryGetValue(id, out var placement) || Player.GetPlacementStock(id) <= 0)
                continue;
            var isReady = Init.Vantor.IsAdReady(placement.VantorPlacementName);
            if (_reportedReady.Add(id))
                Init.Vantor.TrackAdButtonShown(placement.VantorPlacementName, isReady);
            if (isReady)
                return id;
        }
        return PlacementId.PlacementInvalid;
    }

    private void Offer(PlacementId id)
    {
        // Acts on changes alone, so the caption isn't rebuilt at each check.
        if (id == _visiblePlacement)
            return;
        Log.Ad.Log($"RewardAdButton: placement change {_visiblePlacement} -> {id}");
        _visiblePlacement = id;
        if (_placementCfgs.TryGetValue(id, out var placement))
            _text.SetLocalizationReference(
                LocalizationGlobals.LOC_GENERAL_TEXTS,
                placement.ButtonTextKey,
                ConvertArgs(placement.ButtonTextArgs)
            );
        // The lookup leaves null for an id without a configuration, which hides the button.
        _button.Object.SetActive(placement is not null);
    }

    private void OnButtonClick()
    {
        // Copied because polling may change the visible placement while the video plays. The
        // result must count for the one that was clicked.
        var id = _visiblePlacement;
        if (!_placementCfgs.TryGetValue(id, out var placement))
        {
            Log.Ad.Log($"OnButtonClick: {id}");
            return;
        }
        // The pause must be lifted on each way out: when no ad starts, when no reward comes, and
        // when the server request ends.
        Player.PauseAdPlacements(true);
        if (ShowVideo(placement.VantorPlacementName, reward => OnResult(id, reward)))
            return;
        Log.Ad.Log($"RewardAdButton: {id}: ShowRewardAd had no ready ads");
        // Hides the button at once instead of at the next check, which may offer the placement
        // again.
        Offer(PlacementId.PlacementInvalid);
        Player.PauseAdPlacements(false);
    }

    private void OnResult(PlacementId id, AdRewardRequest? reward)
    {
        // The stock goes down with or without a reward. A successful reply later replaces the
        // placement status with the server's.
        Player.ReduceAdPlacementStock(id);
        Log.Ad.Log($"RewardAdButton: {id}: result: {reward}");
        if (reward is null)
        {
            Player.PauseAdPlacements(false);
            return;
        }
        var call = Player.SessionClient.GetAdReward(new GetAdRewardRequest { AdPlacement = id, AdRewardReq = reward });
        ShopUtils.Enqueue(
            new GameActionWaitForServer2<GetAdRewardResponse>(call, OnRewardReply, static _ => Player.PauseAdPlacements(false))
        );
    }

    private void OnRewardReply(GameActionWaitForServer2<GetAdRewardResponse> action)
    {
        // Comes before the error check so that a failed request lifts the pause as well.
        Player.PauseAdPlacements(false);
        if (action.HoldForError(action.Request))
            return;
        var reply = action.Response!;
        Player.UpdateInventoryByServer(reply.NewInventory, "AdReward");
        Player.SetAvailableAdPlacements(reply.Status);
        // A missing prize is replaced by an empty one. This component is passed along as the
        // handler that supplies the reward's world position.
        RewardManager.Instance?.ApplyPrizeAndChestReward(reply.Prize ?? new(), reply.Reward, this, forceChestSequence: false);
    }
}
