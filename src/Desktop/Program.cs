using System.CommandLine;
using System.Diagnostics;
using System.Runtime.InteropServices;
using Brightoak.Art;
using Brightoak.Content;
using Brightoak.Engine.Desktop;

namespace Brightoak.Desktop;

internal static class Program
{
    private const string IconName = "icon_leaf";
    private const double MapTimeoutSeconds = 60;

    private static readonly TimeSpan s_quitPatience = TimeSpan.FromSeconds(3);

    private static int Main(string[] args)
    {
        var command = Options.CreateCommand();
        command.SetAction(Run);
        return command.Parse(args).Invoke();
    }

    private static int Run(ParseResult options)
    {
        if (options.GetValue(Options.Prepare))
            return BackgroundPreparation.RunWorker();
        if (options.GetValue(Options.Data) is { } data)
            App.DataFolder = Directory.CreateDirectory(data).FullName;
        if (options.GetValue(Options.BattleServer) is { } address)
            return BattleServer.Run(
                System.Net.IPAddress.Parse(address),
                options.GetValue(Options.Record),
                options.GetValue(Options.LockStep)
            );
        if (options.GetValue(Options.Simulate) is { Length: > 0 } modes)
            return Simulator.Run(
                modes,
                options.GetValue(Options.Level),
                options.GetValue(Options.Squad)!,
                options.GetValue(Options.Seed),
                Math.Max(1, options.GetValue(Options.Runs))
            );
        if (options.GetValue(Options.Scene) == "list")
            return ListScenes();
        if (options.GetValue(Options.Gift) is [var supportId, var productId, .. var message])
            return Hosting.GiveGift(supportId, productId, message.FirstOrDefault() ?? "With the compliments of your host. Enjoy!");
        if (options.GetValue(Options.Server))
            return Hosting.RunServer(options.GetValue(Options.Listen)!, options.GetValue(Options.Developer));

        if (options.GetValue(Options.Gallery) is { } folder)
            return ScreenGallery.Write(
                folder,
                options.GetValue(Options.Only),
                options.GetValue(Options.Size),
                options.GetValue(Options.After)
            );

        GameContent.WarmUp();
        using var hosting = new Hosting(options.GetValue(Options.Developer));
        if (!IsViewer(options) && !hosting.Prepare(options.GetValue(Options.Connect), options.GetValue(Options.Sample)))
            return 1;

        EngineLog.Output = Console.Out;
        var errors = 0;
        EngineLog.Received += (_, _, level) => errors += level >= LogLevel.Error ? 1 : 0;
        var whole = options.GetValue(Options.Whole);
        var screenshot = options.GetValue(Options.Screenshot) ?? whole;
        var size = options.GetValue(Options.Size);
        using var host = screenshot is null ? DesktopHost.Open("Brightoak") : DesktopHost.OpenHidden(size.x, size.y);
        if (screenshot is null)
            SetIcon(host);
        GameBootstrap.Register();
        if (!hosting.WaitForServer())
            return 1;
        hosting.Attach();
        foreach (var drawing in options.GetValue(Options.Show) ?? [])
            drawing.SetValue(null, true);
        if (!OpenFirstScene(options))
            return 2;

        if (screenshot is null)
            RunUntilQuit();
        else if (whole is not null)
            return WriteWholeMap(whole);
        else
            Screenshots.Write(
                screenshot,
                options.GetValue(Options.After),
                options.GetValue(Options.Count),
                options.GetValue(Options.Every)
            );
        if (screenshot is not null && options.GetValue(Options.Dump))
            DebugTools.DumpEngineObjects();
        if (screenshot is not null && options.GetValue(Options.Check))
            ScreenCheck.CheckScreen().ForEach(static problem => Console.WriteLine($"Check: {problem}"));
        // A screenshot of a broken screen is written too, so only the status tells a script.
        return screenshot is not null && errors > 0 ? 1 : 0;
    }

    /// <summary>Ctrl+C and the end of the user's session close the game as its window does, so that the save game is written.</summary>
    private static void RunUntilQuit()
    {
        var ended = new TaskCompletionSource();
        void Quit(PosixSignalContext signal)
        {
            App.Quit();
            // A game that hangs is still ended by the signal.
            signal.Cancel = ended.Task.Wait(s_quitPatience);
        }
        using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, Quit);
        using var terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Quit);
        EngineHost.Run();
        ended.SetResult();
    }

    private static bool IsViewer(ParseResult options) =>
        options.GetValue(Options.Battle) is not null
        || (options.GetValue(Options.Scene) ?? options.GetValue(Options.Character) ?? options.GetValue(Options.Map)) is not null;

    private static void SetIcon(DesktopHost host)
    {
        var icon = ArtCatalogue.Store.Bitmap(IconName, static () => SpriteArt.Draw(IconName));
        host.SetIcon(icon.Pixels, icon.Width, icon.Height);
    }

    private static int ListScenes()
    {
        EngineHost.StartHeadless();
        GameBootstrap.Register();
        foreach (var name in DevScenes.Names)
            Console.WriteLine(name);
        return 0;
    }

    private static bool OpenFirstScene(ParseResult options)
    {
        if (options.GetValue(Options.Scene) is { } scene)
        {
            if (DevScenes.TryOpen(scene))
                return true;
            Console.Error.WriteLine($"There is no scene {scene}. --scene list prints the names.");
            return false;
        }

        if (options.GetValue(Options.Battle) is { } mode)
        {
            Rng.Seed(options.GetValue(Options.Seed));
            var battle = new DevBattle(
                mode,
                options.GetValue(Options.Level),
                options.GetValue(Options.Seed),
                options.GetValue(Options.Auto)
            )
            {
                Squad = options.GetValue(Options.Squad)!,
            };
            battle.Open($"{options.GetValue(Options.Sample) ?? Server.SampleAccount.MidGame}");
        }
        else if (options.GetValue(Options.Character) is { } character)
            ViewersFeature.OpenCharacter(character);
        else if (options.GetValue(Options.Map) is { } map)
            ViewersFeature.OpenMap(map);
        else if (options.GetValue(Options.Screenshot) is not null)
            StartGame();
        else
            PreparationScreen.ShowIfNeeded(() =>
            {
                BackgroundPreparation.StartIfNeeded();
                StartGame();
            });
        return true;
    }

    private static void StartGame() => Scenes.Load(Globals.BOOTSTRAP_SCENE_PATH, true);

    private static int WriteWholeMap(string file)
    {
        const int PixelsPerTile = 64;
        var watch = Stopwatch.StartNew();
        do EngineHost.Step();
        while (FindFirst<Viewers.MapViewer>()?.Map is null && watch.Elapsed.TotalSeconds < MapTimeoutSeconds);
        if (FindFirst<Viewers.MapViewer>()?.Map is not { } map)
        {
            Console.Error.WriteLine("--whole needs a --map that loads.");
            return 2;
        }
        File.WriteAllBytes(file, ScreenshotMapTool.ScreenshotMap(map, out _, out _, PixelsPerTile));
        return 0;
    }
}
