/*
 * Lets each of these mode descriptors create the rules object for its level. They all build a
 * GameModeCampaign and pass themselves in, so the descriptor tells the modes apart and the type of
 * the rules does not. Two abstract mode classes and a part of the staged fight's result supply
 * fixed zeros to code that reads a floor, a wave or the damage dealt.
 */
using Proto;

// TODO: each descriptor creates the rules of its mode.
public sealed partial class ElementalDungeonModeDescriptor
{
    /// <summary>
    /// The descriptor goes in as this, between config and levelConfig, so the argument order
    /// differs from the parameters. A null flow is passed on as it is.
    /// </summary>
    public override GameModeBase CreateGameMode(
        LevelGo levelGo,
        GameplayConfig config,
        LevelConfigDef levelConfig,
        GameModeClientFlow? flow
    ) => new GameModeCampaign(levelGo, config, this, levelConfig, false, flow);
}

public sealed partial class MagicTowerDescriptor
{
    /// <summary>
    /// Makes a GameModeCampaign and not a GameModeMagicTower, so callers must not count on a cast
    /// to the latter.
    /// </summary>
    public override GameModeBase CreateGameMode(
        LevelGo levelGo,
        GameplayConfig config,
        LevelConfigDef levelConfig,
        GameModeClientFlow? flow
    ) => new GameModeCampaign(levelGo, config, this, levelConfig, false, flow);
}

public sealed partial class WaveChallengeDescriptor
{
    public override GameModeBase CreateGameMode(
        LevelGo levelGo,
        GameplayConfig config,
        LevelConfigDef levelConfig,
        GameModeClientFlow? flow
    ) => new GameModeCampaign(levelGo, config, this, levelConfig, false, flow);
}

public sealed partial class MegaBossModeDescriptor
{
    public override GameModeBase CreateGameMode(
        LevelGo levelGo,
        GameplayConfig config,
        LevelConfigDef levelConfig,
        GameModeClientFlow? flow
    ) => new GameModeCampaign(levelGo, config, this, levelConfig, false, flow);
}

public sealed partial class BotCastleConquestModeDescriptor
{
    /// <summary>
    /// Builds the same rules as CastleConquestModeDescriptor; only the descriptor handed over shows
    /// which of the two it was.
    /// </summary>
    public override GameModeBase CreateGameMode(
        LevelGo levelGo,
        GameplayConfig config,
        LevelConfigDef levelConfig,
        GameModeClientFlow? flow
    ) => new GameModeCampaign(levelGo, config, this, levelConfig, false, flow);
}

public sealed partial class BotRaceModeDescriptor
{
    public override GameModeBase CreateGameMode(
        LevelGo levelGo,
        GameplayConfig config,
        LevelConfigDef levelConfig,
        GameModeClientFlow? flow
    ) => new GameModeCampaign(levelGo, config, this, levelConfig, false, flow);
}

public sealed partial class Generic2V2ModeDescriptor
{
    public override GameModeBase CreateGameMode(
        LevelGo levelGo,
        GameplayConfig config,
        LevelConfigDef levelConfig,
        GameModeClientFlow? flow
    ) => new GameModeCampaign(levelGo, config, this, levelConfig, false, flow);
}

public sealed partial class MeetInTheMiddleModeDescriptor
{
    public override GameModeBase CreateGameMode(
        LevelGo levelGo,
        GameplayConfig config,
        LevelConfigDef levelConfig,
        GameModeClientFlow? flow
    ) => new GameModeCampaign(levelGo, config, this, levelConfig, false, flow);
}

public sealed partial class RaceModeDescriptor
{
    /// <summary>
    /// Nothing is cached, so each call gives a separate rules object and a second attempt does not
    /// reuse the first one's.
    /// </summary>
    public override GameModeBase CreateGameMode(
        LevelGo levelGo,
        GameplayConfig config,
        LevelConfigDef levelConfig,
        GameModeClientFlow? flow
    ) => new GameModeCampaign(levelGo, config, this, levelConfig, false, flow);
}

public sealed partial class CastleConquestModeDescriptor
{
    public override GameModeBase CreateGameMode(
        LevelGo levelGo,
        GameplayConfig config,
        LevelConfigDef levelConfig,
        GameModeClientFlow? flow
    ) => new GameModeCampaign(levelGo, config, this, levelConfig, false, flow);
}

/// <summary>
/// Passes null for all five base arguments. The class is abstract, so this constructor runs only as
/// part of a derived class.
/// </summary>
public abstract class GameModeMagicTower() : GameModeBaseWithFlow(null!, null!, null!, null!, null)
{
    public int CurrentFloor => 0;
}

/// <summary>
/// Built like GameModeMagicTower, with null for each base argument.
/// </summary>
public abstract class GameModeWaveChallenge() : GameModeBaseWithFlow(null!, null!, null!, null!, null)
{
    /// <summary>
    /// Always zero, so a reader cannot tell a run without a finished wave from a longer one.
    /// </summary>
    public int LastCleanedWave => 0;
}

public sealed partial class StagedFightDirector
{
    public sealed partial class StagedFightResult
    {
        public int DamageDealt => 0;
    }
}
