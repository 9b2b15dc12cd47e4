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

        // Wins in an event have a day of their own.
        foreach (var offers in new[] { 1, 0 })
        {
            Advance(5 * GameCalendar.Hour);
            Assert.Equal(offers, OffersOfEvent());
        }

        int OffersOfEvent()
        {
            var start = new EventsModeStartLevelRequest
            {
                LevelRef = CampaignTable.LevelRef(CampaignTable.EventArea, 0),
                Difficulty = 1,
                GameModeContext = client.EventArea(EventTable.LevelsArea),
            };
            var cookie = client.Call<EventsModeStartLevelResponse>("events_mode/start_level", start).Cookie;
            var end = new EventsModeEndLevelRequest { Cookie = cookie, DidWin = 1 };
            return client.Call<EventsModeEndLevelResponse>("events_mode/end_level", end).ProductPlacement.Placements.Count;
        }

        IEnumerable<string> Offers(bool win) => client.PlayLevel(level, win).ProductPlacement.Placements.Select(offer => offer.ProductId);
    }
}
