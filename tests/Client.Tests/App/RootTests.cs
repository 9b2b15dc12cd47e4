using Brightoak.Notification;
using Brightoak.Server;
using Brightoak.UI;
using Proto;
using Proto.Api.Session;
using Session;

public sealed class RootTests : AppTest
{
    private sealed class Broken : Component
    {
        protected override void OnUpdate() => throw new InvalidOperationException("broken hook");
    }

    [Fact]
    public void AnExceptionIsFatalAndTheThirdInARowOffersNoRestart()
    {
        ExpectError("broken hook");
        ExpectError("harmless");
        Start();
        ErrorBroker.SilentClientError(ErrorBroker.ClientErrorCode.ResourceError, "harmless", new IOException("harmless"));
        Frames(2);
        Assert.True(Init.IsItSasfe);

        for (var restarts = 0; restarts < 2; restarts++)
        {
            Crash();
            Click(FindFirst<ScalingButton>()!);
            WaitForMenu();
            Assert.Equal((1, 1, 1), (Count<Init>(), Count<SupportDeskWrapper>(), Count<PointerModule>()));
        }
        Crash();

        Assert.Null(FindFirst<ScalingButton>());
        Assert.Contains(LocalizationEntries.UI_OH_NO_DESC_2.GetLocalizedString(), ShownTexts());
        Assert.Contains("broken hook", File.ReadAllText(Path.Combine(App.DataFolder, CrashReports.FileName)));
    }

    [Fact]
    public void TheDeveloperWindowPausesTheGameInPlaceOfTheFatalScene()
    {
        ExpectError("broken hook");
        Start();
        ExceptionHandlerWindow.UseFriendlyExceptionHandling = false;
        New("broken").Add<Broken>();
        Frames(3);
        var window = FindFirst<ExceptionHandlerWindow>()!;
        Assert.True(window.ModalGroup.Object.ActiveInHierarchy && Clock.Scale == 0);

        window.OnIgnoreThis();
        Frames(3);

        Assert.False(window.ModalGroup.Object.ActiveInHierarchy || Clock.Scale == 0);
        Assert.StartsWith("(6) Newest: Exception", window.TopText.Text);
    }

    [Theory]
    [InlineData(59, false, 0, false)]
    [InlineData(61, false, 1, false)]
    [InlineData(61, true, 1, true)]
    public void ComingBackAfterAMinuteChecksTheLogin(int secondsAway, bool pingFails, int pings, bool restarts)
    {
        Start();
        WaitUntilIdle();
        var root = Root;
        Intercept = path => pingFails && path == "ping" ? new HttpReply(401, []) : null;
        Mouse.WindowHasFocus = false;
        Frames(35 * secondsAway);
        Assert.True(File.Exists(Path.Combine(App.DataFolder, LocalNotificationsPlatform.FileName)));

        Mouse.WindowHasFocus = true;
        Frames(20);
        WaitForMenu();
        WaitUntilIdle();

        Assert.Equal(pings, Calls.Count(path => path == "ping"));
        Assert.Equal(restarts, root != Root);
        Assert.False(Root.BusySpinner.IsBusy);
    }

    [Fact]
    public void ARestartForgetsWhatAnInterruptedPurchaseLeftBehind()
    {
        Start();
        RewardLocalInventory.SetLocalInventory(Player.Inventory);

        Init.RestartGame(false);
        WaitForMenu();

        Assert.Same(Player.Inventory, RewardLocalInventory.Inventory);
    }

    [Fact]
    public void EscapeAsksToQuitAndEnterQuitsAndWritesTheSave()
    {
        Start();
        WaitUntilIdle();
        Mouse.Tap(Key.Escape);
        var box = WaitForModal<MessageBoxSmallModal>();
        Player.SaveGame.HintLastShownAt["unsaved"] = 1;

        Until(() => box.InputEnabled);
        Mouse.Tap(Key.Enter);
        Assert.True(box.IsClosing);
        EngineHost.Run();

        Assert.Contains(
            "unsaved",
            Proto.SaveGame.Parser.ParseFrom(File.ReadAllBytes(Path.Combine(App.DataFolder, "save.bin"))).HintLastShownAt.Keys
        );
    }

    [Fact]
    public void EveryLevelThatTheExperienceAllowsIsTaken()
    {
        Start(SampleAccount.AfterIntro);
        WaitUntilIdle();
        var level = Player.Inventory.Player.Level;
        Server.Edit(player => player.Inventory.Wallet.Xp += 800);
        Player.Inventory.Wallet.Xp += 800;

        var shown = LevelUpAll();

        var gained = Player.Inventory.Player.Level - level;
        Assert.True(gained >= 2);
        Assert.False(Player.MetaGame.CanLevelUp());
        Assert.Equal(gained, Calls.Count(path => path == "levelup"));
        // The player sees each level's chest before the next level.
        Assert.Equal(
            Enumerable.Range(level + 1, gained).SelectMany(static level => new[] { $"level {level}", "chest" }),
            shown.Select(static step => step.StartsWith("chest") ? "chest" : step)
        );

        var after = Player.Inventory.Clone();
        Player.Inventory.Wallet.Xp += 8000;
        Intercept = path =>
            path == "levelup"
                ? Reply(
                    new PlayerLevelUpResponse
                    {
                        NewLevel = 50,
                        NewInventory = after,
                        NewProgress = Player.GameProgress,
                        Chests =
                        {
                            new ChestReward { Gold = 1 },
                            new ChestReward { Gold = 2 },
                            new ChestReward { Gold = 3 },
                        },
                    }
                )
                : null;
        Assert.Equal(["level 50", "chest 1", "chest 2", "chest 3"], LevelUpAll());
    }

    /// <summary>Takes all levels, and returns what is shown one after the other.</summary>
    private static List<string> LevelUpAll()
    {
        List<string> shown = [];
        Root.GameActions.Queue(new GameActionPlayerLevelUpAll());
        Root.GameActions.Start(false);
        Until(() =>
        {
            if (Root.GetTopModal(true) is { InputEnabled: true, Root: not null } modal)
            {
                shown.Add(
                    modal is PlayerLevelUpModal level
                        ? $"level {level.PlayerLevelText.Text}"
                        : $"chest {modal.Object.AllInChildren<CardFromChest>(inactive: true).Find(static card => card.CardSetup?.CardType == CardType.Gold)?.CardSetup.Amount}"
                );
                modal.Close();
            }
            return !Root.GameActions.IsRunning;
        });
        return shown;
    }

    [Theory]
    [InlineData(true, 1, "Level up your heroes and spells, or try a different loadout.")]
    [InlineData(
        true,
        2,
        "Level up your heroes and spells, and buy skills with essence from the dungeons. Skills decide many battles here."
    )]
    [InlineData(false, 2, "Your squad had no healer. Bring one along next time!")]
    public void DefeatAdvisesWhatHelpsTheSquadMost(bool hasHealer, int difficulty, string advice)
    {
        Start(SampleAccount.Veteran);
        var level = World.GetMainCampaign().Pois[^1].Levels[0];
        var config = GameplayConfig.CreateIntroPoi(level.FullLevelRef, level.LevelPath);
        config.DifficultyOfLevel = difficulty;
        var squad = Root.GameModeList.GetDescriptor(config.Mode)!.GetLevelLoadout(Player.GameProgress, config)!.Heroes;
        var healers = squad.Where(static id => World.GetHeroDef(id)!.RoleType == HeroRoleType.RoleHealer).ToList();
        Assert.NotEmpty(healers);
        if (!hasHealer)
            healers.ForEach(id => squad.Remove(id));

        LevelFailedScene.Open(false, new GameModeClientFlow { GameplayConfig = config });
        Until(() => FindFirst<LevelFailedScene>() is not null && !Root.IsLoadingScene());

        Assert.Contains(advice, ShownTexts());
    }

    [Theory]
    [InlineData("level-completed")]
    [InlineData("level-failed")]
    public void AResultSceneGoesBackToTheMenuOnceHoweverOftenItIsAsked(string sample)
    {
        OpenSample(sample);
        Until(() => FindFirst<ResultScene>() is not null && !Root.IsLoadingScene());
        var scene = FindFirst<ResultScene>()!;

        scene.OnBackPressed();
        scene.OnBackPressed();
        Until(() =>
        {
            if (Root.GetTopModal(true) is { InputEnabled: true, Root: not null } modal)
                modal.Close();
            return !Exists(scene);
        });
        WaitForMenu();

        Assert.Equal($"The scene stack is now: {Globals.MAINMENU_SCENE_PATH},{Globals.START_SCENE_PATH}", Root.GetSceneStackString());
    }

    [Fact]
    public void HintsTakeTurnsAndWaitForThePlayersLevel()
    {
        Start(SampleAccount.AfterIntro);
        var level = Player.Inventory.Player.Level;
        var hints = new Hints(Hint("a", 0), Hint("b", level - 1), Hint("c", 0), Hint("too early", level));

        Assert.Equal(["a", "b", "c"], Enumerable.Range(0, 3).Select(_ => hints.PickHint()!.Key).Order());

        static Hints.Hint Hint(string key, int minLevel) => new() { LocalizedBody = new("table", key), MinPlayerLevel = minLevel };
    }

    private static void Crash()
    {
        New("broken").Add<Broken>();
        Frames(3);
        Assert.Equal("SomethingWentWrong", Init.GetCurrentScenes());
    }

    private static int Count<T>()
        where T : class
    {
        List<T> found = [];
        FindAll(found);
        return found.Count;
    }
}
