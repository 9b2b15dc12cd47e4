/*
 * Collects a readable trace of trigger activity in one static text buffer. LevelTrigger reports
 * met conditions through LogConditionsMet and each effect through LogTriggerEvent; both build a
 * coloured prefix, turn the condition or effect into a sentence with Describe, and pass the two to
 * LogMessage, which does the appending. Initialize starts a new trace for a level, and StringLog
 * returns the text so far. UseLevelTriggerLogger must be set before the events of interest, since
 * nothing is recorded while it is off.
 */
using System.Text;
using LevelData;

/// <summary>A rich-text trace of what the triggers do, for level designers. Does nothing until it is enabled.</summary>
public static class LevelTriggerLogger
{
    /// <summary>
    /// Compared with the raw length of prefix and message, so the characters of the markup tags
    /// count although they aren't displayed as text.
    /// </summary>
    private const int MaxLineLength = 150;

    public static bool UseLevelTriggerLogger;

    /// <summary>
    /// 100 is only the starting capacity; the buffer grows with the trace until Clear is called.
    /// </summary>
    private static readonly StringBuilder _stringBuilder = new(100);

    /// <summary>
    /// Runs before the first use of the class's static fields or methods and registers the handler
    /// once. A reset switches logging off and empties the text, so neither carries over. The
    /// buffer's initializer has run by then, so Clear can rely on it.
    /// </summary>
    static LevelTriggerLogger() =>
        EngineHost.OnReset(static () =>
        {
            UseLevelTriggerLogger = false;
            Clear();
        });

    /// <summary>
    /// Builds a new string from the whole buffer on each read, so a caller that needs it often
    /// should keep the result.
    /// </summary>
    public static string StringLog => _stringBuilder.ToString();

    public static void Clear() => _stringBuilder.Clear();

    public static void Initialize(int triggerCount)
    {
        // Clears even when logging is off. The trigger list calls this after it has created its
        // triggers, so text logged before that point is dropped.
        Clear();
        LogMessage($"<color=#FFA200FF>[Initializing]:</color> Level started with {triggerCount} level triggers", "");
    }

    public static void LogMessage(string message, string prefix)
    {
        // Prefix and message share a line up to 150 characters in total: 60 and 90 stay together,
        // while 60 and 91 put the message on a line of its own. The prefix must not be null, as
        // its length is read.
        if (UseLevelTriggerLogger)
            _stringBuilder.Append(prefix).Append(prefix.Length + message.Length > MaxLineLength ? "\n" : "").Append(message).Append('\n');
    }

    /// <summary>
    /// Prefix and message carry separate bold tags because LogMessage may put a line break between
    /// them; each part stays balanced on its own line.
    /// </summary>
    public static void LogError(string message, string name, string id) =>
        LogMessage($"<b>{message}</b>", $"<b>{Prefix("red", "ERROR", name, id)}</b>");

    public static void LogWarning(string message, string name, string id) =>
        LogMessage($"<b>{message}</b>", $"<b>{Prefix("yellow", "WARNING", name, id)}</b>");

    public static void LogConditionsMet(IEnumerable<TriggerCondition> conditions, string name, string id, Rect area)
    {
        // LogMessage checks the flag as well, but returning here avoids building prefixes and
        // descriptions for a trace that is off.
        if (!UseLevelTriggerLogger)
            return;
        foreach (var condition in conditions)
            LogMessage(Describe(condition, area), Prefix("#0049FFFF", "Condition", name, id));
    }

    /// <summary>
    /// Called before the effect is carried out, so the entry is present even if the effect then
    /// throws. The area is used only in the description, and the targets only for the two types
    /// that log one line per character.
    /// </summary>
    public static void LogTriggerEvent(TriggerEffect effect, string name, string id, Rect area, IEnumerable<CharacterGo> affectedTargets)
    {
        if (!UseLevelTriggerLogger)
            return;
        var prefix = Prefix("#B900E6FF", "Effect", name, id);
        switch (effect.EffectType)
        {
            case EffectType.CompleteLevel:
                // Goes through LogError, so it gets the red error prefix in place of the effect
                // prefix built above.
                LogError("Level completed - DEPRECATED! Please use EndLevel effect type instead", name, id);
                break;
            case EffectType.SetPriorityType or EffectType.SetIsInvulnerable:
                var change = effect.EffectType == EffectType.SetPriorityType ? "now" : "is now Invulnerable";
                // With no targets the loop adds no line, so these two types can run without
                // leaving an entry.
                foreach (var target in affectedTargets)
                    LogMessage($"Enemy {target.InstanceName} {change} has priority type {effect.PriorityType}", prefix);
                break;
            default:
                LogMessage(Describe(effect, area), prefix);
                break;
        }
    }

    /// <summary>
    /// Kind "Effect", id "7" and name "Gate" give "[Effect.7.Gate]: " inside a colour tag. The
    /// closing space separates it from the message when both share a line.
    /// </summary>
    private static string Prefix(string color, string kind, string name, string id) => $"<color={color}>[{kind}.{id}.{name}]: </color>";

    /// <summary>
    /// Throws for an unknown type, as IsConditionMet does, so a new condition type needs an arm in
    /// both. If it is missing only here, Fire fails when logging is on, before any effect has run.
    /// </summary>
    private static string Describe(TriggerCondition condition, Rect area) =>
        condition.ConditionType switch
        {
            ConditionType.OnStart => "Level Started",
            ConditionType.AnyHeroInside => $"A Hero entered area {area}",
            ConditionType.AllHeroesInside => $"All heroes are inside area {area}",
            ConditionType.AllDeadWithTag => $"All enemies with the tag {condition.TargetTag} have died",
            ConditionType.RemotelyTriggered => "Remote trigger",
            ConditionType.FlagRaised => "Flag Raised",
            ConditionType.FlagLowered => "Flag Lowered",
            ConditionType.AnyWithTagTakesDamage => $"An enemy with tag {condition.TargetTag} took damage",
            ConditionType.LevelHasDifficulty => "Level has the required difficulty " + condition.Variable,
            _ => throw new ArgumentOutOfRangeException(nameof(condition), condition.ConditionType, null),
        };

    /// <summary>
    /// Unlike the text for conditions, this falls back to a generic line with the type's name, so a
    /// new effect type can't make logging throw. TriggerVfx, for example, gives "Generic message
    /// TriggerVfx". The list settings of the tutorial effects may be null and are then joined as
    /// empty lists.
    /// </summary>
    private static string Describe(TriggerEffect e, Rect area) =>
        e.EffectType switch
        {
            EffectType.SetMode => $"Enemies with tag {e.TargetTag} now have mode {e.Parameter}",
            EffectType.Title => "Title displaying",
            EffectType.Activate => $"Enemies with tag {e.TargetTag} have been Activated",
            EffectType.LockCamera => $"Camera locked to position {area.Center}",
            EffectType.UnlockCamera => "Camera unlocked",
            EffectType.SetCameraLeadingDistOffset => $"Setting camera offset: {e.CameraOffset}",
            EffectType.ResetCameraLeadingDistOffset => "Resetting camera offset",
            EffectType.TriggerCondition => "Trigger conditions with tag " + e.TargetTag,
            EffectType.EndLevel => "End Level with parameter " + e.Parameter,
            EffectType.SetZoomValue => $"Camera zooming to {e.TargetZoomValue} over {e.TimeToZoom} seconds",
            EffectType.SetFade => $"Fading to {(e.FadeValue <= 0 ? "black" : "white")} over {e.FadeTime} seconds",
            EffectType.KillAllWithTag =>
                $"Executing all enemies with tag {e.TargetTag}, allowing death evolution and powers = {e.AllowDeathEvolutionAndPowers}",
            EffectType.RaiseFlag => "Raising flag",
            EffectType.LowerFlag => "Lowering flag",
            EffectType.StartEffect => "Starting effect: " + e.TargetTag,
            EffectType.StopEffect => "Stopping effect: " + e.TargetTag,
            EffectType.StartSkeletonAnim =>
                $"Starting skeleton animation {e.Parameter} (id {e.Id}, prefix {e.AnimPrefix}) for {e.DisplayTime} seconds",
            EffectType.StopSkeletonAnim => "Stopping skeleton animation: " + e.TargetTag,
            EffectType.UpdateSkeletonAnim => "Updating skeleton animation: " + e.TargetTag,
            EffectType.SetEncounterCompleted => "Encounter has been completed",
            EffectType.ChainTeleport => "ChainTeleport",
            EffectType.ShowMsgBox => "Showing message box",
            EffectType.CloseMsgBox => "Closing message box",
            EffectType.TutorialDisableUi => "Disabling tutorial ui input: " + string.Join(", ", e.DisableUi ?? []),
            EffectType.TutorialEnableUi => "Enabling tutorial ui input: " + string.Join(", ", e.EnableUi ?? []),
            EffectType.TutorialForcedAutoplay => "Forced tutorial autoplay button press",
            EffectType.TutorialForcedMsgBox => "Forced tutorial box",
            EffectType.TutorialForcedSpell => "Forced tutorial spell",
            EffectType.TutorialForcedHeroAbility => "Forced tutorial hero ability",
            EffectType.StartStagedFight => $"Staged fight ({e.Variable}) starting",
            EffectType.NextStageInStagedFight => $"Reached next stage in Staged fight ({e.Variable})",
            EffectType.PlayMiniCut => "Play mini cut",
            EffectType.HoldPosition => $"Squad {e.SquadBehaviour} order at position: {area.Center}",
            EffectType.CancelHoldPosition => "Cancelling squad hold position",
            EffectType.DisplaySpeechBubble => $"Displaying speech bubble for {e.SpeechBubbleDuration} seconds",
            EffectType.HeroesInCombat => "Setting global combat state " + e.Parameter,
            _ => $"Generic message {e.EffectType}",
        };
}
