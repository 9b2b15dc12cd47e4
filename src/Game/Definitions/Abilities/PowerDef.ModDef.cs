/*
 * Adds to PowerDef the mod type that ability kinds carry in their PowerMod fields, and the merge
 * that applies it. Values are replaced first and scaled or added to afterwards.
 */
using static DefMod;

public sealed partial class PowerDef
{
    public sealed class ModDef : IModdableDef.IModDef
    {
        public float BaseDamage = UnsetFloat;
        public CombatMaths.SideEffectId SideEffectId;
        public float SideEffectTimer = UnsetFloat;
        public float SideEffectMinTime = UnsetFloat;
        public Proto.SpellTypeId SpellId;
        public string[]? SpellModIds;

        // These two apply to the values that the fields above may have set.
        public float BaseDamage_Multiplier = 1;
        public float SideEffectTimer_Addition;

        public SummonDef.ModDef? SummonMod;
    }

    public void Modify(IModdableDef.IModDef? modDef)
    {
        if (modDef is not ModDef mod)
            return;
        Replace(ref BaseDamage, mod.BaseDamage);
        ReplaceChoice(ref SideEffectId, mod.SideEffectId);
        Replace(ref SideEffectTimer, mod.SideEffectTimer);
        Replace(ref SideEffectMinTime, mod.SideEffectMinTime);
        ReplaceChoice(ref SpellId, mod.SpellId);
        Replace(ref SpellModIds, mod.SpellModIds);
        // With a base of 10, a mod that sets 40 and a multiplier of 1.5 gives 60; without the 40
        // it gives 15. The default of 1 changes nothing. Applying the same multiplier again to the
        // result compounds it.
        BaseDamage *= mod.BaseDamage_Multiplier;
        SideEffectTimer += mod.SideEffectTimer_Addition;
        Change(ref Summon, mod.SummonMod);
    }
}
