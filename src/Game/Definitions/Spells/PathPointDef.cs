/// <summary>A point of a flight path, with the segment that leads to it.</summary>
public sealed class PathPointDef
{
    public enum SegmentTypes
    {
        Linear = 0,
        Curve = 1,
        HalfCircle = 2,
    }

    /// <summary>x and y from the previous point; y points where the caster looks.</summary>
    public float[] Coordinate = [0, 0];

    public SegmentTypes SegmentType;

    /// <summary>The bulge of a curve, compared with half its length.</summary>
    public float AmplitudeMultiplier = 1;

    /// <summary>World units a second. A flight without speed never ends.</summary>
    public float Speed;

    /// <summary>Whether x and y grow with the path's length. Otherwise they count in its smallest segments.</summary>
    public bool[] CanScale = [false, false];

    /// <summary>Degrees a step.</summary>
    public float RotationSpeed;

    public float PreviewWidth = 20;

    /// <summary>Seconds at the point.</summary>
    public float WaitTime;

    public PathPointDef Copy(bool mirrored)
    {
        var copy = (PathPointDef)MemberwiseClone();
        if (!mirrored)
            return copy;
        copy.Coordinate = [-Coordinate[0], Coordinate[1]];
        copy.AmplitudeMultiplier = -AmplitudeMultiplier;
        copy.RotationSpeed = -RotationSpeed;
        return copy;
    }
}
