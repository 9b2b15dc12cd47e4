using Brightoak;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

public sealed class FriendlyRoundTripTests : RoundTripTest
{
    [Fact]
    public void A_friendly_race_is_created_in_the_clan_chat_and_wins_nothing()
    {
        PlayRoundTrip(GameModeType.RaceMode, new Route(CreateRace, []));

        Assert.IsType<ClanPanel>(TopPanel);
    }

    private void CreateRace()
    {
        Open<ClanPanel>(MainMenuScene.Instance!.PanelRoots[(int)MenuColumn.Clan].ButtonRoot);
        Press(ClanScreens.ClanText("friendly").GetLocalizedString());
        Press(LocalizationEntries.UI_FRIENDLY_CREATE.GetLocalizedString());
        Press(LocalizationGlobals.GetLocalizedKey(GameModeType.RaceMode).GetLocalizedString());
    }
}
