using Proto;
using Hero = Proto.Player.Inventory.Types.Hero;

namespace Brightoak.UI;

/// <summary>Which ranks of a hero's passives can be bought.</summary>
internal static class PassiveRanks
{
    public static int Owned(Hero hero, PassiveId id)
    {
        for (var i = 0; i < hero.PassivesOwned.Count; i++)
            if (hero.PassivesOwned[i].Id == id)
                return hero.PassivesOwned[i].Level;
        return 0;
    }

    /// <summary>A passive may have fewer ranks than the rules allow.</summary>
    public static int Count(PassiveId id)
    {
        var most = Init.Instance.Player.MetaGameSetup.PassiveRules.MaxLevel;
        var def = World.GetPassiveDef(id);
        System.Collections.ICollection?[] listsByRank =
        [
            def?.PowerDefs,
            def?.StatBonuses,
            def?.PassiveAbilities,
            def?.OverriddenSpecialAbilityIds,
            def?.OverriddenSpecialAbilities,
        ];
        return listsByRank.FirstOrDefault(list => list?.Count > 0 && list.Count < most)?.Count ?? most;
    }

    /// <summary>A slot opens at a hero level, and once the passive before it is owned.</summary>
    public static bool CanBuyAny(Hero hero)
    {
        if (World.GetHeroDef(hero.Id) is not { } def)
            return false;

        var rules = Init.Instance.MetaGame;
        for (var i = 0; i < def.Passives.Count && hero.Level >= rules.GetPassiveHeroLevelUnlockRequirement(i); i++)
        {
            var rank = Owned(hero, def.Passives[i]);
            if (rank < Count(def.Passives[i]) && rules.CanAffordPassiveAtLevel(def.ElementalType, rank + 1, i))
                return true;
            if (rank == 0)
                break;
        }
        return false;
    }
}
