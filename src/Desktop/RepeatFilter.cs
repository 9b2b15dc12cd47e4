using System.Text.RegularExpressions;

namespace Brightoak.Desktop;

/// <summary>Lets one line of the log through for each cause, because a hostile client could cause thousands of them a second.</summary>
internal sealed partial class RepeatFilter
{
    private const int MaxCauses = 1000;

    private readonly HashSet<string> _causes = [];

    /// <summary>Lines that differ only in numbers have the same cause.</summary>
    public bool IsNew(string text) => _causes.Count < MaxCauses && _causes.Add(Numbers.Replace(text, "#"));

    [GeneratedRegex("[0-9A-F]{2}(-[0-9A-F]{2})+|[0-9]+")]
    private static partial Regex Numbers { get; }
}
