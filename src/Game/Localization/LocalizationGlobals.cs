/*
 * Holds the table names and the helpers on which the maps and lookups of this class are built, and
 * picks time formats for durations. General and MetaGame make keys for the two main tables, and
 * GetTable turns a table id into a name. The time methods return a format key and pass its numbers
 * out separately.
 */
using System.Text.RegularExpressions;
using Proto.Ui;

/// <summary>Turns the game's ids and values into the keys of their texts.</summary>
public static partial class LocalizationGlobals
{
    public const string LOC_GENERAL_TEXTS = "GeneralTexts";
    public const string LOC_METAGAME_TEXTS = "MetaGameTexts";
    public const string LOC_TUTORIAL_TEXTS = "TutorialTexts";
    public const string KEY_EMPTY = "empty";
    public const string GAME_MODE_ARENA = "gm:arena_title";
    public const string GAME_MODE_WAVE_CHALLENGE = "gm:wave_challenge_title";
    public const string GAME_MODE_EVENT_LEVEL_CHALLENGE = "gm:level_challenge_title";
    public const string TUTORIAL_ACTION_HOLD = "action_hold";
    public const string TUTORIAL_ACTION_DRAG = "action_drag";
    public const string TUTORIAL_ACTION_TAP = "action_tap";

    /// <summary>Matches "[table/entry]".</summary>
    public static readonly Regex LocalizedIdRegex = IdPattern();

    /// <summary>
    /// Names a real entry, "empty", so IsValid is true for it. A key made with the parameterless
    /// constructor has no table or entry and is not valid.
    /// </summary>
    public static readonly LocalizedKey EMPTY = General(KEY_EMPTY);

    /// <summary>The name of a table, or of the fallback if it has none. If neither has one, the general table's.</summary>
    public static string GetTable(LocalizationTable table, LocalizationTable fallback) =>
        TableName(table) ?? TableName(fallback) ?? LOC_GENERAL_TEXTS;

    /// <summary>The format and arguments that show a duration in two units at most.</summary>
    public static LocalizedKey ToLocalizedTimeFormat(long seconds, out object[] arguments)
    {
        // Smaller units are cut off, not rounded: 90061 seconds is 1 day, 1 hour, 1 minute and 1
        // second, and gives [1, 1]. A number too large for a TimeSpan throws.
        var time = TimeSpan.FromSeconds(seconds);
        if (time.Days >= 1)
        {
            arguments = [time.Days, time.Hours];
            return LocalizationEntries.TIME_DAY_HOURS;
        }
        if (time.Hours >= 1)
        {
            arguments = [time.Hours, time.Minutes];
            return LocalizationEntries.TIME_HOURS_MINUTES;
        }
        return BelowOneHour(time, out arguments);
    }

    /// <summary>The format and arguments that show a duration in three units at most. Days appear from the second one on.</summary>
    public static LocalizedKey ToLocalizedTimeFormat3(long seconds, out object[] arguments)
    {
        var time = TimeSpan.FromSeconds(seconds);
        if (time.Days >= 2)
        {
            arguments = [time.Days, time.Hours, time.Minutes];
            return LocalizationEntries.TIME_DAY_HOUR_MINUTES;
        }
        // One day is folded into the hours, so 90061 seconds gives [25, 1, 1], while 172800
        // seconds takes the branch above and gives [2, 0, 0].
        var hours = time.Days * 24 + time.Hours;
        if (hours >= 1)
        {
            arguments = [hours, time.Minutes, time.Seconds];
            return LocalizationEntries.TIME_HOUR_MINUTES_SECONDS;
        }
        return BelowOneHour(time, out arguments);
    }

    /// <summary>
    /// Reads only the minute and second parts, so callers must deal with hours and days first. 60
    /// seconds gives [1, 0], 59 gives [59] and 0 gives [0].
    /// </summary>
    private static LocalizedKey BelowOneHour(TimeSpan time, out object[] arguments)
    {
        if (time.Minutes >= 1)
        {
            arguments = [time.Minutes, time.Seconds];
            return LocalizationEntries.TIME_MINUTES_SECONDS;
        }
        arguments = [time.Seconds];
        return LocalizationEntries.TIME_SECONDS;
    }

    /// <summary>
    /// Null means that the id has no table, which lets GetTable go on to its fallback.
    /// </summary>
    internal static string? TableName(LocalizationTable table) =>
        table switch
        {
            LocalizationTable.General => LOC_GENERAL_TEXTS,
            LocalizationTable.Metagame => LOC_METAGAME_TEXTS,
            LocalizationTable.Dialogue => LocalizationEntries.LOC_DIALOGUE_TEXTS,
            LocalizationTable.Story => LocalizationEntries.LOC_STORY_TEXTS,
            LocalizationTable.Tutorial => LOC_TUTORIAL_TEXTS,
            LocalizationTable.Almanac => LocalizationEntries.LOC_ALMANAC_TEXTS,
            _ => null,
        };

    /// <summary>
    /// Passing the shared empty array avoids a new list for each key, which the params parameter
    /// would otherwise create.
    /// </summary>
    private static LocalizedKey General(string entry) => new(LOC_GENERAL_TEXTS, entry, Array.Empty<object>());

    private static LocalizedKey MetaGame(string entry) => new(LOC_METAGAME_TEXTS, entry, Array.Empty<object>());

    /// <summary>
    /// Not anchored, so text around the brackets is allowed. The first group is greedy and splits
    /// at the last slash: "[a/b/c]" gives table "a/b" and entry "c", whereas FromFullId splits at
    /// the first.
    /// </summary>
    [GeneratedRegex(@"\[(.*)\/(.*)\]")]
    private static partial Regex IdPattern();
}
