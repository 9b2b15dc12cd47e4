using static DefMod;

/// <summary>Several powers at once, spoken over everybody in an area.</summary>
public sealed class IncantationAbilityDef : AbilityKindDef
{
    public PowerDef[]? Powers;
    public VfxSetupDef[]? StartEffects;
    public VfxSetupDef[]? PowerTimeEffects;

    /// <summary>Turns towards the aim.</summary>
    public bool Turn;

    /// <summary>Without it only the target is reached.</summary>
    public CatchAreaDef? CatchArea;

    public sealed class ModDef : IModdableDef.IModDef
    {
        public PowerDef[]? Powers;

        /// <summary>One for each power; gaps leave theirs alone.</summary>
        public PowerDef.ModDef?[]? PowerMods;

        public VfxSetupDef[]? StartEffects;
        public VfxSetupDef[]? PowerTimeEffects;

        /// <summary>Unlike elsewhere a mod that says nothing turns this off.</summary>
        public SerializableBool3 Turn = SerializableBool3.False;

        public CatchAreaDef? CatchArea;
    }

    public override PowerDef? GetPowerDef() => Powers is [var first, ..] ? first : null;

    public override IEnumerable<PowerDef?> GetAllPowerDefs() => Powers ?? [];

    public override CatchArea GetCatchArea() => OrAimTarget(CatchArea?.Convert() ?? global::CatchArea.None);

    public override void Modify(IModdableDef.IModDef? modDef)
    {
        if (modDef is not ModDef mod)
            return;
        Replace(ref Powers, mod.Powers);
        if (Powers is not null && mod.PowerMods is not null)
            Powers = ChangeEach(Powers, mod.PowerMods);
        Replace(ref StartEffects, mod.StartEffects);
        Replace(ref PowerTimeEffects, mod.PowerTimeEffects);
        Replace(ref Turn, mod.Turn);
        Replace(ref CatchArea, mod.CatchArea);
    }

    private static PowerDef[] ChangeEach(PowerDef[] powers, PowerDef.ModDef?[] mods)
    {
        var changed = (PowerDef?[])[.. powers];
        for (var i = 0; i < Math.Min(changed.Length, mods.Length); i++)
            Change(ref changed[i], mods[i]);
        return changed!;
    }
}
