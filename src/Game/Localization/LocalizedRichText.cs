/// <summary>A label that shows an entry of the tables of texts.</summary>
public partial class LocalizedRichText : Label
{
    /// <summary>Shows the key itself while there are no tables.</summary>
    public void SetLocalizationReference(string table, string entry, IList<object> arguments) => Text = entry;

    public void SetLocalizationReference(LocalizationGlobals.LocalizedKey? key, IList<object> arguments)
    {
        if (key is not null)
            SetLocalizationReference(key.Table, key.Entry, arguments);
    }

    /// <summary>Shows a text that is the same in all languages.</summary>
    public void SetNonLocalizedText(string value) => Text = value;
}
