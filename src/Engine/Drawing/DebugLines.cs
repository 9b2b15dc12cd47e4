namespace Brightoak.Engine;

/// <summary>Lines in the world that the main camera shows over everything, for one frame.</summary>
public static class DebugLines
{
    private static readonly List<(Vec3 From, Vec3 To, Color32 Color)> s_lines = [];

    public static void Draw(Vec3 a, Vec3 b, Color color)
    {
        if (EngineHost.Device.IsVisible)
            s_lines.Add((a, b, color));
    }

    internal static void Paint(Painter painter)
    {
        if (s_lines.Count == 0)
            return;
        painter.Place(Matrix4.Identity);
        painter.Use(null);
        foreach (var (from, to, color) in s_lines)
            painter.Line(from, to, 1, color);
    }

    internal static void Clear() => s_lines.Clear();
}
