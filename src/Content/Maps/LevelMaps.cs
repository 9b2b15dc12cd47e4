using System.Reflection;

namespace Brightoak.Content.Maps;

/// <summary>The maps that come with the game. Each is named after its file below Levels.</summary>
public static class LevelMaps
{
    private const string Prefix = "Levels/",
        Suffix = ".json";

    private static readonly Assembly s_assembly = typeof(LevelMaps).Assembly;

    public static IEnumerable<string> Ids =>
        from name in s_assembly.GetManifestResourceNames()
        where name.StartsWith(Prefix)
        select name[Prefix.Length..^Suffix.Length].Replace('\\', '/');

    public static Proto.Tiled.Map Compile(string id) => MapCompiler.Compile(MapSource.Read(Text(id), id), id);

    internal static string Text(string id)
    {
        var resource =
            s_assembly.GetManifestResourceNames().FirstOrDefault(name => name.Replace('\\', '/') == Prefix + id + Suffix)
            ?? throw new ArgumentException($"There is no map {id}");
        using var text = new StreamReader(s_assembly.GetManifestResourceStream(resource)!);
        return text.ReadToEnd();
    }

    /// <summary>Writes all maps into one archive.</summary>
    public static void WritePack(string path) => File.WriteAllBytes(path, BuildPack());

    /// <summary>Compiling all maps takes seconds, so the archive is cached until a map or the compiler changes.</summary>
    public static byte[] BuildPack() =>
        new DiskStore(Path.Combine(App.CacheFolder, "maps"), ArtCatalogue.BuildStamp("MapVersion")).GetOrCreate(
            "pack",
            static () =>
                MapPack.Build(
                    Ids.Order(StringComparer.Ordinal).AsParallel().AsOrdered().Select(static id => (id, MapPack.Pack(Compile(id))))
                ),
            static (stream, pack) => stream.Write(pack),
            static stream => new BinaryReader(stream).ReadBytes((int)stream.Length)
        );
}
