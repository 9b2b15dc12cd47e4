/*
 * Holds the level's values and the running state of one registered passive. The values are read
 * from the definition once, at construction, while the counters and timers change as the gate in
 * TriggerPassive lets attempts through. Tick runs the timers down, and a firing restarts them.
 */
using Brightoak.Rules;
using static CombatMaths;

public sealed partial class PassiveBonuses
{
    /// <summary>One passive of one character, with the values of its level.</summary>
    private sealed class PassiveEntry(CharacterGo owner, PassiveDef def, int levelIndex)
    {
        public readonly PassiveDef Def = def;
        public readonly CharacterGo Owner = owner;
        /// <summary>
        /// Kept from registration; a later change of the owner's team doesn't reach the team
        /// conditions.
        /// </summary>
        public readonly TeamId OwnerTeam = owner.Team;
        public readonly int OwnerLevel = owner.Level;
        /// <summary>
        /// Counts from zero: AddBonus passes the level minus one, so level 1 reads the first value
        /// of each array.
        /// </summary>
        public readonly int EffectPowerIndex = levelIndex;
        /// <summary>
        /// With 3, two attempts that pass the other tests are swallowed and the third fires. The
        /// fallback of -1 lets each one through.
        /// </summary>
        public readonly int TriggerEveryCount = AtLevel(def.TriggerEveryCounts, levelIndex, -1);
        public readonly int TriggerSameTargetCount = AtLevel(def.TriggerSameTargetHitCounts, levelIndex, 1);
        /// <summary>
        /// At 1 or more the gate draws no random number, so moving a chance below 1 shifts the
        /// random sequence of a seeded battle.
        /// </summary>
        public readonly float TriggerChance = AtLevel(def.TriggerChances, levelIndex, 1);
        public readonly float TriggerValue = AtLevel(def.TriggerValues, levelIndex, 0);
        public readonly float TriggerCooldown = AtLevel(def.TriggerCooldowns, levelIndex, 0);
        public readonly float ContinuousTriggerTickTime = AtLevel(def.ContinuousTriggerTickTimes, levelIndex, 0);
        /// <summary>
        /// No required tags means no demand, and no forbidden tags means no ban.
        /// </summary>
        public readonly Combat.PowerTags TriggerPowerTagsRequired = Union(def.TriggerPowerTagsRequired);
        public readonly Combat.PowerTags TriggerPowerTagsForbidden = Union(def.TriggerPowerTagsForbidden);
        public readonly TeamId SourceTeamMask = def.SourceTeamMask is { Length: > 0 } teams
            ? teams.Aggregate((a, b) => a | b)
            : TeamId.Everyone;
        public readonly SideEffectId DebuffType = Union(def.DebuffTypes);
        public readonly SideEffectId BuffType = Union(def.BuffTypes);
        public readonly PowerDef? PowerDef = AtLevel<PowerDef?>(def.PowerDefs, levelIndex, null);
        public readonly StatBonusDef? StatBonus = AtLevel<StatBonusDef?>(def.StatBonuses, levelIndex, null);
        public readonly string ActionId = AtLevel(def.ActionIds, levelIndex, "");

        /// <summary>The holders of a removable passive's stat bonus, once for each application.</summary>
        public readonly List<CharacterGo> BonusHolders = [];

        /// <summary>Firings left; negative means unlimited.</summary>
        public int TriggerStock = AtLevel(def.TriggerCounts, levelIndex, -1);
        /// <summary>
        /// Counts only attempts that passed PassiveCanTrigger, and returns to zero after a firing.
        /// </summary>
        public int TriggerAttemptCounter;
        /// <summary>
        /// Starts at zero, so the first firing needn't wait.
        /// </summary>
        public float CooldownTimer;
        /// <summary>
        /// Tested once per tick before the heroes are walked, so one tick can fire for several
        /// heroes if no cooldown stops it.
        /// </summary>
        public float ContinuousTriggerTimer;

        /// <summary>The owner's health has dropped through the threshold and hasn't recovered yet.</summary>
        public bool CanBeDisabled;
        /// <summary>
        /// The present depth, not a total: TriggerPassive raises it around the effect and lowers it
        /// again even if the effect throws.
        /// </summary>
        public int NestedFirings;
        /// <summary>
        /// Limits the error log to one message for each passive.
        /// </summary>
        public bool ReportedNesting;

        public void RestartTimers()
        {
            CooldownTimer = MathF.Max(TriggerCooldown, 0);
            ContinuousTriggerTimer = MathF.Max(ContinuousTriggerTickTime, 0);
        }

        /// <summary>
        /// A timer may end slightly below zero, which is why readers test for zero or less.
        /// </summary>
        public void TickTimers()
        {
            if (CooldownTimer > 0)
                CooldownTimer -= Ticker.Dt.Fixed;
            if (ContinuousTriggerTimer > 0)
                ContinuousTriggerTimer -= Ticker.Dt.Fixed;
        }

        private static Combat.PowerTags Union(Combat.PowerTags[]? tags) => (tags ?? []).Aggregate(Combat.PowerTags.None, (a, b) => a | b);

        private static SideEffectId Union(SideEffectId[]? ids) => (ids ?? []).Aggregate(SideEffectId.None, (a, b) => a | b);
    }

    /// <summary>Levels beyond the last entry use that one.</summary>
    private static T AtLevel<T>(T[]? values, int levelIndex, T fallback) =>
        values is null ? fallback : values.Clamped(levelIndex, fallback);
}
