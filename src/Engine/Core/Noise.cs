/*
 * Computes gradient noise without a table. At takes the four corners of the cell around the point,
 * lets Slope hash each corner into a direction and project the offset onto it, and blends the
 * results with Mix.
 */
namespace Brightoak.Engine;

/// <summary>Smooth gradient noise.</summary>
public static class Noise
{
    /// <summary>A value from 0 to 1 that changes smoothly with the position and is 0.5 at whole coordinates.</summary>
    public static float At(float x, float y)
    {
        int cellX = (int)MathF.Floor(x),
            cellY = (int)MathF.Floor(y);
        float fx = x - cellX,
            fy = y - cellY,
            u = Fade(fx),
            v = Fade(fy);
        var bottom = Mix(Slope(cellX, cellY, fx, fy), Slope(cellX + 1, cellY, fx - 1, fy), u);
        var top = Mix(Slope(cellX, cellY + 1, fx, fy - 1), Slope(cellX + 1, cellY + 1, fx - 1, fy - 1), u);
        // Unit directions keep the blend within about ±0.7071, so the factor brings it to ±0.5;
        // the clamp catches rounding.
        return Math.Clamp(0.5f + Mix(bottom, top, v) * 0.7071f, 0, 1);
    }

    /// <summary>
    /// Flat at 0 and 1, so neighbouring cells join without a crease; 0.5 stays 0.5.
    /// </summary>
    private static float Fade(float t) => t * t * t * (t * (t * 6 - 15) + 10);

    private static float Mix(float a, float b, float t) => a + (b - a) * t;

    private static float Slope(int cellX, int cellY, float dx, float dy)
    {
        var hash = (uint)cellX * 0x27D4EB2Du ^ (uint)cellY * 0x165667B1u;
        hash = (hash ^ hash >> 15) * 0x2C1B3C6Du;
        hash = (hash ^ hash >> 12) * 0x297A2D39u;
        // The hash's upper 24 bits become an angle within one full turn.
        var (sin, cos) = MathF.SinCos((hash >> 8) * (MathF.Tau / 0x1000000));
        return dx * cos + dy * sin;
    }
}
