/*
 * Builds one rich-text string from the character's live values, line by line in the order of the
 * panel. CreateDebugString clears a shared builder, which the Append helpers then write to, so
 * they work only after it has been set up there. Server and client run the same code, but brain,
 * attack recovery, targeting and stat lines appear on the server alone. Numbers are formatted
 * culture-invariantly in AppendDebugLine.
 */
using System.Text;
using static TimersComponent;

/// <summary>The text that the in-level debug panel shows for the selected character.</summary>
public sealed class DebugTextComponent(CharacterGo character) : CharacterComponentBase(character)
{
    private const string LabelColor = "<color=#cfcfcf>";

    /// <summary>
    /// Created on first use and reused, so that repeated refreshes of the panel do not allocate a
    /// new builder.
    /// </summary>
    private StringBuilder? _debugStringBuilder;

    public string CreateDebugString(bool includeLog)
    {
        var text = (_debugStringBuilder ??= new StringBuilder()).Clear();
        text.Append(_character.IsServer ? "<color=#ff7f7f>Server</color>\n" : "<color=#7fff7f>Client</color>\n");
        AppendDebugLine("SID", $"{_character.SyncedObjectId}");
        AppendDebugLine("Type", $"{_character.TypeId}");
        AppendDebugLine(_character.IsServer ? "Server Pos" : "Client Pos", $"{_character.Position}");
        AppendDebugLine("Level", $"{_character.LevelStruct}");
        if (_character.IsPlayerControlled)
            AppendDebugLine("Special Ability Level", $"{_character.Blackboard.SpecialAbilityLevel}");
        // Rounded to at most one decimal: 12.34 reads 12.3, and a character with 0.04 hitpoints
        // left reads 0 though it is above zero.
        AppendDebugLine("Hitpoints", $"{_character.Hitpoints:0.#}/{_character.MaxHitpoints:0.#}");
        if (_character.Armor > 0)
            AppendDebugLine("Armor", $"{_character.Armor:0.#}/{_character.Health.ArmorCapacity:0.#}");
        AppendDebugLine("Team", $"{_character.Team}");
        AppendBehaviourDebugLines();
        // Shown for characters without a hero config.
        if (_character.FindHeroConfig(_character.TypeId) is null)
            AppendDebugLine("Tags", $"{_character.GameplayTags.SetupTags}");
        if (_character.IsServer)
            AppendStatDebugLines();
        if (_character.IsServerControlled)
        {
            AppendDebugLine("Elevated", $"{_character.IsElevated}");
            AppendDebugLine("Alerted", $"{_character.Targets.IsAlerted}");
        }
        if (includeLog)
            text.Append($"\n{LabelColor}{_character.AiDebug.Text}</color>");
        return text.ToString();
    }

    private void AppendBehaviourDebugLines()
    {
        if (_character.IsServer)
            AppendDebugLine("Brain", $"{_character.CurrentBrain?.GetDebugString() ?? "null"}");
        AppendDebugLine("Act slot", $"{_character.CurrentActSlotId}: {_character.CurrentAct?.GetDebugString() ?? "null"}");
        AppendDebugLine(
            "Pose",
            $"{_character.Renderer.Pose.ToString()} (speed x{_character.Renderer.CurrentTimescale}), logical pose {_character.Stance.CurrentLogicalPose}, walk speed: {_character.GetCurrentBaseWalkSpeed()}"
        );
        AppendDebugLine("Combat", $"{_character.Stance.CombatStanceBucket} {_character.CombatStance}");
        if (_character.IsServer)
            AppendDebugLine("Attack recovery", $"{_character.AttackRecoveryTime}");
        AppendDebugLine("Side effects", $"{_character.SideEffectComponent.GetDebugString()}");
        // Clients stop here, so a line meant for both sides has to go above this return.
        if (_character.IsClient)
            return;
        AppendDebugLine("Targeting priority", $"{_character.PriorityType}");
        AppendDebugLine(
            "Target",
            $"{_character.CurrentTarget?.SyncedObjectId.ToString() ?? "None"} ({_character.TargetFinder.CurrentTargetReason})"
        );
    }

    private void AppendStatDebugLines()
    {
        AppendDebugLine("Stat bonuses", $"{StatsOutputTools.CreateString(_character.Stats.AlwaysBonus)}");
        // Enemy modifiers concern characters that no player controls, and the line is left out
        // when the game mode has none.
        if (!_character.IsPlayerControlled && _character.GameMode.Modifiers.EnemyStatsModifier is { } stats)
        {
            // Also returns the time at which the curve was sampled, which is printed beside the
            // factor.
            var healing = _character.Stats.SampleEnemyHealingCurve(out var time);
            // Factors of exactly 1 are left out. Damage 1.5 with defense and healing at 1 gives
            // "Damage x1.5,", and with all three at 1 the label stands alone.
            var mods =
                Factor(stats.DamageMultiplier, $"Damage x{stats.DamageMultiplier:0.###},")
                + Factor(stats.DefenseMultiplier, $"Defense x{stats.DefenseMultiplier:0.###},")
                + Factor(healing, $"Healing x{healing:0.###} ({time:0.0}s),");
            AppendDebugLine("Enemy stat mods", $"{mods}");
        }
        var alive = _character.Timers.GetTime(TimerType.TimeAlive);
        var inCombat = _character.Timers.GetTime(TimerType.TimeInCombat);
        var sinceFirst = _character.Timers.GetTime(TimerType.TimeSinceFirstInCombat);
        AppendDebugLine("Timers", $"alive {alive:0.0}s, in combat {inCombat:0.0}s, since first combat {sinceFirst:0.0}s");

        // Takes a FormattableString rather than a string, so that formatting happens here with the
        // invariant culture and not at the call.
        static string Factor(float value, FormattableString text) => value == 1 ? "" : FormattableString.Invariant(text);
    }

    /// <summary>
    /// The FormattableString parameter is why callers wrap even plain values in an interpolated
    /// string: a ready string would not compile, and its numbers would already carry the machine's
    /// culture, such as 12,5 for 12.5.
    /// </summary>
    private void AppendDebugLine(string label, FormattableString value) =>
        _debugStringBuilder!.Append($"{LabelColor}{label}:</color> {FormattableString.Invariant(value)}\n");
}
