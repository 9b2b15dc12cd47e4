/*
 * Tells the player that energy has run out and leads on to a way to get more. Open stores the
 * callbacks and the shop permission, which OnStart combines with the inventory to give the main
 * button one caption and one action. The ad is separate: its button stays hidden unless the opener
 * calls EnableAd and the placement is both allowed and ready. Watching it hands the reward request
 * to the opener's callback and closes the modal.
 */
using Brightoak.UI;
using Proto;
using Proto.Ad;
using static LocalizationEntries;

/// <summary>Opens when a battle costs more energy than the player has. It offers a stone, else the shop, and on request an ad.</summary>
public class OutOfEnergyModal : Modal, ITemplate
{
    public ScalingButton OKButton = null!;

    private SceneObject _extraStoneText = null!;
    private LocalizedRichText _bodyText = null!;
    private ScalingButton _playVideoAdButton = null!;
    private bool _safeToRedirectToShop;
    private Action? _prepareForShopRedirectFn;
    private string _vantorAdPlacement = "";
    private Action<AdRewardRequest>? _onVideoAdPlayed;

    /// <summary>Runs when a stone has refilled the energy.</summary>
    public Action? OnRechargedCallback { get; private set; }

    private static Player Player => Init.Instance.Player;

    /// <param name="prepareForShopRedirectFn">Runs before the shop is shown, so that the opener can close.</param>
    public static OutOfEnergyModal Open(Action? rechargedCallback, bool safeToRedirectToShop, Action? prepareForShopRedirectFn)
    {
        var modal = OpenModal<OutOfEnergyModal>();
        modal.OnRechargedCallback = rechargedCallback;
        modal._safeToRedirectToShop = safeToRedirectToShop;
        modal._prepareForShopRedirectFn = prepareForShopRedirectFn;
        return modal;
    }

    public void Build(UiRect root)
    {
        var body = Frame(UI_OUT_OF_ENERGY_TITLE, tone: Tone.Blue);
        var stage = body.Box("Stage").Height(220);
        stage.Rays(340);
        stage.Image(ShopKit.Art("energy_2"), 240);
        _bodyText = body.Body();
        _extraStoneText = body.Heading(ShopKit.Key("you_have_a_stone")).FontSize(30).Object;
        var buttons = body.Column();
        _playVideoAdButton = buttons
            .Button(ButtonRole.Special, UI_WATCH_TO_PLAY_ANYWAY, OnPlayVideoAd, icon: "icon_play")
            .Width(480)
            .Hidden();
        // Has no action yet. OnStart adds the click handler and sets the final caption.
        OKButton = buttons.Button(ButtonRole.Confirm, UI_CLOSE).Width(480);
    }

    /// <summary>
    /// Takes effect if called before the stone button is pressed, since that press passes on
    /// whatever callback is set by then.
    /// </summary>
    public void SetRechargedCallback(Action? callback) => OnRechargedCallback = callback;

    /// <param name="onVideoPlayed">Gets the proof that the ad was watched.</param>
    public void EnableAd(PlacementId placementId, Action<AdRewardRequest> onVideoPlayed)
    {
        // Hiding comes first so that each early return leaves no button behind, even if an earlier
        // call had shown one.
        _playVideoAdButton.Object.SetActive(false);
        if (placementId == PlacementId.PlacementInvalid)
            return;
        Log.Ad.Log($"OutOfEnergyModal, ad placement: {placementId}");
        if (!Player.IsAdPlacementAllowed(placementId, out var placement))
        {
            Log.Ad.Log("OutOfEnergyModal, ad placement not allowed by session server");
            return;
        }
        var isReady = Init.Vantor.IsAdReady(placement.VantorPlacementName);
        Log.Ad.Log(
            isReady ? $"OutOfEnergyModal, ad placement: {placementId}: ready" : "OutOfEnergyModal, ad placement not allowed by vantor"
        );
        // Reported with the ready state, so an ad that could not be offered is tracked too.
        Init.Vantor.TrackAdButtonShown(placement.VantorPlacementName, isReady);
        _playVideoAdButton.Object.SetActive(isReady);
        _vantorAdPlacement = placement.VantorPlacementName;
        _onVideoAdPlayed = onVideoPlayed;
    }

    public override void OnBackPressed() => OnClosePressed();

    protected override void OnStart()
    {
        base.OnStart();
        var hasStone = Player.Inventory.OwnsStoneByType(StoneType.StoneEnergy5);
        // Both are needed: the opener must allow leaving for the shop, and the player must have
        // unlocked it.
        var offersShop = _safeToRedirectToShop && Player.Inventory.HasUnlockedFeature(FeatureId.Shop);
        _extraStoneText.SetActive(hasStone);
        // The caption and the handler below test the same conditions in the same order and must
        // stay in step. A player with a stone gets the stone offer even if the shop is open to
        // them; with neither, the button just closes.
        OKButton
            .CaptionLabel()
            .Show(
                hasStone ? UI_USE_ENERGY_STONE
                : offersShop ? UI_GET_ENERGY
                : UI_CLOSE
            );
        OKButton.OnClick.Add(
            hasStone ? OnUseEnergyStonePressed
            : offersShop ? OnRedirectToShopPressed
            : OnClosePressed
        );
        _bodyText.Show(MSG_OUT_OF_ENERGY_BODY, Player.MetaGameSetup.Campaign.EnergyRechargeTimeMinutes);
    }

    private void OnUseEnergyStonePressed()
    {
        // The callback travels on to the stone's modal, so this one can close without waiting for
        // the refill.
        InspectStoneModal.Open().Setup(World.GetStoneDef(StoneType.StoneEnergy5)!, OnRechargedCallback, true);
        Close();
    }

    private void OnRedirectToShopPressed()
    {
        // This modal closes first, then the opener gets its turn, and the shop panel is focused
        // last. Without a main menu scene the first two steps still happen.
        Close();
        _prepareForShopRedirectFn?.Invoke();
        if (Exists(MainMenuScene.Instance))
            MainMenuScene.Instance.ForceFocusToPanel(UIElementId.ElementMainmenuBottombarShop, UIElementId.ElementMainmenuShoppanelEnergy);
    }

    private void OnPlayVideoAd()
    {
        // Prevents a second press while the ad is being shown.
        _playVideoAdButton.Object.SetActive(false);
        Player.ReduceAdPlacementStock(PlacementId.PlacementCampaignNoEnergy);
        RewardAdButton.ShowVideo(
            _vantorAdPlacement,
            reward =>
            {
                Log.Ad.Log($"reward result: {reward}");
                // No reward leaves the modal open, so the main button can still be used. The ad
                // button stays hidden until EnableAd shows it again.
                if (reward is null)
                    return;
                _onVideoAdPlayed?.Invoke(reward);
                // The modal may be gone by the time the ad ends, or the callback may have removed
                // it.
                if (Exists(this))
                    Close();
            }
        );
    }
}
