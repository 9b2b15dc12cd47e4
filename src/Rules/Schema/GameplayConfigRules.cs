/*
 * Builds the gameplay configuration for each way into a battle and answers a few questions about
 * one. Factories that take a context or loadout filter go through CreateFromEventPanel, directly
 * or by way of CreateFromMapPanel, and then add the parameters of their mode. The two dungeon
 * factories share CreateDungeon instead, and the simplest ones fill a new object themselves.
 * Fields that a factory leaves out keep their protobuf defaults: zero, an empty string or null.
 */
using static Proto.GameplayConfig.Types;
using FloorData = Proto.ElementalDungeonsClientSetup.Types.FloorData;

/// <summary>One factory for each way of starting a battle. Contexts are copied, because screens reuse and change theirs.</summary>
public static class GameplayConfigRules
{
    private const string DungeonMusic = "st_mus_dungeon";
    private const string MagicTowerLevelPath = "Magic Tower/Magic_tower_N01";

    /// <summary>
    /// GetContextPrefix keeps progress on the same level apart for each event. Mini event m1 gives
    /// "m1:", and event e1 with area a2 gives "e1:a2:". A null context, another type, or a type
    /// whose own block is missing gives an empty prefix.
    /// </summary>
    extension(GameModeContext context)
    {
        /// <summary>Returns what stands before a level ref in the key of the level's progress.</summary>
        public string GetContextPrefix() =>
            context switch
            {
                { ContextType: GameModeContextType.MiniEventContext, MiniEventContext: { } mini } => mini.MiniEventId + ":",
                { ContextType: GameModeContextType.SpecialEventContext, SpecialEventParams: { } area } => $"{area.EventId}:{area.AreaId}:",
                _ => "",
            };
    }

    extension(GameplayConfig config)
    {
        // Among elemental dungeons, only those with a deeper floor above 0 refuse a retry.
        // CreateElementalDungeon leaves DeeperFloor at 0, so its battles can be retried, and a
        // missing parameter block counts the same way.
        public bool CanBeRetriedFromFailedScene() =>
            config.Mode switch
            {
                GameModeType.CoopCampaign => false,
                GameModeType.ElementalDungeon => config.ParamsElementalDungeon is not { DeeperFloor: > 0 },
                _ => true,
            };

        // The result serves as a loadout filter id. Apart from the two special names, it is built
        // from the enum member's name in lower case, so renaming a member changes the id. An
        // undefined value has no name and yields the fallback text instead of an exception.
        public static string GetDeeperDungeonFloorFilter(ElementalType type) =>
            "deeper_dungeon_"
            + type switch
            {
                ElementalType.Morrowen => "dark",
                ElementalType.Aether => "light",
                _ => Enum.GetName(type)?.ToLowerInvariant() ?? "invalid elementaltype",
            };

        // Sets Floor and leaves DeeperFloor at 0, with no loadout filter. The floor is cast to an
        // unsigned number, so it must not be negative.
        public static GameplayConfig CreateElementalDungeon(
            ElementalType element,
            string levelPath,
            int floor,
            uint dungeonId,
            FloorData floorData,
            string tags
        ) => CreateDungeon(element, levelPath, new() { Floor = (uint)floor, DungeonId = dungeonId }, floorData, tags, "");

        // Sets DeeperFloor instead of Floor, which is how CanBeRetriedFromFailedScene tells the
        // two kinds apart, and limits the loadout by the element's filter.
        public static GameplayConfig CreateDeeperDungeon(
            ElementalType element,
            string levelPath,
            int deeperFloor,
            uint dungeonId,
            FloorData floorData,
            string tags
        ) =>
            CreateDungeon(
                element,
                levelPath,
                new() { DeeperFloor = (uint)deeperFloor, DungeonId = dungeonId },
                floorData,
                tags,
                GetDeeperDungeonFloorFilter(element)
            );

        // The fixed difficulty 1 equals DifficultyNormal in PlayerRules; left out, it would be 0,
        // which there means merely unlocked.
        public static GameplayConfig CreateSchoolLevel(GameModeType gameMode, string levelPath) =>
            new()
            {
                Mode = gameMode,
                LevelPath = levelPath,
                DifficultyOfLevel = 1,
            };

        public static GameplayConfig CreateWaveChallenge(
            GameModeType gameMode,
            string levelPath,
            ElementalEnhancement? element,
            GameModeContext? context,
            int floor,
            int wavesPerFloor
        )
        {
            // The filter and rule text are empty strings rather than null, because protobuf string
            // properties throw on null.
            var wave = CreateFromEventPanel(gameMode, levelPath, element, "", "", context);
            wave.ParamsWaveChallenge = new() { CurrentFloor = floor, WavesPerFloor = wavesPerFloor };
            return wave;
        }

        /// <summary>Has no level: that comes with the match.</summary>
        public static GameplayConfig CreateArenaMatch(
            GameModeType gameMode,
            string loadoutFilterId,
            string gameRuleText,
            ElementalEnhancement? element
        ) => CreateFromEventPanel(gameMode, "", element, loadoutFilterId, gameRuleText, null);

        // Differs from CreateArenaMatch only in its context type, so without that context the two
        // could not be told apart.
        public static GameplayConfig CreateFriendlyArenaMatch(
            GameModeType gameMode,
            string loadoutFilterId,
            string gameRuleText,
            ElementalEnhancement? element
        ) =>
            CreateFromEventPanel(
                gameMode,
                "",
                element,
                loadoutFilterId,
                gameRuleText,
                new() { ContextType = GameModeContextType.FriendlyArenaMatch }
            );

        public static GameplayConfig CreateFromMapPanel(
            GameModeType gameMode,
            int seed,
            int difficulty,
            string levelRef,
            string levelPath,
            ElementalEnhancement? element,
            string loadoutFilterId,
            string gameRuleText,
            GameModeContext? context
        )
        {
            // The shared factory leaves seed, difficulty and level ref unset, so they are added
            // here. CreateCoopCampaignTest builds on this result in turn.
            var level = CreateFromEventPanel(gameMode, levelPath, element, loadoutFilterId, gameRuleText, context);
            level.MapLoaderConfig = new() { Seed = seed };
            level.DifficultyOfLevel = difficulty;
            level.LevelRef = levelRef;
            return level;
        }

        // Only the context is cloned, and null stays null. The elemental enhancement is stored as
        // passed, so the caller and the configuration share that object.
        public static GameplayConfig CreateFromEventPanel(
            GameModeType gameMode,
            string levelPath,
            ElementalEnhancement? element,
            string loadoutFilterId,
            string gameRuleText,
            GameModeContext? context
        ) =>
            new()
            {
                Mode = gameMode,
                LevelPath = levelPath,
                ElementalEnhancement = element,
                LoadoutFilterId = loadoutFilterId,
                GameRuleText = gameRuleText,
                GameModeContext = context?.Clone(),
            };

        public static GameplayConfig CreateBotBattle(
            GameModeType gameMode,
            string levelPath,
            ElementalEnhancement? element,
            string loadoutFilterId,
            string gameRuleText,
            GameModeContext? context,
            string botBattleId,
            int botIdx,
            CastleConquestParams? ccParams,
            RaceModeParams? rmParams
        )
        {
            // Either mode block may be null and then stays unset, since protobuf message
            // properties accept null. Both are stored as passed, not cloned.
            var battle = CreateFromEventPanel(gameMode, levelPath, element, loadoutFilterId, gameRuleText, context);
            battle.ParamsBotBattle = new() { BotBattleId = botBattleId, BotIndex = botIdx };
            battle.ParamsRaceMode = rmParams;
            battle.ParamsCastleConquest = ccParams;
            return battle;
        }

        public static GameplayConfig CreateMegaBoss(
            string levelPath,
            ElementalEnhancement? elemental,
            string bossId,
            GameProgressLocation progressLocation,
            string loadoutFilterId,
            int bossIdx,
            string stageTag,
            GameModeContext? context
        )
        {
            // Here the map loader block is present but holds only defaults, so its seed is 0.
            var battle = CreateFromEventPanel(GameModeType.MegaBoss, levelPath, elemental, loadoutFilterId, "", context);
            battle.MapLoaderConfig = new();
            // HpFraction must be set explicitly, because its default of 0 would leave the boss no
            // health instead of all of it.
            battle.ParamsMegaBoss = new()
            {
                BossId = bossId,
                ProgressType = progressLocation,
                BossIndex = bossIdx,
                HpFraction = 1,
                StageTag = stageTag,
            };
            return battle;
        }

        public static GameplayConfig CreateCoopCampaignTest(
            int seed,
            int difficulty,
            string levelPath,
            string levelRef,
            ElementalInfo? element
        )
        {
            // The element goes into ElementalInfo, not into the elemental enhancement, which is
            // passed as null. With no context either, the progress prefix is empty.
            var level = CreateFromMapPanel(GameModeType.CoopCampaign, seed, difficulty, levelRef, levelPath, null, "", "", null);
            level.ElementalInfo = element;
            return level;
        }

        // The level path is the same for each floor, so only the floor number in the parameters
        // tells them apart.
        public static GameplayConfig CreateMagicTower(GameModeType gameMode, int floor) =>
            new()
            {
                Mode = gameMode,
                LevelPath = MagicTowerLevelPath,
                ParamsMagicTower = new() { Floor = floor },
            };

        /// <summary>For opening the loadout editor when no battle is about to start.</summary>
        public static GameplayConfig CreateDummy() => new() { Mode = GameModeType.Campaign };

        // Sets a level ref as well as a path, unlike CreateSchoolLevel, but no seed, filter or
        // context.
        public static GameplayConfig CreateIntroPoi(string levelRef, string levelPath) =>
            new()
            {
                Mode = GameModeType.Campaign,
                LevelRef = levelRef,
                DifficultyOfLevel = 1,
                LevelPath = levelPath,
            };
    }

    /// <summary>
    /// The callers differ only in the floor block and the filter id. Tags arrive as one
    /// comma-separated string and are lowercased, trimmed and stripped of blanks: "Cave, ,Ice"
    /// becomes "cave" and "ice", and an empty string gives no tags. Height and seed come from the
    /// floor data, so the same data yields the same map settings.
    /// </summary>
    private static GameplayConfig CreateDungeon(
        ElementalType element,
        string levelPath,
        ElementalDungeonParams floor,
        FloorData floorData,
        string tags,
        string filterId
    ) =>
        new()
        {
            Mode = GameModeType.ElementalDungeon,
            ElementalEnhancement = new() { SuperiorPresence = { element } },
            LevelPath = levelPath,
            LoadoutFilterId = filterId,
            ParamsElementalDungeon = floor,
            MapLoaderConfig = new()
            {
                Height = floorData.Height,
                Seed = floorData.RandomSeed,
                // The map generator compares each entry with a single segment tag.
                IncludeMapTags =
                {
                    tags.ToLowerInvariant().Split(',', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries),
                },
            },
            ForceMusic = true,
            Music = DungeonMusic,
        };
}
