public static partial class StatsOutputTools
{
    /// <summary>The levels and bonuses that one read-out passes on to those of its parts.</summary>
    private readonly record struct Scope(int Level, int DisplayLevel, StatBonusDef? Bonuses)
    {
        public Scope WithoutBonuses => this with { Bonuses = null };

        public StatsOutputData? Power(PowerDef? power, bool showType = true, bool isMultishot = false, bool showSummon = true) =>
            power is null ? null : CreateStatsOutput(power, Level, DisplayLevel, showType, isMultishot, Bonuses, showSummon);

        /// <summary>Null if the power casts no spell.</summary>
        public StatsOutputData? CastSpell(PowerDef? power, bool hideSingleTarget = false) =>
            power?.SpellId.GetSpellAssetDef() is { } spell
                ? CreateStatsOutput(spell, Level, DisplayLevel, power.SpellModIds, Bonuses, hideSingleTarget)
                : null;

        /// <summary>Adds the spell that a power casts as a sub-table under its name. Returns false if it casts none.</summary>
        public bool NestSpell(StatsOutputData data, PowerDef? power, bool hideSingleTarget = false)
        {
            if (CastSpell(power, hideSingleTarget) is not { } spell)
                return false;
            data.AddNested(spell, power!.SpellId.GetSpellAsset()!.LocalizedName);
            return true;
        }

        public StatsOutputData? SideEffects(PowerDef power, int applications, int upgradedApplications, float period) =>
            CreateStatsOutputForSideEffects(power, applications, upgradedApplications, period, Level, DisplayLevel, Bonuses);
    }
}
