using Google.Protobuf;
using LevelData.Tiled;
using Proto.Tiled;

/// <summary>Draws small maps and looks at single pixels.</summary>
public sealed class GroundScreenshotTests : ScreenshotTest
{
    private const int ScreenWidth = 180,
        ScreenHeight = 320;

    private static readonly Color32 s_red = new(255, 0, 0),
        s_green = new(0, 255, 0),
        s_blue = new(0, 0, 255);
    private static readonly Color32 s_white = new(255, 255, 255);

    [Theory]
    // The colours of the corners: lower left, lower right, upper left, upper right.
    [InlineData(0, "rgbw")]
    [InlineData(1u << 31, "grwb")]
    [InlineData(1u << 30, "bwrg")]
    [InlineData(1u << 29, "wgbr")]
    [InlineData(1u << 31 | 1u << 29, "gwrb")]
    public void Tiles_can_be_turned_over(uint flags, string corners) =>
        OnScreen(
            ScreenWidth,
            ScreenHeight,
            () =>
            {
                var camera = Load(flags);
                var screenshot = Frame();
                Color32 At(float x, float y)
                {
                    var pixel = camera.WorldToScreen(new Vec3(x, y));
                    return screenshot.At((int)pixel.x, (int)pixel.y);
                }
                Assert.Equal(corners, string.Concat(new[] { At(125, 125), At(175, 125), At(125, 175), At(175, 175) }.Select(NameOf)));
            }
        );

    [Fact]
    public void No_gaps_show_between_tiles_wherever_the_view_stands() =>
        OnScreen(
            ScreenWidth,
            ScreenHeight,
            () =>
            {
                var camera = Load(null);
                for (var i = 0; i < 12; i++)
                {
                    camera.Transform.LocalPosition += new Vec3(1.37f, 0.83f, 0);
                    camera.OrthoSize *= 0.97f;
                    Assert.All(Frame().Pixels, pixel => Assert.Equal(s_green, pixel));
                }
            }
        );

    /// <summary>A map of 4 x 4 tiles that fills the screen: green all over, or with one tile of four colours.</summary>
    private static Camera Load(uint? flags)
    {
        Log.InitLogger();
        // Each texture has its own colours around it, as in the game's atlases.
        var texture = Texture.FromPixels(
            16,
            8,
            [
                .. Enumerable
                    .Range(0, 128)
                    .Select(i => (X: i % 16, Y: i / 16))
                    .Select(at =>
                        at.X >= 8 ? s_green
                        : at.Y < 4
                            ? at.X < 4 ? s_blue
                                : s_white
                        : at.X < 4 ? s_red
                        : s_green
                    ),
            ]
        );
        LevelAtlasSprites.Entry Entry(string name, float x) =>
            new()
            {
                Name = name,
                Sprite = new Sprite
                {
                    Name = name,
                    Texture = texture,
                    Rect = new Rect(x, 2, 4, 4),
                    Pivot = Vec2.Zero,
                },
            };
        Catalogue.AddReady("Levels/High/art.asset", new LevelAtlasSprites { Sprites = [Entry("four", 2), Entry("green", 10)] });

        var map = new Proto.Tiled.Map
        {
            Width = 4,
            Height = 4,
            TileWidth = 4,
            TileHeight = 4,
        };
        map.TileSets.Add(
            new TileSet
            {
                FirstGid = 1,
                MaxTileId = 1,
                Tiles = { TileOf(0, "four"), TileOf(1, "green") },
            }
        );
        var tiles = Enumerable.Repeat(2u, 16).ToArray();
        if (flags is { } turned)
            tiles[9] = 1 | turned;
        map.Layers.Add(new LayerOrObjectGroup { TileLayer = new TileLayer { Tiles = { tiles } } });
        TiledAssetBundle.StartPreloadLevelSprites();
        New("loader").Add<Runner>().Run(new TiledMapLoader(CompressionTools.Deflate(map.ToByteArray()), null, true).CreateMap(null, 0.01f));

        var camera = New("camera").Add<Camera>();
        camera.IsMain = true;
        camera.OrthoSize = 200;
        camera.Transform.LocalPosition = new Vec3(200, 200, -100);
        EngineHost.RunFrames(10);
        return camera;
    }

    private static Proto.Tiled.Tile TileOf(uint id, string name) =>
        new()
        {
            Id = id,
            Width = 4,
            Height = 4,
            Source = new TileSource { Atlas = "art", Sprite = name },
        };

    private static char NameOf(Color32 color) => "rgbw?"[(Array.IndexOf([s_red, s_green, s_blue, s_white], color) + 5) % 5];

    private sealed class Runner : Component;
}
