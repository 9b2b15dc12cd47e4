/*
 * Builds a login request from the save game, device and build, adds credentials and sends it.
 * Login goes straight to LoginStep2 if the game service isn't ready; otherwise it waits for an
 * auth code, and OnAuthCode either adds it and sends or ends the attempt. The wrapper travels
 * through all steps and carries the state that a waiting caller watches.
 */
using System.Security.Cryptography;
using Brightoak.Platform;
using Google.Protobuf;
using LevelData;
using Proto.Api.Session;
using Session;

// Building and sending the login request.
public sealed partial class Player
{
    /// <summary>Starts a login, which replaces any earlier attempt at once.</summary>
    public LoginReqWrapper Login()
    {
        Log.Init.Log("Login: called");
        var root = Init.Instance;
        var service = root.GameServices;
        // The later callbacks capture this wrapper instead of reading LastLoginRequest, so a late
        // answer to an earlier attempt changes that attempt's state and not the newest one's.
        var wrapper = LastLoginRequest = new LoginReqWrapper();
        var req = CreateLoginRequest(service);
        // Without a ready service, the request goes out with the guest credentials, if there are
        // any.
        if (!service.Ready)
        {
            LoginStep2(wrapper, req);
            return wrapper;
        }

        Log.Init.Log("Login: GetAuthCode()...");
        // The service may call back on another thread.
        service.GetAuthCode((authCode, error) => root.AddDelayedAction(() => OnAuthCode(wrapper, req, service, authCode, error)));
        return wrapper;
    }

    /// <summary>Returns the server version to ask for. Shared replays only show under an equal tag.</summary>
    public string GetServerTag()
    {
        // The pattern rejects null as well as an empty tag, so either falls through to the build's
        // own tag.
        if (SaveGame.Dev?.ServerTag is { Length: > 0 } tag)
        {
            Log.Init.Warning($"Using ServerTag set in login modal: {tag}");
            return tag;
        }
        // A build tagged "dev" asks for "latest"; any other tag is passed on unchanged.
        return MorrowenBuildInfo.BuildTag == "dev" ? "latest" : MorrowenBuildInfo.BuildTag;
    }

    /// <summary>
    /// Resets the choices made for a single login. It has to run after the request has copied them,
    /// or the choices would be lost; without it, the next login would repeat them, such as
    /// cancelling an account deletion.
    /// </summary>
    private static void ClearOneTimeLoginChoices()
    {
        _cancelAccountDeletion = false;
        s_takesNewName = false;
        _loginPickDocument = LoginRequest.Types.PickDocument.PickInvalid;
    }

    private LoginRequest CreateLoginRequest(IGameService service)
    {
        // The version needs three parts: "1.4.2" gives major 1, minor 4 and patch 2, while "1.4"
        // would send a patch of -1. Text that isn't a version throws here, before the one-time
        // choices are cleared.
        var version = Version.Parse(App.Version);
        // The digests tell which configuration and maps are held locally; without a map digest,
        // empty bytes are sent. UtcOffset is the zone's base offset in seconds, without daylight
        // saving, so UTC+1 gives 3600 in summer, too.
        var req = new LoginRequest
        {
            AppVersion = new()
            {
                Major = version.Major,
                Minor = version.Minor,
                Patch = version.Build,
                BuildRev = MorrowenBuildInfo.BuildTag,
            },
            ServerTag = GetServerTag(),
            SessionProtoVersion = LoginRequest.Types.SessionProtoVersion.Snappy,
            Platform = service.Platform,
            AnalyticsValues = new()
            {
                DeviceId = DeviceInfo.Id,
                ClientVersion = Init.GetLongVersion(),
                NotificationId = Init.Analytics.NotificationId ?? "",
            },
            CancelAccountDeletion = _cancelAccountDeletion,
            NameMustExist = !s_takesNewName,
            PickDocument = _loginPickDocument,
            UtcOffset = (int)MathTools.TimeProvider.LocalTimeZone.BaseUtcOffset.TotalSeconds,
            DevVantorAppId = SaveGame.Dev?.VantorAppId ?? "",
            DevShowAllPopups = SaveGame.Dev?.ShowAllPopupsAtLogin ?? false,
            VantorEncodedAppEnv = Init.Vantor.GetEncodedAppEnv(),
            GameCfgDigest = ByteString.CopyFrom(SHA1.HashData(SaveGame.LastGameCfgBytes.Span)),
            MapPakAcceptedVersion = Proto.Tiled.Version.Current,
            MapPakDigest = ByteString.CopyFrom(MapPak.Instance.Digest ?? []),
        };
        ClearOneTimeLoginChoices();

        var hasId = SaveGame.GuestId != "";
        var hasCode = SaveGame.GuestAuthCode != "";
        // Guest id and code are only sent as a pair. If just one is present, that is logged and
        // neither is sent, but the login goes on. If both are empty, the request simply has no
        // guest credentials.
        if (hasId != hasCode)
            Log.Init.Error($"guest login/authcode mismatch. have id={hasId}  have authcode={hasCode}");
        else if (hasId)
        {
            Log.Init.Log("Login: Using guest_id");
            req.GuestId = SaveGame.GuestId;
            req.GuestAuthCode = SaveGame.GuestAuthCode;
        }
        return req;
    }

    /// <summary>
    /// Continues the login once the service has answered. Guest credentials that are already in the
    /// request stay there beside those of the service.
    /// </summary>
    private void OnAuthCode(LoginReqWrapper wrapper, LoginRequest req, IGameService service, string authCode, string error)
    {
        Log.Init.Log($"Login: GetAuthCode() callback. authCode={(authCode == "" ? "empty" : "ok")} error={error}");
        // Success takes both a code and an empty error; a code that comes with an error is
        // discarded.
        if (authCode == "" || error != "")
        {
            // LOGIN_FAILED lies above LOGIN_SUCCESS, so this also ends KeepWaiting. Closing the
            // error report then calls Restart.
            wrapper.State = LoginReqWrapper.EState.LOGIN_FAILED;
            wrapper.DevError = "GetAuthCode() failed: " + error;
            ErrorBroker.ReportClientError(ErrorBroker.ClientErrorCode.LoginError, wrapper.DevError).OnClosedCallback = Restart;
            return;
        }
        Log.Init.Log("Login: Using player_id");
        req.GameserviceId = service.PlayerId;
        req.AuthCode = authCode;
        req.GameServiceApplicationId = service.ApplicationId;
        LoginStep2(wrapper, req);
    }

    /// <summary>
    /// Both paths end here, with and without a service login, so whatever every request needs at
    /// the moment of sending belongs here.
    /// </summary>
    private void LoginStep2(LoginReqWrapper wrapper, LoginRequest req)
    {
        req.VantorAppEnv = Init.Vantor.GetAppEnv();
        Log.Init.Log("Login: sending http request...");
        wrapper.State = LoginReqWrapper.EState.LOGIN_SENT;
        wrapper.Req = SessionClient.Login(req);
        wrapper.Req.OnSuccess = resp => OnLoginSuccess(wrapper, resp);
        wrapper.Req.OnFailure = error => OnLoginFailure(wrapper, error);
    }

    /// <summary>
    /// Returns no result but throws the fatal error. Req is set by then, because LoginStep2
    /// attaches this handler to that very call.
    /// </summary>
    private static OnFailureResult OnLoginFailure(LoginReqWrapper req, Error error)
    {
        Log.Init.Log($"Login: OnLoginFailure(). Error={error}");
        throw ErrorBroker.FatalSessionRequestError(error, req.Req!, $"Error: {error}");
    }
}
