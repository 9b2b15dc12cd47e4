using Proto;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

/// <summary>A floor of an elemental dungeon. Each element has a loadout of its own.</summary>
public sealed partial class ElementalDungeonModeDescriptor : GameModeDescriptor
{
    public override GameModeType GetGameModeId() => GameModeType.ElementalDungeon;

    public override LoadoutId GetLoadoutId(GameplayConfig config) =>
        Player.MetaGame.GetElementalTypeOfDungeon(config.ParamsElementalDungeon.DungeonId) switch
        {
            ElementalType.Air => LoadoutId.ElementAir,
            ElementalType.Morrowen => LoadoutId.ElementDark,
            ElementalType.Earth => LoadoutId.ElementEarth,
            ElementalType.Fire => LoadoutId.ElementFire,
            ElementalType.Aether => LoadoutId.ElementLight,
            ElementalType.Water => LoadoutId.ElementWater,
            var element => throw new ArgumentOutOfRangeException(nameof(config), element, "No dungeon has this element"),
        };

    public override GenericModeDef GetModeDef() => World.AllGameModes.ElementalDungeon;

    public override bool IsMultiplayerMode() => false;
}
