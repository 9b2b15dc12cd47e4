using GearPieceData = Proto.Player.Inventory.Types.GearPieceData;

/// <summary>Adds up what worn gear gives, for the battle, for the power score and for the screens.</summary>
public static class GearBonuses
{
    /// <summary>Adds the pieces without their sets.</summary>
    /// <param name="element">Pieces of this element count one level higher; null for none.</param>
    public static void AddGear(this StatBonusDef total, IEnumerable<GearPieceData> worn, Proto.ElementalType? element)
    {
        foreach (var piece in worn)
        {
            if (World.GetGearDef(piece.Id) is not { } gear)
                continue;
            var level = piece.Level + (gear.ElementalType == element ? 1 : 0);
            foreach (var bonus in (ReadOnlySpan<StatBonusDef?>)[gear.Bonuses, gear.SecondaryBonuses, gear.TertiaryBonuses])
            {
                if (bonus is not null)
                    total.AddBonuses(StatBonusDef.GenerateLeveledUpBonusDef(bonus, level));
            }
        }
    }

    /// <summary>Adds the best bonus that is reached of each set. Two pieces of a kind count once.</summary>
    public static void AddGearSets(this StatBonusDef total, IEnumerable<GearPieceData> worn)
    {
        var sets = worn.Select(static piece => piece.Id).Distinct().Select(World.GetGearSet).OfType<GearSet>().CountBy(static set => set);
        foreach (var (set, count) in sets)
        {
            var best = set.Bonuses.Where(bonus => bonus.UnlockRequirement <= count).MaxBy(static bonus => bonus.UnlockRequirement);
            if (best?.StatBonus is { } bonus)
                total.AddBonuses(bonus);
        }
    }
}
