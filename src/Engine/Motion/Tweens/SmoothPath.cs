/*
 * Cuts a spline into short straight pieces and adds up their lengths, so that a share of the
 * length can be turned into a position. The constructor fills the table of distances, which At
 * searches for the piece to interpolate; Piece computes the ends of the pieces from the points.
 */
namespace Brightoak.Engine;

/// <summary>A spline through points, traversed at constant speed.</summary>
public sealed class SmoothPath
{
    private const int PiecesPerLeg = 16;

    private readonly Vec3[] _points;
    private readonly float[] _distance;

    public SmoothPath(ReadOnlySpan<Vec3> points)
    {
        _points = points.ToArray();
        // Five points give 4 * 16 + 1 = 65 entries; none or one give a single 0, so Length still
        // works.
        _distance = new float[Math.Max(_points.Length - 1, 0) * PiecesPerLeg + 1];
        for (var i = 1; i < _distance.Length; i++)
            _distance[i] = _distance[i - 1] + Vec3.Distance(Piece(i - 1), Piece(i));
    }

    public float Length => _distance[^1];

    /// <summary>Returns the position at a fraction of the length.</summary>
    public Vec3 At(float share)
    {
        if (_points.Length == 0)
            return Vec3.Zero;
        // Written as a negation so that NaN ends here too.
        if (!(share > 0) || Length <= 0)
            return _points[Length <= 0 ? _points.Length - 1 : 0];
        if (share >= 1)
            return _points[^1];

        var walked = share * Length;
        var next = Array.BinarySearch(_distance, walked);
        // The complement is the index of the first entry beyond the distance walked.
        if (next < 0)
            next = ~next;
        next = Math.Clamp(next, 1, _distance.Length - 1);
        var step = _distance[next] - _distance[next - 1];
        return Vec3.LerpUnclamped(Piece(next - 1), Piece(next), step > 0 ? (walked - _distance[next - 1]) / step : 1);
    }

    private Vec3 Piece(int index)
    {
        // The very last index belongs to the last leg, at t = 1: with three points, index 32 gives
        // leg 1 and not 2.
        var leg = Math.Min(index / PiecesPerLeg, _points.Length - 2);
        if (leg < 0)
            return _points[0];
        var t = (index - leg * PiecesPerLeg) / (float)PiecesPerLeg;
        Vec3 b = _points[leg],
            c = _points[leg + 1];
        // The ends lack a neighbour, so one is made by mirroring the second point of the leg
        // through the first; d does the same at the other end.
        var a = leg > 0 ? _points[leg - 1] : b * 2 - c;
        var d = leg + 2 < _points.Length ? _points[leg + 2] : c * 2 - b;
        // A Catmull-Rom curve: t = 0 gives b and t = 1 gives c, so the legs meet in the points.
        return (b * 2 + (c - a) * t + (a * 2 - b * 5 + c * 4 - d) * (t * t) + (b * 3 - a - c * 3 + d) * (t * t * t)) * 0.5f;
    }
}
