namespace Brightoak.Engine;

/// <summary>An orthographic camera that looks along z and draws into its viewport.</summary>
public sealed class Camera : Component
{
    private static readonly List<Camera> s_all = [];

    /// <summary>The enabled camera that is marked as the main one.</summary>
    public static Camera? Main
    {
        get
        {
            foreach (var camera in s_all)
            {
                if (camera.IsMain)
                    return camera;
            }
            return null;
        }
    }

    /// <summary>All enabled cameras, in drawing order.</summary>
    public static IReadOnlyList<Camera> All => s_all;

    public bool IsMain { get; set; }

    /// <summary>Cameras draw by rising depth.</summary>
    public float Depth { get; set; }

    /// <summary>Half the height of what the camera sees, in units of the world.</summary>
    public float OrthoSize { get; set; } = 5;

    /// <summary>Nothing nearer than this is drawn.</summary>
    public float Near { get; set; } = 0.3f;
    public float Far { get; set; } = 1000;

    /// <summary>The layers that the camera sees, one bit each.</summary>
    public uint LayerMask { get; set; } = uint.MaxValue;

    /// <summary>The colour to which the viewport is cleared; null draws over what is there.</summary>
    public Color? Clear { get; set; }

    /// <summary>The part of the screen or target that the camera fills, in fractions from the lower left.</summary>
    public Rect Viewport { get; set; } = new(0, 0, 1, 1);

    /// <summary>A texture made by <see cref="Texture.ForCamera"/> to draw into; null for the screen.</summary>
    public Texture? Target { get; set; }

    public int PixelWidth => PixelRect.Width;
    public int PixelHeight => PixelRect.Height;
    public float Aspect => (float)PixelWidth / PixelHeight;

    /// <summary>Raised when everything is drawn; <see cref="DrawMesh"/> adds to the frame then.</summary>
    public event Action? AfterRender;

    internal (int X, int Y, int Width, int Height) PixelRect
    {
        get
        {
            var size = Exists(Target) ? new Vec2i(Target.Width, Target.Height) : new Vec2i(Screen.Width, Screen.Height);
            int left = Edge(Viewport.xMin, size.x),
                right = Edge(Viewport.xMax, size.x);
            int low = Edge(Viewport.yMin, size.y),
                high = Edge(Viewport.yMax, size.y);
            return (left, low, Math.Max(right - left, 1), Math.Max(high - low, 1));
        }
    }

    /// <summary>From pixels of the screen to the world; <paramref name="p"/>.z is the distance from the camera.</summary>
    public Vec3 ScreenToWorld(Vec3 p)
    {
        var (x, y, width, height) = PixelRect;
        var unit = 2 * OrthoSize / height;
        return Transform.Position + Transform.Rotation * new Vec3((p.x - x - width * 0.5f) * unit, (p.y - y - height * 0.5f) * unit, p.z);
    }

    /// <summary>From the world to pixels of the screen; the result's z is the distance from the camera.</summary>
    public Vec3 WorldToScreen(Vec3 p)
    {
        var (x, y, width, height) = PixelRect;
        var seen = Transform.Rotation.Inverse * (p - Transform.Position);
        var scale = height / (2 * OrthoSize);
        return new Vec3(seen.x * scale + x + width * 0.5f, seen.y * scale + y + height * 0.5f, seen.z);
    }

    /// <summary>Renders immediately, outside the frame's order: for drawing into <see cref="Target"/>.</summary>
    public void Render() => DrawSystem.Render(this, EngineHost.Device);

    /// <summary>Draws a mesh over the frame; works inside <see cref="AfterRender"/> only.</summary>
    public void DrawMesh(Mesh mesh, in Matrix4 toWorld, Material? material) => DrawSystem.DrawNow(this, mesh, toWorld, material);

    internal void RaiseAfterRender() => Safe.Run(AfterRender);

    internal static void SortAll()
    {
        // Few cameras, nearly always in order already; equal depths keep their order of creation.
        for (var i = 1; i < s_all.Count; i++)
        {
            for (var j = i; j > 0 && (s_all[j - 1].Depth, s_all[j - 1].Number).CompareTo((s_all[j].Depth, s_all[j].Number)) > 0; j--)
                (s_all[j - 1], s_all[j]) = (s_all[j], s_all[j - 1]);
        }
    }

    internal static void Reset() => s_all.Clear();

    protected internal override void OnEnabled()
    {
        s_all.Add(this);
        SortAll();
    }

    protected internal override void OnDisabled() => s_all.Remove(this);

    private static int Edge(float fraction, int size) => (int)MathF.Round(Math.Clamp(fraction, 0f, 1f) * size);
}
