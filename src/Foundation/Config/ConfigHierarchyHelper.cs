/// <summary>Records which layers of configuration set or changed each variable, and what came of it.</summary>
public sealed class ConfigHierarchyHelper
{
    private readonly Dictionary<ConfigField, object?> _values = [];
    private readonly Dictionary<ConfigField, bool> _quietFlags = [];
    private readonly Dictionary<ConfigVariable, List<ConfigField>> _fieldsAffectingVariables = [];
    private readonly List<ConfigVariable> _variables = [];

    /// <summary>The field registered last applies last, also when it was known before.</summary>
    public void RegisterField(ConfigField field, object? value, bool quiet)
    {
        _values[field] = value;
        _quietFlags[field] = quiet;
        if (!_fieldsAffectingVariables.TryGetValue(field.AffectsVariable, out var fields))
        {
            _fieldsAffectingVariables[field.AffectsVariable] = fields = [];
            _variables.Add(field.AffectsVariable);
        }
        fields.Remove(field);
        fields.Add(field);
    }

    public ConfigHierarchyManifest BuildManifest(bool hideQuietValues, bool onlyShowChanges)
    {
        var manifest = new ConfigHierarchyManifest();
        foreach (var variable in _variables)
        {
            var fields = _fieldsAffectingVariables[variable];
            if (hideQuietValues && AllFieldsAreQuiet(fields))
                continue;
            if (onlyShowChanges && !FieldsConsideredAsValueChange(fields))
                continue;

            object? current = null;
            var setters = new List<(ConfigField, object?)>();
            foreach (var field in Contributing(fields))
            {
                var value = _values.GetValueOrDefault(field);
                current = ApplyValue(current, field, value);
                setters.Add((field, value));
            }
            if (setters.Count > 0)
                manifest.Add(variable, setters, current);
        }
        return manifest;
    }

    /// <summary>Returns the value after one layer. If the previous value is not a number of the same type, it counts as 0.</summary>
    public object? ApplyValue(object? currVal, ConfigField field, object? fieldVal) =>
        (field.Modification, fieldVal) switch
        {
            (ConfigField.ModificationType.Override, _) => fieldVal,
            (ConfigField.ModificationType.None, _) or (_, null) => currVal,
            (ConfigField.ModificationType.Addition, int value) => (currVal as int? ?? 0) + value,
            (ConfigField.ModificationType.Addition, float value) => (currVal as float? ?? 0) + value,
            (ConfigField.ModificationType.Multiplication, int value) => (currVal as int? ?? 0) * value,
            (ConfigField.ModificationType.Multiplication, float value) => (currVal as float? ?? 0) * value,
            _ => throw new NotImplementedException(
                $"Tried to apply modification '{field.Modification}' to type '{fieldVal.GetType().Name} but it hasn't been implemented'"
            ),
        };

    public bool AllFieldsAreQuiet(IEnumerable<ConfigField> fields) => Contributing(fields).All(_quietFlags.GetValueOrDefault);

    /// <summary>A single field that only sets the value is no change.</summary>
    public bool FieldsConsideredAsValueChange(IEnumerable<ConfigField> fields)
    {
        var contributing = Contributing(fields).Take(2).ToList();
        return contributing.Count == 2
            || (contributing.Count == 1 && contributing[0].Modification != ConfigField.ModificationType.Override);
    }

    // Definitions register themselves here, but their fields are not walked: only registered fields count.
    public void AutoAnalyzeSource(ConfigSource source, object? data, bool deep, bool quiet, object? externality) { }

    public void AutoAnalyzeSelf(
        ConfigSourceSubsection parentSubsection,
        string name,
        object? data,
        bool deep,
        bool quiet,
        object? externality
    ) { }

    public void AutoAnalyze(
        ConfigSourceSubsection parentSubsection,
        string name,
        object? data,
        bool deep,
        bool quiet,
        object? externality
    ) { }

    private IEnumerable<ConfigField> Contributing(IEnumerable<ConfigField> fields) =>
        fields.Where(field => !field.ValueIsIgnored(_values.GetValueOrDefault(field)));
}
