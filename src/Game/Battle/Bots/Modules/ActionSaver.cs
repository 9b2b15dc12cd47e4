/*
 * Remembers one spell to save for and a timer that limits how long. TrySaveSpell picks the spell
 * by comparing the best ready spell with the best one that is not ready, OnSavedSpellUsed ends the
 * saving, and Tick ends it when the time is up. Spell and timer are set and cleared together.
 */
using Proto.Config;

namespace Bots;

/// <summary>Saves mana for a spell that scores much better than any that the bot can pay for now.</summary>
public sealed class ActionSaver(BotCalibration calibration) : ActionPickerExtensionModuleBase(BotExtensionModule.ActionSaver)
{
    private float _timer;

    public ActionSource? SavedSpell { get; private set; }
    public override float MinSkillLevel => calibration.ActionSaverMinSkillLevel;
    public override float MaxSkillLevel => calibration.ActionSaverMaxSkillLevel;

    public bool TrySaveSpell(ActionScoreResults spellResults, PlayerGo player)
    {
        // With a minimum ratio of 2, scores of 90 and 40 give 2.25 and start saving, while 70 and
        // 40 give 1.75 and do not. Without a candidate on both sides there is nothing to compare.
        if (
            !IsEnabled
            || SavedSpell is not null
            || spellResults.FindBest(source => source.Spell is not null && source.IsReadyToUse(player)) is not { } affordable
            || spellResults.FindBest(source => source.Spell is not null && !source.IsReadyToUse(player)) is not { } unaffordable
            || unaffordable.Score.TotalScore / affordable.Score.TotalScore < calibration.ActionSaverMinScoreRatioToSave
        )
            return false;
        SaveSpell(unaffordable.Source);
        return true;
    }

    /// <summary>
    /// Skips the checks of TrySaveSpell, IsEnabled included, and restarts the timer even for the
    /// same spell.
    /// </summary>
    public void SaveSpell(ActionSource spell)
    {
        SavedSpell = spell;
        _timer = calibration.ActionSaverMaxSaveTime;
    }

    public void OnSavedSpellUsed()
    {
        SavedSpell = null;
        _timer = 0;
    }

    public override void Tick()
    {
        _timer = MathF.Max(_timer - Ticker.Dt.Fixed, 0);
        if (_timer == 0)
            SavedSpell = null;
    }

    public override void Log(ActionPickerLog.LogEntry entry)
    {
        if (SavedSpell is not null)
            entry.AddLog($"Saving spell {SavedSpell} for {_timer}s");
    }
}
