/// <summary>The tables of texts and how keys find their way into them.</summary>
public static partial class LocalizationGlobals
{
    public const string LOC_GENERAL_TEXTS = "GeneralTexts";
    public const string LOC_METAGAME_TEXTS = "MetaGameTexts";
    public const string KEY_EMPTY = "empty";
}
