public sealed partial class FlightData
{
    private const int CurvePieces = 20;

    /// <summary>Draws the whole path for one frame.</summary>
    public void DebugDraw()
    {
        for (var i = 0; i < _def.PathPoints.Length; i++)
        {
            // The flight points begin with the start position, so there is one more of them than
            // path points, and i + 1 stays in range.
            var (from, to, point) = (_flightPoints[i], _flightPoints[i + 1], _def.PathPoints[i]);
            DebugTools.DrawArrow(from, to, 25, DebugTools.orange);
            if (point.SegmentType == PathPointDef.SegmentTypes.Linear)
                continue;

            Vec2 segment = to - from,
                center = from + segment / 2;
            var isCurve = point.SegmentType == PathPointDef.SegmentTypes.Curve;
            // This must match the amplitude in EnterSegment, or the drawing departs from the
            // flight. A multiplier of 1 on a segment of 200 gives 100, a half circle through both
            // ends.
            var amplitude = point.AmplitudeMultiplier * segment.Length / 2;
            if (!isCurve)
                DebugTools.Draw2DCross(center, 100, DebugTools.orange);
            Vec2 At(float progress) =>
                isCurve ? OnCurve(from, segment, amplitude, progress) : OnHalfCircle(center, AngleOf(segment), amplitude, progress);
            // The float casts matter: integer division would give 0 for each piece but the last
            // end.
            for (var piece = 0; piece < CurvePieces; piece++)
                DebugTools.DrawLine(At(piece / (float)CurvePieces), At((piece + 1) / (float)CurvePieces), DebugTools.orange);
        }
    }
}
