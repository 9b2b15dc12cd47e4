/*
 * Subscribes to the matchmaking updates of one co-op level and writes each event to the log and
 * onto the screen. OnStart opens the socket through the current player's session, OnUpdate drives
 * it each frame, and OnDestroyed closes it. The lines on screen add up for as long as the scene
 * lives.
 */
using Brightoak.UI;
using Proto.Api.Session;

/// <summary>Watches who waits for a partner in one co-op level, and logs what the server says.</summary>
public sealed class DevScratchScene : DevSceneRoot
{
    private const string WatchedLevel = "cmp.last_free_city.a";

    private Session.SessionClient.WebSocketClient? _sock;
    private Label _output = null!;

    protected override void Build(UiRect root, UiRect column) => _output = column.Literal(TextRole.Body, $"Watching {WatchedLevel}").Left();

    protected override void OnStart()
    {
        base.OnStart();
        var player = Init.Instance.Player;
        _sock = player.SessionClient.WatchMatchmaking(
            player.GetServerTag(),
            Proto.GameplayConfig.Types.GameModeType.CoopCampaign,
            WatchedLevel
        );
        _sock.OnConnectSuccess = () => Report("OnConnectSuccess");
        _sock.OnNetworkError = () => Report("OnNetworkError");
        _sock.OnRecv = frame =>
        {
            Report("OnRecv");
            // Each received frame is one serialised WatchMatchmakingUpdate. If no level has
            // pending matches, "OnRecv" is the only line reported.
            foreach (var level in WatchMatchmakingUpdate.Parser.ParseFrom(frame).LevelsWithPendingMatches)
                Report($"LevelRef: {level}");
        };
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        // Without this call each frame the socket isn't driven; the null check covers updates
        // before OnStart has created it.
        _sock?.Update();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        // Closed together with the scene, because the handlers write to a label that belongs to
        // it.
        _sock?.Close();
    }

    private void Report(string line)
    {
        EngineLog.Write(LogLevel.Log, line);
        _output.Text += $"\n{line}";
    }
}
