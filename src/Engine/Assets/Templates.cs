namespace Brightoak.Engine;

/// <summary>Objects that are built by code, under addresses like any other asset.</summary>
public static class Templates
{
    /// <summary>Registers a builder, which creates children, adds components and sets their fields. Nothing wakes while it runs.</summary>
    public static Template Add(string address, Action<SceneObject> build, params string[] labels) => Add(address, false, build, labels);

    /// <summary>The same for a template whose root is a <see cref="UiRect"/>.</summary>
    public static Template AddUi(string address, Action<SceneObject> build, params string[] labels) => Add(address, true, build, labels);

    private static Template Add(string address, bool ui, Action<SceneObject> build, string[] labels)
    {
        var template = new Template(Path.GetFileNameWithoutExtension(address), build, ui);
        Catalogue.AddReady(address, template, labels);
        return template;
    }
}
