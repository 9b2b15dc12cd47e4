/*
 * Measures the battle server in two ways. MeasureSteps fills a BattleBench with characters and
 * takes the cost of single frames. MeasureTraffic runs a server scene and a client scene in the
 * same engine, joins them over a loopback socket and counts what the client receives. There the
 * order matters: the server must be listening and initialised before the client connects, and both
 * scenes are unloaded before the next mode starts.
 */
using Brightoak.Desktop;
using Google.Protobuf;
using Network;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

namespace Brightoak.Bench;

/// <summary>The battle server without a window: its step, and what it sends.</summary>
internal static class ServerRows
{
    private const int WarmUpSteps = 5000;
    private const int Steps = 2000;
    private const int TrafficSeconds = 90;
    private const int Port = 7019;
    private const string ClientScene = "Assets/Scenes/Spectator.scene";

    public static void MeasureSteps()
    {
        foreach (var characters in (int[])[50, 100, 200])
        {
            var bench = new BattleBench { Characters = characters };
            bench.Setup();
            // Left out of the row, so that one-time costs such as compiling weigh less on the
            // measured steps.
            EngineHost.RunFrames(WarmUpSteps);
            // Each frame is costed on its own, because Describe needs single values for its
            // percentile: of 2000 sorted costs it takes index 1980, the twentieth highest.
            Table.Row(
                $"server step, {characters} characters",
                Cost.Describe([.. Enumerable.Range(0, Steps).Select(_ => Cost.Of(bench.Frame))])
            );
        }
    }

    /// <summary>A spectator watches bots over a socket. It is sent the whole map, so no player gets more.</summary>
    public static void MeasureTraffic()
    {
        EngineHost.StartHeadless();
        GameBootstrap.Register();
        // Ties the address to code that builds the scene, so it must run before Load asks for that
        // address. Once is enough for all three modes.
        Scenes.Register(ClientScene, static () => LevelFeature.AddSyncedObjectTypes(New("Spectator")).Object.Add<TestClient>());
        var simulator = new Simulator();
        foreach (var mode in (GameModeType[])[GameModeType.CastleConquest, GameModeType.RaceMode, GameModeType.Basic2V2])
        {
            var args = simulator.CreateStartArgs(mode, null, 1);
            var cookie = ByteString.CopyFromUtf8("spectator");
            args.ServerPort = Port;
            var server = Load<ServerLevelScene>(ServerLevelScene.ScenePath);
            server.ListenAddress = System.Net.IPAddress.Loopback;
            server.SetStartArgs(args, simulator.Configuration.ForGameServer());
            server.StartLevel();
            // The initialisation goes on across engine frames, so the engine has to be stepped
            // while waiting.
            while (!server.IsAsyncInitComplete())
                EngineHost.Step();

            // Pairs the first player's id with the cookie that the client presents in Join below.
            args.Players.Add(new Proto.Api.GameServerStartArgs.Types.Player { PlayerId = args.Players[0].PlayerId, AuthCookie = cookie });
            var client = Load<TestClient>(ClientScene);
            var transport = new CountingTransport(new TcpClientTransport());
            client.IsObserver = true;
            client.Join(
                server.GameConfiguration,
                new TestLevelLoader(new BattleSetup(), args.GameConfig),
                cookie.ToByteArray(),
                () =>
                {
                    transport.Connect(new TcpClientTransport.ConnectArgs { ServerHost = "127.0.0.1", ServerPort = Port });
                    return transport;
                }
            );
            // One step advances server and client alike. The short sleep leaves time for the
            // socket between steps.
            while (!client.HasJoined)
            {
                EngineHost.Step();
                Thread.Sleep(5);
            }

            List<long> seconds = [];
            // Stops after 90 samples or as soon as the battle has results, so a short battle is
            // averaged over fewer seconds.
            while (seconds.Count < TrafficSeconds && server.Results is null)
            {
                // Taking the difference leaves out what was received while joining. A second here
                // is one of battle time, StepsFor(1) frames, however long they take to run.
                var before = transport.Received;
                EngineHost.RunFrames(TestBattle.StepsFor(1));
                seconds.Add(transport.Received - before);
            }
            Table.Row($"sent to a client, {mode}", $"{seconds.Average():0} bytes a second, at most {seconds.Max()}");
            // The next mode loads the same two addresses and listens on the same port, so both
            // scenes have to go first.
            Scenes.UnloadNow(client.Object.Scene);
            Scenes.UnloadNow(server.Object.Scene);
        }
    }

    private static T Load<T>(string address)
        where T : Component
    {
        // Finishes the load on the spot instead of over several frames. The scene must contain a
        // T, as callers use the result without a check.
        var load = Scenes.Load(address, false);
        load.FinishNow();
        return load.Scene!.FindFirst<T>()!;
    }

    private sealed class CountingTransport(IClientTransport transport) : IClientTransport
    {
        public long Received { get; private set; }
        public bool IsObserver => transport.IsObserver;
        public bool LocalConnection => transport.LocalConnection;
        public IClientTransport.ConnectArgs? CurrentConnectArgs => transport.CurrentConnectArgs;

        public bool GetNextMessage(ref EventType eventType, ref ArraySegment<byte> data)
        {
            var hasMessage = transport.GetNextMessage(ref eventType, ref data);
            // Counts the payload of data events only. Other events and the overhead of TCP itself
            // are left out.
            if (hasMessage && eventType == EventType.DataEvent)
                Received += data.Count;
            return hasMessage;
        }

        public void Connect(IClientTransport.ConnectArgs connectArgs) => transport.Connect(connectArgs);

        public void Disconnect() => transport.Disconnect();

        public IClientTransport.UpdateResult Update() => transport.Update();

        public bool Send(ArraySegment<byte> data) => transport.Send(data);

        public bool Flush() => transport.Flush();
    }
}
