namespace Brightoak.Engine;

/// <summary>Fades everything on and below its object together, and can let the pointer through.</summary>
public sealed class UiGroup : Component
{
    public float Alpha { get; set; } = 1;
    public bool BlocksPointer { get; set; } = true;

    protected internal override void TakeStateFrom(Component source)
    {
        Alpha = ((UiGroup)source).Alpha;
        BlocksPointer = ((UiGroup)source).BlocksPointer;
    }
}
