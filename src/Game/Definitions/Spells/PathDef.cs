/// <summary>A flight path.</summary>
public sealed class PathDef
{
    /// <summary>Without the start.</summary>
    public PathPointDef[] PathPoints = [];

    public VfxRefDef RunningVfx;
    public bool ShouldVfxRotateWithParent;

    /// <summary>World units.</summary>
    public float MinSegmentLength = 1;

    /// <summary>The last point keeps to the caster, wherever it has gone.</summary>
    public bool OverrideLastPoint;

    public int PowerDefTriggerAtPoint;

    /// <summary>Resolves once, at the point above.</summary>
    public PowerDef? Power;

    public CatchAreaDef? PowerCatchArea;

    /// <summary>Seconds until the flight begins.</summary>
    public float Delay;

    /// <summary>Returns a copy with points of its own. A client that sees the world mirrored needs left and right swapped.</summary>
    public PathDef Copy(bool mirrored)
    {
        var copy = (PathDef)MemberwiseClone();
        copy.PathPoints = Array.ConvertAll(PathPoints, point => point.Copy(mirrored));
        return copy;
    }
}
