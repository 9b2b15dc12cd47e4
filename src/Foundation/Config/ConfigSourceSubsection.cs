/// <summary>A part of a source; the names of nested parts are joined by dots.</summary>
public readonly record struct ConfigSourceSubsection
{
    /// <summary>The root of a source.</summary>
    public ConfigSourceSubsection(ConfigSource source)
    {
        ParentSource = source;
        SubsectionNamespace = "";
        IsRoot = true;
    }

    public ConfigSourceSubsection(ConfigSourceSubsection parent, string name)
    {
        ParentSource = parent.ParentSource;
        SubsectionNamespace = parent.IsRoot ? name : $"{parent.SubsectionNamespace}.{name}";
    }

    public static ConfigSourceSubsection None => new(ConfigSource.None);

    public ConfigSource ParentSource { get; }
    public string? SubsectionNamespace { get; }
    public bool IsRoot { get; }

    public string GetString() => IsRoot ? ParentSource.SourceName ?? "" : $"{ParentSource.SourceName}.{SubsectionNamespace}";
}
