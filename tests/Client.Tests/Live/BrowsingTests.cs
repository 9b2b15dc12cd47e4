/*
 * Drives the client through its menus as a player would, on boards, quests, events and the
 * profile, and checks which screen or data results. A test starts the client against a test
 * server, finds widgets with Shown or WaitForModal, and clicks, scrolls or presses. Time moves by
 * advancing the server's clock or by writing new limits into the client's data. Where a test needs
 * a particular answer, Intercept replies for one path, and null lets the call go on to the server.
 */
using Brightoak.Content.Configuration;
using Brightoak.Server;
using Brightoak.UI;
using Google.Protobuf;
using Proto;
using Proto.Api.Session;
using Session;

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
        // Scrolls only until the second page has arrived. The limit of 40 notches ends the loop if
        // it never does, and the next assertion then fails instead of the test hanging.
        for (var notch = 0; notch < 40 && board.Entries.Count == 15; notch++)
        {
            Mouse.Scroll(list, -1);
            Frames(2);
        }
        // Counts distinct keys, because a first page loaded twice would also make 30 entries.
        Assert.Equal(30, board.Entries.DistinctBy(static entry => entry.PlayerEntry.PlayerKey).Count());

        Press("Clan");
        Wait(0.5f);
        Assert.All(board.Entries, static entry => Assert.NotNull(entry.ClanEntry));
        // From here the rows belong to clans: rank 1 opens the clan's contributors, and the first
        // of these opens a profile. That profile must name the clan of the board's first entry,
        // which ties the three screens together.
        Click(Shown<LeaderboardMember>().Single(static row => row.Rank == 1));
        WaitForModal<LeaderboardClanContributionModal>();
        Click(Shown<LeaderboardMember>()[0]);
        WaitForModal<InspectPlayerModal>();
        Assert.Contains(board.Entries[0].ClanEntry.ClanData.ClanName, Shown<Label>().Select(static label => label.Text));
    }

    [Fact]
    public void A_board_that_has_ended_tells_when_by_the_players_own_clock()
    {
        Start(SampleAccount.Veteran);
        // An hour before the server's present time, so the board counts as ended whatever the
        // machine's own clock says.
        var ended = DateTimeOffset.FromUnixTimeSeconds(Server.Clock.UnixTime - 3600);
        var board = new BoardEntry { ExpireAt = ended.ToUnixTimeSeconds() };
        // Must be set before Ranks is pressed, as that press fetches the list.
        Intercept = path => path == "leaderboard/list" ? Reply(new GetLeaderBoardsListResponse { Entries = { board } }) : null;
        Press("Ranks");
        WaitForModal<LeaderboardListModal>();
        Until(() => Shown<LeaderboardBoard>().Count == 1);
        var local = TimeZoneInfo.ConvertTime(ended, TimeZoneInfo.Local);
        // The expected text is the short time in the machine's time zone and the selected locale's
        // format. Only the end of the label is compared, so the words before it may change.
        Assert.Contains(
            Shown<Label>(Shown<LeaderboardBoard>()[0]),
            label => label.Text.EndsWith(local.ToString("t", Brightoak.LocalizationService.SelectedLocale?.Culture))
        );
    }

    [Fact]
    public void The_side_areas_map_opens_the_board_that_the_server_fills()
    {
        OpenSample("area-map-side-quest");
        Wait(2);
        Click(Shown<LeaderboardButton>(MainMenuScene.Instance!.GetCurrentPanel()).Single());
        var board = WaitForModal<LeaderboardModal>();
        // The modal opens before its entries are there, so the check waits for the reply.
        WaitUntilIdle();
        Assert.NotEmpty(board.Entries);
    }

    [Fact]
    public void Ranks_count_from_one_below_the_previous_winners()
    {
        // Lies on the second page (16 to 30), so the highlight is tested on a row that is loaded
        // by scrolling.
        const int OwnRank = 18;
        Start();
        // The pages hold 15 + 15 + 7 = 37 entries. A fourth request would find the queue empty and
        // throw, so the client has to take the short page as the end.
        var pages = new Queue<GetLeaderBoardResponse>([
            new() { Entries = { Entries(1, 15) }, PreviousEntries = { Entries(1, 3) } },
            new() { Entries = { Entries(16, 15) } },
            new() { Entries = { Entries(31, 7) } },
        ]);
        Intercept = path => path == "leaderboard/get" ? Reply(pages.Dequeue()) : null;
        var seasons = Player.GameConfiguration.Season;
        LeaderboardModal
            .Open()
            .Setup(
                LeaderboardButton.SeasonToBoardParams(seasons.CurrentSeason)!,
                LeaderboardButton.SeasonToBoardParams(seasons.PreviousSeason)
            );
        var board = WaitForModal<LeaderboardModal>();
        var list = Shown<RecyclingList>().Single();
        Assert.Equal(220, list.HeightOf!(0));
        // The list shows only some rows at a time, so ranks are gathered over the whole scroll.
        // The set drops repeated sightings and sorts them, which allows the comparison with 1 to
        // 37 at the end.
        var ranks = new SortedSet<int>();
        for (var notch = 0; notch < 90; notch++)
        {
            foreach (var row in Shown<LeaderboardMember>())
            {
                ranks.Add(row.Rank);
                Assert.Contains($"Player {row.Rank}", Shown<Label>(row).Select(static label => label.Text));
                // Compares both ways: the own row must have the highlight and the others must not.
                // As rows are reused while scrolling, this also catches a highlight left over from
                // an earlier entry.
                Assert.Equal(
                    row.Rank == OwnRank,
                    Shown<UiImage>(row).Exists(static image => image is { Object.Name: "panel_highlight", Enabled: true })
                );
            }
            Mouse.Scroll(list, -1);
            Frames(2);
        }
        Assert.Equal(Enumerable.Range(1, 37), ranks);

        // The prepared pages are used up, so the server has to answer the next board itself. Its
        // 15 entries are a first page again and not the 37 of the old modal.
        Intercept = null;
        Mouse.Scroll(list, 60);
        Wait(2);
        Press("Ranks");
        Assert.NotSame(board, WaitForModal<LeaderboardModal>());
        Assert.Equal(15, WaitForModal<LeaderboardModal>().Entries.Count);

        // The entry with OwnRank carries the player's own id, by which the client can tell it from
        // the rest. The name repeats the rank, so that a row showing another entry's text is
        // noticed.
        static IEnumerable<LeaderboardEntry> Entries(int first, int count) =>
            Enumerable
                .Range(first, count)
                .Select(static rank => new LeaderboardEntry
                {
                    PlayerEntry = new()
                    {
                        PlayerKey = rank == OwnRank ? Player.PlayerId : $"{rank}",
                        PlayerData = new() { PlayerName = $"Player {rank}" },
                    },
                });
    }

    [Fact]
    public void Show_me_leads_to_the_place_of_each_goal_or_explains_it()
    {
        Start(SampleAccount.Veteran);
        var menu = MainMenuScene.Instance!;
        // One active daily quest serves every case. The loop swaps the goal in its definition, so
        // the bar stays the same and only its destination changes.
        var quest = Player.MetaGame.GetQuestInfo(QuestCategory.Daily)!.Quests.First(static quest => quest.State == QuestState.Active);
        (QuestGoal Goal, Type Shown)[] cases =
        [
            (Mode(LevelProgress.Types.GameMode.Campaign), typeof(CampaignPanel)),
            (Mode(LevelProgress.Types.GameMode.ElementalDungeon), typeof(ElementalDungeonPanel)),
            (Mode(LevelProgress.Types.GameMode.Arena), typeof(ArenaModePanel)),
            (Mode(LevelProgress.Types.GameMode.EventCampaign), typeof(EventPanel)),
            (
                new()
                {
                    Type = QuestType.PoiCompleted,
                    PoiCompleted = new() { Id = CampaignTable.FirstArea, Difficulty = 2 },
                },
                typeof(CampaignPanel)
            ),
            (new() { Type = QuestType.ExpeditionsCompleted }, typeof(ExpeditionPanel)),
            (new() { Type = QuestType.SpellsUpgraded }, typeof(HeroesPanel)),
            (new() { Type = QuestType.GearSalvaged }, typeof(InventoryPanel)),
            (new() { Type = QuestType.DailyDealsPurchased }, typeof(ShopPanel)),
            (Hero(CharacterTypeId.Otho), typeof(InspectHeroModal)),
            (Hero(CharacterTypeId.Goblin), typeof(MessageBoxSmallModal)),
            (
                new()
                {
                    Type = QuestType.SpecificSpellUpgraded,
                    SpecificSpellUpgraded = new() { SpellId = Player.Inventory.Spells[0].TypeId },
                },
                typeof(InspectSpellModal)
            ),
            (
                new()
                {
                    Type = QuestType.KillCountTrait,
                    KillCount = new() { EnemyTrait = { CharacterTrait.Goblins }, Count = 9 },
                },
                typeof(MessageBoxSmallModal)
            ),
            (new() { Type = QuestType.MegaBossesDefeated }, typeof(MessageBoxSmallModal)),
        ];
        foreach (var (goal, shown) in cases)
        {
            Player.MetaGame.GetQuestDefinition(quest.Id)!.Goal = goal;
            var panel = OpenPanel<QuestsPanel>();
            panel.SetTab(QuestCategory.Daily, true);
            // Calls the handler directly, so the test does not depend on where the bar is on the
            // screen.
            panel.Bars.First(bar => bar.DisplayedQuest!.Id == quest.Id).OnClick();
            Wait(1);
            // A modal lies above the panel and therefore counts first; without one, the current
            // panel is the destination. The message box is the expected result for goals that have
            // no place to go to, such as a hero upgrade for a Goblin.
            Assert.IsAssignableFrom(shown, (Component?)Root.GetTopModal(true) ?? menu.GetCurrentPanel());
            // An open modal would be taken for the result of the next case.
            Root.GetTopModal(true)?.Close();
            Wait(0.5f);
        }

        static QuestGoal Mode(LevelProgress.Types.GameMode mode) =>
            new()
            {
                Type = QuestType.LevelProgress,
                LevelProgress = new() { GameMode = mode, TimesWon = 9 },
            };
        static QuestGoal Hero(CharacterTypeId id) =>
            new()
            {
                Type = QuestType.SpecificHeroUpgraded,
                SpecificHeroUpgraded = new() { CharacterId = id, TargetLevel = 99 },
            };
    }

    [Fact]
    public void A_new_event_explains_itself_once_and_its_locked_area_opens_on_time()
    {
        StartServer();
        // Moves the clock before Launch, so the client starts at 131 hours and finds the race area
        // one hour short of opening.
        Server.Clock.Advance(TimeSpan.FromHours(5 * 24 + 11));
        Launch();
        WaitForMenu();
        // The login bonus opens by itself after the long gap and would cover the hub.
        WaitForModal<DailyLoginBonusModal>().Close();
        Wait(1);
        var hub = OpenPanel<GameModePanel>();
        hub.OpenEventPanel(Player.CurrentSpecialEvents[0]);
        WaitForModal<EventInfoModal>().Close();
        Wait(1);
        var map = hub.Sibling<EventPanel>();
        Click(map.CloseButton!);
        Wait(1);
        // The second visit must go straight to the map, as the explanation was shown on the first.
        hub.OpenEventPanel(Player.CurrentSpecialEvents[0]);
        Wait(1);
        Assert.False(Root.IsModalOpen());

        var race = map.AreaButtons[EventTable.RaceArea];
        Mouse.Scroll(Shown<ScrollView>()[0], 20);
        Wait(1);
        Click(race);
        Wait(0.5f);
        // Both have to be false: the area is still locked, and the click on it opened nothing.
        Assert.False(race.IsUnlocked || Root.IsModalOpen());
        Server.Clock.Advance(TimeSpan.FromHours(1));
        // The map stays open meanwhile, so the button must unlock by itself and not through a
        // fresh opening of the panel.
        Wait(4);
        Click(race);
        WaitForModal<BotBattleModeModal>();
    }

    [Fact]
    public void The_pedlars_banner_is_followed_by_the_next_days_at_midnight()
    {
        Start(SampleAccount.Veteran);
        WaitUntilIdle();
        var hub = OpenPanel<GameModePanel>();
        Assert.Single(Pedlars());
        var today = Player.GameProgress.AdBanners.Progress.Single().AdBannerId;

        Server.Clock.Advance(TimeSpan.FromHours(13));
        Wait(3);

        // Single also fails if the old banner's progress is kept beside the new one.
        Assert.NotEqual(today, Player.GameProgress.AdBanners.Progress.Single().AdBannerId);
        Assert.Single(Pedlars());

        // Evaluated anew at each call, so the second use searches the banners present after
        // midnight.
        IEnumerable<AdTimedBanner> Pedlars() =>
            PartsOf<AdTimedBanner>(hub).Where(static banner => $"{banner.CurrentModeParams}".EndsWith("me:shop_title_popupshop"));
    }

    [Fact]
    public void A_tab_switch_drops_the_reply_for_the_other_tab()
    {
        Start();
        var board = LeaderboardModal.Open();
        board.Setup(LeaderboardButton.SeasonToBoardParams(Player.GameConfiguration.Season.CurrentSeason)!, null);
        // No frame passes between Setup and the switch, so the request for the first tab is still
        // open when the second tab is chosen. An entry without clan data would show that the late
        // reply was taken.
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
        var picker = WaitForModal<SelectPlayerIconModal>();
        // The choices follow the order of the player's customizations, so index 5 here is the icon
        // noted above. The second tab refills the choices with frames, which is why two frames
        // pass before index 1 is clicked.
        Click(picker.Choices[5]);
        Click(Shown<UiTab>()[1]);
        Frames(2);
        Click(picker.Choices[1]);
        Press("Use icon");
        // One press saves both picks. The icon is checked on the client's widget and the frame in
        // the server's data.
        Until(() => icon.ShownPlayerIconId == wanted);
        Assert.Equal(Player.Inventory.Customizations.PlayerIconFrames[1], Server.Player().Inventory.Player.CurrentIconFrame);
    }

    [Fact]
    public void The_event_map_opens_its_areas_and_closes_when_the_event_ends()
    {
        OpenSample("event-map");
        Wait(1);
        var menu = MainMenuScene.Instance!;
        var map = (EventPanel)menu.GetCurrentPanel();
        Press("Daily missions");
        Wait(0.5f);
        Mouse.Tap(Key.Escape);
        Wait(0.5f);
        Assert.Same(map, menu.GetCurrentPanel());
        // False means that nothing inside the map was left to close, so Escape had closed the
        // missions and only those.
        Assert.False(map.CloseInnermost());

        // The clock of a place that opens while the map is shown counts to its end from then on.
        var opening = map.CurrentEvent!.AreaScheduler.First(static area => area.Id == EventTable.ShopArea).TimeValidity.From;
        // Writes into the message the map itself reads. A start 100 seconds ahead gives a
        // countdown to the opening, and a start at the present second one to the end.
        foreach (var (start, caption) in new[] { (Player.ServerTimeRaw + 100, "Opens in"), (Player.ServerTimeRaw, "Ends in") })
        {
            opening.Seconds = start;
            Wait(0.5f);
            Assert.Contains(caption, PartsOf<Label>(map.AreaButtons[EventTable.ShopArea]).Select(static label => label.Text));
        }

        Visit<EventShopModal>(EventTable.ShopArea);
        Visit<StartWaveChallengeModal>(EventTable.WavesArea);
        Visit<MegaBossModeModal>(EventTable.SoloBossArea);
        // Ending the area now changes where its button leads, from the wave challenge to the
        // leaderboard. It has to come after the first visit to the waves.
        map.CurrentEvent!.AreaScheduler.First(static area => area.Id == EventTable.WavesArea).TimeValidity.To.Seconds =
            Player.ServerTimeRaw;
        Visit<LeaderboardModal>(EventTable.WavesArea);

        // This area opens a panel and not a modal, so Visit cannot be used, and the panel's own
        // button leads back to the map.
        Click(map.AreaButtons[EventTable.LevelsArea]);
        Wait(0.5f);
        Click(Assert.IsType<MapPanel>(menu.GetCurrentPanel()).CloseButton!);

        // Comes last, because the end of the event closes the map that the steps above need.
        Player.MetaGame.GetEventModeItemById(map.CurrentEvent.Id)!.TimeValidity.To.Seconds = Player.ServerTimeRaw;
        WaitForModal<MessageBoxSmallModal>();
        Assert.IsType<GameModePanel>(menu.GetCurrentPanel());

        // Waits until the modal is gone, since the next click on the map would otherwise hit the
        // modal or be lost.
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
