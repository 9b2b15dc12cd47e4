/*
 * Connects the app shell to the rest of the client. Register fills static slots and registries
 * with the client interface, the loading tips, the scenes and the samples. Scenes are later loaded
 * by path, so this must run before the first of them is requested.
 */
using Brightoak.UI;

namespace Brightoak;

[Feature]
public static class ShellFeature
{
    public static void Register()
    {
        Init.ClientInterface = new ClientInterface();
        InitScene.Hints = LoadingHints.Create();
        AddScene<StartScene>(Globals.START_SCENE_PATH);
        AddScene<StorySequencePlayerScene>(Globals.STORY_SEQUENCE_PLAYER_SCENE_PATH);
        AddScene<LevelCompletedScene>(Globals.LEVEL_COMPLETED_SCENE_PATH);
        AddScene<LevelFailedScene>(Globals.LEVEL_FAILED_SCENE_PATH);
        // Brings its own build function, so it does not go through AddScene.
        Scenes.Register(CharacterLineupScene.Address, CharacterLineupScene.BuildScene);
        ShellSamples.Register();
    }

    /// <summary>Registers a scene that is a single canvas with its root component.</summary>
    public static void AddScene<T>(string path)
        where T : SceneRoot, ITemplate, new() =>
        Scenes.Register(path, static () => Build(typeof(T).Name, null, static root => root.Add<T>().Build(root.Rect), true));
}
