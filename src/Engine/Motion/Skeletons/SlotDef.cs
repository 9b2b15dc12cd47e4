namespace Brightoak.Engine;

/// <summary>A place on a bone that shows one attachment at a time. Slots are drawn in their order.</summary>
public sealed record SlotDef(string Name, string Bone, string? Attachment = null)
{
    public Color Color { get; init; } = Color.White;
}
