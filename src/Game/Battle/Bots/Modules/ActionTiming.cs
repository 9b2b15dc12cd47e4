/*
 * Votes on the picker's overall gate according to how many actions are ready. Each Cycle counts
 * them anew and votes for acting at the upper threshold or against it at the lower one. The vote
 * is permanent and belongs to this module, so it stands until this module's next vote replaces it.
 */
using Proto.Config;

namespace Bots;

/// <summary>Makes a bot hold back until several actions are ready, and then spend them in a burst.</summary>
public sealed class ActionTiming(string id, PlayerGo player, BotGameplayPersonality personality) : ActionPickerModuleBase(id)
{
    private readonly int _actionsReadyToStartSaving = personality.ActionsReadyToStartSaving;
    private readonly int _actionsReadyToStopSaving = personality.ActionsReadyToStopSaving;
    private readonly List<ActionSource> _affordableSpells = [];
    private int _numActionsReady;
    private int _currentGateValue;

    /// <summary>The ready specials, and the spells that could be cast in a row, cheapest first.</summary>
    public int CalculateNumActionsReady()
    {
        var count = 0;
        _affordableSpells.Clear();
        foreach (var source in player.BotActionPicker!.GetActionSources().Where(source => source.IsReadyToUse(player)))
        {
            if (source.Spell is null)
                count++;
            else
                _affordableSpells.Add(source);
        }
        // Cheapest first gives the longest run of casts: 7.9 mana counts as 7, so costs of 3, 4
        // and 5 leave 4, 0 and -5, and two spells count.
        _affordableSpells.Sort(static (a, b) => a.Spell!.Def.ManaCost - b.Spell!.Def.ManaCost);
        var budget = (int)player.ManaCharge;
        foreach (var source in _affordableSpells)
        {
            budget -= source.Spell!.Def.ManaCost;
            if (budget < 0)
                break;
            count++;
        }
        return count;
    }

    /// <summary>Between the two thresholds the last decision stands.</summary>
    public override void Cycle()
    {
        _numActionsReady = CalculateNumActionsReady();
        // With thresholds of 1 and 3, three ready actions vote 1, one votes -1, and two leave the
        // gate as it is. If the thresholds overlap, this test comes first and wins.
        if (_numActionsReady >= _actionsReadyToStopSaving)
            Vote(ActionGate.WeakPositive);
        else if (_numActionsReady <= _actionsReadyToStartSaving)
            Vote(ActionGate.WeakNegative);
    }

    public override void Log(ActionPickerLog.LogEntry entry) =>
        entry.AddLog(
            $"{_numActionsReady} action(s) ready, thresholds {_actionsReadyToStartSaving}/{_actionsReadyToStopSaving}, gate value {_currentGateValue}"
        );

    private void Vote(int value)
    {
        _currentGateValue = value;
        player.BotActionPicker!.OverallGate.SetValue(value, this, ActionGate.Permanent);
    }
}
