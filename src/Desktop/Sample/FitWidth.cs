namespace Brightoak.Desktop.Sample;

/// <summary>Lets a camera see the same width whatever shape the screen has.</summary>
public sealed class FitWidth : Component
{
    private Camera _camera = null!;

    protected override void OnWake() => _camera = Get<Camera>()!;

    protected override void OnLateUpdate() => _camera.OrthoSize = SampleScene.Width / 2 / _camera.Aspect;
}
