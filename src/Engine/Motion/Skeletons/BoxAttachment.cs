namespace Brightoak.Engine;

/// <summary>An invisible outline, in its bone's space.</summary>
public sealed class BoxAttachment(string slot, string name, params Vec2[] points) : Attachment(slot, name)
{
    public IReadOnlyList<Vec2> Points { get; } = points;
}
