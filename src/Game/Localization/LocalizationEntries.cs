/// <summary>The keys of the game's texts.</summary>
public static partial class LocalizationEntries
{
    /// <summary>Stands in wherever there is no text.</summary>
    public static readonly LocalizationGlobals.LocalizedKey EMPTY =
        new(LocalizationGlobals.LOC_GENERAL_TEXTS, LocalizationGlobals.KEY_EMPTY, []);
}
