using System.Collections;
using Morrowen.Utils.Runtime.Extensions;
using Network;
using Proto.Api;

/// <summary>Battles whose server runs in the client's own process.</summary>
public static partial class NetManager
{
    private const int FramesPerWarning = 100;

    /// <summary>
    /// Starts a server for the given battle. The transport connects once the server has loaded the level; the cookie lets the first
    /// player in. The start belongs to the host and ends with it.
    /// </summary>
    public static IClientTransport StartEmbeddedServer(GameServerStartArgs startArgs, Component host, ref byte[] cookie)
    {
        startArgs.ServerPort = 0;
        cookie = startArgs.Players[0].AuthCookie.ToByteArray();
        var transport = new LocalClientTransport();
        host.Run(StartEmbeddedServerAsync(transport, startArgs));
        return transport;
    }

    public static IEnumerator StartEmbeddedServerAsync(IClientTransport clientTransport, GameServerStartArgs startArgs)
    {
        EngineLog.Write(LogLevel.Log, "NetManager:StartSinglePlayerServerAsync started...");
        Scene? loaded = null;
        yield return Init.Instance.LoadSceneAsync(ServerLevelScene.ScenePath, scene => loaded = scene);
        if (!Exists(loaded) || loaded.FindFirstRootComponent<ServerLevelScene>() is not { } server)
        {
            EngineLog.Write(LogLevel.Error, "server scene (ServerLevelScene) was not loaded properly");
            yield break;
        }

        server.SetStartArgs(startArgs, Init.Instance.Player.GameConfiguration?.ForGameServer());
        server.StartLevel();
        for (var frame = 0; !server.IsAsyncInitComplete(); frame++)
        {
            if (frame % FramesPerWarning == 0)
                EngineLog.Write(LogLevel.Warning, "Waiting for ServerLevelScene.IsAsyncInitComplete ...");
            yield return null;
        }
        if (clientTransport is LocalClientTransport local && server.Endpoint.GetFirstTransport<LocalServerTransport>() is { } transport)
            local.Connect(new LocalClientTransport.ConnectArgs { ServerTransport = transport });
    }
}
