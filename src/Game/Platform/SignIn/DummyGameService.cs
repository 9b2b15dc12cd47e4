using Proto;

/// <summary>
/// Signs in with the name and password of the save game's developer options, and asks for them if there are none. Someone who has played as a
/// guest goes on as one, until they log out.
/// </summary>
public sealed class DummyGameService : IGameService
{
    private bool _initialized;
    private string _authCode = "";
    private string _playerId = "";

    public Platform Platform => Platform.Emulator;
    public LocalizationGlobals.LocalizedKey ServiceName => LocalizationEntries.UI_DUMMY_GAME_SERVICE;
    public string ApplicationId => "";
    public bool Ready => _initialized;
    public string PlayerId => _playerId;
    public string DisplayName => _playerId;
    public bool LogoutSupported => GameService.SignIn != GameService.SignInKind.Guest;

    public static bool IsSupported() => true;

    public void Init(Action<bool, string> callback)
    {
        if (TrySignIn())
            callback(true, "");
        else if (IsGuest)
            callback(false, "");
        else if (global::Init.ClientInterface.ShowDevLoginModal() is { } modal)
            modal.OnClosedCallback = Report;
        else
            Report();

        void Report()
        {
            var success = TrySignIn();
            callback(success, success ? "" : "Empty Name or Password");
        }
    }

    public void GetAuthCode(Action<string, string> callback) => callback(_authCode, "");

    public void Logout()
    {
        _initialized = false;
        GameService.HasLoggedOut = true;
        var save = SaveGame.Load();
        save.Dev.Login.Name = "";
        save.Dev.Login.Password = "";
        save.Save();
    }

    private static bool IsGuest =>
        GameService.SignIn == GameService.SignInKind.Named
        && !GameService.HasLoggedOut
        && SaveGame.Load() is { GuestId.Length: > 0, Dev.Login.Name.Length: 0 };

    private bool TrySignIn()
    {
        var login = SaveGame.Load().Dev.Login;
        if (login.Name.Length == 0 || login.Password.Length == 0)
            return false;
        _initialized = true;
        GameService.HasLoggedOut = false;
        _playerId = login.Name;
        _authCode = login.Password;
        return true;
    }
}
