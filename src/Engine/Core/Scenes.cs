/*
 * Keeps the list of scenes, tracks the active one and fills scenes by running registered builders.
 * Load queues a handle, which calls Activate when its turn has come; that ends the other scenes
 * for a single load, runs the builder and raises SceneLoaded. Unloading the active scene activates
 * the last remaining one or a new empty one. Builders, hooks and listeners may call back into this
 * shared state, so the order of steps matters.
 */
namespace Brightoak.Engine;

/// <summary>Loads and unloads scenes. Their builders are registered under addresses such as "Assets/Scenes/Menu.scene".</summary>
public static class Scenes
{
    private static readonly Dictionary<string, Action> s_builders = [];
    /// <summary>
    /// The second list also holds the persistent scene. As s_all lacks it, neither a single load
    /// nor UnloadNow touches it.
    /// </summary>
    private static readonly List<Scene> s_all = [],
        s_withPersistent = [];
    private static readonly List<SceneHandle> s_loading = [];
    private static Scene s_active = null!,
        s_persistent = null!;
    private static Scene? s_building;

    /// <summary>
    /// Field initialisers run before this, so the lists exist when Reset uses them; it then sets
    /// the two scenes declared as null.
    /// </summary>
    static Scenes() => Reset();

    public static event Action<Scene>? SceneLoaded,
        SceneUnloaded;

    /// <summary>Raised with the old and the new scene, when the new one is already active.</summary>
    public static event Action<Scene, Scene>? ActiveChanged;

    public static IReadOnlyList<Scene> All => s_all;

    /// <summary>The scene in which new objects are created.</summary>
    public static Scene Active
    {
        get => s_active;
        set
        {
            if (!value.IsValid)
                throw new ArgumentException($"The scene {value.Name} is not loaded");
            if (s_active == value)
                return;
            var old = s_active;
            s_active = value;
            Safe.Run(ActiveChanged, old, value);
        }
    }

    internal static Scene Kept => s_persistent;
    internal static IReadOnlyList<Scene> WithKept => s_withPersistent;
    /// <summary>
    /// A scene under construction takes the new objects even if it isn't the active one, as in an
    /// additive load.
    /// </summary>
    internal static Scene ForNewObjects => s_building ?? s_active;

    public static void Register(string address, Action builder) => s_builders[address] = builder;

    /// <summary>Loads a scene additively or, as a single one, in place of the others. The higher priority goes first.</summary>
    public static SceneHandle Load(string address, bool single, bool activate = true, int priority = 100)
    {
        var handle = new SceneHandle(address, single, activate, priority);
        s_loading.Add(handle);
        handle.Start();
        return handle;
    }

    /// <summary>Cancels every load whose scene has not been built yet.</summary>
    public static void CancelLoads()
    {
        // Cancel calls Forget, which shortens the list, so the loop comes to an end.
        while (s_loading.Count > 0)
            s_loading[^1].Cancel();
    }

    public static Handle Unload(Scene scene)
    {
        var handle = new SceneUnloadHandle(scene);
        handle.Start();
        return handle;
    }

    public static void UnloadNow(Scene scene)
    {
        if (!s_all.Remove(scene))
            return;
        s_withPersistent.Remove(scene);
        scene.End();
        // The scene has left s_all by now and cannot succeed itself: with A and B loaded,
        // unloading an active B activates A. ActiveChanged therefore comes before SceneUnloaded.
        if (s_active == scene)
            Active = s_all.Count > 0 ? s_all[^1] : AddEmpty();
        Safe.Run(SceneUnloaded, scene);
    }

    /// <summary>Moves a root object with all its children.</summary>
    public static void Move(SceneObject root, Scene to)
    {
        if (root.Transform.Parent is not null)
            throw new ArgumentException($"{root.Name} has a parent and cannot change its scene alone");
        if (root.Scene == to || root.IsDestroyed)
            return;
        // MoveToScene changes only the scene that the objects refer to, so the root lists are
        // updated here.
        root.Scene.RootTransforms.Remove(root.Transform);
        to.RootTransforms.Add(root.Transform);
        root.MoveToScene(to);
    }

    internal static void Forget(SceneHandle handle) => s_loading.Remove(handle);

    /// <summary>
    /// Only ready loads of strictly higher priority hold a handle back: 100 yields to a ready 200,
    /// but not to another 100 or to a 200 that may not activate yet.
    /// </summary>
    internal static bool IsNext(SceneHandle handle) => !s_loading.Exists(other => other.IsReady && other.Priority > handle.Priority);

    /// <summary>A single load destroys all other scenes before the new one is built.</summary>
    internal static Scene Activate(SceneHandle handle)
    {
        s_loading.Remove(handle);
        // Looked up before anything is destroyed, so an unknown address leaves the present scenes
        // intact.
        if (!s_builders.TryGetValue(handle.Address, out var builder))
            throw new KeyNotFoundException($"There is no scene \"{handle.Address}\"");

        // Remembered now, because hooks and listeners may change the active scene while the others
        // end.
        var old = s_active;
        if (handle.IsSingle)
        {
            var gone = s_all.ToArray();
            foreach (var scene in gone)
            {
                s_all.Remove(scene);
                s_withPersistent.Remove(scene);
                scene.End();
                Safe.Run(SceneUnloaded, scene);
            }
            // Destroy hooks may have created objects in a scene that was already empty.
            foreach (var scene in gone)
                scene.End();
        }

        var made = Add(handle.Address);
        if (handle.IsSingle)
        {
            s_active = made;
            Safe.Run(ActiveChanged, old, made);
        }

        // A builder may itself activate another scene, so the outer one has to be restored
        // afterwards.
        var outer = s_building;
        s_building = made;
        try
        {
            made.Build(() =>
            {
                builder();
                // Build wakes the objects after this action. What their hooks create then belongs
                // to the active scene again, or to the outer one being built.
                s_building = outer;
            });
        }
        catch
        {
            // Removes the half-built scene; the handle catches the rethrown exception and fails
            // with it.
            UnloadNow(made);
            throw;
        }
        finally
        {
            s_building = outer;
        }
        Clock.SceneLoaded();
        // The handle finishes only after this method returns, so its Scene is still null for these
        // listeners.
        Safe.Run(SceneLoaded, made);
        return made;
    }

    internal static void EndAll()
    {
        foreach (var scene in s_withPersistent.ToArray())
            scene.End();
    }

    internal static void Reset()
    {
        // Comes first because destroy hooks run here; what they register or load is cleared below
        // with the rest.
        EndAll();
        s_all.Clear();
        s_withPersistent.Clear();
        s_loading.Clear();
        s_builders.Clear();
        SceneLoaded = null;
        SceneUnloaded = null;
        ActiveChanged = null;
        s_building = null;
        s_persistent = new Scene("Kept") { IsLoaded = true };
        s_withPersistent.Add(s_persistent);
        s_active = AddEmpty();
    }

    private static Scene AddEmpty()
    {
        var scene = Add("");
        scene.IsLoaded = true;
        return scene;
    }

    private static Scene Add(string address)
    {
        var scene = new Scene(address);
        s_all.Add(scene);
        s_withPersistent.Add(scene);
        return scene;
    }
}
