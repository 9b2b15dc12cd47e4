/// <summary>
/// Does for spells what HeroDragDropPayload does for heroes, again with an optional portrait.
/// </summary>
public class SpellDragDropPayload(DragDropSlot originalSlot, Proto.SpellTypeId spellId, Sprite? portraitSprite)
    : DragDropPayload(originalSlot)
{
    public Proto.SpellTypeId SpellId { get; } = spellId;

    public Sprite? PortraitSprite { get; } = portraitSprite;
}
