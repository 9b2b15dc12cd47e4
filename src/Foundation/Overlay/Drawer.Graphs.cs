namespace Morrowen.DebugDraw;

public sealed partial class Drawer
{
    /// <summary>Adds a graph from the upper left (x1, y1) to the lower right (x2, y2), and returns its id. It stays until it is removed.</summary>
    public uint AddGraph(
        GraphType type,
        float x1,
        float y1,
        float x2,
        float y2,
        Color color,
        int sampleCount,
        float initialPeak,
        float primaryMarking,
        float gridSpacing,
        bool adjustPeak
    )
    {
        var graph = _graphPool.Take();
        graph.Setup(type);
        graph.GraphDrawer.Setup(sampleCount, initialPeak, color, primaryMarking, gridSpacing, adjustPeak);
        graph.GraphDrawer.Timeout = NO_TIMEOUT;
        Quad.FillMesh(graph.GraphDrawer.Mesh, x1, y1, x2, y2);
        _graphs.Add(_nextDrawerId, graph);
        return _nextDrawerId++;
    }

    public void MoveGraph(uint id, float x1, float y1, float x2, float y2)
    {
        if (_graphs.TryGetValue(id, out var graph))
            Quad.FillMesh(graph.GraphDrawer.Mesh, x1, y1, x2, y2);
    }

    public void AddSampleToGraph(uint id, float value, float shadowValue) => _graphs.GetValueOrDefault(id)?.AddSample(value, shadowValue);

    public void RemoveGraph(uint id)
    {
        if (_graphs.Remove(id, out var graph))
            _graphPool.Return(graph);
    }

    /// <summary>The last data points; zeros for an unknown id.</summary>
    public (float Value, float Shadow) GetGraphValues(uint id) =>
        _graphs.TryGetValue(id, out var graph) ? (graph.LastDataPoint, graph.LastShadowDataPoint) : (0, 0);
}
