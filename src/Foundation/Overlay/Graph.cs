/*
 * Derives one data point each for the main and the shadow series, and passes both to its
 * GraphDrawer. Delta and Edge compare an input with the one before it. Graphs are pooled, so Setup
 * must run before each new use to forget the last inputs.
 */
namespace Morrowen.DebugDraw;

/// <summary>Turns a graph's inputs into data points: the values themselves, their changes, or whether they changed.</summary>
public sealed class Graph : SubDrawerBase
{
    private Drawer.GraphType _graphType;
    private float _lastInput;
    private float _lastShadowInput;

    public GraphDrawer GraphDrawer { get; } = new();
    public float LastDataPoint { get; private set; }
    public float LastShadowDataPoint { get; private set; }

    public void Setup(Drawer.GraphType graphType)
    {
        _graphType = graphType;
        _lastInput = 0;
        _lastShadowInput = 0;
    }

    public void AddSample(float input, float shadowInput)
    {
        // Both points are computed before the last inputs are replaced; otherwise Delta and Edge
        // would compare an input with itself.
        LastDataPoint = ToDataPoint(input, _lastInput);
        LastShadowDataPoint = ToDataPoint(shadowInput, _lastShadowInput);
        _lastInput = input;
        _lastShadowInput = shadowInput;
        GraphDrawer.AddSample(LastDataPoint, LastShadowDataPoint);
    }

    protected override void DisposeInternal(bool disposing) => GraphDrawer.Dispose(disposing);

    /// <summary>
    /// After Setup, the inputs 5, 5, 8 give 5, 0, 3 as Delta and 1, 0, 1 as Edge.
    /// </summary>
    private float ToDataPoint(float input, float last) =>
        _graphType switch
        {
            Drawer.GraphType.Value => input,
            Drawer.GraphType.Delta => input - last,
            Drawer.GraphType.Edge => input == last ? 0 : 1,
            _ => throw new ArgumentOutOfRangeException(nameof(_graphType), _graphType, null),
        };
}
