namespace Brightoak.Server.Tests;

public class PlacementTests : ServerTest
{
    [Fact]
    public void AWinBringsOneOfferADayEachInItsTurn()
    {
        var client = Client(SampleAccount.MidGame);
        var level = CampaignTable.LevelRef(CampaignTable.Intro, 0);

        Assert.Empty(client.Login.ProductPlacement.Placements);
        Assert.Empty(Offers(win: true));
        Advance(5 * GameCalendar.Hour);
        Assert.Empty(Offers(win: false));
        var first = Assert.Single(Offers(win: true));
        Advance(5 * GameCalendar.Hour);
        Assert.Empty(Offers(win: true));

        Advance(GameCalendar.Day);
        client.LogIn();
        Assert.NotEqual(first, Assert.Single(Offers(win: true)));

        IEnumerable<string> Offers(bool win) => client.PlayLevel(level, win).ProductPlacement.Placements.Select(offer => offer.ProductId);
    }
}
