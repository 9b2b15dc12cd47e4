/*
 * Takes the server from its start arguments to a populated battle and matches connecting clients
 * to player entries. SetStartArgs comes first, because it stores the arguments and opens the
 * endpoint; StartLevel then configures the object pools, spawns the director and the level and
 * sets the loader going. IsAsyncInitComplete is polled until the loader is done and then runs
 * Populate. A player's index in _startArgs.Players serves as its ClientId, both when players are
 * created and when a client logs in, so the order of the entries must not change in between.
 */
using System.IO.Compression;
using System.Net;
using System.Security.Cryptography;
using Google.Protobuf;
using Network;
using Proto.Api;
using Proto.Config;
using Type = SyncedObjectTypes.Type;

/// <summary>From the start arguments to a populated level, and the login of its clients.</summary>
public sealed partial class ServerLevelScene
{
    private const int GeohashPrecision = 3;

    /// <summary>Where a networked server listens; null for every interface. Set before <see cref="SetStartArgs"/>.</summary>
    public IPAddress? ListenAddress { get; set; }

    /// <summary>
    /// Opens the endpoint. An embedded server is handed the player's configuration; without one it is read from the first entry that carries it.
    /// </summary>
    public void SetStartArgs(GameServerStartArgs args, GameConfigurationForGameServer? configuration = null)
    {
        _startArgs = args;
        OpenEndpoint((ushort)args.ServerPort);
        GameConfiguration = configuration ?? ReadConfiguration(args);
        // Only a server that had to read its own configuration publishes it to World; an embedded
        // one leaves World as it is.
        if (configuration is null)
            World.StandAloneConfiguration = new GameConfiguration
            {
                Heroes = GameConfiguration.Heroes,
                Campaign = GameConfiguration.Campaign,
                ElementalDungeons = GameConfiguration.ElementalDungeons,
            };
        if (EnvironmentTools.GetCommandLineArgumentValue("-record-playback") is { Length: > 0 } path)
            RecordPlayback(path);
    }

    /// <summary>Records the battle from now on. The header lists the players without their cookies.</summary>
    public void RecordPlayback(string path)
    {
        // A copy is changed, because OnClientConnected still compares the cookies in _startArgs
        // and skips entries whose cookie is empty.
        var args = _startArgs.Clone();
        foreach (var player in args.Players)
            player.AuthCookie = ByteString.Empty;
        Endpoint.RecordPlayback(path, new Proto.Playback.Meta { StartArgs = args });
    }

    public void StartLevel() => StartLevel(new ServerLevelLoader(_startArgs));

    public void StartLevel(ILevelLoader loader)
    {
        // Random draws made while the level is set up come from the scene's own stream, so a given
        // seed repeats them.
        using var random = Rng.Use(Object.Scene.Random);
        Log.ServerLevelScene.Log("creating server synced object pools...");
        // The two numbers are the initial stock and the stock to aim for while the battle runs:
        // 200 characters ahead of the map, then 20.
        SyncedObjectPool.ConfigurePoolType(Type.Character, Transform, 200, 20);
        SyncedObjectPool.ConfigurePoolType(Type.PlayerMagic, Transform, 10, 5);
        SyncedObjectPool.ConfigurePoolType(Type.OtherMagic, Transform, 50, 20);
        Log.ServerLevelScene.Log("creating server synced object pools... done");
        Log.ServerLevelScene.Log(SyncedObjectPool.GetDebugStats());
        _director = Spawn<DirectorGo>(Type.Director, ClientId.Nobody);
        LevelGo = Spawn<LevelGo>(Type.Level, ClientId.Nobody);
        // Set before loading is kicked off, since IsAsyncInitComplete asks this property whether
        // the map is there.
        LevelLoader = loader;
        loader.KickOffMapLoading(this);
    }

    /// <summary>Populates the battle as soon as the map is there. Stays false for good if that fails.</summary>
    public bool IsAsyncInitComplete()
    {
        if (_asyncInitDone || _loadFailed || LevelLoader?.IsDoneLoading() != true)
            return _asyncInitDone;
        using var random = Rng.Use(Object.Scene.Random);
        // Raised before Populate and lowered only after it returns. If Populate throws, the flag
        // stays up and later polls return false instead of populating a half-filled level a second
        // time.
        _loadFailed = true;
        Populate();
        _loadFailed = false;
        return _asyncInitDone = true;
    }

    public ClientId OnClientConnected(
        byte[] authCookie,
        ref string playerId,
        ref string displayName,
        ref string countryCode,
        ref string geohash
    )
    {
        // A refused client leaves with these values, as the ref arguments are filled in only on a
        // match.
        playerId = displayName = geohash = "";
        countryCode = "ZZ";
        Log.ServerLevelScene.Log("A client connected");
        for (var index = 0; index < _startArgs.Players.Count; index++)
        {
            var entry = _startArgs.Players[index];
            // Bots and entries without a cookie can't be logged in to. FixedTimeEquals returns
            // false for cookies of different length and otherwise takes the same time wherever
            // they differ.
            if (entry.IsBot || entry.AuthCookie.IsEmpty || !CryptographicOperations.FixedTimeEquals(entry.AuthCookie.Span, authCookie))
                continue;
            Log.ServerLevelScene.Log($"Player connected: clientId:{index} player:{entry.DisplayName}/{entry.PlayerId}");
            // The cookie fits, but Populate has not created the player yet, so the client is
            // turned away with Nobody.
            if (FindPlayer(entry.PlayerId) is null)
                break;
            Log.ServerLevelScene.Log($"Player re-connected: clientId:{index} player:{entry.DisplayName}/{entry.PlayerId}");
            playerId = entry.PlayerId;
            displayName = entry.DisplayName;
            countryCode = entry.CountryCode;
            // Passes on only the start of the geohash: "u4pruy" becomes "u4p". Math.Min keeps a
            // shorter or empty one from throwing.
            geohash = entry.Geohash[..Math.Min(entry.Geohash.Length, GeohashPrecision)];
            return (ClientId)index;
        }
        return ClientId.Nobody;
    }

    /// <summary>
    /// Port 0 means client and server share a process: one local transport and no compression. Any
    /// other port is opened for both UDP and TCP, with deflate on.
    /// </summary>
    private void OpenEndpoint(ushort port)
    {
        Log.ServerLevelScene.Log(port == 0 ? "[server] Starting LocalServerEndpoint" : $"[server] Starting UdpServerEndpoint @{port}");
        Endpoint = new ServerEndpoint(this, useDeflate: port != 0);
        if (port == 0)
        {
            Endpoint.AddTransport(new LocalServerTransport());
            return;
        }
        Endpoint.AddTransport(new UdpServerTransport(port, ListenAddress));
        Endpoint.AddTransport(new TcpServerTransport(port, ListenAddress));
    }

    /// <summary>
    /// The configuration is a zlib-compressed protobuf message inside a player entry. Throws if
    /// every entry's is empty.
    /// </summary>
    private static GameConfigurationForGameServer ReadConfiguration(GameServerStartArgs args)
    {
        var entry =
            args.Players.FirstOrDefault(static player => !player.GameConfiguration.IsEmpty)
            ?? throw new ArgumentException("No player entry carries a game configuration", nameof(args));
        using var stream = new ZLibStream(new MemoryStream(entry.GameConfiguration.ToByteArray()), CompressionMode.Decompress);
        return GameConfigurationForGameServer.Parser.ParseFrom(stream);
    }

    private void Populate()
    {
        Log.ServerLevelScene.Log("ServerLevelScene: Level loaded");
        Profiling.Instance?.LoadingEvent("SLS:AsyncDone");
        // With an Init present, the game time is shared with the rest of the app and is left
        // alone.
        if (_app is null)
            GameTimeManager.Instance.Clear();
        // The loader must still be held here; it can be released once the level has taken over its
        // result.
        LevelGo!.SetLoadedLevel(LevelLoader!);
        GameMode.SetAvgTrophies(_startArgs.AvgTrophyBonus);
        ReleaseLoader();

        var humans = new List<ClientId>();
        foreach (var (index, entry) in _startArgs.Players.Index())
        {
            CreatePlayer((ClientId)index, entry);
            if (!entry.IsBot)
                humans.Add((ClientId)index);
        }
        GameMode.OnServerPlayersCreated();
        LevelGo.ServerSpawnEnemiesFromMap();
        _director!.CollectLevelResources(this);
        _director.OnServerInitComplete(humans);
        LevelGo.OnServerInitComplete();
        // The loop runs over a copy, so OnServerReady may add or remove characters without
        // breaking the enumeration.
        foreach (var character in Registry.AllCharacters.ToArray())
            character.OnServerReady();
        foreach (var player in Registry.AllPlayers)
            player.CameraOperator!.ResetCameraController(player);
        if (Registry.IsEveryPlayerDeveloper())
            Spawn<CheatManagerGo>(Type.CheatManager, ClientId.Nobody);
    }

    /// <summary>
    /// Called after populating and again on destruction; clearing the property turns the second
    /// call into a no-op.
    /// </summary>
    private void ReleaseLoader()
    {
        LevelLoader?.Release("SERVER");
        LevelLoader = null;
    }
}
