using Proto.Ui;

public static class LocalizedRichTextExtensions
{
    /// <summary>Shows a text that server data names. A reference without a known table or a key changes nothing.</summary>
    public static void SetLocalizationReference(this LocalizedRichText label, LocalizedRef? localizedRef)
    {
        if (!string.IsNullOrEmpty(localizedRef?.Key) && LocalizationGlobals.TableName(localizedRef.Table) is { } table)
            label.SetLocalizationReference(table, localizedRef.Key, Array.Empty<object>());
    }
}
