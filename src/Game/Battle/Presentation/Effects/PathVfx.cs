/*
 * Draws aiming paths out of copied line segments and circle sprites, which stay in two lists and
 * are used again by the next Setup. Setup resets both indices, sends each path through Draw, and
 * then hides the copies that were not needed. Draw chooses a shape for each segment, and all
 * shapes end in AddLine, which takes the next line from the list. Paths start at this object's
 * origin, and the height gathered in _highestY places the label at the end.
 */
using CharacterAssets;
using Effects;
using Morrowen.Utils.Runtime.Extensions;

/// <summary>Shows the flight paths of an ability while a player aims it, with circles where its power will land.</summary>
public sealed class PathVfx : ScriptedVfx
{
    private const int CurvesSegments = 20;
    private const float CurveStep = 1f / CurvesSegments;

    private readonly List<Transform> _lines = [];
    private readonly List<SpriteVfx> _circles = [];
    /// <summary>
    /// The next free entry of each list. Entries below it belong to the current drawing, and those
    /// from it on are left over from earlier ones.
    /// </summary>
    private int _lineIndex,
        _circleIndex;
    private float _highestY;

    // Both are copied as often as a path needs them.
    public Transform LineSegmentTemplate { get; set; } = null!;
    public SpriteVfx SpriteCircleTemplate { get; set; } = null!;

    /// <summary>Hangs over the highest point; the owner writes it.</summary>
    public WorldLabel? AbilityName { get; set; }

    /// <param name="length">From the hero to the aimed point.</param>
    public void Setup(PathDef[] pathDefs, float length, string name)
    {
        _highestY = 0;
        _lineIndex = 0;
        _circleIndex = 0;
        // The templates are on only while paths are drawn, because missing copies are made from
        // them then and nothing switches a new copy on by itself.
        SwitchTemplates(true);
        // Copies hidden by an earlier call must come back before drawing, as AddLine and AddCircle
        // do not activate what they reuse.
        foreach (var line in _lines)
            line.Object.SetActive(true);
        foreach (var circle in _circles)
            circle.Object.SetActive(true);

        foreach (var path in pathDefs)
            Draw(path, length);

        // If the last call used 40 lines and this one 21, the entries 21 to 39 are hidden here.
        for (var i = _lineIndex; i < _lines.Count; i++)
            _lines[i].Object.SetActive(false);
        for (var i = _circleIndex; i < _circles.Count; i++)
            _circles[i].Object.SetActive(false);
        if (Exists(AbilityName))
            AbilityName.Transform.SetLocalY(_highestY + AbilityName.RenderedSize.y);
        SwitchTemplates(false);
    }

    public static void SetupLineSegment(Transform segmentTransform, Vec2 a, Vec2 b, float width)
    {
        var span = b - a;
        var length = span.Length;
        if (length == 0)
            return;
        // The segment sits at the middle of its two points, since its sprite stretches to both
        // sides.
        segmentTransform.SetLocalXY(a + span / 2);
        segmentTransform.Object.Get<SpriteDrawer>()?.Stretch(length, width);
        segmentTransform.SetLocalRotationAlong(span / length);
    }

    /// <summary>Bulges to the left of the path, or to the right with a negative radius.</summary>
    public void DrawCurve(Vec2 from, Vec2 to, float radius, float lineWidth)
    {
        // Making all lines up front reports the new children once instead of once for each line.
        EnsureLines(_lineIndex + CurvesSegments);
        var span = to - from;
        var side = MathTools.PerpCcw(span.Normalized);
        var last = from;
        for (var i = 1; i <= CurvesSegments; i++)
        {
            var t = i * CurveStep;
            // The sine is 0 at both ends and 1 halfway, so the curve meets its points exactly.
            // From (0, 0) to (100, 0) with a radius of 30, step 10 lies at (50, 30).
            var next = from + span * t + side * (MathF.Sin(t * MathF.PI) * radius);
            AddLine(last, next, lineWidth);
            last = next;
        }
    }

    public void HalfCircle(Vec2 from, Vec2 to, Vec2 radius, float lineWidth)
    {
        EnsureLines(_lineIndex + CurvesSegments);
        var start = Vec2.SignedAngle(Vec2.Right, to - from) / MathTools.RadToDeg;
        var centre = (from + to) / 2;
        // The sweep starts at the far point with a positive radius and at the near one with a
        // negative radius. From (0, 0) to (100, 0), a radius of 50 runs from (100, 0) over (50,
        // 50) to (0, 0), and -50 runs from (0, 0) over (50, -50) to (100, 0). Starting at the
        // wrong end would draw a line straight across.
        var last = radius.x > 0 ? to : from;
        for (var i = 1; i <= CurvesSegments; i++)
        {
            var (sin, cos) = MathF.SinCos(start + i * CurveStep * MathF.PI);
            var next = centre + new Vec2(radius.x * cos, radius.y * sin);
            AddLine(last, next, lineWidth);
            _highestY = MathF.Max(_highestY, next.y);
            last = next;
        }
    }

    private void Draw(PathDef path, float length)
    {
        var from = Vec2.Zero;
        for (var i = 0; i < path.PathPoints.Length; i++)
        {
            var point = path.PathPoints[i];
            var span = new Vec2(point.Coordinate[0], point.Coordinate[1]);
            // Coordinates are steps from the previous point, and each axis is scaled on its own.
            // With a length of 200 and a MinSegmentLength of 10, a step of (0.5, 2) that scales
            // only in x leads 100 to the side and 20 up.
            var scale = new Vec2(point.CanScale[0] ? length : path.MinSegmentLength, point.CanScale[1] ? length : path.MinSegmentLength);
            var to = from + scale * span;
            _highestY = MathF.Max(_highestY, to.y);
            var half = point.AmplitudeMultiplier / 2;
            switch (point.SegmentType)
            {
                case PathPointDef.SegmentTypes.Linear:
                    AddLine(from, to, point.PreviewWidth);
                    break;
                case PathPointDef.SegmentTypes.Curve:
                    DrawCurve(from, to, scale.x * half, point.PreviewWidth);
                    break;
                case PathPointDef.SegmentTypes.HalfCircle:
                    // With half at 0.5, a span of (1, 0) and a scale of 200 on both axes, the
                    // radius is 100, half the distance, so the arc meets both points.
                    HalfCircle(from, to, scale * (half * span.Length), point.PreviewWidth);
                    break;
                default:
                    throw new ArgumentOutOfRangeException(nameof(path), point.SegmentType, "A path has a segment of unknown type");
            }
            // PowerDefTriggerAtPoint counts from 1, so 2 puts the circle at the end of the second
            // segment and 0 draws none.
            if (path.Power is { } power && power.SpellId != 0 && i + 1 == path.PowerDefTriggerAtPoint)
                AddCircle(to, DiameterOf(path, power));
            from = to;
        }
    }

    private static float DiameterOf(PathDef path, PowerDef power)
    {
        // The path's own area goes before the spell's. A spell that can't be found gives a
        // diameter of 0.
        if (path.PowerCatchArea is { } area)
            return area.Convert().GetDiameter();
        return NewCharacterAssets.Instance?.GetSpellAsset(power.SpellId)?.Def is { } spell
            ? Targeting.GetCatchAreaForSpell(spell, power.SpellModIds).GetDiameter()
            : 0;
    }

    /// <summary>Two equal points need no line.</summary>
    private void AddLine(Vec2 from, Vec2 to, float width)
    {
        if ((to - from).Length == 0)
            return;
        EnsureLines(_lineIndex + 1);
        SetupLineSegment(_lines[_lineIndex++], from, to, width);
    }

    private void AddCircle(Vec2 at, float diameter)
    {
        if (_circleIndex == _circles.Count)
        {
            var made = Instantiate(SpriteCircleTemplate, Transform);
            made.SetFunctionalRadius(SpriteCircleTemplate.FunctionalRadius);
            _circles.Add(made);
            OnInstantiateChildObject();
        }
        var circle = _circles[_circleIndex++];
        circle.SetDiameter(diameter);
        circle.Transform.LocalPosition = at;
        circle.Play();
    }

    private void EnsureLines(int count)
    {
        // The list only grows, so copies from longer paths remain for later ones.
        if (_lines.Count >= count)
            return;
        while (_lines.Count < count)
            _lines.Add(Instantiate(LineSegmentTemplate.Object, Transform).Transform);
        OnInstantiateChildObject();
    }

    private void SwitchTemplates(bool on)
    {
        LineSegmentTemplate.Object.SetActive(on);
        SpriteCircleTemplate.Object.SetActive(on);
    }
}
