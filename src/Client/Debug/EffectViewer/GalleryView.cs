namespace Brightoak.Viewers;

/// <summary>Shows the world pixel by pixel, with the first effect in the upper left, and follows the arrow keys.</summary>
public sealed class GalleryView : Component
{
    private const float Speed = 900;

    private Camera _camera = null!;
    private Vec2 _corner;

    public Camera Texts { private get; set; } = null!;

    protected override void OnWake() => _camera = Get<Camera>()!;

    protected override void OnLateUpdate()
    {
        var step = Speed * Clock.UnscaledDelta;
        _corner.x = MathF.Max(0, _corner.x + (Held(Key.Right) - Held(Key.Left)) * step);
        _corner.y = MathF.Min(0, _corner.y + (Held(Key.Up) - Held(Key.Down)) * step);
        var half = new Vec2(_camera.PixelWidth, _camera.PixelHeight) / 2;
        _camera.OrthoSize = Texts.OrthoSize = half.y;
        Transform.LocalPosition = new Vec3(_corner.x + half.x, _corner.y - half.y, Transform.LocalPosition.z);
    }

    private static int Held(Key key) => Keys.Held(key) ? 1 : 0;
}
