/*
 * Starts the embedded server with a compiled map and one local player, then polls its transport
 * until the first message arrives. That message has to be the connect event, and at that moment
 * the cookie has been handed back and the level is already filled with heroes. Content
 * registration and the catalogue come before the start, since the server builds its level from
 * them.
 */
using Brightoak.Content;
using Brightoak.Content.Maps;
using Google.Protobuf;
using Network;
using Proto;
using Proto.Api;

public sealed class EmbeddedServerTests : GameTest
{
    [Fact]
    public void TheTransportConnectsOnceTheLevelIsPopulated()
    {
        GameContent.Register();
        Brightoak.LevelFeature.Register();
        var app = TestRoot.Make();
        app.Player.GameConfiguration = new();
        DefinitionFiles.ReadCatalogue().Init(loadSprites: false);
        var args = new GameServerStartArgs
        {
            ServerPort = 5,
            Players =
            {
                new GameServerStartArgs.Types.Player { PlayerId = "local", AuthCookie = ByteString.CopyFrom(1, 2) },
            },
            GameConfig = new()
            {
                Mode = GameplayConfig.Types.GameModeType.SchoolLevel,
                LevelData = ByteString.CopyFrom(MapPack.Pack(LevelMaps.Compile("meadow/old_ford"))),
            },
        };
        byte[] cookie = [];
        var transport = NetManager.StartEmbeddedServer(args, app, ref cookie);
        var eventType = EventType.Nothing;
        ArraySegment<byte> data = default;
        // Polling stops at the first call that yields a message, so the assertions see the state
        // at the connect event and not some later one.
        Until(() => transport.GetNextMessage(ref eventType, ref data));

        Assert.Equal([1, 2], cookie);
        Assert.Equal(EventType.ConnectEvent, eventType);
        Assert.Equal(5, ServerLevelScene.Instance!.Registry.GetAllHeroes().Count());
        Assert.Null(World.StandAloneConfiguration);
    }
}
