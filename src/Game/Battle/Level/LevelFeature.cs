/*
 * Hands the scene system a builder for the server's battle scene and fills the table of templates
 * from which replicated objects are made. The builder creates the root with its table, then a
 * camera, and adds ServerLevelScene last, when both are in place.
 */
namespace Brightoak;

/// <summary>Registers the server's battle scene.</summary>
[Feature]
public static class LevelFeature
{
    public static void Register() => Scenes.Register(ServerLevelScene.ScenePath, static () => BuildServerScene());

    /// <summary>Adds the table of replicated objects to a battle scene's root, for the server and for clients alike.</summary>
    public static SyncedObjectTypes AddSyncedObjectTypes(SceneObject root)
    {
        // A new kind of replicated object needs its own template here; server and clients share
        // this method, so their tables stay alike.
        var types = root.Add<SyncedObjectTypes>();
        types.LevelGoTemplate = TemplateOf<LevelGo>();
        types.PlayerGoTemplate = TemplateOf<PlayerGo>();
        types.CharacterServerGoTemplate = TemplateOf<CharacterServerGo>();
        types.CharacterClientGoTemplate = TemplateOf<CharacterClientGo>();
        types.PlayerMagicInstanceGoTemplate = TemplateOf<PlayerMagicInstanceGo>();
        types.OtherMagicInstanceGoTemplate = TemplateOf<OtherMagicInstanceGo>();
        types.DirectorTemplate = TemplateOf<DirectorGo>();
        types.CheatManagerTemplate = TemplateOf<CheatManagerGo>();
        types.CameraOperatorTemplate = TemplateOf<CameraOperatorGo>();
        return types;
    }

    private static void BuildServerScene()
    {
        var root = New("ServerLevelScene");
        root.Layer = Layers.Find("Server");
        AddSyncedObjectTypes(root);
        var camera = New("ServerCamera", root.Transform);
        camera.SetActive(false);
        // Shifting turns the layer's index into a mask of that layer alone: index 5 would give 32.
        camera.Add<Camera>().LayerMask = 1u << root.Layer;
        root.Add<ServerLevelScene>();
    }

    private static Template TemplateOf<T>()
        where T : NetworkBehaviour, new() => new(typeof(T).Name, static go => go.Add<T>(), false);
}
