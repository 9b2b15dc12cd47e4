/*
 * Tests the hit and rim geometry of ShapeBase by eye. Open builds the stage, adds the component
 * and gives it controls that set _mode and _rimOffset. Each frame OnUpdate first brings the stroke
 * up to date, then draws the probe that the mode makes of it, and then draws each shape in the
 * colour that IsHit picks. The stroke keeps its points after release, so the last probe stays on
 * show.
 */
using Brightoak.UI;
using static DebugTools;

/// <summary>Shows which of six shapes a shape that is drawn with the pointer hits, and where their rims lie.</summary>
public sealed class ShapeTest : Component
{
    /// <summary>
    /// None and Rim test no hits: IsHit answers false for them, and the shapes stay green.
    /// </summary>
    public enum Mode
    {
        None = 0,
        Line = 1,
        LineSegment = 2,
        Circle = 3,
        Rim = 4,
        Cone = 5,
    }

    private const float LineWidth = 28;
    private const float ConeMinWidth = 80;
    private const float ConeAngle = 30;
    private const float MarkRadius = 8;

    private readonly ShapeBase[] _shapes =
    [
        new ShapeCircle(50),
        new ShapeCircle(100),
        new ShapeCircle(37),
        new ShapeEllipse(new(100, 100)),
        new ShapeEllipse(new(50, 100)),
        new ShapeEllipse(new(34, 163)),
    ];
    private readonly PointerStroke _stroke = new();
    private Mode _mode = Mode.LineSegment;
    private float _rimOffset;

    private Vec2 From => _stroke.FirstPoint;
    private Vec2 To => _stroke.LastPoint;
    private Vec2 Direction => (To - From).Normalized;
    /// <summary>
    /// Serves as the radius in Circle mode: a stroke from (0, 0) to (30, 40) gives a circle of
    /// radius 50 around its start.
    /// </summary>
    private float Length => (To - From).Length;

    public static void Open()
    {
        // Shows x from -100 to 1100, which takes in the three columns at 100, 500 and 900.
        var controls = TestStage.Open(new Vec2(500, 200), 1200);
        var scene = New("Shape test").Add<ShapeTest>();
        controls.Toggle(DevText.Of("Offset from the rim"), on => scene._rimOffset = on ? 30 : 0);
        foreach (var modes in Enum.GetValues<Mode>().Chunk(3))
        {
            var row = controls.Row();
            foreach (var mode in modes)
                row.DevButton($"{mode}", () => scene._mode = mode);
        }
    }

    protected override void OnUpdate()
    {
        _stroke.Update();
        DrawProbe();
        foreach (var (index, shape) in _shapes.Index())
        {
            // Three to a row, 400 apart: index 4 gives column 1 and row 1, so (500, 500).
            var position = new Vec2(100 + index % 3 * 400, 100 + index / 3 * 400);
            DrawRimMarks(shape, position);
            shape.DebugDraw(position, IsHit(shape, position) ? brightGreen : green);
        }
    }

    private bool IsHit(ShapeBase shape, Vec2 position) =>
        _mode switch
        {
            Mode.Line => shape.IntersectsLine(position, From, Direction),
            Mode.LineSegment => shape.IntersectsLineSegment(position, From, Direction, LineWidth, Length),
            Mode.Circle => shape.IntersectsCircle(position, From, Length),
            Mode.Cone => shape.IntersectsCone(position, From, Direction, ConeAngle, ConeMinWidth, Length),
            _ => false,
        };

    private void DrawProbe()
    {
        switch (_mode)
        {
            case Mode.None:
                return;
            case Mode.Line:
                // Stretched by the stroke itself: one that is 1 unit long runs on for 10000 units
                // past both ends.
                DrawLine(From - (To - From) * 10000, To + (To - From) * 10000, orange);
                break;
            case Mode.LineSegment:
                // Half the width to each side, 14 and 14, so the strip drawn is as wide as the
                // LineWidth that IsHit passes on.
                var side = MathTools.PerpCw(Direction) * (LineWidth / 2);
                DrawPolygon(brightOrange, (ReadOnlySpan<Vec2>)[From - side, To - side, To + side, From + side]);
                break;
            case Mode.Circle:
                DrawCircle(From, Length, orange);
                break;
            case Mode.Cone:
                DrawCone(From, Direction, ConeAngle, ConeMinWidth, Length, orange);
                break;
        }
        // Rim mode measures from the last point alone, so the start of the stroke gets no mark.
        if (_mode != Mode.Rim)
            DrawCircle(From, MarkRadius, brightOrange);
        DrawCircle(To, MarkRadius, brightOrange);
    }

    private void DrawRimMarks(ShapeBase shape, Vec2 position)
    {
        if (_mode == Mode.Circle)
        {
            // The second shape is the probe itself, a circle around From with the stroke's length
            // as its radius.
            var start = shape.GetClosestPointOnRim(position, From, 0);
            DrawLine(start, start + shape.GetDirectionFromRimToRim(position, new ShapeCircle(Length), From), darkBlue);
        }
        if (_mode != Mode.Rim)
            return;
        var closest = shape.GetClosestPointOnRim(position, To, 0);
        DrawCircle(closest, MarkRadius, yellow, 4);
        DrawLine(closest, closest + shape.GetDirectionFromRimToPoint(position, To), darkBlue);
        // Without an offset this mark would lie on the closest point, which is drawn already.
        if (_rimOffset != 0)
            DrawCircle(shape.GetClosestPointOnRim(position, To, _rimOffset), 6, orange, 4);
        DrawCircle(shape.GetFurthestPointOnRim(position, To, 0), MarkRadius, yellow, 3);
    }
}
