using System.Text;
using Brightoak.Platform;
using Brightoak.Saving;
using Brightoak.Server;
using Google.Protobuf.WellKnownTypes;
using Proto;
using Session;
using Sunset = Proto.Vantor.AppConfiguration.Types.Client.Types.Sunset;

public sealed class StartUpTests : AppTest
{
    private sealed class Packages(bool fails) : IDownloads
    {
        public long Missing { get; private set; } = 15 << 20;

        public long MissingBytes(string label) => Missing;

        public long Fetch(string label)
        {
            Missing -= fails ? throw new IOException("connection lost") : 5 << 20;
            return 5 << 20;
        }
    }

    [Fact]
    public void FirstStartMakesAGuestWhoseSecretsRestNowhereInTheClear()
    {
        var log = new StringBuilder();
        EngineLog.Received += (text, _, _) => log.AppendLine(text);
        StartServer(SampleAccount.Fresh);
        SaveGame.Load().GuestId = SaveGame.Load().GuestAuthCode = "";
        Launch();
        var playerId = Player.PlayerId;
        Assert.True(Player.NewPlayer);
        Until(() => Root.PeekSceneStack() == Globals.STORY_SEQUENCE_PLAYER_SCENE_PATH && Scenes.Active.Path == Root.PeekSceneStack());
        Frames(2);
        Assert.False(Root.IsModalOpen());
        string[] secrets =
        [
            Player.SaveGame.GuestAuthCode,
            Player.SessionClient.SessionCookieValue!,
            Init.Vantor.Session!.GetAccessToken().GetToken(),
        ];
        CrashReports.Report("holds the recent log");

        // The story ends with its scene, and must not start the intro battle on the dying root.
        Init.RestartGame(false);
        Until(() => Player.IsLoggedIn);

        Assert.Equal(playerId, Player.PlayerId);
        Assert.Equal($"The scene stack is now: {Globals.START_SCENE_PATH}", Root.GetSceneStackString());
        var files = Directory
            .GetFiles(App.DataFolder, "*", SearchOption.AllDirectories)
            .Select(path => Encoding.Latin1.GetString(File.ReadAllBytes(path)));
        Assert.DoesNotContain(files.Append(log.ToString()), text => secrets.Any(text.Contains));
        Assert.Contains("\"reason\":\"AcceptTerms\"", File.ReadAllText(Path.Combine(App.DataFolder, LocalEventLog.FileName)));
    }

    [Fact]
    public void TheStoryLeadsIntoTheIntroLevelWithTheMenuBehindIt()
    {
        Start(SampleAccount.Fresh);
        WaitForScene(Globals.STORY_SEQUENCE_PLAYER_SCENE_PATH);
        var story = FindFirst<StorySequencePlayerScene>()!;

        story.CleanUp();
        Until(() => !Exists(story));

        Assert.EndsWith($"{Globals.MAINMENU_SCENE_PATH},{Globals.START_SCENE_PATH}", Root.GetSceneStackString());
    }

    [Fact]
    public void WithoutAServerTheConnectionBoxRestartsUntilItIsBack()
    {
        StartServer();
        GiveUpOnHello();
        var box = WaitForModal<MessageBoxSmallModal>();

        Intercept = null;
        Click(box.OKButton);

        WaitForMenu();
    }

    [Fact]
    public void WithoutAServerAfterTheShutdownDateTheFinalNoticeStays()
    {
        StartServer();
        SaveGame.Load().LastSeenSunsetConfig = new Sunset { ExpectedShutdownDate = new Timestamp { Seconds = Server.Clock.UnixTime - 1 } };
        GiveUpOnHello();
        var notice = WaitForModal<MessageBoxLargeModal>();

        Mouse.Tap(Key.Escape);
        Frames(20);

        Assert.True(Exists(notice));
        Assert.False(notice.OKButton.Object.ActiveSelf);
        Assert.False(SaveGame.Load().LastSeenSunsetConfig.BlockAtStart);
    }

    [Fact]
    public void ASunsetNoticeNamesItsDateAndHoldsTheStartUntilClosed()
    {
        StartServer();
        Launch();
        var shutdown = Timestamp.FromDateTimeOffset(new DateTimeOffset(2027, 3, 15, 12, 0, 0, TimeSpan.Zero));
        Dizodo.Sunset.SetService(
            new SunsetService(new Sunset { State = Sunset.Types.SunsetState.SunsetNotice2, ExpectedShutdownDate = shutdown })
        );
        var notice = WaitForModal<MessageBoxLargeModal>();
        Frames(100);
        Assert.Contains("March 2027", notice.BodyText.Text);
        Assert.Equal(Globals.START_SCENE_PATH, Root.PeekSceneStack());

        Click(notice.OKButton);

        WaitForMenu();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ALargeDownloadNeedsConsentAndAFailedOneGoesNoFurther(bool fails)
    {
        var packages = new Packages(fails);
        Assets.Downloads = packages;
        StartServer();
        Launch();
        var prompt = WaitForModal<MessageBoxSmallModal>();
        Assert.Contains("15 MB", prompt.BodyText.Text);

        Click(prompt.OKButton);
        Click(WaitForModal<MessageBoxSmallModal>().Button2);
        Click(WaitForModal<MessageBoxSmallModal>().Button2);
        Frames(150);

        Assert.True(Player.SaveGame.GivenDownloadConsent);
        Assert.Equal(fails ? Globals.START_SCENE_PATH : Globals.MAINMENU_SCENE_PATH, Root.PeekSceneStack());
        Assert.Equal(fails, packages.Missing > 0);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ANewPlayerGetsTheExtraArtInTheBackground(bool fails)
    {
        var packages = new Packages(fails);
        Assets.Downloads = packages;
        Start(SampleAccount.Fresh);
        Player.AppConfiguration!.Client.DownloadAssets = new() { DownloadInBackground = true };

        WaitForScene(Globals.STORY_SEQUENCE_PLAYER_SCENE_PATH);

        Until(() => fails ? Root.IsModalOpen() : packages.Missing == 0);
        Assert.Equal(fails, ShownTexts().Contains("No Connection"));
    }

    [Theory]
    [InlineData("", false)]
    [InlineData("tester", false)]
    [InlineData("tester", true)]
    public void WhoeverGivesNoNameOrFailsToSignInCanPlayAsAGuest(string name, bool retries)
    {
        StartServer(SampleAccount.Fresh, options => options with { Developer = true });
        SaveGame.Load().GuestId = SaveGame.Load().GuestAuthCode = "";
        GameService.SignIn = GameService.SignInKind.Named;
        Scenes.Load(Globals.BOOTSTRAP_SCENE_PATH, true);
        var signIn = WaitForModal<DevLoginModal>();
        PartsOf<InputField>(signIn)[0].Text = name;
        Press("Log in");
        if (name != "")
        {
            var box = WaitForModal<MessageBoxSmallModal>();
            Assert.Contains("password", box.BodyText.Text);
            Click(retries ? box.OKButton : box.Button2);
        }
        if (retries)
        {
            signIn = WaitForModal<DevLoginModal>();
            Mouse.Type("open sesame");
            Mouse.Tap(Key.Enter);
            var question = WaitForModal<MessageBoxSmallModal>();
            Assert.Contains("Nobody is called tester", question.BodyText.Text);
            Click(question.OKButton);
        }

        WaitForScene(Globals.STORY_SEQUENCE_PLAYER_SCENE_PATH);
        Assert.Equal(retries, Player.SaveGame.GuestId == "");
        Assert.False(Root.IsModalOpen());
    }

    [Fact]
    public void AGuestGoesOnAtOnceAndIsAskedForANameAfterLoggingOut()
    {
        StartServer(SampleAccount.MidGame, options => options with { Developer = true });
        GameService.SignIn = GameService.SignInKind.Named;
        Launch();
        WaitForMenu();
        var account = Player.SupportId;

        SettingsModal.Open(SettingsModal.Mode.Standard);
        WaitForModal<SettingsModal>();
        Press("Sign In");
        WaitForModal<DevLoginModal>();
        Press("Log in");

        WaitForMenu();
        Assert.Equal(account, Player.SupportId);
    }

    [Fact]
    public void ARestartWithoutTheCredentialsMakesNoNewAccount()
    {
        StartServer();
        SaveGame.Load().Save();
        var credentials = Path.Combine(App.DataFolder, CredentialStore.FileName);
        var whole = File.ReadAllBytes(credentials);
        File.WriteAllBytes(credentials, whole[..^1]);
        SaveGameExtensions.Forget();
        Scenes.Load(Globals.BOOTSTRAP_SCENE_PATH, true);

        for (var start = 0; start < 2; start++)
        {
            Until(() => FindFirst<SomethingWentWrong>() is not null);
            Frames(5);
            Assert.Contains(ShownTexts(), text => text.Contains(credentials));
            Assert.All(ClaimErrors(), error => Assert.Contains("Unable to load save game", error));
            if (start == 1)
                File.WriteAllBytes(credentials, whole);
            SomethingWentWrong.OnRestart();
        }
        WaitForMenu();
    }

    [Fact]
    public void AResultFromTheLastSessionStaysUntilItHasBeenRead()
    {
        StartServer();
        Launch();
        Player.Pending.GameResults.Add(new GameResult { GameMode = GameplayConfig.Types.GameModeType.Campaign });

        var box = WaitForModal<MessageBoxSmallModal>();
        Frames(200);
        Assert.Equal(Globals.LEVEL_COMPLETED_SCENE_PATH, Scenes.Active.Path);

        Click(box.OKButton);
        WaitForMenu();
        Assert.False(Player.Pending.GameResults.Has());
    }

    private void GiveUpOnHello()
    {
        Intercept = _ => HttpReply.Failure("connection refused");
        Scenes.Load(Globals.BOOTSTRAP_SCENE_PATH, true);
        Until(() => SystemSheet.IsShowing);
        Frames(5);
        Click(SystemSheet.Current!.Buttons[1]);
    }
}
