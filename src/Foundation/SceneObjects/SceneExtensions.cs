namespace Morrowen.Utils.Runtime.Extensions;

public static class SceneExtensions
{
    /// <summary>Looks at the scene's roots only, not at their children.</summary>
    public static T? FindFirstRootComponent<T>(this Scene scene)
        where T : class
    {
        foreach (var root in scene.Roots)
        {
            if (root.Get<T>() is { } found)
                return found;
        }
        return null;
    }

    /// <summary>A name for texts in which scenes need not be told apart.</summary>
    public static string GetName(this Scene scene) => "Scene";
}
