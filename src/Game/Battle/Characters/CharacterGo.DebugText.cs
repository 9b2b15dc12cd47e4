/*
 * Builds a multi-line, colour-tagged snapshot of a character's state. GetDebugString clears one
 * cached builder, then it and its helpers append labelled lines to that builder in display order.
 * Server-only facts such as the brain, targeting and stat modifiers are left out on a client, so
 * the two sides give texts of different length. Numbers are formatted with the invariant culture.
 */
using System.Text;
using static TimersComponent;

// The text that the in-level debug panel shows for the selected character.
public abstract partial class CharacterGo
{
    private const string LabelColor = "<color=#cfcfcf>";

    public virtual string GetDebugString(bool includeLog)
    {
        // The builder is created on first use and then reused. AppendDebugLine relies on this
        // having run, since it does not check for null.
        var text = (_debugStringBuilder ??= new StringBuilder()).Clear();
        text.Append(IsServer ? "<color=#ff7f7f>Server</color>\n" : "<color=#7fff7f>Client</color>\n");
        AppendDebugLine("SID", $"{SyncedObjectId}");
        AppendDebugLine("Type", $"{_typeId}");
        AppendDebugLine(IsServer ? "Server Pos" : "Client Pos", $"{Position}");
        AppendDebugLine("Level", $"{_characterLevel}");
        if (_isPlayerControlled)
            AppendDebugLine("Special Ability Level", $"{Blackboard.SpecialAbilityLevel}");
        AppendDebugLine("Hitpoints", $"{Hitpoints:0.#}/{MaxHitpoints:0.#}");
        if (Armor > 0)
            AppendDebugLine("Armor", $"{Armor:0.#}/{_armor.Capacity:0.#}");
        AppendDebugLine("Team", $"{_teamId}");
        AppendBehaviourDebugLines();
        // Setup tags are printed only for a type that has no hero config.
        if (FindHeroConfig(_typeId) is null)
            AppendDebugLine("Tags", $"{_gameplayTags.SetupTags}");
        if (IsServer)
            AppendStatDebugLines();
        if (IsServerControlled)
        {
            AppendDebugLine("Elevated", $"{IsElevated}");
            AppendDebugLine("Alerted", $"{_alerted}");
        }
        if (includeLog)
            text.Append($"\n{LabelColor}{_aiDebug.Text}</color>");
        return text.ToString();
    }

    private void AppendBehaviourDebugLines()
    {
        if (IsServer)
            AppendDebugLine("Brain", $"{_currentBrain?.GetDebugString() ?? "null"}");
        AppendDebugLine("Act slot", $"{_currentActSlotId}: {_currentAct?.GetDebugString() ?? "null"}");
        AppendDebugLine(
            "Pose",
            $"{_charRender.Pose.ToString()} (speed x{_charRender.CurrentTimescale}), logical pose {_logicalPose}, walk speed: {_walkSpeedAnim.Value}"
        );
        AppendDebugLine("Combat", $"{_combatStanceBucket} {_combatStance}");
        if (IsServer)
            AppendDebugLine("Attack recovery", $"{_attackRecoveryTime}");
        AppendDebugLine("Side effects", $"{SideEffectComponent.GetDebugString()}");
        // What follows is targeting state, which is printed for the server alone.
        if (IsClient)
            return;
        AppendDebugLine("Targeting priority", $"{PriorityType}");
        AppendDebugLine("Target", $"{CurrentTarget?.SyncedObjectId.ToString() ?? "None"} ({_targetFinder.CurrentTargetReason})");
    }

    private void AppendStatDebugLines()
    {
        AppendDebugLine("Stat bonuses", $"{StatsOutputTools.CreateString(AlwaysBonus)}");
        if (!_isPlayerControlled && GameMode.Modifiers.EnemyStatsModifier is { } stats)
        {
            var healing = SampleEnemyHealingCurve(out var time);
            // Multipliers of exactly 1 vanish from the line. Damage 1.25 with the other two at 1
            // gives "Damage x1.25,"; with all three at 1 the label stands alone.
            var mods =
                Factor(stats.DamageMultiplier, $"Damage x{stats.DamageMultiplier:0.###},")
                + Factor(stats.DefenseMultiplier, $"Defense x{stats.DefenseMultiplier:0.###},")
                + Factor(healing, $"Healing x{healing:0.###} ({time:0.0}s),");
            AppendDebugLine("Enemy stat mods", $"{mods}");
        }
        var alive = Timers.GetTime(TimerType.TimeAlive);
        var inCombat = Timers.GetTime(TimerType.TimeInCombat);
        var sinceFirst = Timers.GetTime(TimerType.TimeSinceFirstInCombat);
        AppendDebugLine("Timers", $"alive {alive:0.0}s, in combat {inCombat:0.0}s, since first combat {sinceFirst:0.0}s");

        // Taking a FormattableString delays the formatting, so the invariant culture can be
        // applied here and a neutral factor is never formatted.
        static string Factor(float value, FormattableString text) => value == 1 ? "" : FormattableString.Invariant(text);
    }

    /// <summary>
    /// The parameter type keeps an interpolated argument unformatted until this point, so 1.5
    /// prints with a point on a machine whose culture uses a comma.
    /// </summary>
    private void AppendDebugLine(string label, FormattableString value) =>
        _debugStringBuilder!.Append($"{LabelColor}{label}:</color> {FormattableString.Invariant(value)}\n");
}
