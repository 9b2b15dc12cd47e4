namespace Brightoak.Engine;

/// <summary>A recipe for an object tree that can be instantiated any number of times.</summary>
public sealed class Template : Asset
{
    private static int s_lastId;

    public Template(string name, Action<SceneObject> build, bool isUi = false)
    {
        Name = name;
        Build = build;
        IsUi = isUi;
        Id = ++s_lastId;
    }

    public int Id { get; }

    /// <summary>Whether the root is a <see cref="UiRect"/> even without a UI parent.</summary>
    public bool IsUi { get; }
    internal Action<SceneObject> Build { get; }
}
