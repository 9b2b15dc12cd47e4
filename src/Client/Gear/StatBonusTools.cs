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
        var pieces = gearPieces.OfType<GearPieceData>().Where(piece => piece.Id != GearPiece.Types.GearId.Empty).ToList();
        foreach (var piece in pieces)
        {
            if (World.GetGearDef(piece.Id) is not { } def)
                continue;
            var level = piece.Level + (def.ElementalType == ownerElement ? 1 : 0);
            foreach (var bonus in (StatBonusDef[])[def.Bonuses, def.SecondaryBonuses, def.TertiaryBonuses])
                total.AddBonuses(StatBonusDef.GenerateLeveledUpBonusDef(bonus, level));
        }

        foreach (
            var (set, count) in pieces.Select(piece => piece.Id).Distinct().Select(World.GetGearSet).OfType<GearSet>().CountBy(set => set)
        )
        {
            if (set.Bonuses.Where(bonus => bonus.UnlockRequirement <= count).MaxBy(bonus => bonus.UnlockRequirement) is { } best)
                total.AddBonuses(best.StatBonus);
        }
        return total;
    }

    /// <summary>Only skills that raise stats from the start of a battle count.</summary>
    public static StatBonusDef GetStatBonuses(IEnumerable<Passive> passives)
    {
        var total = StatBonusDef.Empty;
        foreach (var passive in passives.Where(passive => passive.Level >= 1))
        {
            if (
                World.GetPassiveDef(passive.Id) is { Effect: PassiveDef.EffectType.GainStats, Trigger: PassiveDef.TriggerType.Creation } def
                && def.StatBonuses?.ElementAtOrDefault(passive.Level - 1) is { } bonus
            )
                total.AddBonuses(bonus);
        }
        return total;
    }
}
