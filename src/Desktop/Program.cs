/*
 * Reads the command line and starts the mode it asks for, such as a server, the simulator,
 * screenshots or the game in its window. Main hands over to Run, which goes down the options and
 * returns the exit status of the first mode that matches. Play and WriteScreenshots share one way
 * to start: register the game, prepare a server unless a viewer is asked for, attach to it and
 * open the first scene. Play does the slow steps side by side and then stays in the engine's loop
 * until the game quits; WriteScreenshots goes through them one after another on a hidden window.
 */
using System.CommandLine;
using System.Diagnostics;
using System.Globalization;
using System.Runtime.InteropServices;
using Brightoak.Art;
using Brightoak.Content;
using Brightoak.Engine.Desktop;

namespace Brightoak.Desktop;

internal static class Program
{
    private const string IconName = "icon_leaf";
    private const double MapTimeoutSeconds = 60;
    private const int FramesBeforeTitle = 7;

    private static readonly TimeSpan s_quitPatience = TimeSpan.FromSeconds(3);

    private static int Main(string[] args)
    {
        // Drawings are put together as text, with decimal points.
        CultureInfo.CurrentCulture = CultureInfo.DefaultThreadCurrentCulture = CultureInfo.InvariantCulture;
        WindowsConsole.Attach();
        // It takes 10 ms to set up, so that happens while the options are read.
        Task.Run(static () => Console.Out);
        var command = Options.CreateCommand();
        command.SetAction(RunOrExplain);
        return command.Parse(args).Invoke();
    }

    /// <summary>
    /// A DisplayException carries a text meant for the user, so only its message is printed and the
    /// status is 1. Other exceptions pass through.
    /// </summary>
    private static int RunOrExplain(ParseResult options)
    {
        try
        {
            return Run(options);
        }
        catch (DisplayException problem)
        {
            Console.Error.WriteLine(problem.Message);
            return 1;
        }
    }

    /// <summary>
    /// The order of the checks decides which mode wins when several options are given. The data
    /// folder is set before the modes below it, but after the preparation worker, which returns
    /// first.
    /// </summary>
    private static int Run(ParseResult options)
    {
        if (options.GetValue(Options.Prepare))
            return BackgroundPreparation.RunWorker();
        if (options.GetValue(Options.Data) is { } data)
            App.DataFolder = Path.GetFullPath(data);
        if (options.GetValue(Options.BattleServer) is { } address)
            return BattleServer.Run(
                System.Net.IPAddress.Parse(address),
                options.GetValue(Options.Record),
                options.GetValue(Options.LockStep)
            );
        // An empty list of modes does not match the pattern, so it falls through to the checks
        // below, like a missing one.
        if (options.GetValue(Options.Simulate) is { Length: > 0 } modes)
            return Simulator.Run(
                modes,
                options.GetValue(Options.Level),
                options.GetValue(Options.Squad) ?? SquadChoice.Usual,
                options.GetValue(Options.Seed),
                Math.Max(1, options.GetValue(Options.Runs))
            );
        if (options.GetValue(Options.Scene) == "list")
            return ListScenes();
        // The pattern needs at least two values. With exactly two, the usual message is used; a
        // third replaces it, and further ones are ignored.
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

        // Neither this task nor the next is awaited, so nothing below may count on them being
        // done.
        Task.Run(GameContent.WarmUp);
        Task.Run(static () => BattleVersion.Tag);
        EngineLog.Output = Console.Out;
        using var hosting = new Hosting(options.GetValue(Options.Developer));
        // Each value is a reflected member that is switched on. The null target means that it has
        // to be static.
        foreach (var drawing in options.GetValue(Options.Show) ?? [])
            drawing.SetValue(null, true);
        // If both options are given, the screenshot's name is passed on here, but WriteScreenshots
        // looks at the whole map first and writes only that.
        return (options.GetValue(Options.Screenshot) ?? options.GetValue(Options.Whole)) is { } screenshot
            ? WriteScreenshots(options, hosting, screenshot)
            : Play(options, hosting);
    }

    private static int Play(ParseResult options, Hosting hosting)
    {
        // Starts out as a finished task, so that the wait in the catch block returns at once if
        // something fails before the server's preparation begins. That wait does not rethrow what
        // the task threw.
        var preparing = Task.FromResult<string?>(null);
        try
        {
            // The window takes longest to open, so all else goes on beside it.
            var registering = Task.Run(GameBootstrap.Register);
            var icon = Task.Run(ReadIcon);
            Task.Run(InitWarmUp.Run);
            preparing = Task.Run(() => PrepareServer(options, hosting));
            using var host = DesktopHost.Open("Brightoak");
            host.SetIcon(icon.Result.Pixels, icon.Result.Width, icon.Result.Height);
            // GetResult throws the task's own exception, where Wait or Result would wrap it in an
            // AggregateException. The catch block depends on this to recognise a DisplayException.
            registering.GetAwaiter().GetResult();
            if (!StartOrExplain(options, hosting, preparing.GetAwaiter().GetResult()))
                return 2;
            RunUntilQuit();
            return 0;
        }
        catch (Exception failure)
        {
            // The caller is about to release what this would still take.
            Task.WaitAny(preparing);
            // There may be no window to show it in, and no terminal either.
            Console.Error.WriteLine(failure is DisplayException ? failure.Message : failure);
            Display.ShowError("Brightoak has to close", failure.Message);
            return 1;
        }
    }

    /// <summary>
    /// Returns 2 for an unknown scene or a map that does not load, and 1 if the server is not ready
    /// or an error was logged on the way to a screenshot.
    /// </summary>
    private static int WriteScreenshots(ParseResult options, Hosting hosting, string screenshot)
    {
        var problem = PrepareServer(options, hosting);
        var size = options.GetValue(Options.Size);
        using var host = DesktopHost.OpenHidden(size.x, size.y);
        var errors = 0;
        // Subscribed before the game is registered, so that errors logged during the start count
        // as well.
        EngineLog.Received += (_, _, level) => errors += level >= LogLevel.Error ? 1 : 0;
        GameBootstrap.Register();
        // The wait for the server happens only if preparing it gave no problem; either text ends
        // the run.
        if ((problem ?? hosting.WaitForServer()) is { } reason)
        {
            Console.Error.WriteLine(reason);
            return 1;
        }
        hosting.Attach();
        if (!OpenFirstScene(options))
            return 2;

        if (options.GetValue(Options.Whole) is { } whole)
            return WriteWholeMap(whole);
        Screenshots.Write(screenshot, options.GetValue(Options.After), options.GetValue(Options.Count), options.GetValue(Options.Every));
        if (options.GetValue(Options.Dump))
            DebugTools.DumpEngineObjects();
        if (options.GetValue(Options.Check))
            ScreenCheck.CheckScreen().ForEach(static problem => Console.WriteLine($"Check: {problem}"));
        // A screenshot of a broken screen is written too, so only the status tells a script.
        return errors > 0 ? 1 : 0;
    }

    /// <summary>
    /// Null means that nothing stands in the way. Viewers get it without a server being prepared.
    /// </summary>
    private static string? PrepareServer(ParseResult options, Hosting hosting) =>
        IsViewer(options) ? null : hosting.Prepare(options.GetValue(Options.Connect), options.GetValue(Options.Sample));

    /// <summary>Opens the first scene, or one that says what keeps the game from starting and can try again. Returns false for an unknown scene.</summary>
    private static bool StartOrExplain(ParseResult options, Hosting hosting, string? problem)
    {
        // Trying again prepares the server anew and comes back through StartOrExplain, so a second
        // failure shows the screen again with its new reason.
        void Explain(string reason) =>
            SomethingWentWrong.ShowBeforeStart(reason, () => StartOrExplain(options, hosting, PrepareServer(options, hosting)));

        // Returns true although the game has not started: the explaining screen is open, and the
        // caller has to run the loop for it to be seen and used.
        if (problem is not null)
        {
            Explain(problem);
            return true;
        }
        hosting.WatchServer(Explain);
        hosting.Attach();
        return OpenFirstScene(options);
    }

    /// <summary>Ctrl+C, a closed terminal and the end of the user's session close the game as its window does, so that the save game is written.</summary>
    private static void RunUntilQuit()
    {
        var ended = new TaskCompletionSource();
        // Signal handlers run on a thread of their own, so waiting here does not hold up the loop
        // that has to finish. If the loop ends after one second, Wait returns true and the signal
        // is cancelled, and the process leaves by the normal way. After three seconds it returns
        // false and the signal takes its usual effect.
        void Quit(PosixSignalContext signal)
        {
            App.Quit();
            // A game that hangs is still ended by the signal.
            signal.Cancel = ended.Task.Wait(s_quitPatience);
        }
        using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, Quit);
        using var terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Quit);
        using var hangUp = PosixSignalRegistration.Create(PosixSignal.SIGHUP, Quit);
        EngineHost.Run();
        // Releases a handler that is waiting in Quit, so it must come after the loop has returned
        // and before the registrations are disposed.
        ended.SetResult();
    }

    /// <summary>
    /// True if any of the four options is given, whatever its value; it only decides whether a
    /// server is prepared.
    /// </summary>
    private static bool IsViewer(ParseResult options) =>
        options.GetValue(Options.Battle) is not null
        || (options.GetValue(Options.Scene) ?? options.GetValue(Options.Character) ?? options.GetValue(Options.Map)) is not null;

    private static (byte[] Pixels, int Width, int Height) ReadIcon()
    {
        var icon = ArtCatalogue.Store.Bitmap(IconName, static () => SpriteArt.Draw(IconName));
        return (icon.Pixels, icon.Width, icon.Height);
    }

    private static int ListScenes()
    {
        EngineHost.StartHeadless();
        GameBootstrap.Register();
        foreach (var name in DevScenes.Names)
            Console.WriteLine(name);
        return 0;
    }

    /// <summary>
    /// Takes the first option that is given, in the order scene, battle, character, map. Only an
    /// unknown scene gives false, which both callers turn into status 2.
    /// </summary>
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
            // The shared random numbers get the same seed as the battle below.
            Rng.Seed(options.GetValue(Options.Seed));
            var battle = new DevBattle(
                mode,
                options.GetValue(Options.Level),
                options.GetValue(Options.Seed),
                options.GetValue(Options.Auto)
            )
            {
                Squad = options.GetValue(Options.Squad) ?? SquadChoice.Usual,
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
        {
            // The hooks of InitScene are set before StartGame loads the first scene, so that they
            // are in place when it runs.
            BackgroundPreparation.StartIfNeeded();
            // Not for developers' scenes and screenshots, which would wait after each change of the art.
            InitScene.FinishMenuArt = Preparation.FinishMenus;
            InitScene.HasMenuArt = static () => Preparation.HasMenus;
            StartGame();
        }
        return true;
    }

    private static void StartGame()
    {
        App.Hurry(FramesBeforeTitle);
        Scenes.Load(Globals.BOOTSTRAP_SCENE_PATH, true);
    }

    private static int WriteWholeMap(string file)
    {
        const int PixelsPerTile = 64;
        var watch = Stopwatch.StartNew();
        // Steps the engine at least once, then until a map is there or 60 seconds have passed. The
        // check after the loop tells the two apart.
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
