/*
 * Gives the scene its network endpoint and deals with a first connection that fails. InitNetwork
 * has to run first, because the other steps read the endpoint it stores. RecordConnectAttempt then
 * notes the outcome in the saved options, which decide the transport of the next attempt, and
 * GiveUpWithoutConnection tells its caller whether to stop loading. Errors and explanations for
 * the player are queued as game actions instead of being opened on the spot.
 */
using System.Globalization;
using Brightoak.UI;
using Network;
using Proto.Api;
using Proto.Api.Session;

// The first connection, and the switch between UDP and TCP after one that failed.
public sealed partial class ClientLevelScene
{
    private const int ConnectHistoryLength = 50;

    /// <summary>
    /// Set only when a matchmaking assignment is used; otherwise it stays 0. ExplainSilence shows
    /// it to the player.
    /// </summary>
    private int _serverPort;

    private string DisconnectText =>
        $"Pod ID {_podName}, UTC {TimeProvider.System.GetUtcNow().UtcDateTime.ToString("o", CultureInfo.InvariantCulture)}, Server {Player.EffectiveServerUrl}";

    private void InitNetwork()
    {
        var args = _startArgs!;
        if (args.NetClient is { } adopted)
        {
            // An adopted endpoint already has its transport and cookie, so only its callbacks are
            // redirected to this scene.
            _netClient = adopted;
            adopted.SetDelegate(this);
        }
        else
        {
            _netClient = new ClientEndpoint(this);
            // The call also produces the cookie, so it has to come before the assignment below.
            _netClient.SetTransport(OpenTransport(args, out var cookie));
            _netClient.AuthCookie = cookie;
        }
        // ReloadScene starts again from the same StartArgs. With these three cleared, a reload
        // finds no used-up connection and starts an embedded server. IsCloudGame is false from
        // here on as well.
        args.NetClient = null;
        args.MatchmakingMatch = null;
        args.PlaybackReader = null;
        IsEmbeddedServer = _netClient.IsLocalConnection;
        IsObserver = _netClient.IsObserver;
    }

    private IClientTransport OpenTransport(StartArgs args, out byte[] cookie)
    {
        // Playback leaves the cookie empty, and the embedded server may replace it through the ref
        // parameter.
        cookie = [];
        // The first source that is present wins: a match, then a recording, then an embedded
        // server.
        if (args.MatchmakingMatch is { } match)
        {
            cookie = match.AuthCookie.ToByteArray();
            _serverPort = match.Assignment.ServerPort;
            return Init.ClientInterface.NetManagerGetMatchTransport(match);
        }
        if (args.PlaybackReader is { } reader)
            return Init.ClientInterface.PlaybackClientTransport(reader);
        var serverArgs = args.ServerStartArgs ?? GameServerStartArgs.CreateForGameplayConfig(GameplayConfig);
        return Init.ClientInterface.NetManagerStartEmbeddedServer(serverArgs, this, ref cookie);
    }

    /// <summary>A remote connect that fails makes the next one use the other transport.</summary>
    private void RecordConnectAttempt()
    {
        Log.LevelLoader.Log($"waiting for connection: {_netClient!.State}");
        var save = Init.Instance.Player.SaveGame;
        var options = save.Options;
        var failed = HasLostConnection;
        // A success is worth an event only if the attempt before it failed and switched the
        // transport.
        var reportsSuccess = !failed && options.AutoSwitchedTransportDueToNetError;
        if (IsRemoteServer)
        {
            // Lower case marks a failure and upper case a success, so "uT" means that UDP failed
            // and TCP then worked.
            var letter = options.UseMultiPlayerTcpTransport ? "t" : "u";
            var history = options.TransportConnectHistory + (failed ? letter : letter.ToUpperInvariant());
            // Drops the oldest letters: a history of 51 is cut from index 1, which leaves 50.
            options.TransportConnectHistory = history[Math.Max(0, history.Length - ConnectHistoryLength)..];
        }
        else if (!reportsSuccess)
            return;

        // A failure gets here only with a remote server, since the branch above returns for a
        // local one. A plain remote success skips this block, but its history is still saved
        // below.
        if (failed || reportsSuccess)
        {
            if (failed && options.AutoSwitchedTransportDueToNetError)
                EngineLog.Write(LogLevel.Log, "Connection failed again after transport switch");
            Init.Analytics.SendGameEvent(
                "gameserver_connect",
                new()
                {
                    ["failure"] = failed,
                    ["transport"] = options.UseMultiPlayerTcpTransport ? "tcp" : "udp",
                    ["was_auto_switch"] = options.AutoSwitchedTransportDueToNetError,
                    ["connect_history"] = options.TransportConnectHistory,
                }
            );
            // Exclusive or flips the transport on failure and keeps it on success. It comes after
            // the event, which must name the transport that was tried. Repeated failures thus
            // alternate between UDP and TCP.
            options.UseMultiPlayerTcpTransport ^= failed;
            options.AutoSwitchedTransportDueToNetError = failed;
        }
        save.Save();
    }

    /// <summary>Leaves the battle if the connection ended while the scene was loading.</summary>
    private bool GiveUpWithoutConnection()
    {
        // True tells the caller to stop loading, also when a reconnect is already under way and
        // nothing is cleaned up here.
        if (!HasLostConnection)
            return false;
        // The sequencer is already deciding between joining again and leaving.
        if (_status == Status.Reconnecting)
            return true;
        CleanExit();
        if (IsEmbeddedServer)
        {
            ReportFatalError(
                ErrorBroker.ClientErrorCode.ResourceError,
                $"Error starting single player level. Net client State: {_netClient!.State}"
            );
            return true;
        }
        Log.Init.Log("Disconnect! " + DisconnectText);
        CrashReports.Report($"Client disconnected from server (during AsyncInit): {_netClient!.State}");
        // Only a connect that failed while the client id was still Nobody counts as silence. A
        // connection that had been given an id did reach the server, so a blocked port would not
        // explain its loss.
        if (_netClient.State == ClientEndpoint.ConnectState.CONNECT_FAILED && _netClient.ClientId == ClientId.Nobody)
            ExplainSilence(_serverPort);
        return true;
    }

    /// <summary>
    /// If the battle still runs, a firewall most likely lets the session server's port through, but not the battle's. Of a battle that has ended,
    /// the session server tells by itself.
    /// </summary>
    private static void ExplainSilence(int port)
    {
        var init = Init.Instance;
        init.GameActions.Queue(
            GameActionWaitForServer.New(
                init.Player.SessionClient.ReconnectToMatch(new ReconnectMatchRequest()),
                (call, _) =>
                {
                    // An assignment in the answer means that the battle still runs, so the
                    // explanation fits. Without one nothing is shown.
                    if (call.Response.Assignment is not null)
                        init.GameActions.Queue(new GameActionCreateModal(() => OpenExplanation(port), true));
                }
            )
        );
    }

    private static MessageBoxSmallModal OpenExplanation(int port) =>
        MessageBoxSmallModal
            .Open()
            .SetLocalizedTitle(AppTexts.General("app:battle_silent_title"))
            .SetLocalizedMessage(AppTexts.General("app:battle_silent"), port);

    private void ReportFatalError(ErrorBroker.ClientErrorCode code, string devMessage)
    {
        // Once an error has been reported, further ones are dropped, so that follow-up failures do
        // not stack up message boxes.
        if (_reportedFatalError)
            return;
        _reportedFatalError = true;
        // Opened after the scene below has loaded, because a scene change closes modals.
        Init.Instance.GameActions.Queue(new GameActionCreateModal(() => ErrorBroker.ReportClientError(code, devMessage), true));
    }
}
