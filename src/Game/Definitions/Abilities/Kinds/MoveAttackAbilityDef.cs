/*
 * Describes a charge with two separate powers, one for the run and one for its end, and merges
 * mods into it. Code that asks for the main power gets the one at the end; the one for the run is
 * reached through the list of all powers. Each power has its own replacement and its own
 * adjustment in ModDef, so a mod can touch one and leave the other.
 */
using static DefMod;

/// <summary>The user runs at its target and tramples the characters in between.</summary>
public sealed class MoveAttackAbilityDef : AbilityKindDef
{
    public VfxSetupDef? MoveEffect;
    public VfxSetupDef? StartEffect;
    public VfxSetupDef? EndEffect;
    public PowerDef? PowerAtEnd;

    // Names of poses.
    public string AnimStart = "";
    public string AnimLoop = "";
    public string AnimLoopStop = "";
    public string AnimEnd = "";

    public SoundDef AbilityStartSound;
    public bool TrackTarget = true;

    /// <summary>World units a second.</summary>
    public float MoveSpeed = 100;

    public float AnimEndPowerTime;
    public float AttackDistance = 100;

    /// <summary>The width of the band that the run sweeps.</summary>
    public float MoveDamageSweepWidth;

    public PowerDef? PowerWhileMoving;

    public sealed class ModDef : IModdableDef.IModDef
    {
        public VfxSetupDef? MoveEffect;
        public VfxSetupDef? StartEffect;
        public VfxSetupDef? EndEffect;
        public PowerDef? PowerAtEnd;
        public PowerDef.ModDef? PowerAtEndMod;
        public string AnimStart = "";
        public string AnimLoop = "";
        public string AnimLoopStop = "";
        public string AnimEnd = "";
        public SoundDef AbilityStartSound;

        /// <summary>Unlike elsewhere a mod that says nothing turns this off.</summary>
        public SerializableBool3 TrackTarget = SerializableBool3.False;

        public float MoveSpeed = UnsetFloat;
        public float AnimEndPowerTime = UnsetFloat;
        public float AttackDistance = UnsetFloat;
        public float MoveDamageSweepWidth = UnsetFloat;
        public PowerDef? PowerWhileMoving;
        public PowerDef.ModDef? PowerWhileMovingMod;
    }

    /// <summary>
    /// The final blow stands for the ability as a whole, so PowerWhileMoving does not show up here.
    /// </summary>
    public override PowerDef? GetPowerDef() => PowerAtEnd;

    /// <summary>
    /// The end power comes first, to agree with GetPowerDef. Either entry may be null.
    /// </summary>
    public override IEnumerable<PowerDef?> GetAllPowerDefs() => [PowerAtEnd, PowerWhileMoving];

    /// <summary>
    /// Fixed, whatever the powers say. The type can be named without global:: because this class
    /// has no member called CatchArea; adding one would change what the name means.
    /// </summary>
    public override CatchArea GetCatchArea() => CatchArea.AimTarget;

    public override AbilityDef.AbilityTags GetAbilityTags() => AbilityDef.AbilityTags.MovesUser;

    public override void Modify(IModdableDef.IModDef? modDef)
    {
        if (modDef is not ModDef mod)
            return;
        Replace(ref MoveEffect, mod.MoveEffect);
        Replace(ref StartEffect, mod.StartEffect);
        Replace(ref EndEffect, mod.EndEffect);
        Replace(ref PowerAtEnd, mod.PowerAtEnd);
        // Runs on the power that the line above leaves in place, and so keeps its effect when the
        // mod also brings a new PowerAtEnd.
        Change(ref PowerAtEnd, mod.PowerAtEndMod);
        Replace(ref AnimStart, mod.AnimStart);
        Replace(ref AnimLoop, mod.AnimLoop);
        Replace(ref AnimLoopStop, mod.AnimLoopStop);
        Replace(ref AnimEnd, mod.AnimEnd);
        Replace(ref AbilityStartSound, mod.AbilityStartSound);
        // A mod that gives nothing but a MoveSpeed of 150 also lands here with False, and a
        // definition that tracked its target stops doing so. Mods that want tracking must say so
        // each time.
        Replace(ref TrackTarget, mod.TrackTarget);
        Replace(ref MoveSpeed, mod.MoveSpeed);
        Replace(ref AnimEndPowerTime, mod.AnimEndPowerTime);
        Replace(ref AttackDistance, mod.AttackDistance);
        Replace(ref MoveDamageSweepWidth, mod.MoveDamageSweepWidth);
        Replace(ref PowerWhileMoving, mod.PowerWhileMoving);
        Change(ref PowerWhileMoving, mod.PowerWhileMovingMod);
    }
}
