/*
 * Reports content that is defined but out of a player's reach, such as heroes, gear and game
 * modes, or hunting quests without prey. Run joins the problems of the private checks into one
 * list and ends with those of RuleReach, which follows the definitions themselves. The checks read
 * the world's configuration and files; where a prize may sit anywhere in the configuration, they
 * search the flattened values through All. No check uses the result of another.
 */
using Brightoak.Content.Configuration;
using Brightoak.Rules;
using Proto;
using Proto.Config;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;
using QuestMode = Proto.LevelProgress.Types.GameMode;

namespace Brightoak.Content.Validation;

/// <summary>Checks that everything authored can be obtained or played.</summary>
internal sealed class ReachCheck(WorldSnapshot world, List<FieldValue> values)
{
    /// <summary>
    /// The server opens the difficulties with the campaign's progress. The others are no features, or have no name by which a screen
    /// could announce them.
    /// </summary>
    private static readonly FeatureId[] s_notUnlockedByPrize =
    [
        FeatureId.LevelDifficulty,
        FeatureId.LevelDifficultyExpert,
        FeatureId.LevelDifficultyNightmare,
        FeatureId.MiniEvent,
        FeatureId.DailyDungeons,
        FeatureId.SoulsAndDeeperDungeons,
        FeatureId.EmptyFeature,
        FeatureId.MaxId,
    ];

    /// <summary>
    /// The enum's default is left out, so WaysIn asks for no way into it, even if a level's config
    /// with an unset mode puts it among the open ones.
    /// </summary>
    public static IEnumerable<GameModeType> Modes => Enum.GetValues<GameModeType>().Where(mode => mode != default);

    private GameConfiguration Config => world.Config;

    /// <summary>
    /// The spreads run all checks before the caller gets anything, so an exception in one of them
    /// leaves no list at all.
    /// </summary>
    public IEnumerable<Problem> Run() =>
        [.. Unlocks(), .. MiniEvents(), .. Gear(), .. WaysIn(), .. MapCharacters(), .. Hunts(), .. new RuleReach(world, values).Run()];

    /// <summary>
    /// Heroes, spells and features must be unlocked exactly once, whereas skins and souls need at
    /// least one source and may have several.
    /// </summary>
    private IEnumerable<Problem> Unlocks()
    {
        // Just the first starting party counts as owned from the beginning. The index throws if
        // there is none.
        var party = world.NewAccount.StartingParties[0];
        var prizes = Config.DynamicMetaGameSetup.PlayerLevel.LevelUpPrize.Select(level => level.Prize).ToList();
        return
        [
            .. Once(
                "heroes",
                Config.Heroes.Heroes_.Select(hero => hero.Id),
                [.. party.Heroes, .. prizes.SelectMany(prize => prize.HeroUnlocks)]
            ),
            .. Once(
                "spells",
                Config.Spells.Spells_.Select(spell => spell.TypeId),
                [.. party.SpellIds, .. prizes.SelectMany(prize => prize.SpellIdUnlocks)]
            ),
            .. Once(
                "features",
                Enum.GetValues<FeatureId>().Except(s_notUnlockedByPrize),
                [.. prizes.SelectMany(prize => prize.FeaturesToUnlock)]
            ),
            .. Config
                .HeroSkins.HeroSkins_.Select(skin => skin.Id)
                .Except(All<HeroSkinUnlock>().Select(unlock => unlock.Id))
                .Select(id => new Problem("hero_skins", $"no prize holds {id}")),
            .. Config
                .HeroSouls.HeroSouls_.Select(soul => soul.Id)
                .Except(Config.SoulTiers.Tiers.SelectMany(tier => tier.AvailableSouls))
                .Select(id => new Problem("hero_souls", $"no tier offers {id}")),
        ];
    }

    /// <summary>
    /// Counts an id in the joined list of all its sources. A hero in the starting party and in a
    /// level's prize is there 2 times and is reported, as is one with 0. The check goes one way: an
    /// unlocked id that is missing from ids causes no problem.
    /// </summary>
    private static IEnumerable<Problem> Once<T>(string path, IEnumerable<T> ids, List<T> unlocked)
        where T : Enum =>
        from id in ids
        let times = unlocked.Count(other => other.Equals(id))
        where times != 1
        select new Problem(path, $"{id} is unlocked {times} times");

    /// <summary>Whoever sees a mini event must be able to play the mode that it is about.</summary>
    private IEnumerable<Problem> MiniEvents() =>
        from mini in Config.Season.MiniEvents.MiniEvents_
        from quest in Config.Quests.Quests_.Where(quest => mini.QuestIds.Contains(quest.Id))
        let feature = FeatureOf(quest.Goal)
        let level = Config
            .DynamicMetaGameSetup.PlayerLevel.LevelUpPrize.Where(level => level.Prize.FeaturesToUnlock.Contains(feature))
            .Select(level => level.PlayerLevel)
            .FirstOrDefault()
        where mini.AvailableAtPlayerLevel < level
        select new Problem("mini_events", $"{quest.Id} is there from level {mini.AvailableAtPlayerLevel}, but {feature} only from {level}");

    /// <summary>
    /// The goal's type goes before its game mode, and a goal without level progress has a null
    /// mode. Goals that need no particular feature end at EmptyFeature; as long as no prize unlocks
    /// that, MiniEvents finds level 0 for it and reports nothing. With the arena unlocked at level
    /// 8, an arena quest in a mini event from level 5 is reported, and one from level 8 is not.
    /// </summary>
    private static FeatureId FeatureOf(QuestGoal goal) =>
        (goal.Type, goal.LevelProgress?.GameMode) switch
        {
            (QuestType.ExpeditionsCompleted, _) => FeatureId.Expedition,
            (_, QuestMode.Arena) => FeatureId.ArenaMenu,
            (_, QuestMode.ElementalDungeon) => FeatureId.ElementalDungeon,
            (_, QuestMode.EventCampaign or QuestMode.WaveChallenge or QuestMode.BotBattle) => FeatureId.SpecialEvent,
            _ => FeatureId.EmptyFeature,
        };

    private IEnumerable<Problem> Gear()
    {
        // A chest alone doesn't settle what drops, so it is paired with a drop table. A prize
        // names both; a campaign chest goes with each table of its area, so 2 chests and 2 tables
        // give 4 pairs. Hidden areas count here, unlike in WaysIn. The list is built once because
        // it is searched again for each kind of gear.
        var sources = All<ChestPrize>()
            .Select(prize => (Chest: prize.Id, DropTable: prize.DropTableId))
            .Concat(
                from area in Config.Campaign.Pois
                from chest in area.Levels.SelectMany(level => level.RewardChests)
                from table in area.DropTableIds
                select (chest, table)
            )
            .Distinct()
            .ToList();
        return from kind in world.Files.Catalogue.GearKinds
            where !sources.Any(source => Drops(source.Item1, source.Item2, kind))
            select new Problem("gear", $"{kind.Id} drops from no chest");
    }

    /// <summary>
    /// The drop table and the chest's own filter must both admit the kind. One of the chest's
    /// contents is enough, whichever player level it is for, but its chance for the kind's rarity
    /// must be above 0. Rarities other than common and rare are looked up as epic.
    /// </summary>
    private bool Drops(string chestId, string dropTableId, GearKind kind) =>
        RewardFilters.Admits(Config.DropTables.Tables.FirstOrDefault(table => table.Id == dropTableId), kind)
        && Config
            .Chests.Chests.Where(chest => chest.Id == chestId)
            .SelectMany(chest => chest.Contents)
            .Select(contents =>
                kind.Rarity switch
                {
                    Rarity.Common => contents.CommonGear,
                    Rarity.Rare => contents.RareGear,
                    _ => contents.EpicGear,
                }
            )
            .Any(gear => gear is { Chance: > 0 } && RewardFilters.Admits(gear.Filter, kind));

    private IEnumerable<Problem> WaysIn()
    {
        // A level in a hidden area opens no mode, since players aren't led there by the map.
        var levels = Config.Campaign.Pois.Where(area => !area.Hidden).SelectMany(area => area.Levels).ToList();
        // A level without a gameplay config is played as plain campaign. A scheduled area without
        // gameplay opens nothing, and one that is a campaign area opens EventsModeLevel whatever
        // mode its gameplay names.
        HashSet<GameModeType> open =
        [
            .. levels.Select(level => level.GameplayConfig?.Mode ?? GameModeType.Campaign),
            .. world.ArenaModes.Select(mode => mode.GameMode),
            .. from area in All<SpecialEvents.Types.AreaScheduler>()
            where area.GamePlay is not null
            select area.IsCampaignArea ? GameModeType.EventsModeLevel : area.GamePlay.GameMode,
        ];
        // Co-op, elemental dungeons and the school level are not found through a mode in the
        // sources above, so each is opened by its own condition. One level that allows co-op is
        // enough.
        if (levels.Any(level => !level.DisableCoop))
            open.Add(GameModeType.CoopCampaign);
        if (Config.ElementalDungeons.DungeonSets.Count > 0)
            open.Add(GameModeType.ElementalDungeon);
        if (Config.DynamicMetaGameSetup.Tutorial.SchoolLevelPath != "")
            open.Add(GameModeType.SchoolLevel);
        return Modes.Except(open).Select(mode => new Problem("modes", $"{mode} has no way in"));
    }

    /// <summary>
    /// Parsing alone doesn't prove that a character exists, because Enum.TryParse also accepts a
    /// number; the id must have a character file as well. Case is ignored, as it is in Hunts.
    /// </summary>
    private IEnumerable<Problem> MapCharacters() =>
        from map in world.Files.Maps
        from name in ContentIndex.CharactersOn(map)
        where !Enum.TryParse<CharacterTypeId>(name, ignoreCase: true, out var id) || !world.Files.Characters.Contains(id)
        select new Problem($"maps[{map}]", $"no character '{name}'");

    /// <summary>A quest that hunts a family needs somebody of it on a map, and battles don't report whom they find in no family.</summary>
    private IEnumerable<Problem> Hunts()
    {
        // Maps every non-hero character placed on a map to the names of its families. Names are
        // parsed before Distinct, so spellings that differ in case become one id; ToDictionary
        // would throw on a repeated one. Enum.Parse throws on an unknown name, which MapCharacters
        // reports.
        var families = world
            .Files.Maps.SelectMany(ContentIndex.CharactersOn)
            .Select(static name => Enum.Parse<CharacterTypeId>(name, ignoreCase: true))
            .Distinct()
            .Where(id => Config.FindHero(id) is null)
            .ToDictionary(
                static id => id,
                static id =>
                    AuthoredJson
                        .Read($"Characters/{id}.json")
                        .GetProperty("Def")
                        .Items("Traits")
                        .Select(static family => $"{family}")
                        .ToList()
            );
        // Families are compared by name and with case, so a trait in the JSON must be spelled as
        // the quest's enum value prints. Creatures that are merely summoned during a battle don't
        // count.
        var met = families.Values.SelectMany(static names => names).ToHashSet();
        // A quest with several families gets a problem for each one that is missing, even if
        // others can be met.
        return
        [
            .. from quest in Config.Quests.Quests_
            where quest.Goal.Type == QuestType.KillCountTrait
            from family in quest.Goal.KillCount.EnemyTrait
            where !met.Contains($"{family}")
            select new Problem("quests", $"no map has {family} for {quest.Id}"),
            .. from enemy in families
            where enemy.Value.Count == 0
            select new Problem("quests", $"{enemy.Key} has no family, so none would count its defeat"),
        ];
    }

    /// <summary>
    /// Finds messages at any depth, because FieldValue.Collect puts the children of a message into
    /// the same flat list.
    /// </summary>
    private IEnumerable<T> All<T>() => values.Select(value => value.Value).OfType<T>();
}
