/// <summary>Captions of developer tools, which are never translated.</summary>
public static class DevText
{
    public static LocalizationGlobals.LocalizedKey Of(string text) =>
        LocalizationGlobals.LocalizedKey.FromFullId("raw:" + text, "GeneralTexts");
}
