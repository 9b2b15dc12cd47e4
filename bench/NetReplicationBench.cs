/*
 * Drives a server endpoint with moving characters and four local connections. Setup registers the
 * characters, logs the clients in with hand-packed requests and runs 500 rounds to warm up. Round,
 * also the benchmark itself, updates the endpoint and then empties each connection. The class is
 * the endpoint's delegate too, and turns the login cookie into a client id.
 */
using BenchmarkDotNet.Attributes;
using Network;

namespace Brightoak.Bench;

/// <summary>One tick of replication: 300 characters and what four clients see of them. Once warm it allocates nothing.</summary>
[MemoryDiagnoser]
public class NetReplicationBench : INetServerEndpointDelegate
{
    private const int Characters = 300,
        Players = 4;

    private sealed class Character : NetworkBehaviour
    {
        /// <summary>
        /// Drops by one with each packing, so successive updates carry different values.
        /// </summary>
        public int Health = 1000;
        public override SyncedObjectTypes.Type SyncedType => SyncedObjectTypes.Type.Character;
        public override SyncCircle SyncCircle => new(Transform.Position, 50);

        /// <summary>
        /// Spawn and update share one layout, and a spawn also moves the character and lowers its
        /// health.
        /// </summary>
        public override void PackSpawn(TypedBinaryWriter w) => PackUpdate(w);

        public override void PackUpdate(TypedBinaryWriter w)
        {
            // Moves by up to 20 on each axis as part of packing, so the position changes without
            // any separate game step.
            Transform.Position += new Vec3(Rng.Range(-20f, 20f), Rng.Range(-20f, 20f));
            w.WriteVector2AbsPos(Transform.Position);
            w.WriteVector2RelPos(Vec2.Up);
            w.WriteInt(Health--);
            w.WriteUInt(3u);
            w.WriteSyncedObjectId(SyncedObjectId);
            w.WriteBool(true);
        }

        /// <summary>
        /// Only the sending side runs here, so nothing should ever be unpacked; a call fails
        /// loudly.
        /// </summary>
        public override void UnpackSpawn(TypedBinaryReader r) => throw new NotSupportedException();

        public override void UnpackUpdate(TypedBinaryReader r) => throw new NotSupportedException();
    }

    /// <summary>
    /// Filled by the login loop in Setup, which must come before the first Round.
    /// </summary>
    private readonly LocalEndpointConnection[] _connections = new LocalEndpointConnection[Players];
    private ServerEndpoint _server = null!;

    [Params(false, true)]
    public bool Compressed { get; set; }

    [GlobalSetup]
    public void Setup()
    {
        EngineHost.Reset();
        // Every update of the endpoint is due for a tick.
        EngineHost.StartHeadless(new SteppedClock(0.2f));
        Log.InitLogger();
        var transport = new LocalServerTransport();
        _server = new ServerEndpoint(this, Compressed);
        _server.AddTransport(transport);
        for (var i = 0; i < Characters; i++)
        {
            var character = New("character").Add<Character>();
            // Characters start on a slanted line, 10 apart in x, the last at (2990, 299), and get
            // their place before the endpoint knows them.
            character.Transform.Position = new Vec3(i * 10, i);
            _server.AddSyncedObject(ClientId.Nobody, character);
        }
        for (byte i = 0; i < Players; i++)
        {
            // The cookie is the single byte of the client's index, which OnClientConnected reads
            // back as its id.
            var login = new TypedBinaryWriter(0);
            ServerEndpoint.PackCmd(login, new LoginReqCmd { AuthCookie = [i] });
            transport.ConnectToClient(_connections[i] = new LocalEndpointConnection());
            _connections[i].PushClient2ServerSegment(login.ArraySegment);
        }
        EngineHost.Step();
        // Long enough for the queues to be as full as they get.
        for (var i = 0; i < 500; i++)
            Round();
    }

    [Benchmark]
    public void Round()
    {
        _server.Update();
        ArraySegment<byte> packet = default;
        foreach (var connection in _connections)
        {
            // Emptied to the last segment, so that no tick's packets are left for the next one to
            // add to.
            while (connection.PopServer2ClientSegment(ref packet)) { }
        }
    }

    /// <summary>
    /// Needs a cookie of at least one byte. The strings passed by reference stay as they came.
    /// </summary>
    public ClientId OnClientConnected(
        byte[] authCookie,
        ref string playerId,
        ref string displayName,
        ref string countryCode,
        ref string geohash
    ) => (ClientId)authCookie[0];

    public void OnCreatedSyncedGo(NetworkBehaviour go) { }

    public void OnDeletedSyncedGo(SyncedObjectId id) { }
}
