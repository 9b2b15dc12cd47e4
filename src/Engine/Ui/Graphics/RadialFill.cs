namespace Brightoak.Engine;

/// <summary>Cuts the filled sector of a radial fill out of a rectangle.</summary>
internal static class RadialFill
{
    /// <summary>
    /// Writes the sector's vertices in fractions of the rectangle: first its centre, then those along the rim. Returns their number, at
    /// most 7.
    /// </summary>
    public static int Cut(FillKind kind, FillOrigin origin, bool clockwise, float fill, Span<Vec2> fan)
    {
        var (hub, start, turn) = Hand(kind, origin);
        var direction = clockwise ? -1 : 1;
        if (!clockwise)
            start -= turn;

        fan[0] = hub;
        fan[1] = Rim(hub, start);
        var count = 2;
        for (var passed = 45f; passed < turn * fill; passed += 90)
            fan[count++] = Rim(hub, start + direction * passed);
        fan[count++] = Rim(hub, start + direction * turn * fill);
        return count;
    }

    /// <summary>The sector's centre, its start angle (degrees counter-clockwise from the right) and its full sweep.</summary>
    private static (Vec2 Hub, float Start, float Turn) Hand(FillKind kind, FillOrigin origin) =>
        (kind, origin) switch
        {
            (FillKind.Radial90, FillOrigin.TopLeft) => (new Vec2(0, 1), 0, 90),
            (FillKind.Radial90, FillOrigin.TopRight) => (new Vec2(1, 1), 270, 90),
            (FillKind.Radial90, FillOrigin.BottomRight) => (new Vec2(1, 0), 180, 90),
            (FillKind.Radial90, _) => (new Vec2(0, 0), 90, 90),
            (FillKind.Radial180, FillOrigin.Left) => (new Vec2(0, 0.5f), 90, 180),
            (FillKind.Radial180, FillOrigin.Top) => (new Vec2(0.5f, 1), 0, 180),
            (FillKind.Radial180, FillOrigin.Right) => (new Vec2(1, 0.5f), 270, 180),
            (FillKind.Radial180, _) => (new Vec2(0.5f, 0), 180, 180),
            (_, FillOrigin.Right) => (new Vec2(0.5f, 0.5f), 0, 360),
            (_, FillOrigin.Top) => (new Vec2(0.5f, 0.5f), 90, 360),
            (_, FillOrigin.Left) => (new Vec2(0.5f, 0.5f), 180, 360),
            _ => (new Vec2(0.5f, 0.5f), 270, 360),
        };

    /// <summary>
    /// Where a ray from the centre meets the rim. Each quadrant counts as a square however it is stretched, so that the ray always passes
    /// a corner halfway through it.
    /// </summary>
    private static Vec2 Rim(Vec2 hub, float degrees)
    {
        var (sin, cos) = MathF.SinCos(degrees / 57.29578f);
        var quarter = new Vec2(hub.x == 0.5f ? 0.5f : 1, hub.y == 0.5f ? 0.5f : 1);
        return hub + new Vec2(cos, sin) / MathF.Max(MathF.Abs(cos), MathF.Abs(sin)) * quarter;
    }
}
