/*
 * Plays rewarded ads in the running client, first from the main menu until the button is gone,
 * then from the out-of-energy modal. The second test also presses that modal's OK button and
 * follows it to the shop's energy tile. Both begin with a wallet of 0 gems.
 */
using Brightoak;
using Brightoak.UI;
using Proto.Ad;

public class AdTests : ShopTest
{
    [Fact]
    public void EachAdPaysAndTheButtonHidesWithoutStock()
    {
        StartWithGems(0);
        var button = PartsOf<ScalingButton>(MainMenuScene.Instance!.Object.Rect.RewardAd(PlacementId.PlacementMapGems))[0];
        Frames(2);

        // The second ad runs to its end while the first and third are cut short with Collect. All
        // three pay 5, so the balance reads 5, 10 and 15.
        for (var watched = 1; watched <= 3; watched++)
        {
            Watch(toTheEnd: watched == 2);
            Assert.Equal(5 * watched, Gems);
        }
        Assert.False(button.Object.ActiveSelf);

        void Watch(bool toTheEnd)
        {
            Until(() => button.Object.ActiveSelf);
            Frames(2);
            Click(button);
            Frames(3);
            if (!toTheEnd)
                ClickText(SystemSheet.Current!, "Collect");
            Until(() => !Root.BusySpinner.IsBusy);
            WaitUntilIdle();
            Frames(40);
        }
    }

    [Fact]
    public void OutOfEnergyOffersAnAdAndLeadsToTheShopsEnergy()
    {
        StartWithGems(0);
        AdRewardRequest? proof = null;
        OutOfEnergyModal.Open(null, true, null).EnableAd(PlacementId.PlacementCampaignNoEnergy, reward => proof = reward);
        ClickText(WaitForModal<OutOfEnergyModal>(), "Play for free");
        Until(() => proof is not null && Root.GetTopModal(true) is null);

        OutOfEnergyModal.Open(null, true, null);
        Click(WaitForModal<OutOfEnergyModal>().OKButton);
        Frames(70);
        Click(FindFirst<PlainShopPanel>()!.Tiles["energy_2"].Button);
        WaitForModal<GenericPurchaseProductModal>();
    }
}
