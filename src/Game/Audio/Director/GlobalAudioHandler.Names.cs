// What the game tells the sound project. The names are the project's own.
public sealed partial class GlobalAudioHandler
{
    /// <summary>
    /// The member names double as the texts sent to the sound project: Idle, InMenu, InGame and
    /// InTransition are built with nameof, so renaming one of those members changes what is sent.
    /// </summary>
    public enum AudioScene
    {
        Undefined = 0,
        st_gs_game = 1,
        st_gs_idle = 2,
        st_gs_meta = 3,
        st_gs_pause = 4,
        st_gs_popup_game = 5,
        st_gs_popup_meta = 6,
        st_gs_transition = 7,
        st_gs_title = 8,
        st_gs_popup_meta_fullscreen = 9,
        st_gs_popup_meta_overlay = 10,
        st_game_story = 11,
    }

    /// <summary>
    /// EnterMenu hands SetEnvironment the text "st_env_meta", which has no member here.
    /// </summary>
    public enum Environment
    {
        st_env_default = 0,
        st_env_forest = 1,
        st_env_forest_dark = 2,
        st_env_forest_magic = 3,
        st_env_village = 4,
        st_env_buildings_fire_light = 5,
        st_env_city = 6,
        st_env_buildings_fire_heavy = 7,
        st_env_castle_interior = 8,
        st_env_swamp = 9,
        st_env_volcanic = 10,
        st_env_windstorm = 11,
        st_env_snowstorm = 12,
        st_env_ice = 13,
        st_env_dimensionofdread = 14,
        st_env_desert = 15,
        st_env_beach = 16,
        st_env_jungle = 17,
        st_env_rain = 18,
        st_env_dungeon = 19,
        st_env_dungeon_air = 20,
        st_env_dungeon_dark = 21,
        st_env_dungeon_earth = 22,
        st_env_dungeon_light = 23,
        st_env_dungeon_fire = 24,
        st_env_dungeon_water = 25,
        st_env_dungeon_ice = 26,
    }

    public enum LevelType
    {
        st_leveltype_regular = 0,
        st_leveltype_boss = 1,
    }

    /// <summary>
    /// Member names serve as state texts here too: EnterMenu compares nameof(st_mus_meta) with
    /// m_previousMusicState, so the two must match letter for letter.
    /// </summary>
    public enum Music
    {
        Undefined = 0,
        st_mus_default = 1,
        st_mus_creepy = 2,
        st_mus_dungeon = 3,
        st_mus_genericbattle = 4,
        st_mus_humans = 5,
        st_mus_ice = 6,
        st_mus_meta = 7,
        st_mus_orcs = 8,
        st_mus_overthetop = 9,
        st_mus_psions = 10,
        st_mus_pvp_arena = 11,
        st_mus_pvp_race_city = 12,
        st_mus_pvp_race_jungle = 13,
        st_mus_shades = 14,
        st_mus_swamp = 15,
        st_mus_story_prologue = 16,
        st_mus_story_epilogue = 17,
    }

    /// <summary>
    /// SetMuted picks Muted or None as the state, while MuteSfx and MuteSongs name the groups.
    /// CleanUpAudio also uses None to reset ST_LevelState.
    /// </summary>
    private const string None = "None",
        Muted = "muted",
        MuteSfx = "MuteSFX",
        MuteSongs = "MuteMusic";

    /// <summary>
    /// SetGlobalState treats GameStateGroup specially: a new state there also updates LastGameState
    /// and perhaps the scene to resume.
    /// </summary>
    private const string GameStateGroup = "ST_GameState",
        MusicGroup = "ST_Music",
        StingerGroup = "ST_Stinger";

    /// <summary>
    /// SetGlobalState remembers InMenu, InGame and InStory as scenes to come back to, but not Idle
    /// or InTransition. InStory is written out because AudioScene has no member of that name.
    /// </summary>
    private const string Idle = nameof(AudioScene.st_gs_idle),
        InMenu = nameof(AudioScene.st_gs_meta),
        InGame = nameof(AudioScene.st_gs_game),
        InTransition = nameof(AudioScene.st_gs_transition),
        InStory = "st_gs_story";

    /// <summary>
    /// ExitStoryMusic sets the music group's state before it posts PlaySong.
    /// </summary>
    private const string PlaySong = "play_mus_song",
        StopSongs = "stop_mus_song_all",
        StopStingers = "stop_mus_stinger_all",
        StopAmbience = "stop_amb_all";

    /// <summary>
    /// InitAudio asks for Global, Meta and _Debug. Story is loaded when a story needs it and
    /// released after its music has stopped.
    /// </summary>
    private const string GlobalBank = "Global",
        MetaBank = "Meta",
        DebugBank = "_Debug",
        GameBank = "Game",
        StoryBank = "Story";
}
