/// <summary>Where configuration comes from, such as a file.</summary>
public readonly record struct ConfigSource(string? SourceName)
{
    public static ConfigSource None => default;
}
