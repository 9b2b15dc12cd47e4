public partial struct CatchArea
{
    /// <summary>Draws the area for one frame.</summary>
    public readonly void DebugDraw(Vec2 origin, Vec2 direction)
    {
        var color = DebugTools.orange;
        switch (AreaShape)
        {
            // An area without a shape still shows its origin, as two crosses two units apart on
            // each axis.
            case Shape.None:
                DebugTools.Draw2DCross(origin, 15, color);
                DebugTools.Draw2DCross(origin + new Vec2(2, 2), 15, color);
                break;
            case Shape.AimTarget:
                DebugTools.Draw2DCross(origin, 30, color);
                DebugTools.DrawCircle(origin, 30, color);
                break;
            case Shape.Circle:
                DebugTools.DrawCircle(origin, CircleRadius, color);
                break;
            case Shape.Line:
                var ahead = direction.Normalized;
                // The centre lies half a length ahead, so the rectangle begins at the origin
                // instead of straddling it: a LineLength of 200 puts the centre 100 ahead and
                // covers 0 to 200.
                DebugTools.DrawRect(origin + ahead * (LineLength / 2), new Vec2(LineWidth, LineLength), ahead, color);
                break;
            case Shape.Cone:
                DebugTools.DrawCone(origin, direction.Normalized, ConeAngle, ConeMinWidth, ConeLength, color);
                break;
            case Shape.Path:
                DrawPath(SourcePath, origin, direction);
                break;
            case Shape.MultiplePaths:
                // A null list counts as empty and draws nothing.
                foreach (var path in SourcePathList ?? [])
                    DrawPath(path, origin, direction);
                break;
            default:
                throw UnknownShape();
        }
    }

    private readonly void DrawPath(PathDef? path, Vec2 origin, Vec2 direction)
    {
        // The flight is built only for its layout. Its constructor computes the points, no effect
        // is passed, and it is dropped after drawing without being advanced.
        if (path is not null)
            new FlightData(path, origin, PathScale, direction, null).DebugDraw();
    }
}
