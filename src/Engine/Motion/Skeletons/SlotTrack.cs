namespace Brightoak.Engine;

/// <summary>How a slot changes its colour and what it shows. The colour is multiplied by the slot's own.</summary>
public sealed class SlotTrack(string slot)
{
    public string Slot { get; } = slot;
    public Gradient? Color { get; init; }

    /// <summary>Names of attachments by the time from which they are shown; null for nothing.</summary>
    public (float Time, string? Name)[] Attachments { get; init; } = [];

    internal int Index { get; set; }
    internal Attachment?[] Resolved { get; set; } = [];
    internal float Duration => MathF.Max(Color?.Duration ?? 0, Attachments.Length == 0 ? 0 : Attachments[^1].Time);
}
