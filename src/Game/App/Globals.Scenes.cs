public static partial class Globals
{
    /// <summary>
    /// Constants are compiled into the code that uses them, so after a change every assembly that
    /// refers to one has to be rebuilt.
    /// </summary>
    public const string BOOTSTRAP_SCENE_PATH = "Assets/Scenes/Bootstrap.scene";
    /// <summary>
    /// SomethingWentWrong compares scene paths with this to destroy the Init scene last; the text
    /// must equal the scene's own path exactly, or that order is lost.
    /// </summary>
    public const string INIT_SCENE_PATH = "Assets/Scenes/Init.scene";
    public const string SERVER_INIT_SCENE_PATH = "Assets/Scenes/ServerInit.scene";
    /// <summary>
    /// Loaded by SomethingWentWrong after all other scenes are destroyed, so it can't rely on
    /// objects from them.
    /// </summary>
    public const string SWW_SCENE_PATH = "Assets/Scenes/SomethingWentWrong.scene";
    public const string START_SCENE_PATH = "Assets/Scenes/Start.scene";
    public const string MAP_SCENE_PATH = "Assets/Scenes/Map.scene";
    public const string LEVEL_SCENE_PATH = "Assets/Scenes/Level.scene";
    public const string MAINMENU_SCENE_PATH = "Assets/Scenes/MainMenu.scene";
    public const string STORY_SEQUENCE_PLAYER_SCENE_PATH = "Assets/Scenes/StorySequencePlayer.scene";
    public const string LEVEL_COMPLETED_SCENE_PATH = "Assets/Scenes/LevelCompleted.scene";
    public const string LEVEL_FAILED_SCENE_PATH = "Assets/Scenes/LevelFailed.scene";
    /// <summary>
    /// Here and in the next line the scene file is named differently from the constant, so search
    /// for the path as well when renaming.
    /// </summary>
    public const string SHOWCASE_SCENE_PATH = "Assets/Scenes/DemoLevelSelect.scene";
    public const string SHOWCASE_MAINMENU_SCENE_PATH = "Assets/Scenes/UserResearchMainMenu.scene";
    public const string PARTICLE_PLAYGROUND_SCENE_PATH = "Assets/Scenes/Debug/ParticlePlayground.scene";
    public const string SHOWCASE_HEROGALLERY_SCENE_PATH = "Assets/Scenes/HeroGallery.scene";
    /// <summary>
    /// A full path like the others, despite the missing suffix.
    /// </summary>
    public const string PERFORMANCE_TEST_SCENE = "Assets/Scenes/PerformancePlayground.scene";
    public const string DEBUG_EMPTY_SCENE_PATH = "Assets/Scenes/Debug/Empty.scene";
    public const string SERVER_LEVEL_SCENE_PATH = "Assets/Scenes/ServerLevel.scene";
}
