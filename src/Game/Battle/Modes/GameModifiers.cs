/*
 * Builds the rule set of a battle in Merge, which is the entry point: it settles the layered mode
 * definition, scales the enemy stats for the level's area and then fills the combat modifiers from
 * the battle's parameters. Sections that are still null after layering become empty ones, except
 * for the nullable properties, where null is passed on to the reader.
 */
using Proto;
using static Proto.CombatModifier.Types;

/// <summary>The rules of one battle. Sections are shared with the world's definitions and must not be changed.</summary>
public sealed class GameModifiers
{
    public readonly CombatStatModifiers<CombatModifierType, CombatModifierSource> CombatModifiers = new();
    public float GlobalAttackScale = 1;
    public required EnemyStatsModifier EnemyStatsModifier;
    public required GameRulesDef GameRules;
    public required SideEffectSystemDef SideEffects;
    public required LastStandDef LastStand;
    public required GameTimerRulesDef[] TimerRules;
    public ResurrectionDef? HeroResurrection;
    public PlayerInteractionDef? Interactions;
    public TimedEscalationSetupDef[]? Escalations;
    public CameraSetupDef? GameCamera;

    /// <summary>Layers the world's defaults, the mode's rules, the level's overrides and the battle's own modifiers.</summary>
    public static GameModifiers Merge(GenericModeDef modeDef, GenericModeDef.ModDef? levelMods, GameplayConfig config)
    {
        // FillFrom and Modify write into their target, so they work on a clone and leave the
        // world's definition of the mode as it was for the next battle.
        var rules = (GenericModeDef)modeDef.Clone();
        rules.FillFrom(World.AllGameModes.Defaults);
        rules.Modify(levelMods);
        var modifiers = new GameModifiers
        {
            EnemyStatsModifier = ScaleForArea(rules.EnemyStats ?? new(), config.LevelRef),
            GameRules = rules.GameRules ?? new(),
            SideEffects = rules.SideEffects ?? new(),
            LastStand = rules.LastStand ?? new(),
            TimerRules = rules.TimerRules ?? [],
            HeroResurrection = rules.HeroResurrection,
            Interactions = rules.Interactions,
            Escalations = rules.Escalations,
            GameCamera = rules.GameCamera,
        };
        modifiers.AddCombatModifiers(config.ParamsGeneric);
        return modifiers;
    }

    private static EnemyStatsModifier ScaleForArea(EnemyStatsModifier stats, string levelRef)
    {
        // An empty level reference skips the lookup, and an area that is missing or has a
        // multiplier of zero or less leaves the stats unscaled.
        if (levelRef == "" || World.GetLevelArea(World.GetLevel(levelRef)) is not { EnemyStatsMultiplier: > 0 and var multiplier })
            return stats;
        // The stats may belong to a shared definition. Scaling them in place would add up: two
        // battles at 1.5 would give 2.25.
        var scaled = stats.Clone();
        scaled.DamageMultiplier *= multiplier;
        scaled.DefenseMultiplier *= multiplier;
        return scaled;
    }

    private void AddCombatModifiers(GameplayConfig.Types.GenericParams? parameters)
    {
        // Each type is registered before the first source is added, and also when the battle has
        // no parameters.
        foreach (var type in Enum.GetValues<CombatModifierType>())
            CombatModifiers.RegisterMultiplier(type);
        if (parameters is null)
            return;
        foreach (var modifier in parameters.CombatModifiers)
            CombatModifiers.AddSource(modifier.Type, modifier.Value, modifier.Source);
        Log.GameMode.Log("Combat stat modifiers are now:\n" + CombatModifiers.BuildDebugString());
    }
}
