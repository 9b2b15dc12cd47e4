using Brightoak.ZelPooling;
using CharacterAssets;

namespace Brightoak;

/// <summary>What features add to the Init scene, which lives beside every other scene. Call these from a feature's <c>Register()</c>.</summary>
public static class InitScene
{
    private static readonly List<Action> s_parts = [];
    private static readonly List<ZQPoolEntry> s_pools = [];

    static InitScene() =>
        EngineHost.OnReset(static () =>
        {
            s_parts.Clear();
            s_pools.Clear();
            LoadCharacterAssets = null;
            FinishMenuArt = null;
            HasMenuArt = static () => true;
            AddPointerModule = null;
            Hints = new Hints();
        });

    public static Func<NewCharacterAssets>? LoadCharacterAssets { get; set; }

    /// <summary>Starts drawing what the menus may show and isn't drawn yet; null if that is nothing.</summary>
    public static Func<Handle?>? FinishMenuArt { get; set; }

    /// <summary>False while building a menu would have to draw its sprites first, one after another.</summary>
    public static Func<bool> HasMenuArt { get; set; } = static () => true;

    /// <summary>Replaces the engine's plain pointer module.</summary>
    public static Action<SceneObject>? AddPointerModule { get; set; }

    public static Hints Hints { get; set; } = new();
    public static IReadOnlyList<ZQPoolEntry> Pools => s_pools;

    /// <summary>
    /// Adds a builder that runs whenever the Init scene is built. What it creates wakes after the root and is destroyed by a restart.
    /// </summary>
    public static void AddPart(Action build) => s_parts.Add(build);

    /// <summary>Adds an object pool to the game's pool manager.</summary>
    public static void AddPool(ZQPoolEntry pool) => s_pools.Add(pool);

    /// <summary>Builds the scene's objects.</summary>
    /// <param name="startsGame">False makes a root for tests and viewers, which neither logs in nor loads the Start scene.</param>
    public static void Build(bool startsGame)
    {
        if (startsGame)
        {
            // First, so that it already listens when the root wakes.
            Objects.Build(nameof(ExceptionHandlerWindow), null, static root => root.Add<ExceptionHandlerWindow>().Build(root.Rect), true);
        }
        Objects.Build(nameof(Init), null, root => root.Add<Init>().Build(startsGame));
        (AddPointerModule ?? (static pointer => pointer.Add<PointerModule>()))(New("Pointer"));
        foreach (var build in s_parts)
            build();
    }
}
