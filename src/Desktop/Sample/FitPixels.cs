namespace Brightoak.Desktop.Sample;

/// <summary>Makes one unit of the world one pixel of the screen, as the cameras of menus want it.</summary>
public sealed class FitPixels : Component
{
    private Camera _camera = null!;

    protected override void OnWake() => _camera = Get<Camera>()!;

    protected override void OnLateUpdate() => _camera.OrthoSize = _camera.PixelHeight / 2f;
}
