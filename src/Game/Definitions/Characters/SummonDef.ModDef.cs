/*
 * Lets a mod change who is summoned, how many, at what level and where. Modify writes the mod's
 * fields over those of the definition in place, through the helpers of DefMod, and adds the extra
 * levels last.
 */
using static DefMod;

public sealed partial class SummonDef
{
    public sealed class ModDef : IModdableDef.IModDef
    {
        public Proto.CharacterTypeId CharacterId;
        /// <summary>
        /// UnsetInt marks a number that the mod does not set, so that 0 can be told apart from it.
        /// </summary>
        public int Count = UnsetInt;
        public int Level = UnsetInt;
        public int LevelMultiply = UnsetInt;
        public int LevelAdd = UnsetInt;
        public SpawnFormationDef? Formation;
        public PositionRestriction PositionRestrictions;
        public PositionFallbackType PositionFallback;
        public PowerDef? ApplyPowerToSummons;
        public SummonOverridesDef[]? Overrides;

        /// <summary>On top of whatever holds after the other fields.</summary>
        public int LevelAdd_Addition;
    }

    public void Modify(IModdableDef.IModDef? modDef)
    {
        if (modDef is not ModDef mod)
            return;
        ReplaceChoice(ref CharacterId, mod.CharacterId);
        Replace(ref Count, mod.Count);
        Replace(ref Level, mod.Level);
        Replace(ref LevelMultiply, mod.LevelMultiply);
        Replace(ref LevelAdd, mod.LevelAdd);
        Replace(ref Formation, mod.Formation);
        ReplaceChoice(ref PositionRestrictions, mod.PositionRestrictions);
        ReplaceChoice(ref PositionFallback, mod.PositionFallback);
        Replace(ref ApplyPowerToSummons, mod.ApplyPowerToSummons);
        Replace(ref Overrides, mod.Overrides);
        // Has to follow the replacement of LevelAdd, or that would wipe it out. LevelAdd 2 with a
        // mod of 5 and an addition of 3 ends at 8; without the 5 it ends at 5.
        LevelAdd += mod.LevelAdd_Addition;
    }
}
