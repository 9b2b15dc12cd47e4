/*
 * Listens to the camera's AfterRender from OnWake to OnDestroyed and passes the drawer a matrix
 * and the unscaled time step. SetDrawer swaps the drawer without disposing the old one, and with
 * null nothing is drawn. The matrix is rebuilt only when the camera's pixel size changes.
 */
namespace Morrowen.DebugDraw;

/// <summary>Renders a drawer each time the camera on its object has finished, at one world unit a pixel.</summary>
public sealed class ScreenDebugRendererComponent : Component
{
    private Drawer? _drawer;
    private Matrix4 _cachedMatrix;
    private Vec2 _lastCameraSize;

    public Camera Camera { get; private set; } = null!;

    public void SetDrawer(Drawer? drawer) => _drawer = drawer;

    protected override void OnWake()
    {
        Camera = Get<Camera>()!;
        Camera.AfterRender += Render;
    }

    protected override void OnDestroyed() => Camera.AfterRender -= Render;

    private void Render()
    {
        if (_drawer is null)
            return;
        var size = new Vec2(Camera.PixelWidth, Camera.PixelHeight);
        if (size != _lastCameraSize)
        {
            _lastCameraSize = size;
            // At 1920 x 1080 the origin moves by (-960, -540) to the lower left corner, and
            // OrthoSize becomes 540. The transform is read only at this point.
            _cachedMatrix = Transform.ToWorld * Matrix4.Translate(new Vec3(-size.x / 2, -size.y / 2, Camera.Near + 0.001f));
            Camera.OrthoSize = size.y / 2;
        }
        _drawer.Render(Camera, _cachedMatrix, Clock.UnscaledDelta);
    }
}
