/*
 * Takes the calls that cancel, draw and clean up a player's drags in battle and does nothing for
 * them. No preview is created, so none has to be moved or removed.
 */
using CharacterAssets;

// TODO: replaced by the battle input and the drag previews.
public sealed partial class PlayerGo
{
    public void CancelSpellInteraction() { }

    public void CancelSpecialAbilityInteraction() { }

    public void CleanupAfterGameplayContinue() { }

    private void UpdateDragReportTimeouts() { }

    private void CreateSpellDraggingEffect(NewSpellAsset spell, Vec2 worldPos, bool flipSpriteY, bool costMet, bool isVisible) { }

    /// <summary>
    /// Needs no earlier CreateSpellDraggingEffect, since neither method keeps an effect.
    /// </summary>
    private void MoveSpellDraggingEffect(
        NewSpellAsset spell,
        Vec2 worldPos,
        float spellNameAlpha,
        bool flipSpriteY,
        bool costMet,
        bool isVisible
    ) { }

    private void CreatePortraitDragEffect(CharacterGo hero, float capDist, Vec2 worldPos, bool costMet) { }

    private void MovePortraitDragEffect(CharacterGo hero, Vec2 worldPos, bool validAim, bool costMet, bool isVisible) { }
}
