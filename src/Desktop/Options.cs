using System.Globalization;
using Brightoak.Content.Maps;

namespace Brightoak.Desktop;

/// <summary>What the command line asks for.</summary>
internal sealed class Options
{
    public const string Help = """
        ./play [options]
          --character NAME  look at a character: its movements, directions, skins and shapes
          --map NAME        look at a map: its ground, and figures that walk over it
          --effects         show all effects side by side; the arrow keys move the view
          --picture FILE    draw without a window and write what the screen shows, as .png or .jpg
          --after SECONDS   game time that passes before the picture is taken (2)
          --size WxH        size of the picture in pixels (540x960)
        """;

    public bool WantsHelp { get; private init; }
    public string? Character { get; private init; }
    public string? Map { get; private init; }
    public bool ShowsEffects { get; private init; }
    public string? Picture { get; private init; }
    public float After { get; private init; } = 2;
    public Vec2i Size { get; private init; } = new(540, 960);

    public static Options Read(string[] args)
    {
        var given = new Dictionary<string, string>();
        var showsEffects = false;
        for (var i = 0; i < args.Length; i++)
        {
            if (args[i] is "--help" or "-h")
                return new Options { WantsHelp = true };
            if (args[i] is "--effects")
            {
                showsEffects = true;
                continue;
            }
            if (args[i] is not ("--character" or "--map" or "--picture" or "--after" or "--size"))
                throw new ArgumentException($"There is no option {args[i]}.\n{Help}");
            if (i + 1 == args.Length)
                throw new ArgumentException($"{args[i]} needs a value.\n{Help}");
            given[args[i]] = args[++i];
        }
        return new Options
        {
            Character = given.GetValueOrDefault("--character"),
            Map = given.TryGetValue("--map", out var map) ? FindMap(map) : null,
            ShowsEffects = showsEffects,
            Picture = given.GetValueOrDefault("--picture"),
            After = given.TryGetValue("--after", out var after) ? float.Parse(after, CultureInfo.InvariantCulture) : 2,
            Size = given.TryGetValue("--size", out var size) ? ReadSize(size) : new Vec2i(540, 960),
        };
    }

    /// <summary>Maps may be named without their folder.</summary>
    private static string FindMap(string name) =>
        LevelMaps.Ids.FirstOrDefault(id => id == name || id.EndsWith("/" + name))
        ?? throw new ArgumentException($"There is no map {name}. The maps are {string.Join(", ", LevelMaps.Ids)}.");

    private static Vec2i ReadSize(string text) =>
        text.Split('x') is [var width, var height] && int.TryParse(width, out var w) && int.TryParse(height, out var h) && w > 0 && h > 0
            ? new Vec2i(w, h)
            : throw new ArgumentException($"\"{text}\" is no size; write it as 540x960");
}
