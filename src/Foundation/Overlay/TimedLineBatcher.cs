/*
 * Collects timed line strips and turns them into a single line mesh. Update ages the strips and
 * removes expired ones, and GetMesh rebuilds the mesh from those that remain. _dirty connects
 * them: adding or expiry sets it, a rebuild clears it, and ageing alone leaves the mesh as it is.
 */
using System.Runtime.InteropServices;

namespace Morrowen.DebugDraw;

/// <summary>All lines of a drawer in one mesh, which is rebuilt only after a line was added or has expired.</summary>
public sealed class TimedLineBatcher : SubDrawerBase
{
    private sealed class Line(float timeout, Color color, Vec3[] points, bool close)
    {
        /// <summary>
        /// Update changes this inside its loop, which works because Line is a class and not a
        /// struct.
        /// </summary>
        public float Timeout = timeout;
        public readonly Color Color = color;
        public readonly Vec3[] Points = points;
        public readonly bool Close = close;
    }

    private readonly List<Line> _lines = [];
    private readonly List<Vec3> _vertices = [];
    private readonly List<Color32> _colors = [];
    private readonly List<int> _indices = [];
    private Mesh _mesh = NewMesh();
    private bool _dirty;

    /// <summary>Holds on to the array. Fewer than two points are ignored.</summary>
    public void AddLineStrip(float timeout, Color color, bool close, Vec3[] points) =>
        Add(new Line(timeout, color, points, close && points.Length > 2));

    /// <summary>
    /// The conversion makes a new array, so later changes to the caller's points have no effect
    /// here.
    /// </summary>
    public void AddLineStrip(float timeout, Color color, bool close, Vec2[] points) =>
        Add(new Line(timeout, color, Array.ConvertAll(points, static p => new Vec3(p.x, p.y)), close));

    public Mesh GetMesh()
    {
        // A mesh that was destroyed elsewhere is replaced and refilled from the same lines, even
        // if none of them changed.
        if (!_dirty && Exists(_mesh))
            return _mesh;
        _dirty = false;
        if (!Exists(_mesh))
            _mesh = NewMesh();
        _vertices.Clear();
        _colors.Clear();
        _indices.Clear();
        foreach (var line in _lines)
            Append(line);
        _mesh.Clear();
        _mesh.SetVertices(CollectionsMarshal.AsSpan(_vertices));
        _mesh.SetColors(CollectionsMarshal.AsSpan(_colors));
        _mesh.SetLines(CollectionsMarshal.AsSpan(_indices));
        return _mesh;
    }

    public void Update(float dt)
    {
        foreach (var line in _lines)
            line.Timeout -= dt;
        // A line at exactly 0 stays. The "|=" keeps a rebuild that is still due from an earlier
        // Add.
        _dirty |= _lines.RemoveAll(static line => line.Timeout < 0) > 0;
    }

    protected override void DisposeInternal(bool disposing) => Release(_mesh, disposing, "Mesh not destroyed");

    private static Mesh NewMesh() => new() { Name = "_timedlinebatcher_instance_" };

    private void Add(Line line)
    {
        if (line.Points.Length < 2)
            return;
        _lines.Add(line);
        _dirty = true;
    }

    private void Append(Line line)
    {
        var first = _vertices.Count;
        var count = line.Points.Length;
        _vertices.AddRange(line.Points);
        for (var i = 0; i < count; i++)
        {
            _colors.Add(line.Color);
            // Three closed points from vertex 10 on give the pairs 10-11, 11-12 and 12-10, where
            // the remainder leads back to the start. An open strip omits the last pair.
            if (i + 1 < count || line.Close)
                _indices.AddRange([first + i, first + (i + 1) % count]);
        }
    }
}
