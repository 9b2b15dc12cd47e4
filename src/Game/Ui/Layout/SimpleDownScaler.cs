/// <summary>Shrinks its object while it is larger than a rectangle. It never enlarges.</summary>
public class SimpleDownScaler : Component
{
    public UiRect? _parentToFitInside;

    private Vec2? _parentSize;
    private Vec2 _originalSize;
    private Vec3 _originalScale;

    protected override void OnWake()
    {
        _originalSize = (Transform as UiRect)?.Size ?? default;
        _originalScale = Transform.LocalScale;
    }

    protected override void OnUpdate()
    {
        if (Transform is not UiRect || _parentToFitInside?.Size is not { } size || size == _parentSize)
            return;
        _parentSize = size;
        var scale = MathF.Min(size.x / _originalSize.x, size.y / _originalSize.y);
        Transform.LocalScale = scale < 1 ? new Vec3(_originalScale.x * scale, _originalScale.y * scale, _originalScale.z) : _originalScale;
    }
}
