/*
 * Describes the single-player wave challenge to code that works with modes through
 * GameModeDescriptor: its id, loadout and definition. CreateGameMode hands this descriptor on to
 * the new game mode.
 */
using Proto;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

public sealed partial class WaveChallengeDescriptor : GameModeDescriptor
{
    public override GameModeType GetGameModeId() => GameModeType.WaveChallenge;

    public override LoadoutId GetLoadoutId(GameplayConfig config) => LoadoutId.WaveChallenge;

    public override bool IsMultiplayerMode() => false;

    public override GenericModeDef GetModeDef() => World.AllGameModes.WaveChallenge;

    public override GameModeBase CreateGameMode(
        LevelGo levelGo,
        GameplayConfig config,
        LevelConfigDef levelConfig,
        GameModeClientFlow? flow
    ) => new GameModeWaveChallenge(levelGo, config, this, levelConfig, flow);

    /// <summary>
    /// Null when the level configuration holds no wave challenge, so check before use.
    /// </summary>
    public WaveChallengeLevelDef? GetLevelDef(LevelConfigDef levelConfig) => levelConfig.WaveChallengeLevelDef;
}
