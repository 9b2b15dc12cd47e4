public class TypeNameTests
{
    // A global type wins over one imported by a using, so it would silently replace the engine's in every file.
    [Fact]
    public void NoGlobalTypeHidesAnEngineType()
    {
        var engine = new[] { typeof(SceneObject), typeof(Vec2) }
            .SelectMany(type => type.Assembly.GetExportedTypes())
            .Where(type => !type.IsNested)
            .Select(type => type.Name);
        var global = new[] { typeof(Log), typeof(Init), typeof(CharacterViewerScene) }
            .SelectMany(type => type.Assembly.GetTypes())
            .Where(type => type is { IsNested: false, Namespace: null })
            .Select(type => type.Name);

        Assert.Empty(global.Intersect(engine));
    }
}
