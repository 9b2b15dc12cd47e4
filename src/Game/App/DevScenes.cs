namespace Brightoak;

/// <summary>The viewers and sample states that <c>./play --scene NAME</c> opens.</summary>
public static class DevScenes
{
    private static readonly SortedDictionary<string, Action> s_scenes = new(StringComparer.Ordinal);

    static DevScenes() => EngineHost.OnReset(s_scenes.Clear);

    public static IEnumerable<string> Names => s_scenes.Keys;

    /// <summary>Adds a scene. <paramref name="open"/> is called in place of the game's normal start.</summary>
    public static void Add(string name, Action open) => s_scenes.Add(name, open);

    /// <summary>Opens a scene. Returns false if there is none of that name.</summary>
    public static bool TryOpen(string name)
    {
        if (!s_scenes.TryGetValue(name, out var open))
            return false;
        open();
        return true;
    }
}
