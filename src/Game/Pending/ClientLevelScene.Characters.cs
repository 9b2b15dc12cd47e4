// TODO: what characters ask of the client's battle scene.
public abstract partial class ClientLevelScene
{
    /// <summary>
    /// Static, so the setting is shared by all scenes and outlasts the one in which it was changed.
    /// </summary>
    public static bool DisplayDamageFloatingTexts { get; set; } = true;

    /// <summary>
    /// Effects hang under the scene's own transform, the same one that the Effects property passes
    /// to its pool, so both move and go with the scene.
    /// </summary>
    public Transform EffectParent => Transform;

    public void SetCharacterColor(CharacterGo c) { }

    public void FlashDeathOverlay() { }

    public void AddPredictedSpellUsage(Proto.SpellTypeId spellId, int targetCount) { }

    public void DisplayDamageText(Transform anchor, int value, CharacterGo.UiOwnerAttitude attitude, CharacterGo.DamageTextType type) { }

    public void DisplaySideEffectText(Transform anchor, CombatMaths.SideEffectId sideEffect) { }

    public void DisplaySideEffectImmuneText(Transform anchor, CombatMaths.SideEffectId sideEffect) { }

    public void DisplayCritResistantText(Transform anchor) { }

    public void DisplayCritImmuneText(Transform anchor) { }
}
