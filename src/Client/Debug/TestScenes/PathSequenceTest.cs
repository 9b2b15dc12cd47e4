/*
 * Tries out PathSequence on a fixed sample path. One trolley marks the closest point found for the
 * pointer, and the other moves along the path by button. The buttons only set Movement; OnUpdate
 * reads the pointer, applies and clears the movement, runs the search and draws the result, all in
 * that order each frame.
 */
using Brightoak.UI;
using static DebugTools;

/// <summary>Shows the point on a path that is closest to the pointer, and moves a second one along the path.</summary>
public sealed class PathSequenceTest : Component
{
    public float SearchRadius = 1000;
    public float MaxStrayDist = 100;

    /// <summary>The distance by which the second trolley moves in the next frame.</summary>
    public float Movement;

    private readonly PointerStroke _stroke = new();
    private PathSequence? _path;
    /// <summary>
    /// Starts as None, so nothing is drawn for it before the first press. After the pointer is
    /// released it keeps the last result.
    /// </summary>
    private PathSequence.Trolley _trolley = PathSequence.Trolley.None;
    private PathSequence.Trolley _trolley2;

    public static void Open()
    {
        var row = TestStage.Open(new Vec2(200, 260), 500).Row();
        var scene = New("Path test").Add<PathSequenceTest>();
        // Assigns and doesn't add, so two presses within one frame move the trolley by 50 once.
        row.DevButton("Back", () => scene.Movement = -50);
        row.DevButton("Regenerate", scene.Regenerate);
        row.DevButton("Forward", () => scene.Movement = 50);
    }

    public void Regenerate()
    {
        _path = new PathSequence(
            [new(100, 100), new(200, 150), new(250, 300), new(180, 350), new(170, 450), new(270, 450), new(300, 500)],
            100
        );
        // Puts the second trolley back to its starting values together with the new path.
        _trolley2 = new PathSequence.Trolley(0, 0, 0);
    }

    protected override void OnStart() => Regenerate();

    protected override void OnUpdate()
    {
        var path = _path!;
        _stroke.Update();
        // The same trolley is both start and result, so each step continues from the last one.
        if (Movement != 0)
            path.AdvanceTrolleyOnSegment(_trolley2, Movement, clampAtEnds: false, ref _trolley2);
        // Cleared after use, or one press would move the trolley in every frame.
        Movement = 0;
        path.DebugDrawPath(Vec2.Zero, drawWidth: true);
        // Searches the whole path, from segment 0 to the last, and only while the pointer is down.
        if (_stroke.IsDown)
            path.FindClosestPoint(_stroke.LastPoint, 0, path.LastSegmentIdx, SearchRadius, MaxStrayDist, ref _trolley);
        if (!_trolley.IsNone)
        {
            // White marks a valid result and purple an invalid one. The circle and cross at the
            // pointer take the same colour, so the outcome shows at both places.
            var color = _trolley.Valid ? white : purple;
            path.DebugDrawTrolley(_trolley, color);
            DrawCircle(_stroke.LastPoint, 20, color, 4);
            Draw2DCross(_stroke.LastPoint, 5, color);
        }
        if (!_trolley2.IsNone)
            path.DebugDrawTrolley(_trolley2, _trolley2.Valid ? orange : darkOrange);
    }
}
