/*
 * Builds AnimationTable, the lookup of poses by id, from the named pose fields and then from the
 * free Animations list. Named fields go in first, so they win over a further animation with the
 * same id. A bad entry in the list is logged and skipped, and the rest still load.
 */
using AnimationId = CharacterGo.AnimationId;

public partial class CharacterDef
{
    /// <summary>Collects the poses by name. Definitions are shared: one thread does this once.</summary>
    public void TransferAnimDefsNotThreadsafe()
    {
        AnimationTable = [];
        AddStandard(AnimationId.Stand, StandAnim);
        AddStandard(AnimationId.Walk, WalkAnim);
        AddStandard(AnimationId.Attack, AttackAnim);
        AddStandard(AnimationId.Special, SpecialAnim);
        AddStandard(AnimationId.Death, DeathAnim);
        AddStandard(AnimationId.CombatStand, CombatStandAnim);
        AddStandard(AnimationId.CombatRun, CombatRunAnim);
        foreach (var animation in Animations ?? [])
            AddFurther(animation);
        // Checked last, because the further animations may bring a Stand of their own. After this
        // the table has a Stand entry in any case.
        if (!AnimationTable.ContainsKey(AnimationId.Stand))
            AddStandard(AnimationId.Stand, new AnimationDef());
    }

    private void AddStandard(AnimationId id, AnimationDef? animation)
    {
        if (animation is null)
            return;
        // Overwrites whatever id the definition was read with, so that id and key agree.
        animation.Id = id.ToString();
        AnimationTable![id] = animation;
    }

    private void AddFurther(AnimationDef? animation)
    {
        if (animation is null)
            Log.Characters.Error($"Character type {CharTypeId} has null animation");
        else if (string.IsNullOrWhiteSpace(animation.Id))
            Log.Characters.Error($"Character type {CharTypeId} has animation with missing ID");
        else if (!AnimationTable!.TryAdd(animation.Id, animation))
            Log.Characters.Error($"Character type {CharTypeId} has duplicate animation with ID {animation.Id}");
    }
}
