namespace Brightoak.Engine;

/// <summary>A kind of object that can be made again and again.</summary>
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

    /// <summary>Whether the root is a rectangle of the user interface also without a parent that is one.</summary>
    public bool IsUi { get; }
    internal Action<SceneObject> Build { get; }
}
