/*
 * Applies one mod to this ability in place: plain fields go through DefMod, and kinds are swapped
 * for modified copies. AbilityBuilder calls it on a shallow clone, whose arrays and kinds are
 * still those of the authored ability. For that reason fields are reassigned here and the objects
 * behind them are left untouched.
 */
using static DefMod;

public sealed partial class AbilityDef
{
    public void Modify(IModdableDef.IModDef? modDef)
    {
        if (modDef is not AbilityModDef mod)
            return;
        Replace(ref Pose, mod.Pose);
        Replace(ref PowerTime, mod.PowerTime);
        Replace(ref AttackRangeOverride, mod.AttackRangeOverride);
        ModifyKinds(mod);
        // Triggers add up where other arrays are replaced: two authored and one additional give
        // three. They go into a new array, because the old one may be shared.
        if (mod.AdditionalTriggers is { Length: > 0 } more)
            Triggers = Triggers is null ? more : [.. Triggers, .. more];
        Replace(ref AimAssist, mod.AimAssist);
        Replace(ref AimFilters, mod.AimFilters);
        Replace(ref CatchAreaOverrideForAiming, mod.CatchAreaOverrideForAiming);
        Replace(ref TargetFilters, mod.TargetFilters);
        Replace(ref TargetProcessing, mod.TargetProcessing);
    }

    // A mod changes the kinds that are there and adds none.
    private void ModifyKinds(AbilityModDef mod)
    {
        foreach (var kind in GetAllSpecializations())
        {
            if (mod.GetModForSpecialization(kind) is not { } kindMod)
                continue;
            // The kind still belongs to the authored ability too, so the change is made on a copy,
            // which then takes its slot.
            var changed = ((AbilityKindDef)kind).Clone();
            changed.Modify(kindMod);
            SetSpecialization((AbilityKindDef)changed);
        }
    }
}
