using System.Reflection;
using Proto.Tiled;

namespace Brightoak.Content.Maps;

/// <summary>The maps that come with the game. Each is named after its file below Levels.</summary>
public static class LevelMaps
{
    private const string Prefix = "Levels/",
        Suffix = ".json";

    private static readonly Assembly s_assembly = typeof(LevelMaps).Assembly;

    /// <summary>Changes with everything that a compiled map depends on: maps, definitions, drawings, messages and code.</summary>
    internal static string Version { get; } =
        string.Concat(
            from type in (Type[])[typeof(LevelMaps), typeof(Art.Bitmap), typeof(LevelConfigDef), typeof(MapPackIndex), typeof(Json)]
            select $"{type.Module.ModuleVersionId:N}"[..8]
        );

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

    /// <summary>Compiling all maps takes seconds, so the build does it.</summary>
    public static byte[] BuildPack()
    {
        PreparedFile.Unpack();
        return new DiskStore(Path.Combine(App.CacheFolder, "maps"), Version).GetOrCreate(
            "pack",
            static () =>
                MapPack.Build(
                    Ids.Order(StringComparer.Ordinal).AsParallel().AsOrdered().Select(static id => (id, MapPack.Pack(Compile(id))))
                ),
            static (stream, pack) => stream.Write(pack),
            static stream => new BinaryReader(stream).ReadBytes((int)stream.Length)
        );
    }
}
