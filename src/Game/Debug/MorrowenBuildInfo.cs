/*
 * Reads the tag, branch and date from the assembly's metadata attributes once, when the static
 * fields are initialised, and formats them as rich text lines for display.
 */
using System.Reflection;

/// <summary>The identity of this build, set with <c>-p:BuildTag=... -p:BuildBranch=... -p:BuildDate=...</c>; "dev" otherwise.</summary>
[Kessa.Buildtool.BuildConstants("src/Game/Debug/MorrowenBuildInfo.cs")]
public static class MorrowenBuildInfo
{
    public static readonly string BuildTag = Read("BuildTag");
    public static readonly string Branch = Read("BuildBranch");
    public static readonly string Date = Read("BuildDate");

    public static string GetFormattedBuildInfos() => Line("Build tag", BuildTag) + Line("Branch", Branch) + Line("Build time", Date);

    private static string Line(string title, string value) => $"<color=#6fdf6f>{title} (BuildInfo):</color> {value}\n";

    /// <summary>
    /// The length pattern fails for a missing entry as well as for an empty one, so a property
    /// passed without a value also ends as "dev". Of several entries with the same key the first
    /// counts.
    /// </summary>
    private static string Read(string key) =>
        typeof(MorrowenBuildInfo).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().FirstOrDefault(entry => entry.Key == key)?.Value
            is { Length: > 0 } value
            ? value
            : "dev";
}
