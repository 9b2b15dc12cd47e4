using System.Text.RegularExpressions;

/// <summary>The process's environment. The game reads no command line here, so no flag is ever set.</summary>
public static partial class EnvironmentTools
{
    public static string? GetCommandLineArgumentValue(string flag) => null;

    public static bool HasCommandLineFlag(string flag) => false;

    /// <summary>Expands environment variables, as in "%HOME%/maps"; unknown ones are removed.</summary>
    public static string ExpandEnvironment(string input) =>
        Names().Replace(input, match => match.Length == 2 ? match.Value : Environment.GetEnvironmentVariable(match.Value.Trim('%')) ?? "");

    [GeneratedRegex("%[^%]*%")]
    private static partial Regex Names();
}
