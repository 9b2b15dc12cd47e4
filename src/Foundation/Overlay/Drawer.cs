namespace Morrowen.DebugDraw;

/// <summary>
/// Debug lines, rectangles, texts and graphs over a camera's image, in pixels from its lower left corner. Everything is added with a
/// timeout in seconds; a timeout of 0 shows it for one frame.
/// </summary>
public sealed partial class Drawer : SubDrawerBase
{
    public enum GraphType
    {
        Value,
        Delta,
        Edge,
    }

    /// <summary>Keeps a rectangle or a text until it is removed. A line shows once, as with any negative timeout.</summary>
    public const float NO_TIMEOUT = float.MinValue;
    public const uint INVALID_DRAWER_ID = 0;

    private readonly Material _standardColorMaterial = new("Sprite");
    private readonly TextRenderer? _textRenderer;
    private readonly TimedLineBatcher _lines = new();
    private readonly SimplePool<MeshDrawer> _quadMeshPool = new(20, 10, GenericDispose, null, static quad => quad.Clear());
    private readonly Dictionary<Material, List<MeshDrawer>> _quadMeshDrawers = [];
    private readonly SimplePool<Graph> _graphPool = new(10, 10, GenericDispose, null, null);
    private readonly Dictionary<uint, Graph> _graphs = new(20);
    private readonly SimplePool<TextMeshDrawer> _textMeshPool = new(20, 10, GenericDispose, null, static text => text.Clear());
    private readonly Dictionary<uint, TextMeshDrawer> _textMeshDrawers = new(20);
    private TextStyling? _textStyling;
    private Material? _textMaterial;
    private uint _nextDrawerId = 1;

    /// <summary>Takes ownership of the renderer. Without one the drawer ignores texts.</summary>
    public Drawer(TextRenderer? textRenderer = null) => _textRenderer = textRenderer;

    /// <summary>Draws rectangles, graphs, lines and texts, in this order, and ages them.</summary>
    public void Render(Camera camera, in Matrix4 toWorld, float dt)
    {
        // Grouped by material, so that each group costs one change of it.
        foreach (var group in _quadMeshDrawers.Values)
            RenderQuads(group, camera, toWorld, dt);
        foreach (var (id, graph) in _graphs)
        {
            var drawer = graph.GraphDrawer;
            camera.DrawMesh(drawer.Mesh, toWorld, drawer.Material);
            drawer.Timeout -= dt;
            if (HasExpired(drawer.Timeout))
                RemoveGraph(id);
        }
        camera.DrawMesh(_lines.GetMesh(), toWorld, _standardColorMaterial);
        _lines.Update(dt);
        foreach (var (id, text) in _textMeshDrawers)
        {
            camera.DrawMesh(text.Mesh, toWorld, GetOrCreateTextMaterial());
            text.UpdateTimeout(dt);
            if (HasExpired(text.Timeout))
                RemoveText(id);
        }
    }

    protected override void DisposeInternal(bool disposing)
    {
        DisposeEntries(_quadMeshDrawers.Values.SelectMany(static group => group), _quadMeshPool, disposing);
        DisposeEntries(_textMeshDrawers.Values, _textMeshPool, disposing);
        DisposeEntries(_graphs.Values, _graphPool, disposing);
        _textRenderer?.Dispose(disposing);
        _lines.Dispose(disposing);
        Release(_standardColorMaterial, disposing, "Color Material not destroyed");
        Release(_textMaterial, disposing, "Text Material not destroyed");
    }

    private void RenderQuads(List<MeshDrawer> group, Camera camera, in Matrix4 toWorld, float dt)
    {
        var live = 0;
        for (var i = 0; i < group.Count; i++)
        {
            var quad = group[i];
            camera.DrawMesh(quad.Mesh, toWorld, quad.Material);
            quad.UpdateTimeout(dt);
            if (HasExpired(quad.Timeout))
                _quadMeshPool.Return(quad);
            else
                group[live++] = quad;
        }
        group.RemoveRange(live, group.Count - live);
    }

    // A frame's time is far too small to change NO_TIMEOUT when it is subtracted.
    private static bool HasExpired(float timeout) => timeout is > NO_TIMEOUT and < 0;

    private static void DisposeEntries<T>(IEnumerable<T> live, SimplePool<T> pool, bool disposing)
        where T : class, new()
    {
        foreach (var entry in live)
            pool.Return(entry);
        pool.Dispose(disposing);
    }

    private static void GenericDispose(SubDrawerBase entry, bool disposing) => entry.Dispose(disposing);
}
