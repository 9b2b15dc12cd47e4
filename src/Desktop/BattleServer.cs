using System.IO.Pipes;
using System.Net;
using Google.Protobuf;
using Network;
using Proto;
using Proto.Api;

namespace Brightoak.Desktop;

/// <summary>
/// The program as the server of one battle. <see cref="Server.ChildProcessLauncher"/> starts it and talks to it over its
/// standard input and output, so the log goes to the error stream.
/// </summary>
internal static class BattleServer
{
    // How long a battle may hold its place: until its map is loaded, until the first player has come, and until all have loaded it.
    private const double LoadSeconds = 60;

    // A client that finds no way to the battle then learns that the battle still waits for it, so that a firewall must be the reason.
    private const double FirstJoinSeconds = ClientEndpoint.FAIL_TIMEOUT + 15;
    private const double JoinSeconds = 60;
    private const double BattleSeconds = 15 * 60;

    /// <summary>Without players a battle is given up. One who closed the connection may be loading the battle again.</summary>
    private const float ReloadSeconds = 20;

    /// <summary>One whose line dropped tries for a while to come back, and only then loads the battle again.</summary>
    private const float ReturnSeconds = ClientEndpoint.FAIL_TIMEOUT + ReloadSeconds;

    /// <summary>A client that has lost its line is last heard up to a second before.</summary>
    private const float TogetherSeconds = 2;

    private const double ResultSeconds = 10;
    private const double EndingSeconds = 30;

    /// <summary>A client that has lost its line tries for half a minute to come back, and then still learns how the battle ended.</summary>
    private const double FarewellSeconds = 35;

    public const double MostSeconds =
        LoadSeconds + FirstJoinSeconds + JoinSeconds + BattleSeconds + ResultSeconds + EndingSeconds + FarewellSeconds;

    private const int StepsPerSecond = 35;
    private const int MaxFramesBehind = 3;

    private static readonly RepeatFilter s_log = new();

    /// <param name="lockStepPipe">Names the pipe of a <see cref="LockStepClock"/>. Without one the battle runs in real time.</param>
    public static int Run(IPAddress address, string? recordingFile, string? lockStepPipe)
    {
        var input = Console.OpenStandardInput();
        var output = Console.OpenStandardOutput();
        Console.SetOut(Console.Error);
        var args = StartGameServerRequest.Parser.ParseDelimitedFrom(input).ServerArgs;
        var orphaned = input.CopyToAsync(Stream.Null);

        EngineHost.StartHeadless(new WallClock());
        App.TargetFrameRate = StepsPerSecond;
        GameBootstrap.Register();
        EngineLog.Received += Print;
        Content.DefinitionFiles.ReadCatalogue().Init(loadSprites: false);
        try
        {
            var battle = Open(args, address, recordingFile);
            bool RunUntil(Func<bool> condition, double seconds) => RunFrames(condition, seconds, orphaned);
            bool HasReached(LevelPhase.Phase phase) => battle.GameMode.LevelPhase.CurrentPhase >= phase;
            // Reported before the connections close, so that a client that asks why finds the answer.
            void CallOff()
            {
                if (orphaned.IsCompleted)
                    return;
                new GameResults().WriteDelimitedTo(output);
                PlayersWhoLoaded(battle).WriteDelimitedTo(output);
            }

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
            if (RunUntil(() => battle.Endpoint.ClientsConnected > 0, FirstJoinSeconds))
                RunUntil(() => battle.Registry.Director!.IsReady() || IsDeserted(battle), JoinSeconds);
            if (!battle.Registry.Director!.IsReady())
            {
                CallOff();
                return 1;
            }
            RunUntil(() => battle.Results is not null || IsDeserted(battle), BattleSeconds);
            if (battle.Results is null && IsDeserted(battle))
            {
                if (!GiveUp(battle))
                {
                    CallOff();
                    return 0;
                }
                RunUntil(() => battle.Results is not null, ResultSeconds);
            }
            if (battle.Results is null)
                return 1;
            battle.Results.WriteDelimitedTo(output);
            ResultsOfThosePresent(battle).WriteDelimitedTo(output);
            RunUntil(() => HasReached(LevelPhase.Phase.Done) || !battle.Endpoint.AwaitsClients, EndingSeconds);
            RunUntil(() => !battle.Endpoint.AwaitsClients, FarewellSeconds);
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
        while (args.ServerPort == 0)
            args.ServerPort = Server.BattlePort.Find(address, 0) ?? 0;
        battle.SetStartArgs(args);
        if (recordingFile is not null)
            battle.RecordPlayback(recordingFile);
        battle.StartLevel();
        return battle;
    }

    private static bool IsDeserted(ServerLevelScene battle) => !battle.Endpoint.HadClients(ReloadSeconds, ReturnSeconds);

    /// <summary>
    /// The side that went first loses, so that nobody escapes a defeat by leaving. If both went together, the network may have failed, and
    /// neither loses: then this returns false.
    /// </summary>
    internal static bool GiveUp(ServerLevelScene battle)
    {
        var sides = battle
            .Registry.AllPlayers.Where(static player => !player.IsBot)
            // Partners have the same opponents, but can't always help each other and so aren't always allies.
            .GroupBy(player => battle.GameMode.GetOpponentTeamMask(player.Team))
            .Select(side => (Player: side.First(), WentAt: side.Max(LastHeardAt)))
            .OrderBy(static side => side.WentAt)
            .ToList();
        if (sides.Count > 1 && sides[^1].WentAt < sides[0].WentAt + TogetherSeconds)
            return false;
        sides[0].Player.ConcedeDefeat();
        // Nobody answers an offer to continue either.
        if (battle.GameMode.LevelPhase.CurrentPhase == LevelPhase.Phase.GameOver)
            battle.GameMode.LevelPhase.RequestPhase(LevelPhase.Phase.Completed);
        return true;

        float LastHeardAt(PlayerGo player) => battle.Endpoint.TryGetServerClient(player.ClientId)?.LastHeardAt ?? 0;
    }

    private static GameResults PlayersWhoLoaded(ServerLevelScene battle) =>
        new()
        {
            PlayerResults =
            {
                from player in battle.Registry.AllPlayers
                where !player.IsBot && !battle.Registry.Director!.IsWaitingFor(player.ClientId)
                select new GameResult { PlayerId = player.PlayerKey },
            },
        };

    private static GameResults ResultsOfThosePresent(ServerLevelScene battle) =>
        new()
        {
            PlayerResults =
            {
                from player in battle.Registry.AllPlayers
                where battle.Endpoint.IsPresent(player.ClientId)
                from result in battle.Results!.PlayerResults
                where result.PlayerId == player.PlayerKey
                select result,
            },
        };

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
        var frame = 1.0 / App.TargetFrameRate;
        var end = Clock.RealTime + seconds;
        var next = Clock.RealTime;
        while (!condition())
        {
            if (Clock.RealTime > end || orphaned.IsCompleted)
                return false;
            // Sleeping takes up to 15 ms too long on some systems. The next frames make up for it, but not for a long pause.
            next = Math.Max(next + frame, Clock.RealTime - MaxFramesBehind * frame);
            EngineHost.Step();
            Thread.Sleep(TimeSpan.FromSeconds(Math.Max(0, next - Clock.RealTime)));
        }
        return true;
    }

    private static void Print(string text, string stack, LogLevel level)
    {
        if (level != LogLevel.Log && s_log.IsNew(text))
            Console.Error.WriteLine($"[battle server] {level}: {text}\n{stack}".TrimEnd());
    }
}
