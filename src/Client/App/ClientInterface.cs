/*
 * Gives code that knows only IClientInterface a way to open client screens, create services and
 * start transports. ShellFeature.Register stores an instance in Init.ClientInterface, and
 * StartScene reaches a playback through it. The members here keep no state but the IsInLevelScene
 * flag, and otherwise pass their arguments on to a static method, a constructor or the action
 * queue.
 */
using Network;
using Proto;

/// <summary>Forwards the calls of shared code to the client. Features add their members in partial files beside their screens.</summary>
public sealed partial class ClientInterface : IClientInterface
{
    public bool IsInLevelScene { get; set; }

    /// <summary>
    /// Falls back to MathTools while there is no Init instance, so a caller gets a time in that
    /// case too.
    /// </summary>
    public long GetUnixTime() => Init.Instance?.GetUnixTime() ?? MathTools.GetUnixTime();

    public IGameService GetGameService() => GameService.GetGameService();

    public IGameService GetGuestGameService(string playerId, string displayName) => new GuestGameService(playerId, displayName);

    public AnalyticsBase CreateAnalytics() => new Analytics();

    public VantorBase CreateVantor() => new VantorIntegration();

    public IClientTransport PlaybackClientTransport(PlaybackReaderBase playbackReader) =>
        new PlaybackClientTransport(new() { PlaybackReader = playbackReader });

    public IClientTransport NetManagerGetMatchTransport(Proto.Matchmaker.PlayerAssignment assignment) =>
        NetManager.GetMatchTransport(assignment);

    public IClientTransport NetManagerStartEmbeddedServer(Proto.Api.GameServerStartArgs config, Component host, ref byte[] cookie) =>
        NetManager.StartEmbeddedServer(config, host, ref cookie);

    /// <summary>
    /// Goes through the action queue instead of loading directly, so Init.Instance must exist by
    /// the time of the call.
    /// </summary>
    public void ShowPlayback(Init.PlaybackStartArgs uri)
    {
        Init.Instance.GameActions.Queue(new GameActionShowPlayback(uri));
        Init.Instance.GameActions.Start(false);
    }

    public bool RateTheGameModalShouldOpen() => RateTheGameModal.ShouldOpen();

    public Modal? ShowRateTheGameModal(GameModeClientFlow? flow, string? matchId) => RateTheGameModal.Open(flow, matchId);

    /// <summary>
    /// Open may give no modal. Setup is then skipped and null is returned, so callers must check
    /// the result.
    /// </summary>
    public Modal? ShowPrizeModal(Prize prize)
    {
        var modal = DisplayPrizeModal.Open();
        modal?.Setup(prize);
        return modal;
    }

    public Modal? ShowChestModal(ChestReward reward) => OpenChestModal.Open(reward);

    public void OpenLevelCompletedScene(GameModeClientFlow? flow, string? matchId) => LevelCompletedScene.Open(flow, matchId);

    public void OpenLevelFailedScene(bool coop, GameModeClientFlow? flow) => LevelFailedScene.Open(coop, flow);
}
