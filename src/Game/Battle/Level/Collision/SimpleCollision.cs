/// <summary>
/// Keeps characters apart from each other, out of walls and in the world: each is a circle, moved until they no longer overlap. Lengths
/// are level units.
/// </summary>
public sealed partial class SimpleCollision(LevelGo levelGo)
{
    /// <summary>What a step or a trace takes into account.</summary>
    [Flags]
    public enum Mask
    {
        CharacterCharacter = 1,
        CharacterWorld = 2,
        CharacterDistanceField = 4,
        CharacterBounds = 8,
        Everything = -1,
    }

    private readonly LevelGo _levelGo = levelGo;

    // The radius against walls, and the least one among team mates.
    private float _environmentDist;
    private float _worldBoundMinX;
    private float _worldBoundMaxX;
    private readonly List<CollisionLine> _lines = [];
    private readonly List<CollisionCircle> _circles = [];
    private AStar? _pathFinder;

    public float WorldBoundsXMin => _worldBoundMinX;
    public float WorldBoundsXMax => _worldBoundMaxX;

    public void SetWorldConstants(float environmentCollisionSize, float minX, float maxX)
    {
        _environmentDist = environmentCollisionSize;
        _worldBoundMinX = minX;
        _worldBoundMaxX = maxX;
    }

    public void AddCircle(CollisionCircle circle)
    {
        if (_circles.Contains(circle))
            return;
        _circles.Add(circle);
        circle.FriendlyRadius = Math.Max(circle.FriendlyRadius, _environmentDist);
    }

    public void RemoveCircle(CollisionCircle circle) => _circles.Remove(circle);

    internal bool Contains(CollisionCircle circle) => _circles.Contains(circle);

    public CollisionLine AddLine(Vec2 start, Vec2 end)
    {
        var line = new CollisionLine(start, end);
        _lines.Add(line);
        return line;
    }

    public void AddPathFinder(AStar? pathFinder) => _pathFinder = pathFinder;

    /// <summary>The world ends to the left and to the right only.</summary>
    public bool IsPointInWorld(Vec2 pos) => pos.x >= _worldBoundMinX && pos.x <= _worldBoundMaxX;

    public void DebugDrawCollisionWorld(Vec2 sceneOffset, bool isDrawingServer)
    {
        if (!isDrawingServer)
            return;
        foreach (var line in _lines)
        {
            var start = new Vec2(line.X1, line.Y1) + sceneOffset;
            DebugTools.DrawLine(start, start + new Vec2(line.Dx, line.Dy), Color.Magenta);
        }
        foreach (var circle in _circles)
        {
            var color = circle.Disabler.IsOpen() ? Color.Grey : Color.Red;
            var center = circle.Position + sceneOffset;
            DebugTools.DrawCircle(center, circle.FriendlyRadius, color * 0.85f);
            DebugTools.DrawCircle(center, circle.Radius, color);
            DebugTools.Draw2DCross(center, _environmentDist, color);
            DebugTools.DrawCircle(center, _environmentDist, color);
        }
    }
}
