using Proto;
using GearPieceData = Proto.Player.Inventory.Types.GearPieceData;
using Passive = Proto.Player.Inventory.Types.Passive;

/// <summary>Adds up the bonuses that a hero's gear and skills give.</summary>
public static class StatBonusTools
{
    /// <summary>A piece of the owner's element counts one level higher. Of each set only the best bonus reached is added.</summary>
    public static StatBonusDef GetStatBonuses(IEnumerable<GearPieceData?> gearPieces, ElementalType ownerElement)
    {
        var total = StatBonusDef.Empty;
        var worn = gearPieces.OfType<GearPieceData>().ToList();
        total.AddGear(worn, ownerElement);
        total.AddGearSets(worn);
        return total;
    }

    /// <summary>Only skills that raise stats from the start of a battle count.</summary>
    public static StatBonusDef GetStatBonuses(IEnumerable<Passive> passives) =>
        MetaGameTools.GetOnCreationPassiveStatBonuses([.. passives]);
}
