/*
 * Adds up a hero's stat bonuses into three totals while it is constructed. Owned passives, gear
 * and optional soul stats go through AddStatBonus, which sorts them by condition. Both ability
 * totals already contain the unconditional bonuses, so adding Always to either would count those
 * twice.
 */
using Proto;
using static StatBonusComponent;
using Hero = Proto.Player.Inventory.Types.Hero;

namespace Brightoak.UI;

/// <summary>What passives, gear and a soul add to a hero: always, and to each of its two attacks.</summary>
internal sealed class HeroBonuses
{
    public HeroBonuses(Hero hero, ElementalType element, Proto.StatBonusDef? soulStats)
    {
        // Passives with another effect or trigger are skipped, and so is a level without an entry
        // in the list. Levels count from 1.
        foreach (var passive in hero.PassivesOwned)
            if (
                World.GetPassiveDef(passive.Id) is { Effect: PassiveDef.EffectType.GainStats, Trigger: PassiveDef.TriggerType.Creation } def
                && def.StatBonuses?.ElementAtOrDefault(passive.Level - 1) is { } bonus
            )
                AddStatBonus(bonus, def.ApplyStatBonusFor);

        AddStatBonus(MetaGameTools.GetGearStatBonuses(hero.Gear, element), StatBonusCondition.Always);
        if (soulStats is not null)
            AddStatBonus(new StatBonusDef(soulStats), StatBonusCondition.Always);
    }

    public StatBonusDef Always { get; } = new();

    public StatBonusDef RegularAbility { get; } = new();

    public StatBonusDef SpecialAbility { get; } = new();

    /// <summary>
    /// An Always bonus of 10 and a SpecialAbility bonus of 5 give 10 in Always, 10 in
    /// RegularAbility and 15 in SpecialAbility.
    /// </summary>
    private void AddStatBonus(StatBonusDef bonus, StatBonusCondition applyWhen)
    {
        if (applyWhen == StatBonusCondition.Always)
            Always.AddBonuses(bonus);
        if (applyWhen != StatBonusCondition.SpecialAbility)
            RegularAbility.AddBonuses(bonus);
        if (applyWhen != StatBonusCondition.RegularAbility)
            SpecialAbility.AddBonuses(bonus);
    }
}
