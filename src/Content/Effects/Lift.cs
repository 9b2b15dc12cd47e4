namespace Brightoak.Content;

/// <summary>Keeps its object above its parent's position while the parent rotates.</summary>
public sealed class Lift : Component
{
    public float Height { get; set; }

    protected override void OnEnabled() => Place();

    protected override void OnUpdate() => Place();

    private void Place()
    {
        if (Transform.Parent is { } parent)
            Transform.LocalPosition = parent.LocalRotation.Inverse * new Vec3(0, Height, 0);
    }
}
