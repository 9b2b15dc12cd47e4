public static partial class CombatMaths
{
    /// <summary>The side of a character, one bit, or a set of sides. Players have the slots A to F.</summary>
    [Flags]
    public enum TeamId : uint
    {
        None = 0,
        /// <summary>
        /// Belongs to no player slot. It is part of AllEnemies but of none of the AllPlayer masks,
        /// so ExpandToTrueTeam leaves it unchanged.
        /// </summary>
        Enemies = 1,
        HeroesA = 2,
        HeroesB = 4,
        HeroesC = 8,
        HeroesD = 16,
        HeroesE = 32,
        HeroesF = 64,
        EnemiesA = 128,
        EnemiesB = 256,
        EnemiesC = 512,
        EnemiesD = 1024,
        EnemiesE = 2048,
        EnemiesF = 4096,
        SpellsA = 8192,
        SpellsB = 16384,
        SpellsC = 32768,
        SpellsD = 65536,
        SpellsE = 131072,
        SpellsF = 262144,
        /// <summary>
        /// One slot is its heroes, enemies and spells together: 2 + 128 + 8192 = 8322. The six
        /// slots share no bits, which ExpandToTrueTeam relies on to tell them apart.
        /// </summary>
        AllPlayerA = HeroesA | EnemiesA | SpellsA,
        AllPlayerB = HeroesB | EnemiesB | SpellsB,
        AllPlayerC = HeroesC | EnemiesC | SpellsC,
        AllPlayerD = HeroesD | EnemiesD | SpellsD,
        AllPlayerE = HeroesE | EnemiesE | SpellsE,
        AllPlayerF = HeroesF | EnemiesF | SpellsF,
        AllEnemies = Enemies | EnemiesA | EnemiesB | EnemiesC | EnemiesD | EnemiesE | EnemiesF,
        AllHeroes = HeroesA | HeroesB | HeroesC | HeroesD | HeroesE | HeroesF,
        AllSpells = SpellsA | SpellsB | SpellsC | SpellsD | SpellsE | SpellsF,
        /// <summary>
        /// Leaves out the spell bits.
        /// </summary>
        AllCharacters = AllEnemies | AllHeroes,
        /// <summary>
        /// Sets all 32 bits, including those without a name, so it is not equal to the union of the
        /// named teams.
        /// </summary>
        Everyone = uint.MaxValue,
    }

    /// <summary>Whom something affects, seen from its source.</summary>
    public enum TargetTeam
    {
        /// <summary>
        /// Being 0, this is what a field of this type holds until it is set.
        /// </summary>
        OpponentTeam = 0,
        SameTeam = 1,
        HeroesOnSameTeam = 2,
        EnemiesOnSameTeam = 3,
        Everyone = 4,
    }
}
