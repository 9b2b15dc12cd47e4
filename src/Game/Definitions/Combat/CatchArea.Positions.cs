public partial struct CatchArea
{
    /// <summary>Shapes without a surface of their own answer with the origin.</summary>
    public readonly Vec2 GetRandomPositionInArea(Vec2 origin, Vec2 direction)
    {
        switch (AreaShape)
        {
            case Shape.Line:
                // The share across is shifted by a half because the origin lies in the middle of
                // the near side, while the share along starts at the origin. With a length of 200,
                // a width of 40 and draws of 0.5 and 0.75, the point lies 100 ahead and 10 to the
                // side.
                var along = Rng.Value();
                var across = Rng.Value() - 0.5f;
                var ahead = direction.Normalized;
                return origin + ahead * (along * LineLength) + MathTools.PerpCcw(ahead) * (across * LineWidth);
            case Shape.Circle:
                return origin + Rng.PointInCircle() * CircleRadius;
            default:
                return origin;
        }
    }

    /// <summary>Walks the outline: circles from the direction on, lines from the origin on, both counter to the clock.</summary>
    public readonly Vec2 GetFractionalPositionOnPerimeter(float fraction, Vec2 origin, Vec2 direction) =>
        AreaShape switch
        {
            Shape.Circle => origin + MathTools.Rotate2D(direction.Normalized * CircleRadius, fraction * MathF.Tau),
            Shape.Line => OnRectangle(fraction, origin, direction.Normalized),
            _ => origin,
        };

    /// <summary>
    /// A circle is crossed from its back to its front, other shapes from the origin to their full
    /// reach. With a radius of 100, a fraction of 0.25 lies 50 behind the origin. Shapes without a
    /// size have a reach of 0, so both ends are the origin.
    /// </summary>
    public readonly Vec2 GetFractionalPositionOnCenterLine(float fraction, Vec2 origin, Vec2 direction)
    {
        var ahead = direction.Normalized;
        var from = AreaShape == Shape.Circle ? origin - ahead * CircleRadius : origin;
        return Vec2.Lerp(from, origin + ahead * GetMaxSize(), fraction);
    }

    public readonly Vec2 GetRandomPositionOnPerimeter(Vec2 origin, Vec2 direction) =>
        GetFractionalPositionOnPerimeter(Rng.Value(), origin, direction);

    public readonly Vec2 GetRandomPositionOnCenterLine(Vec2 origin, Vec2 direction) =>
        GetFractionalPositionOnCenterLine(Rng.Value(), origin, direction);

    /// <summary>
    /// The position types not listed keep the given position.
    /// </summary>
    public readonly Vec2 ResolveToPosition(CatchAreaPositionDef positionDef, Vec2 pos, Vec2 dir) =>
        positionDef.Position switch
        {
            CatchAreaPositionDef.PositionType.RandomInArea => GetRandomPositionInArea(pos, dir),
            CatchAreaPositionDef.PositionType.RandomOnPerimeter => GetRandomPositionOnPerimeter(pos, dir),
            CatchAreaPositionDef.PositionType.RandomOnCenterline => GetRandomPositionOnCenterLine(pos, dir),
            _ => pos,
        };

    /// <summary>How far along a line or a cone a position lies, from 0 to 1. The direction must have the length 1.</summary>
    public readonly float GetArealFractionForPosition(Vec2 pos, Vec2 origin, Vec2 direction)
    {
        // Throws for circles, paths and shapes without a size, so check the shape before calling.
        var length = AreaShape switch
        {
            Shape.Line => LineLength,
            Shape.Cone => ConeLength,
            _ => throw new NotImplementedException($"Can't get areal fraction for catch area shape '{AreaShape}'"),
        };
        // The dot product keeps only the part along the direction: at a length of 200, a point 50
        // ahead and 30 aside gives 0.25. Points behind the origin give 0, and the test on the
        // length prevents a division by zero.
        return length > 0 ? Math.Clamp(Vec2.Dot(direction, pos - origin) / length, 0, 1) : 0;
    }

    // The outline starts in the middle of the near side.
    private readonly Vec2 OnRectangle(float fraction, Vec2 origin, Vec2 ahead)
    {
        var aside = MathTools.PerpCcw(ahead) * (LineWidth / 2);
        var far = ahead * LineLength;
        // The middle of the near side stands at both ends, so six points bound five sides and
        // close the outline. The lengths below must keep the same order, since side n runs from
        // corner n to corner n + 1.
        ReadOnlySpan<Vec2> corners = [origin, origin + aside, origin + aside + far, origin - aside + far, origin - aside, origin];
        ReadOnlySpan<float> sides = [LineWidth / 2, LineLength, LineWidth, LineLength, LineWidth / 2];

        // The distance to walk, used up side by side. With a length of 100 and a width of 20, a
        // fraction of 0.5 is 120: 10 and 100 are taken off, and the remaining 10 of 20 end in the
        // middle of the far side.
        var way = fraction * 2 * (LineLength + LineWidth);
        for (var side = 0; side < sides.Length; side++)
        {
            // A side without length answers with its corner, because 0 / 0 would make the position
            // NaN.
            if (way <= sides[side])
                return sides[side] > 0 ? Vec2.Lerp(corners[side], corners[side + 1], way / sides[side]) : corners[side];
            way -= sides[side];
        }
        // Reached when rounding, or a fraction above 1, leaves some way over after the last side.
        // The outline ends at the origin, so that is the answer.
        return origin;
    }
}
