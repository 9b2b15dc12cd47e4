/// <summary>A camera that tells what it sees: where, how wide, and in which colour. It stands still and sees a unit as a pixel.</summary>
public sealed class PaintReader
{
    private const int OwnLayer = 20;

    private readonly RecordingDevice _device = RecordingDevice.Start();

    public PaintReader()
    {
        Camera = New("Reader").Add<Camera>();
        Camera.OrthoSize = Screen.Height / 2f;
        Camera.Transform.LocalPosition = new Vec3(0, 0, -100);
        Camera.Enabled = false;
    }

    public Camera Camera { get; }

    /// <summary>Null if nothing is painted. Places are counted from the middle of the screen.</summary>
    /// <param name="only">A part of the scene with an object of its own.</param>
    public string? Read(Drawer? only = null)
    {
        var layer = only?.Object.Layer ?? 0;
        if (only is not null)
        {
            // What hangs on the part would share its layer.
            for (var i = 0; i < only.Transform.ChildCount; i++)
                only.Transform.Child(i).Object.Layer = layer;
            only.Object.Layer = OwnLayer;
        }
        Camera.LayerMask = only is null ? uint.MaxValue : 1u << OwnLayer;
        _device.Corners.Clear();
        Camera.Render();
        only?.Object.Layer = layer;
        return _device.Corners.Count == 0 ? null : Describe(_device.Corners);
    }

    private static string Describe(List<Vertex> corners)
    {
        Vec2 min = new(float.MaxValue, float.MaxValue),
            max = -min,
            sum = default;
        float red = 0,
            green = 0,
            blue = 0,
            alpha = 0;
        foreach (var corner in corners)
        {
            var at = new Vec2(corner.X - Screen.Width / 2f, corner.Y - Screen.Height / 2f);
            min = Vec2.Min(min, at);
            max = Vec2.Max(max, at);
            sum += at;
            red += corner.Tint & 255;
            green += corner.Tint >> 8 & 255;
            blue += corner.Tint >> 16 & 255;
            alpha += corner.Tint >> 24;
        }
        var middle = sum / corners.Count;
        var count = corners.Count == 4 ? "" : $"{corners.Count / 4} ";
        // The first side of a quad leads up.
        var side = corners.Count == 4 ? new Vec2(corners[1].X - corners[0].X, corners[1].Y - corners[0].Y) : Vec2.Up;
        var angle = 15 * (int)MathF.Round(Vec2.SignedAngle(Vec2.Up, side) / 15);
        return FormattableString.Invariant(
            $"{count}at {Round(middle.x)}, {Round(middle.y)}, {Round(max.x - min.x)} x {Round(max.y - min.y)}{(angle == 0 ? "" : $" turned by {angle}")}, {Tone(red)}{Tone(green)}{Tone(blue)} {10 * MathF.Round(alpha / corners.Count / 25.5f):0} %"
        );

        string Tone(float channel) => alpha <= 0 ? "0" : $"{(int)MathF.Min(15, MathF.Round(15 * channel / alpha)):X}";
    }

    private static int Round(float value) => 5 * (int)MathF.Round(value / 5);
}
