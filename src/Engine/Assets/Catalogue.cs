using System.Diagnostics.CodeAnalysis;

namespace Brightoak.Engine;

/// <summary>
/// Maps every loadable address to its factory. Addresses are compared ordinally and never used as file paths, because some come from a
/// server: what is not registered here does not exist.
/// </summary>
public static class Catalogue
{
    private static readonly Dictionary<string, CatalogueEntry> s_entries = [];
    private static readonly Dictionary<string, List<CatalogueEntry>> s_labels = [];

    /// <summary>Resolvers are called once for an unregistered key, so that families of generated sprites need no list.</summary>
    public static Func<string, bool>? RegisterOnDemand { get; set; }

    /// <summary>
    /// Registers an asset that is created on first use, possibly on a worker thread, and unloaded after the last release.
    /// </summary>
    public static void Add<T>(string key, Func<T> make, params string[] labels)
        where T : class => Add(new CatalogueEntry(key, typeof(T), make, labels));

    /// <summary>Registers an asset that stays loaded for the whole run.</summary>
    public static void AddReady<T>(string key, T data, params string[] labels)
        where T : class => Add(new CatalogueEntry(key, typeof(T), () => data, labels) { IsPinned = true });

    /// <summary>How many addresses have their data in memory now.</summary>
    public static int LoadedCount => s_entries.Values.Count(static entry => entry.IsLoaded);

    internal static List<object> LoadedData => [.. s_entries.Values.Select(static entry => entry.Data).OfType<object>()];

    public static bool Has(string key) => TryGet(key, out _);

    internal static bool TryGet(string key, [MaybeNullWhen(false)] out CatalogueEntry entry) =>
        s_entries.TryGetValue(key, out entry) || RegisterOnDemand?.Invoke(key) == true && s_entries.TryGetValue(key, out entry);

    internal static IReadOnlyList<CatalogueEntry> WithLabel(string label) => s_labels.TryGetValue(label, out var entries) ? entries : [];

    internal static void Reset()
    {
        s_entries.Clear();
        s_labels.Clear();
        RegisterOnDemand = null;
    }

    private static void Add(CatalogueEntry entry)
    {
        if (!s_entries.TryAdd(entry.Key, entry))
            throw new ArgumentException($"\"{entry.Key}\" is registered twice");
        foreach (var label in entry.Labels)
        {
            if (!s_labels.TryGetValue(label, out var entries))
                s_labels[label] = entries = [];
            entries.Add(entry);
        }
    }
}
