using Brightoak.Content.Configuration;
using Brightoak.Server;
using Brightoak.UI;

public sealed class BrowsingTests : CollectionTest
{
    [Fact]
    public void A_board_pages_with_the_wheel_and_leads_through_a_clan_to_a_profile()
    {
        Start(SampleAccount.Veteran);
        Press("Ranks");
        WaitForModal<LeaderboardListModal>();
        Click(Shown<LeaderboardBoard>()[0]);
        var board = WaitForModal<LeaderboardModal>();
        Assert.Equal(15, board.Entries.Count);

        var list = Shown<RecyclingList>().Single();
        for (var notch = 0; notch < 40 && board.Entries.Count == 15; notch++)
        {
            Mouse.Scroll(list, -1);
            Frames(2);
        }
        Assert.Equal(30, board.Entries.DistinctBy(static entry => entry.PlayerEntry.PlayerKey).Count());

        Press("Clan");
        Wait(0.5f);
        Assert.All(board.Entries, static entry => Assert.NotNull(entry.ClanEntry));
        Click(Shown<LeaderboardMember>().Single(static row => row.Rank == 1));
        WaitForModal<LeaderboardClanContributionModal>();
        Click(Shown<LeaderboardMember>()[0]);
        WaitForModal<InspectPlayerModal>();
        Assert.Contains(board.Entries[0].ClanEntry.ClanData.ClanName, Shown<Label>().Select(static label => label.Text));
    }

    [Fact]
    public void A_tab_switch_drops_the_reply_for_the_other_tab()
    {
        Start();
        var board = LeaderboardModal.Open();
        board.Setup(LeaderboardButton.SeasonToBoardParams(Player.GameConfiguration.Season.CurrentSeason)!, null);
        board.Object.GetInChildren<LeaderboardTabController>()!.SwitchTab(LeaderboardModal.ELeaderboardTabs.Clans);
        Wait(1);
        Assert.NotEmpty(board.Entries);
        Assert.All(board.Entries, static entry => Assert.NotNull(entry.ClanEntry));
    }

    [Fact]
    public void The_player_changes_their_icon()
    {
        OpenSample("profile");
        WaitForModal<InspectPlayerModal>();
        var icon = Shown<PlayerIcon>().Single();
        var wanted = Player.Inventory.Customizations.PlayerIcons[5];
        Click(icon);
        Click(WaitForModal<SelectPlayerIconModal>().Choices[5]);
        Press("Use icon");
        Until(() => icon.ShownPlayerIconId == wanted);
    }

    [Fact]
    public void The_event_map_opens_its_areas_and_closes_when_the_event_ends()
    {
        OpenSample("event-map");
        Wait(1);
        var menu = MainMenuScene.Instance!;
        var map = (EventPanel)menu.GetCurrentPanel();

        Visit<EventShopModal>(EventTable.ShopArea);
        Visit<StartWaveChallengeModal>(EventTable.WavesArea);
        Visit<MegaBossModeModal>(EventTable.SoloBossArea);
        map.CurrentEvent!.AreaScheduler.First(static area => area.Id == EventTable.WavesArea).TimeValidity.To.Seconds =
            Player.ServerTimeRaw;
        Visit<LeaderboardModal>(EventTable.WavesArea);

        Click(map.AreaButtons[EventTable.LevelsArea]);
        Wait(0.5f);
        Click(Assert.IsType<MapPanel>(menu.GetCurrentPanel()).CloseButton!);

        Player.MetaGame.GetEventModeItemById(map.CurrentEvent.Id)!.TimeValidity.To.Seconds = Player.ServerTimeRaw;
        WaitForModal<MessageBoxSmallModal>();
        Assert.IsType<GameModePanel>(menu.GetCurrentPanel());

        void Visit<T>(uint area)
            where T : Modal
        {
            Click(map.AreaButtons[area]);
            WaitForModal<T>();
            Mouse.Tap(Key.Escape);
            Until(() => !Root.IsModalOpen());
        }
    }
}
