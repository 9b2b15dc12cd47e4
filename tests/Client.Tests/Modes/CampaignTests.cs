using Brightoak.Server;
using Proto;
using Proto.Api.Session.Campaign.V2;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

public sealed class CampaignTests : ModeFlowTest
{
    private static readonly ResponseError s_refusal = new() { Error = Error.GenericError };

    private static MapPanel Map => (MapPanel)TopPanel;

    [Fact]
    public void A_won_level_gives_its_chest_and_the_map_comes_back_with_the_next_level_unlocked()
    {
        var index = EnterNextLevel();
        var energy = Player.Energy();
        var (dots, lit) = (Dots().Count(), Dots().Count(IsLit));
        Assert.InRange(lit, 1, dots - 1);
        ConfirmLoadout();
        WaitForBattle(GameModeType.Campaign);
        Assert.True(Player.Energy() < energy);

        EndBattle(true);
        Assert.Contains(typeof(OpenChestModal), BackToMenu());
        Assert.Equal(Server.Player().Inventory.Wallet.Gold, Player.Inventory.Wallet.Gold);
        Until(() => Map.LevelButtons[index + 1].IsGlowing);
        Assert.False(Map.LevelButtons[index + 2].IsUnlocked);
        Assert.True(TestMouse.CanReach(Map.LevelButtons[index + 1].Button));
        Seconds(2);
        Assert.Equal(dots, Dots().Count());
        Assert.InRange(Dots().Count(IsLit), lit + 1, dots);

        static IEnumerable<ProgressionDot> Dots() => All<ProgressionDot>().Where(static dot => dot.Object.ActiveSelf);
        static bool IsLit(ProgressionDot dot) =>
            PartsOf<UiImage>(dot).Exists(static image => image is { Enabled: true, Sprite.Name: "WorldMap/dot_unlocked" });
    }

    [Fact]
    public void A_double_click_on_a_level_presses_nothing_in_the_squads_editor()
    {
        OpenSample("area-map-side-quest");
        Seconds(1);
        var place = TestMouse.CenterOf(Map.LevelButtons[0].Button);

        Mouse.ClickTwice(place, 4);
        WaitForModal<LoadoutV2Modal>();
        Seconds(2);
        Assert.DoesNotContain("store_loadout", Calls);

        // "Auto-fill" stands where the level was.
        Mouse.Click(place);
        Seconds(2);
        Assert.Contains("store_loadout", Calls);
    }

    [Fact]
    public void A_battle_that_was_left_for_days_can_still_be_won()
    {
        EnterNextLevel();
        ConfirmLoadout();
        WaitForBattle(GameModeType.Campaign);
        // Stands for the day after which the game logs in again, which would take too many frames.
        const int day = 65;
        typeof(Player).GetProperty(nameof(Player.CookieExpireTime))!.SetValue(Player, (long)day);

        Mouse.WindowHasFocus = false;
        Seconds(day + 5);
        Server.Clock.Advance(TimeSpan.FromDays(3));
        Mouse.WindowHasFocus = true;
        Seconds(1);
        EndBattle(true);

        Assert.Contains("ping", Calls);
        Assert.Contains(typeof(OpenChestModal), BackToMenu());
    }

    [Fact]
    public void The_map_opens_on_the_next_level_and_comes_back_there_after_a_loss()
    {
        StartWithoutGuidance(SampleAccount.Veteran);
        var world = Show<CampaignPanel>();
        Click(world.DifficultyButton);
        Seconds(1);
        Click(world.AreaButtons.Single(static area => area.IsGlowing));
        Seconds(1);
        var place = TestMouse.CenterOf(NextLevel());
        Assert.InRange(place.y / Screen.Height, 0.35f, 0.5f);

        Click(NextLevel());
        ConfirmLoadout();
        WaitForBattle(GameModeType.Campaign);
        EndBattle(false);
        BackToMenu();
        Assert.Equal(place.y, TestMouse.CenterOf(NextLevel()).y, 1f);

        // Who plays on from the chest of a won level stays on its difficulty.
        Click(NextLevel());
        ConfirmLoadout();
        WaitForBattle(GameModeType.Campaign);
        var won = Scene.GameplayConfig!;
        Assert.InRange(won.DifficultyOfLevel, 2, 4);
        EndBattle(true);
        WaitForScene(Globals.LEVEL_COMPLETED_SCENE_PATH);
        Mouse.Tap(Key.Escape);
        var chest = WaitForModal<OpenChestModal>();
        Until(() =>
        {
            Mouse.Tap(Key.Escape);
            return ShownTexts().Contains("Next level");
        });
        Press("Next level", chest);
        WaitForBattle(GameModeType.Campaign);
        Assert.NotEqual(won.LevelRef, Scene.GameplayConfig!.LevelRef);
        Assert.Equal(won.DifficultyOfLevel, Scene.GameplayConfig.DifficultyOfLevel);
        Assert.Equal((won.Music, won.EnvAudio), (Scene.GameplayConfig.Music, Scene.GameplayConfig.EnvAudio));

        static ScalingButton NextLevel() => Map.LevelButtons.Single(static level => level.IsGlowing).Button;
    }

    [Fact]
    public void A_refused_start_or_retry_leaves_the_player_in_the_menu()
    {
        var index = EnterNextLevel();
        RefuseStarts();
        ConfirmLoadout();
        Assert.Contains(typeof(ErrorMessageModal), BackToMenu());

        Intercept = null;
        Click(Map.LevelButtons[index].Button);
        ConfirmLoadout();
        WaitForBattle(GameModeType.Campaign);
        EndBattle(false);
        WaitForScene(Globals.LEVEL_FAILED_SCENE_PATH);
        RefuseStarts();
        LevelFailedScene.Instance!.OnRetry();
        Assert.Contains(typeof(ErrorMessageModal), BackToMenu());
        ClaimErrors();

        void RefuseStarts() =>
            Intercept = static path =>
                path == "campaign/v2/start_level" ? Reply(new CampaignStartLevelResponse { Error = s_refusal }) : null;
    }

    [Fact]
    public void A_refused_result_returns_to_the_menu_without_a_reward()
    {
        var index = EnterNextLevel();
        ConfirmLoadout();
        WaitForBattle(GameModeType.Campaign);
        Intercept = static path => path == "campaign/v2/end_level" ? Reply(new CampaignEndLevelResponse { Error = s_refusal }) : null;
        EndBattle(true);
        Assert.Equal([typeof(ErrorMessageModal)], BackToMenu());
        Assert.False(Map.LevelButtons[index + 1].IsUnlocked);
        ClaimErrors();
    }

    [Fact]
    public void After_an_areas_last_level_the_world_map_is_on_top()
    {
        EnterNextLevel();
        ConfirmLoadout();
        WaitForBattle(GameModeType.Campaign);
        EndBattle(true);
        WaitForScene(Globals.LEVEL_COMPLETED_SCENE_PATH);
        Player.Pending.UnlockedNewArea.Set();

        BackToMenu();
        Assert.Single(Assert.IsType<CampaignPanel>(TopPanel).AreaButtons, static area => area.IsGlowing);
        Assert.Contains(LocalizationEntries.UI_BACK.GetLocalizedString(), ShownTexts());
    }

    [Fact]
    public void The_difficulty_cycles_through_those_that_are_unlocked()
    {
        StartWithoutGuidance(SampleAccount.Veteran);
        var world = Show<CampaignPanel>();
        HashSet<int> seen = [];
        for (var i = 0; i < 6; i++)
        {
            Click(world.DifficultyButton);
            var difficulty = world.AreaButtons[0].Params!.Difficulty;
            seen.Add(difficulty);
            Assert.All(
                world.AreaButtons.Where(static area => area.IsUnlocked),
                area =>
                    Assert.Equal(
                        IsWon(area.Poi!.Levels[^1], difficulty),
                        PartsOf<UiImage>(area).Exists(static image => image is { Object.Name: "icon_check", Enabled: true })
                    )
            );
        }
        Assert.Equal(Enumerable.Range(1, 4).Where(Player.MetaGame.HasUnlockedDifficulty), seen.Order());

        static bool IsWon(Campaign.Types.Level level, int difficulty) =>
            Player.GameProgress.Campaign.UnlockedLevelProgress.Any(record =>
                record.LevelRef == level.FullLevelRef && (record.BestDifficultyCompleted >> (difficulty - 1) & 1) == 1
            );
    }

    [Fact]
    public void A_finished_area_tells_its_whole_story_and_leads_back_to_the_same_place()
    {
        StartWithoutGuidance(SampleAccount.Veteran);
        var world = Show<CampaignPanel>();
        world.SetDifficulty(CampaignPanel.Difficulty.Normal);
        var area = world.AreaButtons.First(static area => area.Poi!.ClosingStoryId != StoryId.Invalid && !area.IsGlowing);
        world.CenterViewToArea(area, 0, 0);
        Frames(2);
        var place = TestMouse.CenterOf(area.Button);
        Click(area.Button);
        Until(() => TopPanel is MapPanel);

        Press("Story");
        var story = WaitForModal<StorySequencePlayerModal>();
        HashSet<string> told = [];
        while (Exists(story))
        {
            Frames(70);
            told.UnionWith(ShownTexts());
            Mouse.Click(new Vec2(Screen.Width / 2f, Screen.Height / 2f));
        }
        Assert.All(
            (StoryId[])[area.Poi!.OpeningStoryId, area.Poi.ClosingStoryId],
            id =>
                Assert.Contains(
                    new LocalizationGlobals.LocalizedKey(
                        "StoryTexts",
                        Player.GameConfiguration.StorySequences.Single(sequence => sequence.Id == id).Steps[^1].Text
                    ).GetLocalizedString(),
                    told
                )
        );

        Mouse.Tap(Key.Escape);
        Until(() => TopPanel is CampaignPanel);
        Seconds(1);
        Assert.Equal(place, TestMouse.CenterOf(area.Button));
    }

    [Fact]
    public void The_endless_road_starts_the_endless_runner()
    {
        StartWithoutGuidance(SampleAccount.Veteran);
        var world = Show<CampaignPanel>();
        // Each kind of level has a marker of its own.
        world.PushStack(
            world.PreparePoiPanel(
                Player.GameConfiguration.Campaign.Pois.MaxBy(static area =>
                    area.Levels.DistinctBy(static level => level.LevelType).Count()
                )!
            )
        );
        Frames(10);
        var markers = Map.LevelButtons.Select(static level => (level.LevelDef.LevelType, PartsOf<ImageHost>(level)[0].Sprite)).ToHashSet();
        Assert.Equal(
            (Map.LevelButtons.Select(static level => level.LevelDef.LevelType).Distinct().Count(), true),
            (markers.DistinctBy(static marker => marker.Sprite).Count(), markers.Count > 1)
        );
        world.PushStack(world.PreparePoiPanel(Player.MetaGame.GetAreaById("endless")!));
        Frames(10);
        Map.StartLevel(Map.LevelButtons[0].LevelDef, 1, false);
        ConfirmLoadout();
        WaitForBattle(GameModeType.EndlessRunner);
        EndBattle(false);
        BackToMenu();
        Assert.Contains("campaign/v2/end_level", Calls);
    }

    /// <summary>Clicks through the world map to the loadout editor, and returns the level's index.</summary>
    private int EnterNextLevel()
    {
        StartWithoutGuidance(SampleAccount.MidGame);
        Click(Show<CampaignPanel>().AreaButtons.Single(static area => area.IsGlowing));
        Frames(10);
        var index = Map.LevelButtons.ToList().FindIndex(static level => level.IsGlowing);
        Click(Map.LevelButtons[index].Button);
        return index;
    }
}
