using System.Net;
using Google.Protobuf;
using Network;

public sealed class BattleStartTests : NetTest
{
    private readonly Init _init;

    public BattleStartTests() => _init = TestRoot.Make();

    [Theory]
    [InlineData(false, typeof(UdpClientTransport))]
    [InlineData(true, typeof(TcpClientTransport))]
    public void MatchIsPlayedOverTheTransportOfThePlayersChoice(bool tcp, Type expected)
    {
        _init.Player.SaveGame.Options = new Proto.Options { UseMultiPlayerTcpTransport = tcp };
        var transport = NetManager.GetMatchTransport(
            new Proto.Matchmaker.PlayerAssignment
            {
                Assignment = new() { ServerAddress = ByteString.CopyFrom(IPAddress.Loopback.GetAddressBytes()), ServerPort = 9 },
            }
        );
        Assert.IsType(expected, transport);
        Assert.Equal(
            "127.0.0.1",
            transport.CurrentConnectArgs switch
            {
                UdpClientTransport.ConnectArgs udp => udp.ServerHost,
                TcpClientTransport.ConnectArgs args => args.ServerHost,
                _ => null,
            }
        );
        transport.Disconnect();
    }

    [Fact]
    public void ReplayThatNeverBeginsIsGivenUp()
    {
        ExpectError("Timeout while waiting for play stream data");
        var file = Path.GetTempFileName();
        var show = new GameActionShowPlayback(new Init.PlaybackStartArgs { Uri = file, MayBeFile = true });
        show.OnStart();
        for (var frame = 0; frame < 29 * 35; frame++, Frames())
            Assert.True(show.OnTick());
        Assert.Throws<SomethingWentWrongException>(() =>
        {
            for (var frame = 0; frame < 2 * 35; frame++)
                show.OnTick();
        });
        Assert.False(show.OnTick());
        Assert.False(_init.BusySpinner.IsBusy);
    }

    [Fact]
    public void PoolMakesEachSidesOwnKindOfCharacter()
    {
        var types = New("types").Add<SyncedObjectTypes>();
        types.CharacterServerGoTemplate = new Template("server", static o => o.Add<TestCharacter>());
        types.CharacterClientGoTemplate = new Template("client", static o => o.Add<TestCharacter>());
        types.LevelGoTemplate = new Template("level", static o => o.Add<TestLevel>());
        var parent = New("pooled").Transform;
        foreach (var isServer in new[] { true, false })
        {
            var pool = new SyncedObjectPool(types.Transform, types, isServer);
            pool.ConfigurePoolType(SyncedObjectTypes.Type.Character, parent, 2, 1);
            Assert.False(parent.Child(parent.ChildCount - 1).Object.ActiveSelf);
            var character = pool.Get(SyncedObjectTypes.Type.Character);
            Assert.Equal(isServer ? "server(Clone)" : "client(Clone)", character.Object.Name);
            Assert.True(character.ActiveAndEnabled);
            Assert.Same(types.Transform, pool.Get(SyncedObjectTypes.Type.Level).Transform.Parent);
        }
    }
}
