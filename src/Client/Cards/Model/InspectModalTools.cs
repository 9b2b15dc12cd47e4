/*
 * Fills new records from an id and a level without adding them to an inventory.
 */
using Proto;
using static Proto.Player.Inventory.Types;

/// <summary>Creates inventory records for inspecting things that the player does not own.</summary>
public static class InspectModalTools
{
    public static Hero CreateHero(CharacterTypeId id, int level)
    {
        var hero = new Hero { Id = id, Level = level };
        // Adds one empty record per gear slot, so three slots give three entries; the player's
        // setup must be loaded.
        for (var i = 0; i < Init.Instance.Player.MetaGameSetup.GearRules.GearSlotsCount; i++)
            hero.Gear.Add(new GearPieceData());
        return hero;
    }

    public static Spell CreateSpell(SpellTypeId id, int level) => new() { TypeId = id, Level = level };

    public static GearPieceData CreateGear(GearPiece.Types.GearId gearId, int level) => new() { Id = gearId, Level = level };
}
