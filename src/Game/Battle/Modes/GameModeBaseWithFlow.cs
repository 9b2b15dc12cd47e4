/// <summary>The base of the modes that a client flow starts: the flow learns the configuration that the battle really has.</summary>
public abstract class GameModeBaseWithFlow : GameModeBase
{
    protected GameModeBaseWithFlow(
        LevelGo levelGo,
        Proto.GameplayConfig gameplayConfig,
        GameModeDescriptor descriptor,
        LevelConfigDef levelConfig,
        GameModeClientFlow? clientFlow
    )
        : base(levelGo, gameplayConfig, descriptor, levelConfig) => clientFlow?.GameplayConfig = gameplayConfig;
}
