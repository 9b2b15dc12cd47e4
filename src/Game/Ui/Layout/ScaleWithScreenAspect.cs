/// <summary>Shrinks its object on canvases that are wider than an aspect ratio.</summary>
public class ScaleWithScreenAspect : Component
{
    public Vec2 _minAspect = new(9, 16);

    public void Apply()
    {
        if (Object.GetInParents<UiCanvas>()?.Object.Rect.Size is not { } canvas)
            return;
        var scale = MathF.Min(1, _minAspect.x / _minAspect.y / (canvas.x / canvas.y));
        Transform.LocalScale = new Vec3(scale, scale, Transform.LocalScale.z);
    }

    protected override void OnStart() => Apply();
}
