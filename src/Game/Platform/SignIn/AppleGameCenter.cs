using System.Text.Json;
using Brightoak.Platform;
using Online;
using Proto;

/// <summary>The sign-in of an iOS device. Its credential is the identity-verification signature as JSON.</summary>
public sealed class AppleGameCenter(ILocalUser user) : IGameService
{
    public sealed record AppleIdentityVerificationSignature(
        string PublicKeyUrl,
        string Signature,
        string Salt,
        ulong Timestamp,
        string PlayerId,
        string Alias,
        string BundleId
    );

    private delegate void SignatureHandler(bool success, string result, string playerId, string displayName);

    private static bool _authenticateCalled;
    private static SignatureHandler? _gameCenterCallback;

    private string _authCode = "";

    static AppleGameCenter() =>
        EngineHost.OnReset(static () =>
        {
            _authenticateCalled = false;
            _gameCenterCallback = null;
        });

    public Platform Platform => Platform.Ios;
    public LocalizationGlobals.LocalizedKey ServiceName => LocalizationEntries.UI_GAME_CENTER;
    public string ApplicationId => "";
    public bool Ready { get; set; }
    public string PlayerId { get; private set; } = "";
    public string DisplayName { get; private set; } = "";
    public bool LogoutSupported => false;

    public static bool IsSupported() => GameCenterSignature.Native is not null;

    public static void ShowGameCenterLoginMsg() =>
        MessageBoxSmallModal
            .Open()
            .SetLocalizedTitle(LocalizationEntries.MSG_GC_LOGIN_FAILED_TITLE)
            .SetLocalizedMessage(LocalizationEntries.MSG_GC_LOGIN_FAILED)
            .SetLocalizedButtonText(LocalizationEntries.UI_OPEN_GAME_CENTER)
            .SetClickHandler(static () =>
            {
                foreach (var url in (string[])["gamecenter:", "itms-gc:", "itms-gcs:"])
                    App.OpenUrl(url);
                ShowGameCenterLoginMsg();
            });

    public static void OnGameCenterSuccess(
        string publicKeyUrl,
        ulong timestamp,
        string signature,
        string salt,
        string playerId,
        string alias,
        string bundleId
    )
    {
        Trace($"OnGameCenterSuccess. playerId={playerId} alias={alias}");
        var json = JsonSerializer.Serialize(
            new AppleIdentityVerificationSignature(publicKeyUrl, signature, salt, timestamp, playerId, alias, bundleId)
        );
        Deliver(nameof(OnGameCenterSuccess), handler => handler(true, json, playerId, alias));
    }

    public static void OnGameCenterFailure(string error)
    {
        Trace($"OnGameCenterFailure. error={error}");
        Deliver(nameof(OnGameCenterFailure), handler => handler(false, error, "", ""));
    }

    public void Init(Action<bool, string> callback)
    {
        if (!_authenticateCalled)
        {
            Authenticate(callback);
        }
        else if (user.Authenticated)
        {
            Trace("Already Authenticated");
            GenerateGameCenterSignature(callback);
        }
        else
        {
            // The system shows its sign-in only once per process.
            var hasGuest = SaveGame.Load() is { GuestId.Length: > 0, GuestAuthCode.Length: > 0 };
            callback(false, hasGuest ? "" : "Unable to log in using GameCenter.");
        }
    }

    public void GetAuthCode(Action<string, string> callback)
    {
        var hasCode = _authCode.Length > 0;
        Trace(hasCode ? "had authCode ready." : "no authCode.");
        callback(_authCode, hasCode ? "" : "GameCenter authentication failed?");
    }

    public void Logout() { }

    private void Authenticate(Action<bool, string> callback)
    {
        Trace("Authenticate...");
        _authenticateCalled = true;
        user.Authenticate(
            (success, error) =>
            {
                Trace($"Authenticate: success={success} errorMsg={error}");
                if (success)
                    GenerateGameCenterSignature(callback);
                else
                    callback(false, error);
            }
        );
    }

    private void GenerateGameCenterSignature(Action<bool, string> callback)
    {
        Trace("GenerateGameCenterSignature called");
        _gameCenterCallback = (success, result, playerId, displayName) =>
        {
            var error = success ? "" : result;
            Trace($"Signature: success={success} playerId={playerId} displayName={displayName} error={error}");
            Ready = success;
            _authCode = success ? result : "";
            PlayerId = playerId;
            DisplayName = displayName;
            callback(success, error);
        };
        GameCenterSignature.Generate(OnGameCenterSuccess, OnGameCenterFailure);
    }

    private static void Deliver(string source, Action<SignatureHandler> call) =>
        global::Init.Instance.AddDelayedAction(() =>
        {
            if (_gameCenterCallback is { } handler)
                call(handler);
            else
                EngineLog.Write(LogLevel.Warning, $"[GameCenter] got {source}() with null instance");
        });

    private static void Trace(string line) => EngineLog.Write(LogLevel.Log, $"[GameCenter] {line}");
}
