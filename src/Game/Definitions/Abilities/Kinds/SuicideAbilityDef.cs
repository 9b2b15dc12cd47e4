/*
 * Describes an ability with a single power and the aimed target as its area; a mod can only
 * replace that power whole.
 */
using static DefMod;

/// <summary>The user gives its life for the power.</summary>
public sealed class SuicideAbilityDef : AbilityKindDef
{
    public PowerDef? Power;

    public sealed class ModDef : IModdableDef.IModDef
    {
        public PowerDef? Power;
    }

    public override PowerDef? GetPowerDef() => Power;

    public override CatchArea GetCatchArea() => CatchArea.AimTarget;

    public override void Modify(IModdableDef.IModDef? modDef)
    {
        // Null or a mod of another kind leaves Power untouched.
        if (modDef is ModDef mod)
            Replace(ref Power, mod.Power);
    }
}
