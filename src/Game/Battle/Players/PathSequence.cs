/// <summary>A line of points with a width, along which squads and characters walk.</summary>
public sealed partial class PathSequence
{
    private readonly List<Node> _pathNodes;
    private readonly float _width;

    /// <summary>
    /// An empty list is accepted here, but Start, End, FirstPoint and LastPoint then throw.
    /// </summary>
    public PathSequence(List<Vec2> points, float width)
    {
        _width = width;
        _pathNodes = points.ConvertAll(point => new Node { Position = point, Width = width });
    }

    public Vec2 Start => FirstPoint.Position;
    public Vec2 End => LastPoint.Position;
    /// <summary>
    /// Node is a struct, so callers get a copy, and changing it leaves the path as it was.
    /// </summary>
    public Node FirstPoint => _pathNodes[0];
    public Node LastPoint => _pathNodes[^1];
    public int NumPoints => _pathNodes.Count;

    public partial struct Node
    {
        public Vec2 Position;
        public float Width;
    }
}
