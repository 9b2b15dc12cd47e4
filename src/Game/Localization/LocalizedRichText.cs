/// <summary>A label that shows an entry of the tables of texts.</summary>
public partial class LocalizedRichText : Label
{
    /// <summary>Shows the key itself while there are no tables.</summary>
    public void SetLocalizationReference(string table, string entry, IList<object> arguments) => Text = entry;
}
