public static class LevelLoadoutFilterRules
{
    extension(LevelLoadoutFilter filter)
    {
        /// <summary>An empty slot and a hero that the configuration lacks are never valid.</summary>
        public bool IsHeroValid(CharacterTypeId id, GameConfiguration config) =>
            id != CharacterTypeId.None
            && config.FindHero(id) is { } hero
            && Allows(Matches(filter.HeroesExcluding, hero), Matches(filter.HeroesIncluding, hero));

        /// <summary>An empty slot and a spell that the configuration lacks are never valid.</summary>
        public bool IsSpellValid(SpellTypeId id, GameConfiguration config) =>
            id != SpellTypeId.SpellsInvalidType
            && config.FindSpell(id) is { } spell
            && Allows(Matches(filter.SpellsExcluding, spell), Matches(filter.SpellsIncluding, spell));

        /// <summary>Demands every slot filled and lets an id stand twice, so it does not suit stored loadouts.</summary>
        public bool IsLevelLoadoutValid(LevelLoadout loadout, bool isCoop, GameConfiguration config) =>
            loadout.Heroes.Count >= filter.GetHeroesCount(isCoop)
            && loadout.SpellIds.Count >= filter.GetSpellsCount(isCoop)
            && loadout.Heroes.All(id => filter.IsHeroValid(id, config))
            && loadout.SpellIds.All(id => filter.IsSpellValid(id, config));
    }

    // Null stands for an absent filter. Beside an excluding filter, the including one only lets excluded ids back in.
    private static bool Allows(bool? excluded, bool? included) =>
        excluded is null ? included != false : excluded == false || included == true;

    private static bool? Matches(LevelLoadoutFilter.Types.HeroFilter? filter, Hero hero) =>
        filter is null
            ? null
            : filter.Heroes.Contains(hero.Id)
                || filter.Roles.Contains(hero.RoleType)
                || filter.Rarities.Contains(hero.Rarity)
                || filter.Elements.Contains(hero.ElementalType);

    private static bool? Matches(LevelLoadoutFilter.Types.SpellFilter? filter, Spell spell) =>
        filter is null ? null : filter.Spells.Contains(spell.TypeId) || filter.Rarities.Contains(spell.Rarity);
}
