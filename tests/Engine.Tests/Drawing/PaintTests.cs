using System.Globalization;

/// <summary>
/// Writes down what each kind of thing sends to the screen: its corners with their texels, its colour and how it is blended. A change that
/// is meant shows as few lines in Paint.txt.
/// </summary>
public sealed class PaintTests : EngineTest
{
    private const int PageSize = 2048;

    private readonly List<string> _lines = [];
    private readonly RecordingDevice _device;
    private Transform _root = null!;
    private UiCanvas _canvas = null!;

    public PaintTests() => _device = RecordingDevice.Start();

    [Fact]
    public void Everything_is_painted_as_it_should()
    {
        Page("sprites", Sprites);
        Page("materials", Materials);
        Page("images", Images);
        Page("filled images", Fills);
        Page("clips", Clips);
        Page("layouts", Layouts, 2);
        Page("groups, layers and canvases", Groups);
        Page("texts", Texts);
        Page("aligned texts", Alignments);
        Page("particles", Particles, 9);
        Page("skeletons", Skeletons);
        Page("meshes", Meshes);
        Page("cameras", Cameras);
        Page("textures", Textures);
        AcceptedText.Check("Paint.txt", _lines);
    }

    private void Page(string name, Action build, int frames = 1)
    {
        Rng.Seed(1);
        _root = New("root").Transform;
        var camera = New("camera", _root).Add<Camera>();
        camera.OrthoSize = 480;
        camera.Transform.LocalPosition = new Vec3(270, 480, -500);
        _canvas = UiCanvas.Make("canvas", _root, camera);
        _canvas.Object.Get<UiScaler>()!.Mode = ScaleMode.Fixed;
        build();
        Frames(frames - 1);
        _lines.Add($"## {name}");
        _device.Drawn = Write;
        Frames();
        _device.Drawn = null;
        DestroyNow(_root);
    }

    private void Sprites()
    {
        Sprite(1, new(8, 4));
        var turned = Sprite(2, new(8, 4)).Transform;
        turned.LocalRotation = Rotation.FromDegrees(30);
        turned.LocalScale = new Vec3(2, 1, 1);
        Sprite(3, new(8, 4), new Vec2(0, 0.25f)).FlipX = true;
        var flipped = Sprite(4, new(8, 4), new Vec2(0, 0.25f));
        flipped.FlipY = true;
        flipped.Color = new Color(1, 0.5f, 0, 0.5f);
        var tiled = Sprite(5, new(8, 4));
        tiled.Mode = DrawMode.Tiled;
        tiled.Size = new Vec2(20, 6);
        Sprite(6, new(8, 4)).Color = Color.Clear;
        var cut = Sprite(7, new(8, 4));
        cut.Sprite = Outlined();
        // The shadow lies below all of them.
        Sprite(0, new(6, 6)).SortingOrder = -1;
    }

    private void Materials()
    {
        string[] keywords = ["FROZEN", "ENRAGED", "GHOSTLY", "WHITE", "GREYSCALE", "HUESAT", "LINEAR_LIGHT", "SOFT", "REMAPTEXTURE"];
        for (var i = 0; i < keywords.Length; i++)
        {
            var sprite = Sprite(i, new(4, 4));
            sprite.Color = new Color(1, 0.6f, 0.2f, 0.5f);
            sprite.Material = new Material("Sprite") { Color = new Color(0.5f, 1, 1) };
            sprite.Material.SetKeyword(keywords[i], true);
            sprite.Material.Set("_WetDry", 0.3f);
            sprite.Material.Set("_Flash", new Color(1, 0, 0, 0.5f));
            sprite.Material.Set("_RemapTex", new Texture(4, 1));
            if (i == 1)
                sprite.Params.Set("_EnragedFade", 0.4f);
        }
        (int Source, int Target)[] blends = [(5, 10), (5, 1), (2, 10), (1, 6)];
        for (var i = 0; i < blends.Length; i++)
        {
            var sprite = Sprite(20 + i, new(4, 4));
            sprite.Color = new Color(1, 1, 1, 0.5f);
            sprite.Material = new Material("Map/DecalShader");
            sprite.Material.Set("_SrcBlend", blends[i].Source);
            sprite.Material.Set("_DstBlend", blends[i].Target);
        }
        // What a sprite sets for itself goes before what its material says, and leaves the others alone.
        var shared = new Material("Sprite") { Color = Color.Red };
        for (var i = 0; i < 2; i++)
        {
            var sprite = Sprite(12 + i, new(4, 4));
            sprite.Material = shared;
            if (i == 0)
                sprite.Params.Set("_Color", Color.Blue);
        }
        var cleared = Sprite(15, new(4, 4));
        cleared.Params.Set("_Color", Color.Blue);
        cleared.Params.Clear();
        var spot = Sprite(14, new(4, 4));
        spot.Material = new Material("Spot");
        spot.Material.Set("_MinMaxDist", new Color(0.4f, 5, 0, 0));
    }

    private void Images()
    {
        Image(0, 40, 20).Color = new Color(1, 0, 0, 0.5f);
        Image(1, 40, 20, 8, 8);
        Image(2, 40, 20, 8, 8).PreserveAspect = true;
        var low = Image(3, 20, 40, 8, 8);
        low.PreserveAspect = true;
        low.Object.Rect.Pivot = new Vec2(0.5f, 0);
        Image(4, 40, 30, 20, 20).Type = ImageType.Sliced;
        // Its borders don't fit.
        Image(5, 4, 30, 20, 20).Type = ImageType.Sliced;
        Image(6, 30, 24, 20, 20).Type = ImageType.Tiled;
        Image(7, 10, 10, 20, 20).SetNativeSize();
        var repeated = New("texture", _canvas.Transform).Add<UiTexture>();
        repeated.Object.Rect.Place(Vec2.Zero, new Vec2(500, 20), new Vec2(30, 10));
        repeated.Texture = new Texture(10, 10);
        repeated.UvRect = new Rect(-0.5f, 0, 3, 0.5f);
        var pressed = Image(9, 20, 20);
        pressed.Object.Add<Button>().Interactable = false;
    }

    private void Fills()
    {
        FillOrigin[] sides = [FillOrigin.Usual, FillOrigin.Left, FillOrigin.Right, FillOrigin.Top];
        FillOrigin[] corners = [FillOrigin.Usual, FillOrigin.TopLeft, FillOrigin.TopRight, FillOrigin.BottomRight];
        var place = 0;
        foreach (var kind in Enum.GetValues<FillKind>())
        {
            foreach (var origin in kind == FillKind.Radial90 ? corners : sides)
            {
                for (var way = 0; way < (kind < FillKind.Radial90 ? 1 : 2); way++)
                {
                    var image = Image(place++, 20, 20, 10, 10);
                    image.Type = ImageType.Filled;
                    (image.FillKind, image.FillOrigin, image.FillsClockwise, image.Fill) = (kind, origin, way == 0, 0.6f);
                }
            }
        }
    }

    private void Clips()
    {
        var outer = New("outer", _canvas.Transform);
        outer.Rect.Place(Vec2.Zero, new Vec2(100, 100), new Vec2(100, 100));
        outer.Add<ClipRect>();
        var inner = New("inner", outer.Transform);
        inner.Rect.Place(Vec2.Zero, new Vec2(90, 50), new Vec2(60, 60));
        inner.Add<ClipRect>();
        inner.Transform.LocalScale = new Vec3(1, 0.5f, 1);
        foreach (var (parent, degrees) in ((SceneObject, float)[])[(outer, 0), (inner, 0), (inner, 45), (outer, 180)])
        {
            var image = New("image", parent.Transform).Add<UiImage>();
            image.Sprite = Brightoak.Engine.Sprite.Of(new Texture(10, 10));
            image.Object.Rect.Place(new Vec2(1, 0.5f), Vec2.Zero, new Vec2(40, 80));
            image.Transform.LocalRotation = Rotation.FromDegrees(degrees);
        }
        // Each of these sticks out at the lower left.
        for (var i = 0; i < 3; i++)
        {
            var image = New("image", outer.Transform).Add<UiImage>();
            image.Sprite = i == 1 ? Outlined() : Brightoak.Engine.Sprite.Of(new Texture(10, 10));
            image.UseSpriteMesh = i == 1;
            (image.Type, image.Fill) = (i == 2 ? ImageType.Filled : ImageType.Simple, 0.6f);
            image.Object.Rect.Place(Vec2.Zero, new Vec2(5, 5), new Vec2(30, 40));
        }
        var label = New("label", outer.Transform).Add<Label>();
        label.Object.Rect.Place(new Vec2(1, 0.5f), Vec2.Zero, new Vec2(25, 24));
        (label.Text, label.FontSize) = ("ab", 20);
    }

    /// <summary>Three parts of 20, 30 and 40 units in frames of 200, aligned and stretched in each way.</summary>
    private void Layouts()
    {
        UiRect Frame(int place, int count = 3)
        {
            var frame = New("frame", _canvas.Transform).Rect;
            frame.Place(Vec2.Zero, new Vec2(100 + place % 2 * 250, 50 + place / 2 * 80), new Vec2(200, 70));
            for (var i = 0; i < count; i++)
            {
                var part = New("part", frame).Add<UiImage>().Object;
                part.Rect.SizeDelta = new Vec2(20 + i * 10, 10);
                var values = part.Add<LayoutValues>();
                (values.PreferredWidth, values.PreferredHeight) = (30 + i * 10, 20);
            }
            return frame;
        }
        var place = 0;
        foreach (var align in Enum.GetValues<ChildAlign>())
        {
            var row = Frame(place++).Object.Add<HorizontalLayout>();
            (row.Align, row.Spacing, row.Padding) = (align, 5, new Border(1, 2, 3, 4));
        }
        foreach (var (sets, spreads, reversed) in ((bool, bool, bool)[])[(true, false, false), (true, true, false), (false, true, true)])
        {
            var frame = Frame(place++);
            frame.Child(1).Object.Get<LayoutValues>()!.FlexibleWidth = 1;
            frame.Child(2).Object.Get<LayoutValues>()!.Ignore = true;
            var row = frame.Object.Add<HorizontalLayout>();
            (row.SetsWidth, row.SetsHeight, row.SpreadsWidth, row.Reversed) = (sets, sets, spreads, reversed);
        }
        foreach (var (columns, rows, byColumn) in ((int, int, bool)[])[(2, 0, false), (0, 2, false), (0, 2, true), (0, 0, false)])
        {
            var grid = Frame(place++, 5).Object.Add<GridLayout>();
            (grid.Columns, grid.Rows, grid.FillsColumnsFirst, grid.CellSize, grid.Spacing) = (
                columns,
                rows,
                byColumn,
                new Vec2(60, 8),
                new Vec2(5, 2)
            );
            grid.Align = ChildAlign.LowerRight;
        }
        foreach (var mode in Enum.GetValues<FitMode>())
        {
            var frame = Frame(place++);
            frame.Object.Add<UiImage>();
            frame.Child(0).Object.Get<LayoutValues>()!.MinWidth = 50;
            frame.Object.Add<HorizontalLayout>().SetsWidth = true;
            var fitter = frame.Object.Add<SizeFitter>();
            (fitter.Horizontal, fitter.Vertical) = (mode, mode);
        }
    }

    private void Groups()
    {
        var outer = Image(0, 50, 50);
        outer.Object.Add<UiGroup>().Alpha = 0.5f;
        var inner = New("inner", outer.Transform);
        inner.Add<UiGroup>().Alpha = 0.5f;
        inner.Add<UiImage>().Color = Color.Red;
        var canvas = New("above", outer.Transform).Add<UiCanvas>();
        canvas.SortingOrder = 5;
        canvas.Object.Add<UiImage>().Color = Color.Green;
        var below = New("below", outer.Transform).Add<UiCanvas>();
        below.SortingOrder = -5;
        below.Object.Add<UiImage>().Color = Color.Blue;
        New("between", outer.Transform).Add<UiImage>().RenderAlpha = 0.5f;
        New("off", outer.Transform).Add<UiImage>().Enabled = false;
        // What stands in the world lies between canvases by its order, and behind by its distance.
        Sprite(3, new(4, 4)).SortingOrder = 3;
        Sprite(4, new(4, 4)).SortingLayer = "Projectiles";
        Sprite(5, new(4, 4)).Transform.LocalPosition = new Vec3(50, 200, 50);
        Sprite(6, new(4, 4)).Transform.LocalPosition = new Vec3(60, 200, -50);
    }

    private void Texts()
    {
        SpriteSet.Default = new SpriteSet();
        SpriteSet.Default.Sprites.Add(new InlineSprite("gold", Brightoak.Engine.Sprite.Of(new Texture(16, 32))));
        Text(0, "a<color=#ff8000>b</color>c").Color = new Color(0, 0, 1, 0.5f);
        Text(1, "a<size=50%>b</size><sprite=gold>c");
        Text(2, "a <u>b c</u> d");
        Text(3, "a<pos=50%>b<br>c<line-height=50%>\nd");
        Text(4, "ab").Material = new Lettering(0.1f, Color.Black, new Vec2(0.1f, -0.2f), Color.Red).ToMaterial("title");
        var fitted = Text(5, "abcdefgh ijkl");
        (fitted.AutoSize, fitted.MinSize, fitted.MaxSize, fitted.Margins) = (true, 5, 30, new Border(4, 1, 8, 2));
        var balanced = Text(6, "a b c d e f");
        (balanced.BalancesLines, balanced.Align) = (true, TextAlign.Center);
        Text(7, "ab").Style = TextStyle.UpperCase | TextStyle.Underline;
        Text(8, "ab c").RightToLeft = true;
        var world = New("world", _root).Add<WorldLabel>();
        world.Transform.LocalPosition = new Vec3(300, 300);
        world.Transform.LocalScale = new Vec3(2, 2, 1);
        (world.Text, world.FontSize, world.Color) = ("a", 10, Color.Yellow);
    }

    private void Alignments()
    {
        TextAlign[] aligns = [.. Enum.GetValues<TextAlign>().Where(static align => ((int)align & 0xFF) != 0 && (int)align > 0xFF)];
        for (var i = 0; i < aligns.Length; i++)
            Text(i, " a\nbc").Align = aligns[i];
    }

    private void Particles()
    {
        foreach (var shape in Enum.GetValues<EmitterShape>())
        {
            var emitter = Emitter(100 + (int)shape * 100);
            emitter.Shape = shape;
            emitter.ShapeRadius = 5;
            emitter.StartSpeed = 70;
            emitter.Gravity = 35;
            emitter.Drag = 0.5f;
            emitter.StartSizeX = new Spread(4, 6);
            emitter.SizeOverLife = Curve.Lines((0, 1), (1, 0));
            emitter.ColorOverLife = new Gradient((0, Color.White), (1, Color.Clear));
            emitter.ShapeMesh = new Mesh();
            emitter.ShapeMesh.SetVertices([new(1, 2), new(1, 12), new(11, 2)]);
            emitter.ShapeMesh.SetTriangles([0, 1, 2]);
        }
        var turning = Emitter(500);
        (turning.Spin, turning.StartRotation, turning.Pivot) = (350, 10, new Vec2(0, 0.5f));
        turning.OtherStartColor = Color.Red;
        for (var i = 1; i <= 4; i++)
            turning.Sprites.Add(Brightoak.Engine.Sprite.Of(new Texture(i, i)));
        turning.SpriteRounds = 2;
        var scrolling = Emitter(520);
        (scrolling.HasCustomData, scrolling.Custom1, scrolling.Custom2) = (true, new Vec2(0.5f, 0), new Rect(0, 0, 2, 1));
        var bursts = Emitter(530);
        (bursts.RateOverTime, bursts.Looping, bursts.Duration) = (0, true, 0.1f);
        bursts.Bursts.Add(new Burst(0.05f, 1));
        var sparks = Emitter(50);
        sparks.Emits = false;
        var dying = Emitter(10);
        (dying.RateOverTime, dying.Lifetime, dying.StartSpeed) = (35, 0.1f, 100);
        dying.SubEmitters.Add(new SubEmitter(sparks, AtDeath: true));
        var left = Emitter(250);
        (left.IsLocal, left.StartSpeed) = (false, 0);
        left.Transform.LocalScale = Vec3.One * 2;
        left.Transform.LocalRotation = Rotation.FromDegrees(90);
    }

    private void Skeletons()
    {
        var glove = new SpriteAttachment("glove", "red", Brightoak.Engine.Sprite.Of(new Texture(10, 20)))
        {
            X = 1,
            Rotation = 90,
            ScaleX = 2,
        };
        var wave = new SkeletonAnimation("wave")
        {
            Bones = [new BoneTrack("arm") { X = Curve.Lines((0, 5), (1, 5)), ScaleY = Curve.Lines((0, 0.5f), (1, 0.5f)) }],
            Slots = [new SlotTrack("glove") { Color = new Gradient((0, new Color(1, 0, 0, 0.5f)), (1, Color.Red)) }],
        };
        var view = New("view", _canvas.Transform).Add<SkeletonView>();
        view.Object.Rect.Place(Vec2.Zero, new Vec2(100, 100), Vec2.Zero);
        view.Skeleton = new Skeleton(
            "hand",
            [new("root", Rotation: 30), new("arm", "root", X: 10, Y: 2)],
            [new("glove", "arm", "red"), new("empty", "root")],
            [glove],
            wave
        );
        view.Color = new Color(1, 1, 1, 0.5f);
        view.Play(wave);
    }

    private void Meshes()
    {
        var mesh = new Mesh();
        mesh.SetVertices([new(0, 0), new(0, 10), new(10, 10), new(10, 0)]);
        mesh.SetUv([new(0, 0), new(0, 1), new(1, 1), new(1, 0)]);
        mesh.SetColors([Color.White, Color.Red, Color.White.WithAlpha(0.5f)]);
        mesh.SetTriangles([0, 1, 2]);
        mesh.SetTriangles([0, 2, 3], 1);
        var lines = new Mesh();
        lines.SetVertices([new(0, 0), new(3, 4)]);
        lines.SetLines([0, 1]);
        var sent = Mesh.Combine([mesh, mesh]);
        sent.Upload();
        // The last but one just peeps in, and the last is out of sight.
        foreach (
            var (shown, x, y) in ((Mesh, int, int)[])
                [
                    (mesh, 100, 100),
                    (lines, 200, 100),
                    (Mesh.Combine([mesh, mesh]), 300, 100),
                    (sent, 400, 100),
                    (mesh, 500, -8),
                    (mesh, 5000, 100),
                ]
        )
        {
            var drawer = New("mesh", _root).Add<MeshDrawer>();
            drawer.Mesh = shown;
            drawer.Material = new Material("Sprite") { MainTexture = new Texture(8, 8), Color = new Color(1, 1, 0, 0.5f) };
            drawer.Transform.LocalPosition = new Vec3(x, y);
            drawer.Transform.LocalRotation = Rotation.FromDegrees(90);
        }
    }

    private void Cameras()
    {
        for (var i = 0; i < 4; i++)
        {
            var camera = New("camera", _root).Add<Camera>();
            camera.Transform.LocalPosition = new Vec3(10, 20, -500);
            camera.OrthoSize = 96;
            camera.LayerMask = Layers.Mask(Layers.Effects);
            camera.Depth = -i;
            camera.Clear = i == 1 ? new Color(1, 0.5f, 0, 0.5f) : null;
            if (i == 1)
                camera.Viewport = new Rect(0.5f, 0.25f, 0.25f, 0.5f);
            if (i == 2)
                camera.Target = Texture.ForCamera(64, 32);
            if (i == 3)
                camera.Transform.LocalRotation = Rotation.FromDegrees(90);
        }
        Sprite(0, new(4, 4)).Object.Layer = Layers.Effects;
    }

    private void Textures()
    {
        Texture Tile(int size) => new(size, size);
        var tiled = new Texture(100, 50)
        {
            Tiles =
            [
                new TextureTile(Tile(50), new Rect(0, 0, 0.5f, 1), new Rect(0, 0, 0.5f, 1)),
                new TextureTile(Tile(60), new Rect(0.4f, 0, 0.6f, 1), new Rect(0.5f, 0, 0.5f, 1)),
            ],
        };
        var sprite = Sprite(0, Vec2.One);
        sprite.Sprite = new Sprite { Texture = tiled, Rect = new Rect(25, 0, 50, 50) };
        Sprite(1, Vec2.One).Sprite = Brightoak.Engine.Sprite.Of(Texture.FromPixels(2, 2, new Color32[4], smooth: false));
        var split = Sprite(2, new(8, 8));
        split.Material = new Material("SplitAlpha");
        split.Material.SetKeyword("SPLIT_ALPHA", true);
        split.Material.Set("_AlphaChannel", new Texture(2, 2));
    }

    private static Sprite Outlined() =>
        new()
        {
            Texture = new Texture(8, 4),
            Rect = new Rect(2, 0, 4, 4),
            PixelsPerUnit = 0.5f,
            Vertices = [new(-4, -4), new(0, 4), new(4, -4)],
            Uv = [new(0.25f, 0), new(0.5f, 1), new(0.75f, 0)],
            Triangles = [0, 1, 2],
        };

    private SpriteDrawer Sprite(int place, Vec2 size, Vec2? pivot = null)
    {
        var drawer = New("sprite", _root).Add<SpriteDrawer>();
        drawer.Transform.LocalPosition = new Vec3(10 + place * 20, 100, -place * 0.001f);
        drawer.Sprite = new Sprite
        {
            Texture = new Texture((int)size.x, (int)size.y),
            Rect = new Rect(Vec2.Zero, size),
            Pivot = pivot ?? Vec2.One / 2,
        };
        return drawer;
    }

    private UiImage Image(int place, float width, float height, int texels = 0, int rows = 0)
    {
        var image = New("image", _canvas.Transform).Add<UiImage>();
        image.Object.Rect.Place(Vec2.Zero, new Vec2(50 + place % 9 * 50, 50 + place / 9 * 50), new Vec2(width, height));
        if (texels > 0)
            image.Sprite = new Sprite
            {
                Texture = new Texture(texels, rows),
                Rect = new Rect(0, 0, texels, rows),
                Border = texels < 20 ? default : new Border(2, 3, 4, 5),
            };
        return image;
    }

    private Label Text(int place, string text)
    {
        var label = New("label", _canvas.Transform).Add<Label>();
        label.Object.Rect.Place(Vec2.Zero, new Vec2(50 + place % 5 * 100, 50 + place / 5 * 100), new Vec2(90, 80));
        (label.Text, label.FontSize) = (text, 20);
        return label;
    }

    private ParticleEmitter Emitter(float x)
    {
        var made = New("fx", _root);
        made.SetActive(false);
        made.Transform.LocalPosition = new Vec3(x, 100);
        made.Add<ParticleDrawer>();
        var emitter = made.Add<ParticleEmitter>();
        (emitter.RateOverTime, emitter.Lifetime, emitter.StartSpeed, emitter.StartSizeX, emitter.StartSizeY) = (7, 0.5f, 0, 4, 2);
        emitter.Shape = EmitterShape.Point;
        made.SetActive(true);
        return emitter;
    }

    private void Write(DrawList list)
    {
        var clear = list.Clear is { } color ? $", cleared to {color}" : "";
        _lines.Add($"camera {list.Left},{list.Bottom} {list.Width}x{list.Height}{(list.Target > 0 ? " of a texture" : "")}{clear}");
        foreach (ref readonly var run in list.Runs)
        {
            var look = (run.Blend == Blend.Over ? "" : $" {run.Blend}") + (run.Texture > 0 ? " from a texture of its own" : "");
            if (run.Mesh > 0)
            {
                var mesh = list.Meshes[run.Mesh - 1];
                _lines.Add(
                    Line(
                        $"mesh {mesh.XX:0.##} {mesh.XY:0.##} {mesh.YX:0.##} {mesh.YY:0.##} at {mesh.X0:0.##},{mesh.Y0:0.##} {mesh.Tint}{look}"
                    )
                );
                continue;
            }
            var texels = run.Texture > 0 ? 1 : PageSize;
            var indices = list.Indices.Slice(run.FirstIndex, run.IndexCount);
            List<Vertex> corners = [];
            HashSet<uint> known = [];
            for (var i = 0; i < indices.Length; i += 3)
            {
                // A triangle with a new first corner begins a new shape.
                if (corners.Count > 0 && !known.Contains(indices[i]))
                {
                    _lines.Add(Describe(corners, texels) + look);
                    corners.Clear();
                }
                foreach (var index in indices.Slice(i, 3))
                {
                    if (known.Add(index))
                        corners.Add(list.Vertices[(int)index]);
                }
            }
            if (corners.Count > 0)
                _lines.Add(Describe(corners, texels) + look);
        }
    }

    private static string Describe(List<Vertex> corners, float texels)
    {
        var (first, across) = (corners[0], corners[^2]);
        var places =
            corners.Count == 4 && corners[1].X == first.X && corners[1].Y == across.Y && corners[3].Y == first.Y && corners[3].X == across.X
                ? corners[..1].Append(across)
                : corners;
        var text = string.Join(' ', places.Select(v => Line($"{v.X:0.##},{v.Y:0.##}({v.U * texels:0.##},{v.V * texels:0.##})")));
        text += string.Concat(corners.Select(static v => Line($" #{v.Tint:X8}")).Distinct());
        if (first.Flash != 0)
            text += Line($" flash {first.Flash:X8}");
        if (first.Kind != 0)
            text += $" {(LookKind)first.Kind} {first.SettingA} {first.SettingB}";
        return (first.Frozen | first.Enraged | first.Ghostly | first.Ramp) != 0
            ? text + $" states {first.Frozen} {first.Enraged} {first.Ghostly} {first.Ramp}"
            : text;
    }

    private static string Line(FormattableString text) => text.ToString(CultureInfo.InvariantCulture).Replace(",-0)", ",0)");
}
