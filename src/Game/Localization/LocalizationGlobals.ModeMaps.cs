/*
 * Holds the titles and descriptions of game modes and the names of features. GetLocalizedKey and
 * GetLevelProgressGameModeLocalizedKey return stored keys from here, while GetGameModeName and
 * GetGameModeInfo turn the plain strings into "table/entry" ids. A new mode may therefore need a
 * row in several maps.
 */
using Proto;
using static Proto.GameplayConfig.Types;

public static partial class LocalizationGlobals
{
    /// <summary>
    /// MegaBoss holds the solo title here; the clan title comes from the overload that also takes a
    /// location. Entries do not follow the enum names: MeetInTheMiddle reads "gm:duel_title".
    /// </summary>
    private static readonly Dictionary<GameModeType, LocalizedKey> GameModeToLocalizedKeys = new()
    {
        [GameModeType.CastleConquest] = MetaGame("gm:castle_conquest_title"),
        [GameModeType.RaceMode] = MetaGame("gm:hero_race_title"),
        [GameModeType.Basic2V2] = MetaGame("gm:team_battle_title"),
        [GameModeType.MeetInTheMiddle] = MetaGame("gm:duel_title"),
        [GameModeType.WaveChallenge] = MetaGame("gm:wave_challenge_title"),
        [GameModeType.MegaBoss] = MetaGame("gm:solo_mega_boss_title"),
        [GameModeType.EventsModeLevel] = MetaGame("gm:level_challenge_title"),
        [GameModeType.MagicTower] = MetaGame("gm:magic_tower_title"),
        [GameModeType.BotBattleCastleConquest] = MetaGame("gm:bot_battle_castle_conquest_title"),
        [GameModeType.BotBattleRaceMode] = MetaGame("gm:bot_battle_race_mode_title"),
    };

    public static readonly LocalizedKey GAME_MODE_CLAN_MEGA_BOSS = MetaGame("gm:clan_mega_boss_title");

    /// <summary>
    /// Covers fewer modes than the key map. For a missing mode such as MagicTower, GetGameModeName
    /// returns "MetaGameTexts/", which FromFullId turns into a key with an empty entry, so IsValid
    /// is false.
    /// </summary>
    private static readonly Dictionary<GameModeType, string> _gameModeName = new()
    {
        [GameModeType.CastleConquest] = "gm:castle_conquest_title",
        [GameModeType.RaceMode] = "gm:hero_race_title",
        [GameModeType.WaveChallenge] = "gm:wave_challenge_title",
        [GameModeType.MegaBoss] = "gm:mega_boss_title",
        [GameModeType.EventsModeLevel] = "gm:level_challenge_title",
    };

    /// <summary>
    /// Has the same modes as _gameModeName; keep the two in step, or a mode shows a title without a
    /// description.
    /// </summary>
    private static readonly Dictionary<GameModeType, string> _gameModeInfo = new()
    {
        [GameModeType.CastleConquest] = "gm:castle_conquest_info",
        [GameModeType.RaceMode] = "gm:hero_race_info",
        [GameModeType.WaveChallenge] = "gm:wave_challenge_info",
        [GameModeType.MegaBoss] = "gm:mega_boss_info",
        [GameModeType.EventsModeLevel] = "gm:level_challenge_info",
    };

    /// <summary>
    /// ShowLockedToast puts these names into its message, so a feature without a row has the text
    /// of the EMPTY key there.
    /// </summary>
    private static readonly Dictionary<FeatureId, LocalizedKey> FeatureNameMap = new()
    {
        [FeatureId.Clan] = MetaGame("ft:clans"),
        [FeatureId.Shop] = MetaGame("ft:shop"),
        [FeatureId.ArenaMenu] = MetaGame("ft:arena"),
        [FeatureId.CampaignCoop] = MetaGame("ft:coop"),
        [FeatureId.Expedition] = MetaGame("ft:expedition"),
        [FeatureId.ElementalDungeon] = MetaGame("ft:elemental_dungeons"),
        [FeatureId.SpecialEvent] = MetaGame("ft:event"),
        [FeatureId.DailyBonus] = MetaGame("ft:daily_bonus"),
        [FeatureId.AutoEquip] = MetaGame("ft:auto_equip"),
        [FeatureId.LoadoutStore] = MetaGame("ft:loadout_storage"),
        [FeatureId.SpecialSouls] = MetaGame("ft:special_souls"),
        [FeatureId.DeeperDungeons] = MetaGame("ft:deeperdungeons"),
    };

    /// <summary>
    /// Keyed by the GameMode enum of LevelProgress, not by GameModeType, although both have a
    /// WaveChallenge. A row in one map does not serve the other.
    /// </summary>
    private static readonly Dictionary<LevelProgress.Types.GameMode, LocalizedKey> LevelProgressGameModeMap = new()
    {
        [LevelProgress.Types.GameMode.Campaign] = LocalizationEntries.GM_CAMPAIGN_TITLE,
        [LevelProgress.Types.GameMode.Arena] = LocalizationEntries.GM_ARENA_TITLE,
        [LevelProgress.Types.GameMode.WaveChallenge] = LocalizationEntries.GM_WAVE_CHALLENGE_TITLE,
        [LevelProgress.Types.GameMode.EventCampaign] = LocalizationEntries.GM_LEVEL_CHALLENGE_TITLE,
        [LevelProgress.Types.GameMode.ElementalDungeon] = LocalizationEntries.GM_ELEMENTAL_DUNGEON_TITLE,
        [LevelProgress.Types.GameMode.BotBattle] = LocalizationEntries.GM_BOT_BATTLE_TITLE,
    };
}
