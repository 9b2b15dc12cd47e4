/*
 * Assembles the meta game settings: what a new account owns, what each player level brings, and
 * the costs and limits of upgrades. Build is the way in; it adds the starting account to the
 * shared part from Setup, which in turn calls Campaign, PlayerLevels and LoginBonus. Amounts that
 * grow with a level mostly come from Curves, heroes and spells from Roster, and several unlock
 * levels from the tables of the features concerned. Level 1 stands apart: Build hands out its
 * heroes and spells, while LevelPrize covers level 2 and up.
 */
using Brightoak.Rules;
using Proto;
using static Proto.DynamicMetaGameSetup.Types;
using LoginDayBox = Proto.DynamicMetaGameSetup.Types.DailyLoginBonus.Types.LoginDayBox;

namespace Brightoak.Content.Configuration;

/// <summary>Costs, caps, level prizes and the new account.</summary>
internal static class MetaGameTable
{
    /// <summary>
    /// Serves both as the cap on passive levels and as the length of each cost list in
    /// PassiveCosts, so the two can't drift apart.
    /// </summary>
    private const int PassiveRanks = 3;

    /// <summary>
    /// The heroes and spells of level 1 have to be given here, because PlayerLevels makes no prize
    /// for that level. The energy cap comes from the same curve as in the level prizes. The global
    /// reminder cooldown of 1 hour stands beside the cooldown that each reminder sets for itself in
    /// GuidanceTable.
    /// </summary>
    public static ServerSideMetaGame Build() =>
        new()
        {
            Shared = Setup(),
            CommonStartingResources = new Prize
            {
                Gold = 300,
                Gems = 50,
                AbsoluteEnergyCap = Curves.EnergyCap(1),
                RefillEnergy = true,
            }.And(Prizes.Stones(StoneType.StoneResurrection, 2)),
            StartingParties =
            {
                new ServerSideMetaGame.Types.StartingParty { Heroes = { Roster.HeroesAt(1) }, SpellIds = { Roster.SpellsAt(1) } },
            },
            StartingPlayerIcons = { PlayerIconId.Otho, PlayerIconId.Raebert, PlayerIconId.Dagmyr, PlayerIconId.Adaline, PlayerIconId.Raol },
            StartingPlayerIconFrames = { PlayerIconFrameId.Iron, PlayerIconFrameId.Bronze, PlayerIconFrameId.Blue },
            ReminderRules = new() { GlobalCooldownHours = 1 },
        };

    /// <summary>
    /// Many lists here go by position and must fit the cap beside them: three upgrades of hero
    /// power take three card counts and three gold sums for each rarity. Rare costs 1.5 times and
    /// epic twice the common sum, as in 16000, 24000 and 32000. Passives are written out for four
    /// slots, in HeroLevelRequirements and in the four cost lists, so a change of
    /// Roster.PassivesPerHero needs edits here too. The inactivity warnings at 60 and 75 have to
    /// stay below the forfeit at 90.
    /// </summary>
    private static DynamicMetaGameSetup Setup() =>
        new()
        {
            Campaign = Campaign(),
            KeyRewards = new()
            {
                KeysPerChest = 10,
                KeysInArenaPool = 20,
                ArenaPoolRechargeTimeMinutes = 30,
                ArenaPoolRechargeKeyCount = 4,
                KeysInScratchBonus = { 1, 2, 3 },
                ChestPrizeCycle =
                {
                    new ChestPrize { Id = ChestTable.Key },
                    new ChestPrize { Id = ChestTable.LevelWithGear },
                    new ChestPrize { Id = ChestTable.Double },
                },
            },
            PlayerLevel = PlayerLevels(),
            LevelCaps = new() { MaxHeroLevel = Curves.TopCardLevel, MaxSpellLevel = Curves.TopCardLevel },
            // Battles use these three whatever the table says.
            CharacterRarity = new()
            {
                LevelIncreaseCommon = 0,
                LevelIncreaseRare = 2,
                LevelIncreaseEpic = 4,
            },
            GearRules = new()
            {
                GearSlotsCount = Roster.GearSlots,
                CommonMaxLevel = 5,
                RareMaxLevel = 7,
                EpicMaxLevel = 10,
                CommonLevelUpBaseCost = new() { Common = 10 },
                RareLevelUpBaseCost = new() { Rare = 10 },
                EpicLevelUpBaseCost = new() { Epic = 10 },
                CommonSalvageBaseAmount = new() { Common = 6 },
                RareSalvageBaseAmount = new() { Rare = 6 },
                EpicSalvageBaseAmount = new() { Epic = 6 },
            },
            HeroPowerUpgradeRules = new()
            {
                MaxUpgradeLevel = 3,
                UpgradeCardRequirements = { 100, 150, 200 },
                UpgradeCommonGoldRequirements = { 16000, 22000, 30000 },
                UpgradeRareGoldRequirements = { 24000, 33000, 45000 },
                UpgradeEpicGoldRequirements = { 32000, 44000, 60000 },
            },
            // No call buys an aspect, so none may be offered.
            SpellAspectRules = new()
            {
                MaxUpgradeLevel = 0,
                UpgradeCardRequirements = { 100 },
                UpgradeCommonGoldRequirements = { 2500 },
                UpgradeRareGoldRequirements = { 3750 },
                UpgradeEpicGoldRequirements = { 5000 },
            },
            PassiveRules = new()
            {
                PassivesPerHero = Roster.PassivesPerHero,
                MaxLevel = PassiveRanks,
                HeroLevelRequirements = { 3, 6, 9, 12 },
                SkillOneLevelUpCost = { PassiveCosts(1) },
                SkillTwoLevelUpCost = { PassiveCosts(2) },
                SkillThreeLevelUpCost = { PassiveCosts(3) },
                SkillFourLevelUpCost = { PassiveCosts(4) },
            },
            ClientFeatures = new()
            {
                SquadStateUnlock = true,
                StickyAutoPlay = true,
                MultiplayerEmoteVisibleDuration = 3,
                ClansEnabled = true,
                HeroUnlockBoostEnabled = true,
                VouchersEnabled = true,
            },
            Gameplay = new() { SideEffectDurationStatBonusProtectionMultiplier = 0.5f },
            Tutorial = new()
            {
                SchoolLevelPath = MapIds.School,
                IntroPoi = CampaignTable.Intro,
                EnableIntroPoi = true,
            },
            // No player is asked to rate the game, because there is no store page to do it on.
            RateTheGame = new(),
            SupportDesk = new(),
            Discord = new(),
            LicensesAndTerms = new() { OssLicensesUrl = "/licenses" },
            Chat = new() { SecondsShareTimeout = 30 },
            UnlockHeroBoost = new()
            {
                HoursDuration = 48,
                LevelBoosts = { 3 },
                RareLevelBoosts = { 3 },
                EpicLevelBoosts = { 2 },
                DisabledAtHeroLevel = 10,
            },
            UnlockSpellBoost = new()
            {
                HoursDuration = 48,
                LevelBoosts = { 3 },
                RareLevelBoosts = { 3 },
                EpicLevelBoosts = { 2 },
                DisabledAtSpellLevel = 10,
            },
            FallbackBanner = new()
            {
                Image = "brightoak",
                Title = "evt:fallback_title",
                SubTitle = "evt:fallback_subtitle",
            },
            InactivityForfeiting = new()
            {
                MasterSwitch = true,
                InactivityForfeitTime = 90,
                InactivityWarningTimes = { 60, 75 },
            },
            HeroSouls = new() { StartingHeroSoulSlotCap = SoulTable.FirstSlots },
            DailyLoginBonus = LoginBonus(),
        };

    /// <summary>
    /// The enemy modifications hold one entry for each difficulty in rising order, with enemies at
    /// level 1 plus the extra levels of that difficulty. A stuck player gets weaker enemies: a
    /// factor of 0.9 at 2 failed attempts, down to 0.65 at 6. The last two multipliers are 1, which
    /// leaves the stats as they are.
    /// </summary>
    private static CampaignMeta Campaign()
    {
        // Hard, expert and nightmare share this one level of the first area, so they open
        // together.
        var gate = CampaignTable.LevelRef(CampaignTable.FirstArea, CampaignTable.MainAreaLevels - 1);
        return new()
        {
            DefaultEnergyCostPerLevel = Curves.LevelEnergy(1),
            EnergyRechargeTimeMinutes = 2,
            DefaultEnemyLevelModifications =
            {
                Enumerable
                    .Range(1, Curves.Difficulties)
                    .Select(difficulty => CampaignTable.EnemiesAt(1 + Curves.DifficultyLevels(difficulty))),
            },
            UnlockHardDifficultyLevelRef = gate,
            UnlockExpertDifficultyLevelRef = gate,
            UnlockNightmareDifficultyLevelRef = gate,
            DynamicDifficultyWhenStuck = new()
            {
                FailedAttemptsThresholdStart = 2,
                FailedAttemptsThresholdEnd = 6,
                FailedAttemptsEnemyStatsMultiplierAtStart = 0.9f,
                FailedAttemptsEnemyStatsMultiplierAtEnd = 0.65f,
            },
            TimeSinceLastUnlockThreshold = new() { Seconds = GameCalendar.Week },
            TimeSinceLastUnlockEnemyStatsMultiplier = 1,
            SweetLifeEnemyStatsMultiplier = 1,
        };
    }

    /// <summary>
    /// The lists of experience, cards and gold name no level, so position counts: the first entry
    /// belongs to level 1, the last to the top level. The prizes do name theirs and skip level 1,
    /// which nobody reaches by levelling up. Cards needed are the same for all rarities, while gold
    /// has a list for each.
    /// </summary>
    private static PlayerLevelMeta PlayerLevels()
    {
        var playerLevels = Enumerable.Range(1, Curves.TopPlayerLevel);
        var cardLevels = Enumerable.Range(1, Curves.TopCardLevel);
        return new()
        {
            LevelUpXpRequirements = { playerLevels.Select(Curves.Experience) },
            LevelUpPrize =
            {
                playerLevels
                    .Skip(1)
                    .Select(level => new PlayerLevelMeta.Types.LevelUpPrize { PlayerLevel = level, Prize = LevelPrize(level) }),
            },
            LevelUpCardsRequirements = { cardLevels.Select(Curves.UpgradeCards) },
            LevelUpCardGoldRequirements = { cardLevels.Select(level => Curves.UpgradeGold(level, Rarity.Common)) },
            LevelUpRareCardGoldRequirements = { cardLevels.Select(level => Curves.UpgradeGold(level, Rarity.Rare)) },
            LevelUpEpicCardGoldRequirements = { cardLevels.Select(level => Curves.UpgradeGold(level, Rarity.Epic)) },
            LevelUpChestIdCycle = { ChestTable.Double },
        };
    }

    /// <summary>A feature comes with whatever a player needs to try it out.</summary>
    private static Prize LevelPrize(int level)
    {
        // The first gear, essence or soul comes in a chest at the level whose feature uses it, and
        // other levels get the plain double chest. A feature moved to another level takes its
        // chest along, except for gear, whose level 3 is written out both here and in FeaturesAt.
        var prize = Prizes
            .Chest(
                level switch
                {
                    3 => ChestTable.DoubleWithFirstGear,
                    DungeonTable.PlayerLevel => ChestTable.DoubleWithFirstEssence,
                    SoulTable.PlayerLevel => ChestTable.DoubleWithFirstSoul,
                    _ => ChestTable.Double,
                }
            )
            .And(
                new()
                {
                    Gems = 20,
                    AbsoluteEnergyCap = Curves.EnergyCap(level),
                    RefillEnergy = true,
                    HeroSoulCap = SoulTable.NewSlotsAt(level),
                }
            );
        // These lists are added to what the prize already holds, and an empty one adds nothing, so
        // a level may bring any mix of heroes, spells and features.
        prize.HeroUnlocks.Add(Roster.HeroesAt(level));
        prize.SpellIdUnlocks.Add(Roster.SpellsAt(level));
        prize.FeaturesToUnlock.Add(FeaturesAt(level));
        return prize;
    }

    /// <summary>
    /// A feature is listed only at the level that opens it, and later levels don't repeat it. One
    /// set at level 1 would never be given, as prizes begin at level 2. The levels taken from other
    /// tables have to differ from each other and from 2, 3 and 7, or the switch won't compile.
    /// MiniEventTable.FirstPlayerLevel is 4, so the arena menu opens along with the mini events.
    /// </summary>
    private static FeatureId[] FeaturesAt(int level) =>
        level switch
        {
            2 => [FeatureId.Shop, FeatureId.DailyBonus],
            3 => [FeatureId.Expedition, FeatureId.AutoEquip],
            MiniEventTable.FirstPlayerLevel => [FeatureId.ArenaMenu],
            DungeonTable.PlayerLevel => [FeatureId.ElementalDungeon],
            EventTable.PlayerLevel => [FeatureId.SpecialEvent, FeatureId.LoadoutStore],
            7 => [FeatureId.Clan, FeatureId.CampaignCoop],
            SoulTable.PlayerLevel => [FeatureId.DeeperDungeons, FeatureId.SpecialSouls],
            _ => [],
        };

    /// <summary>
    /// Gives one cost for each rank, in order. Pure essence starts at rank 2 and primal essence at
    /// the last rank, both growing with the slot: slot 3 asks for 0, 6 and 12 pure essence at ranks
    /// 1 to 3, and for 3 primal essence at rank 3 only.
    /// </summary>
    private static IEnumerable<PassiveRules.Types.LevelUpCost> PassiveCosts(int slot) =>
        Enumerable
            .Range(1, PassiveRanks)
            .Select(rank => new PassiveRules.Types.LevelUpCost
            {
                Essence = Curves.PassiveEssence(slot, rank),
                PureEssence = 2 * slot * (rank - 1),
                PrimalEssence = rank == PassiveRanks ? slot : 0,
            });

    /// <summary>
    /// Prizes and boxes pair up by position over seven days: six default boxes, then the gold one
    /// for the triple chest. A new day needs a box as well, or the pairs no longer match.
    /// </summary>
    private static DailyLoginBonus LoginBonus() =>
        new()
        {
            Prizes =
            {
                Prizes.Gold(200),
                Prizes.Gems(15),
                Prizes.Chest(ChestTable.Level),
                Prizes.Shards(30),
                Prizes.Gems(25),
                Prizes.Gold(600),
                Prizes.Chest(ChestTable.Triple),
            },
            UsedBoxes = { Enumerable.Repeat(LoginDayBox.Default, 6), LoginDayBox.Gold },
        };
}
