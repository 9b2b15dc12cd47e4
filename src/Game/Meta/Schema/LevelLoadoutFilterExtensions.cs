using Proto;

/// <summary>Tests ids against a filter with the local player's game configuration.</summary>
public static class LevelLoadoutFilterExtensions
{
    private static Proto.Config.GameConfiguration Configuration => Init.Instance.Player.GameConfiguration;

    extension(LevelLoadoutFilter filter)
    {
        public bool IsHeroValid(CharacterTypeId id) => filter.IsHeroValid(id, Configuration);

        public bool IsSpellValid(SpellTypeId id) => filter.IsSpellValid(id, Configuration);

        public bool IsLevelLoadoutValid(LevelLoadout loadout, bool isCoop) => filter.IsLevelLoadoutValid(loadout, isCoop, Configuration);

        /// <summary>Replaces the list with a new one of its valid ids.</summary>
        public void FilterHeroes(ref List<CharacterTypeId> heroes) => heroes = heroes.FindAll(id => filter.IsHeroValid(id));

        /// <summary>Replaces the list with a new one of its valid ids.</summary>
        public void FilterSpells(ref List<SpellTypeId> spells) => spells = spells.FindAll(id => filter.IsSpellValid(id));

        public int NumHeroesValid(IEnumerable<CharacterTypeId> heroes) => heroes.Count(id => filter.IsHeroValid(id));

        public int NumSpellsValid(IEnumerable<SpellTypeId> spells) => spells.Count(id => filter.IsSpellValid(id));
    }
}
