/// <summary>What a slot holds and a drag carries.</summary>
public class DragDropPayload(DragDropSlot originalSlot)
{
    /// <summary>The slot to which the payload is sent home.</summary>
    public DragDropSlot OriginalSlot { get; } = originalSlot;
}
