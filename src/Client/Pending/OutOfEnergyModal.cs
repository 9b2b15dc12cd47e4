// TODO: the offer of energy or a rewarded ad.
public partial class OutOfEnergyModal : Modal
{
    public static OutOfEnergyModal? Open(Action? rechargedCallback, bool safeToRedirectToShop, Action? prepareForShopRedirectFn) => null;

    public void EnableAd(Proto.Ad.PlacementId placementId, Action<Proto.Ad.AdRewardRequest> onWatched) { }
}
