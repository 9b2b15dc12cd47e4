using static LocalizationGlobals;

/// <summary>
/// The named keys of the game's texts. A field's name is its entry in upper case, with an underscore for every character that is neither a
/// letter nor a digit.
/// </summary>
public static partial class LocalizationEntries
{
    public const string LOC_ALMANAC_TEXTS = "AlmanacTexts";
    public const string LOC_BESTIARY_TEXTS = "BestiaryTexts";
    public const string LOC_DIALOGUE_TEXTS = "DialogueTexts";
    public const string LOC_GENERAL_TEXTS = "GeneralTexts";
    public const string LOC_METAGAME_TEXTS = "MetaGameTexts";
    public const string LOC_STORY_TEXTS = "StoryTexts";
    public const string LOC_SYSTEMNONLOCALIZED = "SystemNonLocalized";
    public const string LOC_TUTORIAL_TEXTS = "TutorialTexts";

    public static readonly IReadOnlyList<string> PreloadTables =
    [
        LOC_ALMANAC_TEXTS,
        LOC_BESTIARY_TEXTS,
        LOC_DIALOGUE_TEXTS,
        LOC_GENERAL_TEXTS,
        LOC_METAGAME_TEXTS,
        LOC_STORY_TEXTS,
        LOC_SYSTEMNONLOCALIZED,
        LOC_TUTORIAL_TEXTS,
    ];

    private static LocalizedKey General(string entry) => new(LOC_GENERAL_TEXTS, entry, Array.Empty<object>());

    private static LocalizedKey MetaGame(string entry) => new(LOC_METAGAME_TEXTS, entry, Array.Empty<object>());
}
