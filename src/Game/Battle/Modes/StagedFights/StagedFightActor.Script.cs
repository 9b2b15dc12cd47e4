/*
 * Turns the text lines of a character's stage definition into the list of actions that Commandeer
 * stores. BuildActionSequence cuts the lines into blocks at their headers and has ParseAction read
 * each entry; TerminateCommandSequence then closes a block, shuffled or in order, and appends it
 * to the sequence. Commandeer runs CheckAction over the finished list, which logs problems but
 * removes nothing.
 */
using System.Globalization;
using static StagedFightDef;

/// <summary>Reads a stage's action script.</summary>
public sealed partial class StagedFightActor
{
    private const string BlockPrefix = "--";
    private const string FixedBlock = "fixed";
    private const string ShuffledBlock = "shuffle";

    /// <summary>Never empty: without a usable entry the character just attacks.</summary>
    private List<ActionRef> BuildActionSequence(ControlledCharacterDef def)
    {
        var sequence = new List<ActionRef>();
        var block = new List<ActionRef>();
        // Entries ahead of the first header form a fixed block.
        var command = FixedBlock;
        foreach (var line in def.Actions ?? [])
        {
            // Spaces and tabs go first, so "-- shuffle" and "--shuffle" are the same header.
            var entry = line.Replace(" ", "").Replace("\t", "");
            if (entry.StartsWith(BlockPrefix, StringComparison.Ordinal))
            {
                // Closes the block under its own command, before the new header replaces that
                // command.
                TerminateCommandSequence(command, block, sequence);
                command = entry[BlockPrefix.Length..];
            }
            else if (ParseAction(entry, def.CustomActions) is { } action)
                block.Add(action);
        }
        // No header follows the last block, so it is closed here.
        TerminateCommandSequence(command, block, sequence);
        return sequence.Count > 0 ? sequence : [new ActionRef(CharacterGo.REGULAR_ATTACK_ID, 0)];
    }

    /// <summary>Null for a blank entry, and for an action that the character doesn't have.</summary>
    private ActionRef? ParseAction(string entry, CustomActionDef[]? customActions)
    {
        var parts = entry.Split(':', 2);
        var id = parts[0];
        // Only the text between the colon and the first comma counts: "slam:2.5,x" charges for 2.5
        // seconds, while "slam" and "slam:x" give 0. The invariant culture reads the point alike
        // on every machine.
        var duration =
            parts.Length > 1 && float.TryParse(parts[1].Split(',')[0], CultureInfo.InvariantCulture, out var seconds) ? seconds : 0;
        // Custom actions are looked up first, so one that shares an ability's id replaces it. The
        // ability behind it isn't checked until CheckAction.
        if (customActions?.FirstOrDefault(custom => custom.Id == id) is { } alias)
            return new ActionRef(alias.BasedOnAbilityId, duration, alias.AimAssist);
        return id == PAUSE || GetAbilityForStageAction(id) is not null ? new ActionRef(id, duration) : null;
    }

    private static void TerminateCommandSequence(string command, List<ActionRef> block, List<ActionRef> sequence)
    {
        // The command must match exactly, including its case; an unknown one logs an error and
        // acts as a fixed block.
        if (command == ShuffledBlock)
            MathTools.Shuffle(block);
        else if (command != FixedBlock)
            Log.StagedFight.Error($"Unknown block command '{command}' in an action script; its actions keep their order");
        sequence.AddRange(block);
        // The caller fills the same list with the next block, so it has to be empty again.
        block.Clear();
    }

    /// <summary>
    /// One aim assist is enough, either the ability's own or the override that a custom action
    /// brings.
    /// </summary>
    private void CheckAction(ActionRef action)
    {
        if (action.IsPause)
            return;
        var who = $"Character SID {_character.SyncedObjectId} of type {_character.TypeId}";
        if (GetAbilityForStageAction(action.ActionId) is not { } ability)
            Log.StagedFight.Error($"{who} has no action {action.ActionId} defined");
        else if (ability.AimAssist is not { Length: > 0 } && action.AimAssistOverride is not { Length: > 0 })
            Log.StagedFight.Error($"{who} has action {action.ActionId} with no Aim Assist setup! This is required for staged fights");
    }
}
