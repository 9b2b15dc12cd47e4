using Brightoak.Platform;

/// <summary>The sign-in of an Android phone. Its credential is a server auth code that can be used once.</summary>
public sealed class AndroidGameService(IGameServicesClient client) : IGameService
{
    private const string EmptyCode = "Got empty authentication code from Google Play Games";

    private bool _initialized;
    private string _authCode = "";

    static AndroidGameService() => EngineHost.OnReset(static () => Client = null);

    /// <summary>Null on a desktop.</summary>
    public static IGameServicesClient? Client { get; set; }

    public Proto.Platform Platform => Proto.Platform.Android;
    public LocalizationGlobals.LocalizedKey ServiceName => LocalizationEntries.UI_GOOGLE_PLAY_GAMES;
    public string ApplicationId => Settings.AndroidGameServicesAppId;
    public bool Ready => _initialized;
    public string PlayerId { get; private set; } = "";
    public string DisplayName { get; private set; } = "";
    public bool LogoutSupported => true;

    public static bool IsSupported() => Client is not null;

    public void Init(Action<bool, string> callback)
    {
        client.Activate();
        var user = client.LocalUser;
        if (user.Authenticated)
        {
            Trace("pgp: Already Authenticate");
            client.GetAnotherServerAuthCode(code =>
            {
                if (string.IsNullOrEmpty(code))
                    callback(false, EmptyCode);
                else
                    SignedIn(code, callback);
            });
            return;
        }
        Trace("pgp: Authenticate...");
        user.Authenticate(
            (success, error) =>
            {
                Trace($"pgp: Authenticate: success={success} errorMsg={error}");
                if (!success)
                {
                    callback(false, error);
                    return;
                }
                Trace($"pgp: localUser.id={user.Id}");
                Trace($"pgp: localUser.state={user.State}");
                Trace($"pgp: localUser.userName={user.UserName}");
                SignedIn(client.ServerAuthCode, callback);
            }
        );
    }

    public void GetAuthCode(Action<string, string> callback)
    {
        if (_authCode is { Length: > 0 } held)
        {
            Trace("AndroidGameService: had authCode ready.");
            _authCode = "";
            callback(held, "");
            return;
        }
        Trace("AndroidGameService: getting new authCode.");
        client.GetAnotherServerAuthCode(code => callback(code ?? "", string.IsNullOrEmpty(code) ? EmptyCode : ""));
    }

    public void Logout()
    {
        _initialized = false;
        client.SignOut();
    }

    private void SignedIn(string authCode, Action<bool, string> callback)
    {
        _initialized = true;
        _authCode = authCode;
        PlayerId = client.LocalUser.Id;
        DisplayName = client.LocalUser.UserName;
        callback(true, "");
    }

    private static void Trace(string line) => EngineLog.Write(LogLevel.Log, line);
}
