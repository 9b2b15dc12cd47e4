/*
 * Asks Vantor to show the ad on the first tick, then polls its state on later ticks and holds the
 * queue while that is Shown. A refused show ends the action at once, so the steps behind it still
 * run. CanShow is a separate check that the action itself does not make.
 */
using Vantor;

/// <summary>Shows an interstitial ad and waits until it has closed.</summary>
public sealed class GameActionShowInterstitialAd(string vantorPlacementId) : GameActionBase
{
    private bool _showing;

    public static bool CanShow(string vantorPlacementId)
    {
        var canShow = Init.Vantor.IsAdReady(vantorPlacementId);
        Log.Ad.Log($"GameActionShowInterstitialAd/{vantorPlacementId}: canShow={canShow}");
        return canShow;
    }

    public override void OnStart() { }

    public override bool OnTick()
    {
        if (!_showing)
        {
            _showing = Init.Vantor.ShowAd(vantorPlacementId);
            Log.Ad.Log($"GameActionShowInterstitialAd/{vantorPlacementId}: Vantor.ShowAd {(_showing ? "called" : "failed")}");
            return _showing;
        }
        var state = Init.Vantor.AdState(vantorPlacementId);
        if (state == Ads.State.Shown)
            return true;
        Log.Ad.Log($"GameActionShowInterstitialAd/{vantorPlacementId}: ad closed ({state})");
        return false;
    }
}
