using Network;
using Proto;
using Proto.Ad;

/// <summary>What shared code asks of the client: its screens, its platform services and its transports.</summary>
public partial interface IClientInterface
{
    /// <summary>Whether a client battle scene is alive.</summary>
    bool IsInLevelScene { get; set; }

    /// <summary>The root's Unix time of this frame.</summary>
    long GetUnixTime();

    IGameService GetGameService();
    IGameService GetGuestGameService(string playerId, string displayName);
    AnalyticsBase CreateAnalytics();
    VantorBase CreateVantor();

    IClientTransport PlaybackClientTransport(PlaybackReaderBase playbackReader);
    IClientTransport NetManagerGetMatchTransport(Proto.Matchmaker.PlayerAssignment assignment);

    /// <summary>Starts a battle server in this process. The start belongs to <paramref name="host"/> and ends with it.</summary>
    IClientTransport NetManagerStartEmbeddedServer(Proto.Api.GameServerStartArgs config, Component host, ref byte[] cookie);
    void NetManagerShowMatchmakingModal(GameModeClientFlow flow);
    void ShowPlayback(Init.PlaybackStartArgs uri);

    void ShowSettingsModal();
    void ShowSettingsModalLevelMode();
    void CloseSettingsModal();

    /// <summary>Opens the loadout editor. The callback gets whether the player confirmed, the loadout, and the reward of an ad watched for a free play.</summary>
    void ShowLevelLoadoutModal(
        LevelLoadout loadout,
        Action<bool, LevelLoadout, AdRewardRequest?> callback,
        LoadoutId loadoutId,
        GameplayConfig gameplayConfig,
        PlacementId freePlayAdPlacementId
    );

    bool RateTheGameModalShouldOpen();
    Modal? ShowRateTheGameModal(GameModeClientFlow? flow, string? matchId);
    Modal? ShowBattleResultModal(GameResult result);
    Modal? ShowBotBattleModal(GameResult result);
    Modal? ShowPrizeModal(Prize prize);
    Modal? ShowChestModal(ChestReward reward);
    void OpenLevelCompletedScene(GameModeClientFlow? flow, string? matchId);
    void OpenLevelFailedScene(bool coop, GameModeClientFlow? flow);
    bool IsMultiSalvageInProgress();

    void ShowDevServerSelectionModal(string message, bool showCloseButton);
    Modal? ShowDevLoginModal();
}
