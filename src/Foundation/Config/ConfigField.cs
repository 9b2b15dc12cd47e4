/// <summary>A field of a configuration and what it does to its variable.</summary>
public readonly record struct ConfigField(
    string FieldName,
    ConfigSourceSubsection ParentSubsection,
    ConfigVariable AffectsVariable,
    ConfigField.ModificationType Modification,
    bool IgnoreNullValue
)
{
    public enum ModificationType
    {
        None = 0,
        Override = 1,
        Addition = 2,
        Multiplication = 3,
    }

    /// <summary>A field that sets the variable of its own name.</summary>
    public ConfigField(string name, ConfigSourceSubsection parentSubsection)
        : this(name, parentSubsection, new ConfigVariable(name), ModificationType.Override, true) { }

    public bool ValueIsIgnored(object? value) => Modification == ModificationType.None || (IgnoreNullValue && value is null);

    public string GetFieldString() => $"{ParentSubsection.GetString()}.{FieldName}";

    public string GetValueString(object? value) =>
        Modification switch
        {
            ModificationType.Override => ConfigHierarchyManifest.GetValueString(value),
            ModificationType.Addition => "+" + ConfigHierarchyManifest.GetValueString(value),
            ModificationType.Multiplication => "x" + ConfigHierarchyManifest.GetValueString(value),
            _ => "",
        };
}
