using System.Reflection;

namespace Brightoak.Content.Maps;

/// <summary>The maps that come with the game. Each is named after its file below Levels.</summary>
public static class LevelMaps
{
    private const string Prefix = "Levels/", Suffix = ".json";

    private static readonly Assembly s_assembly = typeof(LevelMaps).Assembly;

    public static IEnumerable<string> Ids =>
        s_assembly.GetManifestResourceNames().Where(static name => name.StartsWith(Prefix)).Select(static name => name[Prefix.Length..^Suffix.Length].Replace('\\', '/'));

    public static Proto.Tiled.Map Compile(string id)
    {
        var resource = s_assembly.GetManifestResourceNames().FirstOrDefault(name => name.Replace('\\', '/') == Prefix + id + Suffix);
        using var text = new StreamReader(s_assembly.GetManifestResourceStream(resource ?? throw new ArgumentException($"There is no map {id}"))!);
        return MapCompiler.Compile(MapSource.Read(text.ReadToEnd(), id), id);
    }

    /// <summary>Writes all maps into one archive.</summary>
    public static void WritePack(string path) => MapPack.Write(path, Ids.Select(static id => (id, Compile(id))));
}
