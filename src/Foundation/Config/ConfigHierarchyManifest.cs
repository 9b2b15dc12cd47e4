using System.Globalization;
using System.Text;

/// <summary>Records for each variable which fields contributed to its value.</summary>
public sealed class ConfigHierarchyManifest
{
    public sealed record Entry(ConfigVariable Variable, List<(ConfigField Field, object? Value)> Setters, object? FinalValue);

    private string _cachedString = "";
    private bool _cachedStringDirty = true;
    private readonly List<Entry> _entries = [];

    public bool IsEmpty => _entries.Count == 0;

    public void Add(ConfigVariable variable, List<(ConfigField Field, object? Value)> setters, object? finalValue)
    {
        _entries.Add(new Entry(variable, setters, finalValue));
        _cachedStringDirty = true;
    }

    /// <summary>The manifest with the tags of a label that shows it.</summary>
    public string GetFormattedString()
    {
        if (!_cachedStringDirty)
            return _cachedString;
        var text = new StringBuilder();
        foreach (var entry in _entries)
        {
            if (text.Length > 0)
                text.Append('\n');
            text.Append(entry.Variable.VariableName).Append('\n');
            foreach (var (field, value) in entry.Setters)
                text.Append($"<size=50%>{field.GetFieldString()}: {field.GetValueString(value)}</size>\n");
            text.Append($"<size=75%>Final Value: {GetValueString(entry.FinalValue)}</size>\n");
        }
        _cachedStringDirty = false;
        return _cachedString = text.ToString();
    }

    public static string GetValueString(object? value) =>
        value switch
        {
            null => "<null>",
            int number => number.ToString(CultureInfo.InvariantCulture),
            float number => number.ToString(CultureInfo.InvariantCulture),
            _ => "<object>",
        };
}
