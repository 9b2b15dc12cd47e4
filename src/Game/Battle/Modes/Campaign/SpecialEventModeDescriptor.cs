using Proto;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

/// <summary>A level of a special event, played by the campaign's rules.</summary>
public sealed partial class SpecialEventModeDescriptor : GameModeDescriptor
{
    public override GameModeType GetGameModeId() => GameModeType.EventsModeLevel;

    public override LoadoutId GetLoadoutId(GameplayConfig config) => LoadoutId.SpecialEventArea;

    public override bool IsMultiplayerMode() => false;

    public override GenericModeDef GetModeDef() => World.AllGameModes.Campaign;

    public override GameModeBase CreateGameMode(
        LevelGo levelGo,
        GameplayConfig config,
        LevelConfigDef levelConfig,
        GameModeClientFlow? flow
    ) => new GameModeCampaign(levelGo, config, this, levelConfig, false, flow);
}
