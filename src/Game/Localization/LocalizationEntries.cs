/// <summary>The keys of the game's texts.</summary>
public static partial class LocalizationEntries
{
    /// <summary>Stands in wherever there is no text.</summary>
    public static readonly LocalizationGlobals.LocalizedKey EMPTY = new(
        LocalizationGlobals.LOC_GENERAL_TEXTS,
        LocalizationGlobals.KEY_EMPTY,
        []
    );

    public static readonly LocalizationGlobals.LocalizedKey MSG_NOT_IN_BUILD = General("msg:not_in_build");
    public static readonly LocalizationGlobals.LocalizedKey MSG_COMING_SOON = General("msg:coming_soon");
    public static readonly LocalizationGlobals.LocalizedKey MSG_TUTORIAL_IN_PROGRESS = General("msg:tutorial_in_progress");
    public static readonly LocalizationGlobals.LocalizedKey MSG_TEMP_DISABLED = General("msg:temp_disabled");

    private static LocalizationGlobals.LocalizedKey General(string entry) => new(LocalizationGlobals.LOC_GENERAL_TEXTS, entry, []);
}
