/// <summary>
/// Carries a hero's type id and portrait between slots; the portrait may be null.
/// </summary>
public class HeroDragDropPayload(DragDropSlot originalSlot, Proto.CharacterTypeId characterTypeId, Sprite? portraitSprite)
    : DragDropPayload(originalSlot)
{
    public Proto.CharacterTypeId CharacterTypeId { get; } = characterTypeId;

    public Sprite? PortraitSprite { get; } = portraitSprite;
}
