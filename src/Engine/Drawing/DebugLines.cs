namespace Brightoak.Engine;

/// <summary>Lines in the world for developers.</summary>
public static class DebugLines
{
    /// <summary>Shows a line for one frame; silent without a window.</summary>
    public static void Draw(Vec3 a, Vec3 b, Color c)
    {
    }
}
