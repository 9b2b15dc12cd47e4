namespace Brightoak.Engine;

/// <summary>A set of objects that are loaded and unloaded together.</summary>
public sealed class Scene
{
    internal Scene(string path)
    {
        Path = path;
        Name = System.IO.Path.GetFileNameWithoutExtension(path);
    }

    public string Name { get; }

    /// <summary>The address that the scene was loaded from.</summary>
    public string Path { get; }
    public bool IsValid { get; internal set; } = true;
    public bool IsLoaded { get; internal set; }

    public IReadOnlyList<SceneObject> Roots => RootTransforms.ConvertAll(static t => t.Object);

    /// <summary>The scene's own random stream, which nothing outside it disturbs; null by default.</summary>
    public RandomStream? Random { get; set; }

    internal List<Transform> RootTransforms { get; } = [];

    /// <summary>True while the builder works: nothing wakes before it is done.</summary>
    internal bool IsBuilding { get; private set; }

    public T? FindFirst<T>(bool inactive = false)
        where T : class
    {
        for (var i = 0; i < RootTransforms.Count; i++)
        {
            if (RootTransforms[i].Object.GetInChildren<T>(inactive) is { } found)
                return found;
        }
        return null;
    }

    public override string ToString() => Name;

    internal void Build(Action builder)
    {
        IsBuilding = true;
        try
        {
            builder();
        }
        finally
        {
            IsBuilding = false;
            IsLoaded = true;
        }
        // The builder may have moved objects to the persistent scene, and a root that wakes may leave the scene.
        foreach (var root in (Transform[])[.. Scenes.Kept.RootTransforms, .. RootTransforms])
            root.Object.RefreshActivity();
    }

    internal void End()
    {
        while (RootTransforms.Count > 0)
            RootTransforms[0].Object.End();
        IsValid = IsLoaded = false;
    }
}
