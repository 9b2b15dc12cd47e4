/*
 * Provides player state and catalogue data for tests of the rules, built in memory.
 * CreateConfiguration describes the world, with Area generating the levels of each place, and the
 * properties hold a player who has just been created. Each instance builds its own configuration,
 * inventory and progress, so a test can change them without touching another's. Levels, areas and
 * heroes refer to each other by id, so a renamed one must change wherever it is named.
 */
using Brightoak.Rules;
using Proto;
using Proto.Config;
using Proto.Player;
using Proto.Player.Progress;

/// <summary>A small world and a new player in it: an intro area, two main areas, a side quest, three heroes and a spell.</summary>
public sealed class SampleState : IPlayerState, ICatalogue
{
    /// <summary>
    /// The configuration defines a hero for each of these ids, and GetSpecialAbilityUpgradeCount
    /// tells them apart by id.
    /// </summary>
    public const CharacterTypeId Tank = (CharacterTypeId)1000,
        Healer = (CharacterTypeId)1001,
        Archer = (CharacterTypeId)1002;
    public const SpellTypeId Spell = SpellTypeId.Daze;
    /// <summary>
    /// Subtracting the remainder of a day's 86400 seconds gives midnight UTC, and 43200 seconds
    /// more give noon. Here the remainder is 43200 as well, so the result is 1,800,014,400 again;
    /// another starting number would still land on noon of its day.
    /// </summary>
    public const long Noon = 1_800_014_400 - 1_800_014_400 % 86400 + 43200;

    public GameConfiguration GameConfiguration { get; } = CreateConfiguration();
    /// <summary>
    /// Message fields are null until set, so the nested messages are created here for code that
    /// reads them without a check. GameProgress does the same.
    /// </summary>
    public Inventory Inventory { get; } =
        new()
        {
            Player = new() { Level = 1 },
            Wallet = new() { MaxEnergy = 10 },
            Rewards = new(),
            NewItems = new(),
        };
    public GameProgress GameProgress { get; } =
        new()
        {
            Campaign = new(),
            ElementalDungeon = new(),
            SpecialEvent = new(),
            DailyBonusProgress = new(),
        };
    public long ServerTimeRaw { get; set; } = Noon;
    public long UtcOffset { get; set; }
    /// <summary>
    /// Equal to ServerTimeRaw at the start, so the player's age is zero until a test moves one of
    /// the two.
    /// </summary>
    public long CreateTimeUtc { get; set; } = Noon;
    public IReadOnlyList<SpecialEvents.Types.Event> CurrentSpecialEvents { get; set; } = [];
    public IReadOnlyList<Modifier> Modifiers { get; set; } = [];
    public ElementalDungeonInfo? ElementalDungeonInfo { get; set; }
    public IReadOnlyList<GearKind> GearKinds => [];

    /// <summary>
    /// The intro area belongs to no thread and is named only by the tutorial. Clearing "wood"
    /// unlocks the thread with "side". Hard difficulty refers to "wood2", the third level of
    /// "wood", so that area needs at least three levels.
    /// </summary>
    public static GameConfiguration CreateConfiguration() =>
        new()
        {
            Heroes = new()
            {
                Heroes_ =
                {
                    new Hero
                    {
                        // Two heroes share Fire and one has Water, while rarity and role differ
                        // for all three, so a filter by any of these has both matches and misses.
                        Id = Tank,
                        Rarity = Rarity.Common,
                        RoleType = HeroRoleType.RoleTank,
                        ElementalType = ElementalType.Fire,
                    },
                    new Hero
                    {
                        Id = Healer,
                        Rarity = Rarity.Rare,
                        RoleType = HeroRoleType.RoleHealer,
                        ElementalType = ElementalType.Fire,
                    },
                    new Hero
                    {
                        Id = Archer,
                        Rarity = Rarity.Epic,
                        RoleType = HeroRoleType.RoleDamage,
                        ElementalType = ElementalType.Water,
                    },
                },
            },
            Spells = new()
            {
                Spells_ =
                {
                    new Proto.Config.Spell { TypeId = Spell, Rarity = Rarity.Common },
                },
            },
            Campaign = new()
            {
                Pois = { Area("intro", 2), Area("wood", 12), Area("cave", 3), Area("side", 1) },
                Threads =
                {
                    new Campaign.Types.AreaThread { MainProgression = true, Pois = { "wood", "cave" } },
                    new Campaign.Types.AreaThread { UnlockedByClearingPoi = "wood", Pois = { "side" } },
                },
            },
            DynamicMetaGameSetup = new()
            {
                Campaign = new() { EnergyRechargeTimeMinutes = 4.5f, UnlockHardDifficultyLevelRef = "wood2" },
                PlayerLevel = new() { LevelUpXpRequirements = { 100, 200, 300 } },
                LevelCaps = new() { MaxHeroLevel = 5, MaxSpellLevel = 5 },
                Tutorial = new() { IntroPoi = "intro" },
            },
        };

    /// <summary>
    /// Archer is the case without upgrades; any other id gets 2, even one that the configuration
    /// doesn't define.
    /// </summary>
    public int GetSpecialAbilityUpgradeCount(CharacterTypeId hero) => hero == Archer ? 0 : 2;

    public int GetAspectCount(SpellTypeId spell) => 0;

    /// <summary>
    /// Levels count from zero: Area("wood", 12) makes "wood0" to "wood11" with chests "chest_wood0"
    /// to "chest_wood11".
    /// </summary>
    private static Campaign.Types.Area Area(string id, int levels) =>
        new()
        {
            Id = id,
            Levels =
            {
                Enumerable
                    .Range(0, levels)
                    .Select(i => new Campaign.Types.Level
                    {
                        FullLevelRef = id + i,
                        EnergyCost = { 5, 6 },
                        RewardChests = { $"chest_{id}{i}" },
                    }),
            },
        };
}
