using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.PortableExecutable;
using System.Security.Cryptography;
using System.Text;

namespace Brightoak.Content;

/// <summary>
/// Names the battles of this build. Builds with the same name can fight each other and show each other's replays: the name follows from the
/// sources of battles and maps alone, whatever system or configuration they were built for.
/// </summary>
public static class BattleVersion
{
    private const int Length = 12;

    // The schema's messages aren't among them: they stay readable for other builds, because accounts are stored as such messages, too.
    private static readonly string[] s_code =
    [
        "src/Game/Battle/",
        "src/Game/Definitions/",
        "src/Game/Maps/",
        "src/Game/Meta/Schema/",
        "src/Game/Net/",
        "src/Content/Maps/",
    ];

    /// <summary>Only draws what the rest of the battle knows.</summary>
    private const string Presentation = "src/Game/Battle/Presentation/";

    private static readonly string[] s_data = ["Characters/", "Levels/", "Spells/", "World/", "passives.json"];

    public static string Tag { get; } =
        Combine([.. SourcesOf(typeof(Init).Assembly), .. SourcesOf(typeof(BattleVersion).Assembly), .. Data()]);

    /// <summary>Doesn't depend on the order of the parts.</summary>
    internal static string Combine(IEnumerable<(string Name, byte[] Hash)> parts)
    {
        using var all = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        foreach (var (name, hash) in parts.OrderBy(static part => part.Name, StringComparer.Ordinal))
        {
            all.AppendData(Encoding.UTF8.GetBytes(name));
            all.AppendData(hash);
        }
        return Convert.ToHexString(all.GetHashAndReset())[..Length];
    }

    /// <summary>The compiler notes the hash of each file that it has read. So the name is right after every kind of build.</summary>
    internal static IEnumerable<(string Name, byte[] Hash)> SourcesOf(Assembly assembly)
    {
        using var image = new PEReader(File.OpenRead(assembly.Location));
        if (!image.TryOpenAssociatedPortablePdb(assembly.Location, OpenIfThere, out var symbols, out _))
            // Built without them. The assembly's own id changes at least as often.
            return [(assembly.GetName().Name!, assembly.ManifestModule.ModuleVersionId.ToByteArray())];
        using var opened = symbols;
        var reader = opened!.GetMetadataReader();
        List<(string, byte[])> sources = [];
        foreach (var handle in reader.Documents)
        {
            var document = reader.GetDocument(handle);
            var path = reader.GetString(document.Name).Replace('\\', '/');
            var name = path[Math.Max(0, path.LastIndexOf("/src/", StringComparison.Ordinal) + 1)..];
            if (s_code.Any(name.StartsWith) && !name.StartsWith(Presentation))
                sources.Add((name, reader.GetBlobBytes(document.Hash)));
        }
        return sources;
    }

    private static FileStream? OpenIfThere(string path) => File.Exists(path) ? File.OpenRead(path) : null;

    private static IEnumerable<(string Name, byte[] Hash)> Data()
    {
        var assembly = typeof(BattleVersion).Assembly;
        foreach (var resource in assembly.GetManifestResourceNames().Where(static name => s_data.Any(name.StartsWith)))
        {
            using var content = assembly.GetManifestResourceStream(resource)!;
            yield return (resource.Replace('\\', '/'), SHA256.HashData(content));
        }
    }
}
