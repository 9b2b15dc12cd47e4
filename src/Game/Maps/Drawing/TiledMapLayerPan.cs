namespace LevelData.Tiled;

/// <summary>Parallax: scrolls a layer faster or slower than the ground when the camera moves up or down.</summary>
public sealed class TiledMapLayerPan : Component
{
    private Vec3 _startPos;

    public float MapHeight { get; set; }

    /// <summary>1 moves with the ground, less seems further away.</summary>
    public float ScrollScaleY { get; set; } = 1;

    protected override void OnStart() => _startPos = Transform.LocalPosition;

    protected override void OnLateUpdate()
    {
        if (Camera.Main is not { } camera)
            return;
        Transform.LocalPosition = _startPos with { y = _startPos.y - camera.Transform.Position.y * (ScrollScaleY - 1) };
    }
}
