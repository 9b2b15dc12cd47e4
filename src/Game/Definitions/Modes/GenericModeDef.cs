/// <summary>The rules of a game mode. A null section is taken from the defaults.</summary>
public sealed class GenericModeDef : IModdableDef, IConfigHierarchyHelpable
{
    /// <summary>A level's overrides. Game rules and side effects change value by value; the other sections are replaced whole.</summary>
    public sealed class ModDef : IModdableDef.IModDef, IConfigHierarchyHelpable
    {
        public ResurrectionDef? HeroResurrection;
        /// <summary>
        /// Holds single values to lay over the mode's rules, unlike the sections that replace
        /// theirs whole.
        /// </summary>
        public GameRulesDef.ModDef? GameRules;
        public PlayerInteractionDef? Interactions;
        public TimedEscalationSetupDef[]? Escalations;
        public CameraSetupDef? GameCamera;
        public GameTimerRulesDef[]? TimerRules;
        public EnemyStatsModifier? EnemyStats;
        public SideEffectSystemDef.ModDef? SideEffects;
        public LastStandDef? LastStand;

        public void AutoAnalyze(
            ConfigHierarchyHelper helper,
            ConfigSourceSubsection parentSubsection,
            string name,
            bool deep,
            bool quiet,
            object? externality
        ) => helper.AutoAnalyzeSelf(parentSubsection, name, this, deep, quiet, externality);
    }

    public ResurrectionDef? HeroResurrection;
    public GameRulesDef? GameRules;
    public PlayerInteractionDef? Interactions;
    public TimedEscalationSetupDef[]? Escalations;
    public CameraSetupDef? GameCamera;

    /// <summary>The first entry that applies is used.</summary>
    public GameTimerRulesDef[]? TimerRules;
    public EnemyStatsModifier? EnemyStats;
    public SideEffectSystemDef? SideEffects;
    public LastStandDef? LastStand;

    /// <summary>
    /// Copies only the references: the clone and its source share their sections until one of them
    /// gets a new section. Changing a value inside a section would therefore show in both.
    /// </summary>
    public IModdableDef Clone() => (GenericModeDef)MemberwiseClone();

    /// <summary>Shares the defaults' sections where this set has none.</summary>
    public void FillFrom(GenericModeDef defaults)
    {
        // Goes section by section, not value by value: a mode with GameRules of its own takes none
        // of the defaults' single rules. The sections taken over are the defaults' own objects, so
        // nobody may write to them through this set.
        HeroResurrection ??= defaults.HeroResurrection;
        GameRules ??= defaults.GameRules;
        Interactions ??= defaults.Interactions;
        Escalations ??= defaults.Escalations;
        GameCamera ??= defaults.GameCamera;
        TimerRules ??= defaults.TimerRules;
        EnemyStats ??= defaults.EnemyStats;
        SideEffects ??= defaults.SideEffects;
        LastStand ??= defaults.LastStand;
    }

    /// <summary>
    /// Run FillFrom first if the mods are to build on the defaults. Mods for GameRules or
    /// SideEffects are dropped while that section is null, and a section that a mod has replaced is
    /// no longer filled.
    /// </summary>
    public void Modify(IModdableDef.IModDef? mod)
    {
        if (mod is not ModDef mods)
            return;
        GameRules = Modified(GameRules, mods.GameRules);
        SideEffects = Modified(SideEffects, mods.SideEffects);
        // From here on a non-null section wins whole. An empty array is not null, so a level can
        // remove the mode's escalations by giving an empty list.
        HeroResurrection = mods.HeroResurrection ?? HeroResurrection;
        Interactions = mods.Interactions ?? Interactions;
        Escalations = mods.Escalations ?? Escalations;
        GameCamera = mods.GameCamera ?? GameCamera;
        TimerRules = mods.TimerRules ?? TimerRules;
        EnemyStats = mods.EnemyStats ?? EnemyStats;
        LastStand = mods.LastStand ?? LastStand;
    }

    public void AutoAnalyze(
        ConfigHierarchyHelper helper,
        ConfigSourceSubsection parentSubsection,
        string name,
        bool deep,
        bool quiet,
        object? externality
    ) => helper.AutoAnalyzeSelf(parentSubsection, name, this, deep, quiet, externality);

    /// <summary>
    /// Gives back the section itself when there is nothing to change, otherwise a changed copy.
    /// </summary>
    private static T? Modified<T>(T? section, IModdableDef.IModDef? mod)
        where T : class, IModdableDef
    {
        if (section is null || mod is null)
            return section;
        // The section may belong to the defaults, through FillFrom. Changing it directly would
        // carry one level's overrides into the other modes that share it, so the mod goes to a
        // copy.
        var clone = (T)section.Clone();
        clone.Modify(mod);
        return clone;
    }
}
