/*
 * Ties the elemental dungeon's mode id to its definition, its loadouts and the game mode that runs
 * it. The loadout depends on the element of the dungeon named in the battle's parameters, so
 * GetLoadoutId needs a config that carries them.
 */
using Proto;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

public sealed partial class ElementalDungeonModeDescriptor : GameModeDescriptor
{
    /// <summary>
    /// Morrowen uses the dark loadout and Aether the light one. An element without a case, such as
    /// Neutral, throws, so a new element needs a case here.
    /// </summary>
    public override GameModeType GetGameModeId() => GameModeType.ElementalDungeon;

    /// <summary>Each element has a loadout of its own.</summary>
    public override LoadoutId GetLoadoutId(GameplayConfig config) =>
        World.GetElementOfDungeon(config.ParamsElementalDungeon.DungeonId) switch
        {
            ElementalType.Air => LoadoutId.ElementAir,
            ElementalType.Morrowen => LoadoutId.ElementDark,
            ElementalType.Earth => LoadoutId.ElementEarth,
            ElementalType.Fire => LoadoutId.ElementFire,
            ElementalType.Aether => LoadoutId.ElementLight,
            ElementalType.Water => LoadoutId.ElementWater,
            var element => throw new ArgumentOutOfRangeException(nameof(config), element, "There is no loadout for this element"),
        };

    public override bool IsMultiplayerMode() => false;

    public override GenericModeDef GetModeDef() => World.AllGameModes.ElementalDungeon;

    public override GameModeBase CreateGameMode(
        LevelGo levelGo,
        GameplayConfig config,
        LevelConfigDef levelConfig,
        GameModeClientFlow? flow
    ) => new GameModeElementalDungeon(levelGo, this, config, levelConfig, flow);
}
