/*
 * Plays logins against prepared server replies and checks the requests sent, the player state, the
 * box on screen or the fatal code that follows. A test hands LogIn one or more replies, then looks
 * at Logins and LastLogin, which are read afresh from the sent requests. Several tests restart the
 * game in between, because what survives a restart is part of the behaviour: the guest's identity,
 * the cached configuration, the server address and a choice made in a box.
 */
using System.Security.Cryptography;
using Google.Protobuf;
using Proto;
using Proto.Api.Session;
using LoginError = Proto.Api.Session.LoginResponse.Types.LoginError;
using ServerAction = Proto.LoginAction.Types.Action;

public class LoginTests : SessionTest
{
    private IEnumerable<Request> Logins => Sent.Where(request => request.Path == "/api/login");
    private LoginRequest LastLogin => LoginRequest.Parser.ParseFrom(Logins.Last().Body);
    private static Modal? TopModal => Init.Instance.GetTopModal(true);

    [Fact]
    public void TheSecondLoginIsTheSameGuestAndUsesTheCachedConfiguration()
    {
        var log = new List<string>();
        EngineLog.Received += (text, _, _) => log.Add(text);
        LogIn(LoginReply());
        Assert.Equal(("", "Ada", "wood"), (LastLogin.GuestId, Player.DisplayName, Player.MetaGame.GetFirstAreaId()));
        // Without a cached configuration the digest is taken over zero bytes.
        Assert.Equal(SHA1.HashData([]), LastLogin.GameCfgDigest.ToByteArray());

        Init.RestartGame(false);
        // For a guest it knows, the server sends neither code nor configuration. The client has to
        // keep its own code and take the configuration from the cache instead of overwriting them
        // with the empty fields.
        var known = LoginReply();
        known.GuestAuthCode = "";
        known.GameConfigurationBytes = ByteString.Empty;
        LogIn(known);

        Assert.Equal(("guest", "secret-code"), (LastLogin.GuestId, LastLogin.GuestAuthCode));
        Assert.Equal(SHA1.HashData(SampleState.CreateConfiguration().ToByteArray()), LastLogin.GameCfgDigest.ToByteArray());
        Assert.Equal(("secret-code", "wood"), (Player.SaveGame.GuestAuthCode, Player.MetaGame.GetFirstAreaId()));
        // The code contains the word searched for, so neither the log nor a file in the data
        // folder may show it as plain text.
        Assert.DoesNotContain(log.Concat(Directory.GetFiles(App.DataFolder).Select(File.ReadAllText)), text => text.Contains("secret"));
    }

    [Fact]
    public void TheServersClockAndZoneHoldWhateverThisMachineSays()
    {
        var reply = LoginReply();
        reply.ServerNow += 100;
        // An offset of 20 hours and 7 seconds is more than a .NET time zone can hold, as those end
        // at 14 hours and take whole minutes. The raw player time uses the full offset, while the
        // zone is limited to 14.
        reply.UtcOffset = 20 * 3600 + 7;
        reply.GameConfigurationBytes = SampleState.CreateConfiguration().ToByteString();
        LogIn(reply);
        PassTime(5);

        Assert.Equal(SampleState.Noon + 105, Player.ServerTimeRaw);
        Assert.Equal(SampleState.Noon + 105 + reply.UtcOffset, Player.ServerPlayerTimeRaw);
        Assert.Equal(TimeSpan.FromHours(14), Player.PlayerTimeZone.BaseUtcOffset);
    }

    [Theory]
    [InlineData("garbage")]
    [InlineData("no heroes")]
    [InlineData("no main thread")]
    [InlineData("no experience")]
    public void AnUnusableConfigurationIsFatalAndLeavesTheCache(string fault)
    {
        var cached = SaveGame.Load().LastGameCfgBytes = ByteString.CopyFromUtf8("old");
        var configuration = SampleState.CreateConfiguration();
        // Each fault breaks one part and leaves the rest as it was, so the failure can be put down
        // to that part.
        configuration.Heroes = fault == "no heroes" ? null : configuration.Heroes;
        configuration.Campaign.Threads[0].MainProgression = fault != "no main thread";
        configuration.DynamicMetaGameSetup = fault == "no experience" ? null : configuration.DynamicMetaGameSetup;
        var reply = LoginReply(configuration);
        // Two bytes of 0xFF are a varint that never ends, which protobuf cannot parse.
        reply.GameConfigurationBytes = fault == "garbage" ? ByteString.CopyFrom(0xFF, 0xFF) : reply.GameConfigurationBytes;

        LogIn(reply);

        // The old bytes must still be there: a configuration may replace the cache only once it
        // has proved usable.
        Assert.Equal(("C5", cached), (FatalCode(), SaveGame.Load().LastGameCfgBytes));
    }

    [Theory]
    [InlineData(LoginError.ErrAuthFailed, typeof(ErrorMessageModal))]
    [InlineData(LoginError.ErrTempAuthFailed, typeof(ErrorMessageModal))]
    [InlineData(LoginError.ErrTooOldAppVersion, typeof(MessageBoxSmallModal))]
    [InlineData(LoginError.ErrBadDevOverrides, typeof(MessageBoxLargeModal))]
    [InlineData(LoginError.ErrAccountScheduledForDeletion, typeof(MessageBoxSmallModal))]
    [InlineData(LoginError.ErrMultiplePlayerDocuments, typeof(MultipleAccountsModal))]
    public void ARefusalShowsABoxThatRestartsAndItsChoiceIsSentOnce(LoginError error, Type box)
    {
        var inventory = new SampleState().Inventory;
        LogIn(
            new LoginResponse
            {
                Error = error,
                MultiplePlayerDocuments = new() { GuestInventory = inventory, GameserviceInventory = inventory },
            }
        );
        Assert.IsType(box, TopModal);
        Assert.False(Player.IsLoggedIn || Player.IsLoggingIn);

        PressButtonAndAwaitRestart();
        LogIn(LoginReply());
        // The choice made by pressing the button has to outlast the restart to reach this login.
        // The second restart below shows that it is then forgotten.
        Assert.Equal((error == LoginError.ErrAccountScheduledForDeletion, error == LoginError.ErrMultiplePlayerDocuments), Choices());

        Init.RestartGame(false);
        LogIn(LoginReply());
        Assert.Equal((false, false), Choices());

        (bool, bool) Choices() => (LastLogin.CancelAccountDeletion, LastLogin.PickDocument != LoginRequest.Types.PickDocument.PickInvalid);
    }

    [Theory]
    [InlineData(ServerAction.ShowMsg, true, false)]
    [InlineData(ServerAction.SuggestClientUpdate, true, true)]
    [InlineData(ServerAction.RequireClientUpdate, false, true)]
    [InlineData(ServerAction.ShowMaintenanceMsg, false, true)]
    [InlineData(ServerAction.Banned, false, false)]
    public void AServerActionShowsABoxOverOrInPlaceOfTheLogin(ServerAction action, bool logsIn, bool buttonRestarts)
    {
        LogIn(WithAction(action));

        Assert.Equal(logsIn, Player.IsLoggedIn);
        // The ban is the one case whose box has no visible OK button.
        Assert.Equal(action != ServerAction.Banned, Assert.IsType<MessageBoxSmallModal>(TopModal).OKButton.Object.ActiveSelf);
        if (buttonRestarts)
            PressButtonAndAwaitRestart();
    }

    [Fact]
    public void ARedirectLogsInAtTheOtherServerAndOutlivesARestart()
    {
        // The first reply answers the original server, the second the one redirected to.
        LogIn(WithAction(ServerAction.Redirect, "https://other.test"), LoginReply());
        Assert.True(Player.IsLoggedIn);
        Assert.Equal("https://other.test/api/login", Logins.Last().Url.AbsoluteUri);
        Init.RestartGame(false);
        Assert.Equal("other.test", Client.Uri.Host);
    }

    [Theory]
    [InlineData(1, "")]
    [InlineData(1, "file:///etc")]
    [InlineData(2, "https://a.test", "http://b.test")]
    [InlineData(4, "http://a.test")]
    public void AnUnsafeOrEndlessRedirectIsFatal(int logins, params string[] urls)
    {
        // An empty or file address fails after the first login, and a step from https to http
        // after the second. The single reply of the last case is given again and again: three
        // redirects are followed, and the fourth login ends it.
        LogIn([.. urls.Select(url => WithAction(ServerAction.Redirect, url))]);
        Assert.Equal(("C7", logins), (FatalCode(), Logins.Count()));
    }

    [Theory]
    [InlineData(99, 1)]
    [InlineData(0, 99)]
    public void AnUnknownErrorOrActionIsFatal(int error, int action)
    {
        // Enums accept any number in C#, so 99 stands for a value the client does not know. One
        // case has an unknown error, the other no error but an unknown action.
        var reply = WithAction((ServerAction)action);
        reply.Error = (LoginError)error;
        LogIn(reply);
        Assert.Equal("C7", FatalCode());
    }

    [Theory]
    [InlineData(Settings.VantorDevClientId, null)]
    [InlineData("unknown", "C7")]
    public void ADemandedSdkAppCostsOneRestart(string appId, string? fatalCode)
    {
        var root = Init.Instance;
        var reply = LoginReply();
        reply.VantorAppId = appId;
        // The first demand for this app restarts the game, seen by the old root disappearing. The
        // same demand after that must not restart it again: a known id goes through, an unknown
        // one is fatal.
        LogIn(reply);
        Assert.False(Exists(root));
        LogIn(reply);
        Assert.Equal(fatalCode, FatalCode());
    }

    private static LoginResponse WithAction(ServerAction action, string url = "")
    {
        var reply = LoginReply();
        // Address and ban length are filled in for any action, so that a test only has to name the
        // action.
        reply.LoginAction = new()
        {
            Action = action,
            Url = url,
            Banned = new() { DurationInSecs = 7200 },
        };
        return reply;
    }

    private void PressButtonAndAwaitRestart()
    {
        // The root is remembered before the click, since Init.Instance may be a new one
        // afterwards. The restart is complete when the old root is gone and another exists.
        var root = Init.Instance;
        Frames(60);
        // The close button is left out because only the box's own button is meant to restart.
        Click(PartsOf<ScalingButton>(TopModal!).Last(button => button != TopModal!.CloseButton));
        Until(() => !Exists(root) && Exists(Init.Instance));
    }
}
