using System.IO.Pipes;
using System.Net;
using System.Net.Sockets;
using Google.Protobuf;
using Proto.Api;

namespace Brightoak.Desktop;

/// <summary>
/// The program as the server of one battle. <see cref="Server.ChildProcessLauncher"/> starts it and talks to it over its
/// standard input and output, so the log goes to the error stream.
/// </summary>
internal static class BattleServer
{
    private const double LoadSeconds = 30;
    private const double JoinSeconds = 60;
    private const double BattleSeconds = 15 * 60;
    private const double EndingSeconds = 30;

    /// <summary>Lets the last packets reach the clients.</summary>
    private const double FarewellSeconds = 2;

    /// <param name="lockStepPipe">Names the pipe of a <see cref="LockStepClock"/>. Without one the battle runs in real time.</param>
    public static int Run(IPAddress address, string? recordingFile, string? lockStepPipe)
    {
        var input = Console.OpenStandardInput();
        var output = Console.OpenStandardOutput();
        Console.SetOut(Console.Error);
        var args = StartGameServerRequest.Parser.ParseDelimitedFrom(input).ServerArgs;
        var orphaned = input.CopyToAsync(Stream.Null);

        EngineHost.StartHeadless(new WallClock());
        GameBootstrap.Register();
        EngineLog.Received += Print;
        Content.DefinitionFiles.ReadCatalogue().Init(loadSprites: false);
        try
        {
            var battle = Open(args, address, recordingFile);
            bool RunUntil(Func<bool> condition, double seconds) => RunFrames(condition, seconds, orphaned);
            bool HasReached(LevelPhase.Phase phase) => battle.GameMode.LevelPhase.CurrentPhase >= phase;

            var fault = battle.FindSquadFault();
            if (fault is null && !RunUntil(battle.IsAsyncInitComplete, LoadSeconds))
                fault = $"{args.GameConfig.LevelPath} did not load.";
            if (fault is not null)
            {
                new StartGameServerResponse { Error = fault }.WriteDelimitedTo(output);
                return 1;
            }
            new StartGameServerResponse { ServerPort = args.ServerPort }.WriteDelimitedTo(output);
            if (lockStepPipe is not null)
                RunInLockStep(lockStepPipe);
            if (!RunUntil(battle.Registry.Director!.IsReady, JoinSeconds) || !RunUntil(() => battle.Results is not null, BattleSeconds))
                return 1;
            battle.Results!.WriteDelimitedTo(output);
            RunUntil(() => HasReached(LevelPhase.Phase.Done), EndingSeconds);
            RunUntil(static () => false, FarewellSeconds);
            return 0;
        }
        finally
        {
            // Closes the connections and the recording.
            Scenes.UnloadNow(ServerLevelScene.Instance!.Object.Scene);
        }
    }

    private static ServerLevelScene Open(GameServerStartArgs args, IPAddress address, string? recordingFile)
    {
        var load = Scenes.Load(ServerLevelScene.ScenePath, true);
        load.FinishNow();
        var battle = load.Scene!.FindFirst<ServerLevelScene>()!;
        battle.ListenAddress = address;
        args.ServerPort = FindPort(address);
        battle.SetStartArgs(args);
        if (recordingFile is not null)
            battle.RecordPlayback(recordingFile);
        battle.StartLevel();
        return battle;
    }

    private static void RunInLockStep(string pipeName)
    {
        var pipe = new NamedPipeClientStream(pipeName);
        pipe.Connect(TimeSpan.FromSeconds(JoinSeconds));
        var clock = new LockStepClock(Clock.RealTime);
        clock.Join(pipe);
        EngineHost.StartHeadless(clock);
    }

    /// <summary>Runs at the pace of the clock. Returns false if time runs out or the session server goes first.</summary>
    private static bool RunFrames(Func<bool> condition, double seconds, Task orphaned)
    {
        var end = Clock.RealTime + seconds;
        while (!condition())
        {
            if (Clock.RealTime > end || orphaned.IsCompleted)
                return false;
            var next = Clock.RealTime + 1.0 / App.TargetFrameRate;
            EngineHost.Step();
            Thread.Sleep(TimeSpan.FromSeconds(Math.Max(0, next - Clock.RealTime)));
        }
        return true;
    }

    /// <summary>Clients know one port and try it with both protocols.</summary>
    private static int FindPort(IPAddress address)
    {
        while (true)
        {
            using var tcp = new Socket(address.AddressFamily, SocketType.Stream, ProtocolType.Tcp);
            using var udp = new Socket(address.AddressFamily, SocketType.Dgram, ProtocolType.Udp);
            tcp.Bind(new IPEndPoint(address, 0));
            try
            {
                udp.Bind(tcp.LocalEndPoint!);
                return ((IPEndPoint)udp.LocalEndPoint!).Port;
            }
            catch (SocketException failure) when (failure.SocketErrorCode == SocketError.AddressAlreadyInUse) { }
        }
    }

    private static void Print(string text, string stack, LogLevel level)
    {
        if (level != LogLevel.Log)
            Console.Error.WriteLine($"[battle server] {level}: {text}\n{stack}".TrimEnd());
    }
}
