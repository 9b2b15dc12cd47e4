using System.CommandLine;
using System.CommandLine.Parsing;
using System.Net;
using Brightoak.Content.Maps;
using Brightoak.Server;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

namespace Brightoak.Desktop;

/// <summary>The command line's options. The help lists them in the order of <see cref="CreateCommand"/>: players' options first.</summary>
internal static class Options
{
    /// <summary>The switches that draw something over a battle.</summary>
    private static readonly string[] s_drawings =
    [
        nameof(DebugGlobals.ShowTargets),
        nameof(DebugGlobals.ShowMagic),
        nameof(DebugGlobals.ShowTriggers),
        nameof(DebugGlobals.ShowDamageBookings),
        nameof(DebugGlobals.ShowLocomotion),
        nameof(DebugGlobals.ShowClientMovement),
        nameof(DebugGlobals.ShowSquadState),
        nameof(DebugGlobals.ShowCamera),
        nameof(DebugGlobals.ShowSpawnAndVictory),
        nameof(DebugGlobals.ShowManualAiming),
    ];

    public static readonly Option<string> Data = new("--data")
    {
        HelpName = "FOLDER",
        Description = "Keep the save game and the local server's database in this folder",
    };

    public static readonly Option<bool> Server = new("--server")
    {
        Description = "Run only the session server, for other games to connect to",
    };

    public static readonly Option<IPEndPoint> Listen = new("--listen")
    {
        HelpName = "ADDRESS",
        Description = "Where --server listens: an IP address, with or without a port",
        DefaultValueFactory = static _ => new IPEndPoint(IPAddress.Loopback, ServerOptions.StandardPort),
        CustomParser = ParseAddress,
    };

    public static readonly Option<Uri> Connect = new("--connect")
    {
        HelpName = "URL",
        Description = "Play on the session server at this address instead of a local one, under a name of your own",
        CustomParser = ParseUrl,
    };

    public static readonly Option<string[]> Gift = new("--gift")
    {
        HelpName = "SUPPORT_ID PRODUCT [MESSAGE]",
        Description = "Give a product of the shop to a player of this machine's server, who gets it at the next login",
        Arity = new ArgumentArity(2, 3),
        AllowMultipleArgumentsPerToken = true,
    };

    public static readonly Option<bool> Developer = new("--developer") { Description = "Open the developer's screens and cheats" };

    public static readonly Option<SampleAccount?> Sample = new("--sample")
    {
        HelpName = "NAME",
        Description = "Play a ready-made account that is thrown away afterwards: fresh, newcomer, afterintro, midgame or veteran",
        CustomParser = static result => ParseName(result, Enum.GetValues<SampleAccount>()),
    };

    public static readonly Option<string> Scene = new("--scene")
    {
        HelpName = "NAME",
        Description = "Open a viewer or a screen's sample state; \"list\" prints the names",
    };

    public static readonly Option<string> Character = new("--character")
    {
        HelpName = "NAME",
        Description = "View a character's animations, directions, skins and shapes",
    };

    public static readonly Option<string> Map = new("--map")
    {
        HelpName = "NAME",
        Description = "View a map with characters walking over it",
        CustomParser = ParseMap,
    };

    public static readonly Option<GameModeType?> Battle = new("--battle")
    {
        HelpName = "MODE",
        Description = "Go straight into a battle on a throw-away account (see --sample): campaign, racemode, wavechallenge, ...",
        CustomParser = static result => ParseName(result, SampleBattles.Modes),
    };

    public static readonly Option<GameModeType[]> Simulate = new("--simulate")
    {
        HelpName = "MODE",
        Description = "Let bots play a mode, or \"all\", without a window, and print how each battle ended",
        Arity = ArgumentArity.ExactlyOne,
        CustomParser = ParseModes,
    };

    public static readonly Option<int> Runs = new("--runs")
    {
        HelpName = "N",
        Description = "With --simulate: the number of battles, each with the next seed",
        DefaultValueFactory = static _ => 1,
    };

    public static readonly Option<string> Level = new("--level")
    {
        HelpName = "NAME",
        Description = "With --battle or --simulate: the map",
        CustomParser = ParseMap,
    };

    public static readonly Option<SquadChoice> Squad = new("--squad")
    {
        HelpName = "LIST",
        Description = "With --battle or --simulate: heroes and spells to have in the first squad, such as Zao,Rage, owned or not",
        CustomParser = ParseSquad,
    };

    public static readonly Option<int> Seed = new("--seed")
    {
        HelpName = "N",
        Description = "With --battle or --simulate: the random seed",
        DefaultValueFactory = static _ => 1,
    };

    public static readonly Option<bool> Auto = new("--auto") { Description = "With --battle: let auto-play fight" };

    public static readonly Option<System.Reflection.FieldInfo[]> Show = new("--show")
    {
        HelpName = "LIST",
        Description = "Draw what the battle thinks, such as Targets,Magic,Triggers",
        Arity = ArgumentArity.ExactlyOne,
        CustomParser = ParseDrawings,
    };

    public static readonly Option<bool> Dump = new("--dump") { Description = "With --picture: also list all engine objects" };

    public static readonly Option<string> Whole = new("--whole")
    {
        HelpName = "FILE",
        Description = "With --map: write the whole map as one .jpg",
    };

    public static readonly Option<string> Screenshot = new("--picture")
    {
        HelpName = "FILE",
        Description = "Run without a window and write a screenshot, as .png or .jpg",
    };

    public static readonly Option<float> After = new("--after")
    {
        HelpName = "SECONDS",
        Description = "Game time before the screenshot is taken",
        DefaultValueFactory = static _ => 3,
    };

    public static readonly Option<int> Count = new("--count")
    {
        HelpName = "N",
        Description = "Write a numbered series of screenshots, --every seconds apart",
        DefaultValueFactory = static _ => 1,
    };

    public static readonly Option<float> Every = new("--every")
    {
        HelpName = "SECONDS",
        Description = "Time between the screenshots of a series",
        DefaultValueFactory = static _ => 1,
    };

    public static readonly Option<Vec2i> Size = new("--size")
    {
        HelpName = "WxH",
        Description = "Size of the screenshot in pixels",
        DefaultValueFactory = static _ => new Vec2i(540, 960),
        CustomParser = ParseSize,
    };

    /// <summary>Given by the game to its own worker process.</summary>
    public static readonly Option<bool> Prepare = new("--prepare") { Hidden = true };

    /// <summary>Given by the session server to the process that runs one of its battles.</summary>
    public static readonly Option<string> BattleServer = new(ChildProcessLauncher.AddressOption) { Hidden = true };

    public static readonly Option<string> Record = new(ChildProcessLauncher.RecordingOption) { Hidden = true };
    public static readonly Option<string> LockStep = new(LockStepClock.PipeOption) { Hidden = true };

    public static readonly Option<bool> Check = new("--check")
    {
        Description = "With --picture: print what is wrong with the screen's layout, texts and art",
    };

    public static readonly Option<string> Gallery = new("--gallery")
    {
        HelpName = "FOLDER",
        Description = "Write a screenshot of every sample state, and contact sheets of twelve",
    };

    public static readonly Option<string> Only = new("--only")
    {
        HelpName = "REGEX",
        Description = "Limit the gallery to the sample states whose names match",
    };

    public static RootCommand CreateCommand() =>
        new(
            "Brightoak: collect heroes and spells, and lead them into battle.\nPlaying needs no option. Those from --developer on are for working on the game."
        )
        {
            Data,
            Server,
            Listen,
            Connect,
            Gift,
            Sample,
            Developer,
            Scene,
            Character,
            Map,
            Whole,
            Battle,
            Auto,
            Simulate,
            Runs,
            Level,
            Squad,
            Seed,
            Show,
            Screenshot,
            After,
            Count,
            Every,
            Size,
            Check,
            Dump,
            Gallery,
            Only,
            Prepare,
            BattleServer,
            Record,
            LockStep,
        };

    private static System.Reflection.FieldInfo[] ParseDrawings(ArgumentResult result)
    {
        var known = s_drawings.ToDictionary(
            static name => name["Show".Length..],
            static name => typeof(DebugGlobals).GetField(name)!,
            StringComparer.OrdinalIgnoreCase
        );
        var names = result.Tokens[0].Value.Split(',');
        if (names.All(known.ContainsKey))
            return [.. names.Select(name => known[name])];
        result.AddError($"The drawings are {string.Join(", ", known.Keys)}.");
        return [];
    }

    /// <summary>The parser's own message would name the type in place of what it stands for.</summary>
    private static T? ParseName<T>(ArgumentResult result, IEnumerable<T> choices)
        where T : struct, Enum
    {
        var name = result.Tokens[0].Value;
        foreach (var choice in choices)
        {
            if (name.Equals($"{choice}", StringComparison.OrdinalIgnoreCase))
                return choice;
        }
        result.AddError($"There is no {name}. Choose one of {string.Join(", ", choices)}.");
        return null;
    }

    private static GameModeType[] ParseModes(ArgumentResult result)
    {
        var name = result.Tokens[0].Value;
        var modes = SampleBattles
            .Modes.Where(mode => name == "all" || name.Equals($"{mode}", StringComparison.OrdinalIgnoreCase))
            .ToArray();
        if (modes.Length == 0)
            result.AddError($"There is no mode {name}. The modes are {string.Join(", ", SampleBattles.Modes)}.");
        return modes;
    }

    /// <summary>Maps may be named without their folder.</summary>
    private static string? ParseMap(ArgumentResult result)
    {
        var name = result.Tokens[0].Value;
        var id = LevelMaps.Ids.FirstOrDefault(id => id == name || id.EndsWith("/" + name));
        if (id is null)
            result.AddError($"There is no map {name}. The maps are {string.Join(", ", LevelMaps.Ids)}.");
        return id;
    }

    private static SquadChoice? ParseSquad(ArgumentResult result)
    {
        try
        {
            return SquadChoice.Parse(result.Tokens[0].Value);
        }
        catch (FormatException exception)
        {
            result.AddError(exception.Message);
            return null;
        }
    }

    private static IPEndPoint? ParseAddress(ArgumentResult result)
    {
        var text = result.Tokens[0].Value;
        if (IPEndPoint.TryParse(text, out var address))
            return address.Port == 0 ? new IPEndPoint(address.Address, ServerOptions.StandardPort) : address;
        result.AddError($"\"{text}\" is not an address; write it as 192.168.0.5 or 0.0.0.0:7010.");
        return null;
    }

    private static Uri? ParseUrl(ArgumentResult result)
    {
        var text = result.Tokens[0].Value;
        if (Uri.TryCreate(text, UriKind.Absolute, out var url) && url.Scheme is "http" or "https")
            return url;
        result.AddError($"\"{text}\" is not a server's address; write it as http://192.168.0.5:7010.");
        return null;
    }

    private static Vec2i ParseSize(ArgumentResult result)
    {
        var text = result.Tokens[0].Value;
        if (
            text.Split('x') is [var width, var height]
            && int.TryParse(width, out var w)
            && int.TryParse(height, out var h)
            && w > 0
            && h > 0
        )
            return new Vec2i(w, h);
        result.AddError($"\"{text}\" is not a size; write it as 540x960.");
        return default;
    }
}
