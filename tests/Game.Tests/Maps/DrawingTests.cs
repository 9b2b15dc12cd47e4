/*
 * Checks what a loaded map puts on screen: tile meshes, flat images, standing things, effects and
 * the sprite atlases behind them. DrawnMap builds a document with its sprites and loads it, and
 * Parts gathers the resulting components for inspection. Positions follow from 64 document pixels
 * being 100 units, with y turned to point up. The last test works on TiledAssetBundle, whose
 * atlases are shared between levels, so the order of preloading, loading and releasing matters
 * there.
 */
using Effects;
using LevelData;
using LevelData.Tiled;
using Proto.Tiled;
using ProtoTile = Proto.Tiled.Tile;

public class DrawingTests : GameTest
{
    [Fact]
    public void TilesAreDrawnInBandsWithAPartForEachTexture()
    {
        var map = new DrawnMap(10, 40);
        uint grass = map.Sprite("grass"),
            rock = map.Sprite("rock", "rocks");
        map.Tiles([.. Enumerable.Repeat(grass, 400)], ("layer", 2));
        map.Tiles([rock, 0x80000000 | rock, 77], ("layer", 2));

        var loader = map.Load();

        var bands = Parts<MeshDrawer>(loader.Map!);
        Assert.Equal(["tiles:0", "tiles:1", "tiles:2"], bands.Select(band => band.Object.Name));
        Assert.All(bands, band => Assert.Equal(("Characters", -201f), (band.SortingLayer, band.Transform.LocalPosition.z)));
        // Four corners per tile: 16 rows of 10 tiles make 640. The top band has the remaining 8
        // rows, 320 corners, and 8 more for the two rocks of the second layer. Tile 77 is unknown
        // and adds a warning instead of corners.
        Assert.Equal([640, 640, 328], bands.Select(band => band.Mesh!.VertexCount));
        // What lies on top is met first and drawn last.
        Assert.Equal(["art", "rocks"], bands[2].Materials.Select(material => material.MainTexture!.Name));
        Assert.Equal((new Vec3(0, 3200, 0), new Vec3(1000, 4000, 0)), bands[2].Mesh!.Bounds);
        Assert.Equal(["Unknown tile index 77"], loader.Warnings);
        Assert.False(bands[0].Mesh!.IsReadable);
    }

    /// <summary>
    /// An opaque tile hides the one below only if its layer is opaque too. With an alpha of 0xC8
    /// the lower tile shines through, so both are drawn.
    /// </summary>
    [Theory]
    [InlineData(0xFFFFFFFF, 1)]
    [InlineData(0xC8FFFFFF, 2)]
    public void OnlyWhatAnOpaqueTileCoversIsLeftOut(uint layerColor, int tiles)
    {
        var map = new DrawnMap();
        uint below = map.Sprite("below"),
            above = map.Sprite("above", "art", ("opaque", true));
        map.Tiles([below]);
        map.Tiles([above]).Color = layerColor;

        Assert.Equal(tiles * 4, Assert.Single(Parts<MeshDrawer>(map.Load().Map!)).Mesh!.VertexCount);
    }

    [Fact]
    public void TheSectionsOfALevelShareATextureOfWhatTheyUse()
    {
        var map = new DrawnMap();
        uint grass = map.Sprite("grass"),
            rock = map.Sprite("rock");
        List<Texture> packed = [];
        map.Pack(names =>
        {
            // The packer gets each name once, though grass is used twice.
            Assert.Equal(["grass", "rock"], names);
            packed.Add(new Texture(64, 64));
            return [.. names.Select(name => DrawnMap.Entry(name, packed[^1], 0))];
        });
        map.Tiles([grass, rock, grass]);

        Assert.Same(TextureOf(map.Load()), TextureOf(map.LoadSection()));
        // The next level's is made anew while it loads, and replaces the last one's.
        var next = TextureOf(map.Load());
        Assert.Same(packed[1], next);
        // The old texture outlives the loading of the next level. It goes with the release below,
        // and the frame after that lets the destruction take effect.
        Assert.True(Exists(packed[0]));
        TiledAssetBundle.ReleaseUnusedLevelSprites();
        Frames(1);
        Assert.Equal([false, true], packed.Select(static texture => Exists(texture)));

        static Texture? TextureOf(TiledMapLoader loader) =>
            Assert.Single(Assert.Single(Parts<MeshDrawer>(loader.Map!)).Materials).MainTexture;
    }

    [Fact]
    public void FlatImagesShareAMeshWhileTheyAreNearAndMixAlike()
    {
        var map = new DrawnMap(10, 50);
        map.Images(("scrolly", 0.5f));
        var flower = map.Sprite("flower");
        // The map is 3200 pixels high, so these lie at heights 0, 1000, 3900 and 4062.5. The first
        // three share a mesh of 12 corners and the last starts a new one, at 4062.5 * 0.5 =
        // 2031.25.
        foreach (var y in new[] { 3200, 2560, 704, 600 })
            map.Builder.Place(flower, 64, y);
        map.Builder.Place(flower, 64, 600, ("blend", "MULTIPLY"));
        // An unknown blend mode is drawn with the normal shader and reported, but it still gets a
        // mesh apart from the others.
        map.Builder.Place(flower, 64, 600, ("blend", "glow"));

        var loader = map.Load();

        var decals = Parts<MeshDrawer>(loader.Map!);
        // Layers that scroll slowly lie closer together.
        Assert.Equal([12, 4, 4, 4], decals.Select(decal => decal.Mesh!.VertexCount));
        Assert.Equal([new Vec2(100, 0), new Vec2(100, 2031.25f)], decals[..2].Select(decal => (Vec2)decal.Transform.LocalPosition));
        Assert.Equal(["Map/NormalShader", "Map/DecalShader", "Map/NormalShader"], decals[1..].Select(decal => decal.Material!.Shader));
        Assert.True(decals[2].Material!.HasKeyword("MULTIPLY"));
        Assert.StartsWith("Map: unknown blend mode glow for object with id 6 at (64,600)", Assert.Single(loader.Warnings));

        var camera = New("camera").Add<Camera>();
        camera.IsMain = true;
        camera.Transform.LocalPosition = new Vec3(0, 300, 0);
        Frames();
        // At scrolly 0.5 the layer follows half of the camera's 300, and so appears to move at
        // half speed.
        Assert.Equal(150, decals[0].Transform.LocalPosition.y);
    }

    [Fact]
    public void StandingThingsAreOrderedByTheirFeetUnlessTheyAskForAnotherPlace()
    {
        var map = new DrawnMap();
        map.Images(("sceneobjects", true));
        var tree = map.Sprite("tree");
        map.Builder.Place(tree, 0, 640).Name = "low";
        map.Builder.Place(tree | 0x80000000, 64, 320);
        // This names a thing that is placed later and written in another case, and that thing
        // depends on "low" in turn. References can therefore be settled only when all things are
        // known.
        map.Builder.Place(tree, 0, 64, ("above", "Sign")).Name = "lantern";
        map.Builder.Place(tree, 0, 64, ("below", "low")).Name = "sign";
        map.Builder.Place(tree, 0, 64, ("above", "nothing"));

        var loader = map.Load();

        var things = Parts<SpriteDrawer>(loader.Map!);
        // A smaller z is nearer. Feet 500 units higher up put a thing 0.05 further back, and the
        // tolerance allows for float rounding.
        Assert.Equal([-10, -9.95f], things[..2].Select(thing => thing.Transform.LocalPosition.z), (a, b) => MathF.Abs(a - b) < 0.0001f);
        // 64 pixels make x 100, but the mirrored tree stands at 200: it is flipped about its
        // origin, so it has to move over by its width to cover the same place.
        Assert.Equal((true, new Vec2(200, 500)), (things[1].FlipX, (Vec2)things[1].Transform.LocalPosition));
        Assert.True(things[3].Transform.Position.z > things[0].Transform.Position.z);
        Assert.True(things[2].Transform.Position.z < things[3].Transform.Position.z);
        Assert.Equal(2, loader.WarningCount);
        Assert.Equal("Obj \"NO_NAME\" (id: 5) tree at 0,64 references nothing", loader.Warnings[1]);
    }

    [Fact]
    public void EffectsAreMadeFromTheirTemplatesAndCanFillAShape()
    {
        Templates.Add(
            "Levels/Effects/mist.template",
            root =>
            {
                root.Add<RootVfx>().Playback = RootVfx.PlaybackType.Endless;
                root.Transform.LocalScale = new Vec3(2, 2, 2);
                var part = New("part", root.Transform).Add<ParticleEmitter>();
                part.MaxCount = 100;
                part.RateOverTime = 10;
                part.Object.Add<ParticleSystemVfx>();
            }
        );
        var map = new DrawnMap();
        map.MarkTiles("effects");
        map.Images(("sceneobjects", true));
        uint TileOf(string type) => map.Tile(new ProtoTile { Type = type });
        var (mist, unknown, marker) = (TileOf("mist"), TileOf("unknown"), TileOf("effectmarker"));
        // The rate scales both the particle limit and the emission, 100 to 50 and 10 to 5. The
        // tags are split at the comma, trimmed and put in lower case, and each gets an entry of
        // its own.
        map.Builder.Place(mist, 64, 640, ("rate", 0.5f), ("tags", "Fog, Cold"));
        // The emitter's name matches the area "pond" regardless of case, even though the area is
        // added afterwards.
        map.Builder.Place(mist, 64, 640, ("emitter", "Pond"), ("active", false));
        map.Builder.Place(unknown, 64, 640);
        map.Builder.Place(marker, 64, 640, ("tags", "here"));
        map.Builder.Area("emitter", 64, 128, 128, 64).Name = "pond";

        var loaded = map.Load().Map!;

        Assert.Contains("Failed to load effect unknown", Assert.Single(ClaimErrors(), error => error.StartsWith("(C5)")));
        Assert.Equal(["fog", "cold"], loaded.taggedEffects.Select(effect => effect.Tag));
        // A marker sits in the middle of its tile, 50 units right of and above the corner at
        // 100,0, while the effect checked below stands at the foot, at 150,0.
        Assert.Equal(("here", new Vec2(150, 50)), (loaded.effectMarkers[0].Tag, loaded.effectMarkers[0].Position));
        var (half, pond) = (loaded.Transform.Child(0), loaded.Transform.Child(1));
        Assert.Equal((new Vec2(150, 0), 2f, true), ((Vec2)half.LocalPosition, half.LocalScale.x, half.Object.Get<RootVfx>()!.IsPlaying()));
        var halved = half.Object.GetInChildren<ParticleEmitter>()!;
        Assert.Equal((50, 5f, EmitterShape.Cone), (halved.MaxCount, halved.RateOverTime, halved.Shape));

        Assert.False(pond.Object.ActiveSelf);
        // The argument includes inactive objects; without it nothing would be found under the
        // switched-off effect.
        var filling = pond.Object.GetInChildren<ParticleEmitter>(true)!;
        // The bounds are compared in world space, because the template's root is scaled by 2. The
        // area from 64,128 to 192,192 on a map 640 high becomes 100 to 300 across and 700 to 800
        // up.
        var (min, max) = filling.ShapeMesh!.Bounds;
        // Outlines lie a pixel lower than all else.
        Assert.True((Vec2)filling.Transform.ToWorld.MultiplyPoint(min) == new Vec2(100, 700 - 100f / 64));
        Assert.True((Vec2)filling.Transform.ToWorld.MultiplyPoint(max) == new Vec2(300, 800 - 100f / 64));
    }

    [Fact]
    public void AMapWithoutItsSpritesIsLoadedAllTheSame()
    {
        // Both errors are announced before loading, as loading is what raises them.
        ExpectError("lost.asset");
        ExpectError("Failed to find Sprite b");
        var map = new DrawnMap();
        uint grass = map.Sprite("grass"),
            lost = map.Tile(
                new ProtoTile
                {
                    Source = new TileSource { Atlas = "lost", Sprite = "a" },
                }
            );
        var missing = map.Tile(
            new ProtoTile
            {
                Source = new TileSource { Atlas = "art", Sprite = "b" },
            }
        );
        map.Tiles([grass, lost, missing]);

        var loader = map.Load();

        // The four corners belong to the grass; the two tiles without a sprite leave no gap or
        // placeholder in the mesh.
        Assert.Equal(4, Assert.Single(Parts<MeshDrawer>(loader.Map!)).Mesh!.VertexCount);
        Assert.Equal(
            ["Unable to find sprite \"a\" from tileset \"lost\"", "Unable to find sprite \"b\" from tileset \"art\""],
            loader.Warnings.Order()
        );
    }

    [Fact]
    public void ServersDrawNothing()
    {
        var map = new DrawnMap();
        map.Tiles([map.Sprite("grass")]);
        // Loading the packed document through MapBuilder builds the map without objects or meshes
        // for drawing.
        var loaded = MapBuilder.Load(map.Builder.Pack()).Map!;
        Assert.Equal((0, 0), (loaded.Transform.ChildCount, loaded.GeneratedMeshs.Count));
    }

    [Fact]
    public void AtlasesStayUntilTheNextLevelIsLoaded()
    {
        // Each atlas exists in one folder only, so loading it proves which resolution was chosen.
        Catalogue.Add("Levels/High/both.asset", static () => new LevelAtlasSprites());
        Catalogue.Add("Levels/Low/coarse.asset", static () => new LevelAtlasSprites());
        TiledAssetBundle.Reset();
        List<LevelAtlasSprites?> loaded = [];
        TiledAssetBundle.LoadAssetAtlasAsync("both", loaded.Add);
        Frames(2);

        var options = Proto.SaveGame.Load().Options;
        options.UseLowresLevelSprites = true;
        // This marks the start of the next level: atlases asked for from here on survive the
        // release, while "both", asked for earlier, does not.
        TiledAssetBundle.StartPreloadLevelSprites();
        TiledAssetBundle.LoadAssetAtlasAsync("coarse", loaded.Add);
        // Set back before any frame has run. The coarse atlas still arrives, so the folder is
        // chosen when the load is requested and not when it completes.
        options.UseLowresLevelSprites = false;
        Frames(2);
        Assert.Equal((2, 2), (loaded.Count, Catalogue.LoadedCount));

        TiledAssetBundle.ReleaseUnusedLevelSprites();
        Frames(2);
        Assert.Equal((false, true), (Exists(loaded[0]), Exists(loaded[1])));

        var name = new TileSource { Atlas = "coarse", Sprite = "x" };
        // Asked twice, a missing sprite gives null both times but is reported once.
        for (var i = 0; i < 2; i++)
            Assert.Null(TiledAssetBundle.GetSpriteEntry(loaded[1]!, name));
        Assert.Equal("Failed to find Sprite x in LevelAtlasSprites coarse", Assert.Single(ClaimErrors()));
    }

    /// <summary>
    /// Inactive objects are included, so that a part which was loaded switched off is not missed.
    /// </summary>
    private static List<T> Parts<T>(LevelData.Map map)
        where T : Component => map.Object.AllInChildren<T>(inactive: true);
}
