public sealed class OrderTests : EngineTest
{
    private readonly RecordingDevice _device;

    public OrderTests()
    {
        _device = RecordingDevice.Start();
        var camera = New("Camera").Add<Camera>();
        camera.OrthoSize = 480;
        camera.Transform.LocalPosition = new Vec3(0, 0, -500);
    }

    [Fact]
    public void Entries_are_drawn_by_sorting_layer_order_depth_and_creation()
    {
        // Each sprite's x says where it belongs.
        Make(5, 0.000001f, 0, "Characters");
        Make(4, 0.000002f, 0, "Characters");
        Make(7, 0, -1, "Projectiles");
        Make(6, 0, 3, "Characters");
        Make(1, -3, -1, "Default");
        Make(2, -10, 0, "Default");
        Make(3, -10.000001f, 0, "Default");
        Make(0, 400, -1, "Default");
        Make(8, 0, -1, "Projectiles");
        Frames();
        Assert.Equal([0, 1, 2, 3, 4, 5, 6, 7, 8], Drawn());
    }

    [Fact]
    public void The_order_holds_when_much_changes_at_once()
    {
        var sprites = new SpriteDrawer[200];
        for (var i = 0; i < sprites.Length; i++)
            sprites[i] = Make(i, -i, 0, "Default");
        Frames();
        Assert.Equal(Enumerable.Range(0, 200), Drawn());

        for (var i = 0; i < sprites.Length; i++)
            sprites[i].Transform.LocalPosition = new Vec3(i, 0, i);
        Destroy(sprites[50].Object);
        sprites[60].Enabled = false;
        Frames(2);
        Assert.Equal(Enumerable.Range(0, 200).Reverse().Except([50, 60]), Drawn());

        sprites[60].Enabled = true;
        Frames();
        Assert.Equal(Enumerable.Range(0, 200).Reverse().Except([50]), Drawn());
    }

    [Fact]
    public void A_camera_draws_only_its_layers_and_depths()
    {
        Camera.All[0].LayerMask = Layers.Mask(Layers.Default);
        Make(1, 0, 0, "Default");
        Make(2, 0, 0, "Default").Object.Layer = Layers.Ui;
        Make(3, -500.1f, 0, "Default"); // behind the camera
        Make(4, 501, 0, "Default"); // too far
        Frames();
        Assert.Equal([1], Drawn());
    }

    [Fact]
    public void Sprites_go_to_the_pages_once_and_again_when_those_start_afresh()
    {
        Make(1, 0, 0, "Default");
        Frames(3);
        Assert.Equal(1, _device.Uploads);
        _device.PagesVersion++;
        Frames(3);
        Assert.Equal((2, 4), (_device.Uploads, _device.Corners.Count));
    }

    [Fact]
    public void Making_room_frees_only_what_is_on_the_pages_now()
    {
        var texture = new Texture(8, 8, static (Span<byte> pixels) => pixels.Fill(255));
        Assert.True(texture.TryPlace(_device, out _));
        _device.PagesVersion++;
        _device.IsFull = true;
        Frames(3);
        Assert.True(texture.TryPlace(_device, out _));
        Assert.Empty(_device.Freed);

        Frames(200);
        new Texture(8, 8).TryPlace(_device, out _);
        Assert.Single(_device.Freed);
    }

    [Fact]
    public void A_second_sprite_within_a_frame_shows_what_changed()
    {
        var canvas = UiCanvas.Make("Canvas", null, Camera.All[0]);
        var image = New("Image", canvas.Transform).Add<UiImage>();
        Frames();
        Assert.Equal(4, _device.Corners.Count);
        image.Object.SetActive(false);
        Camera.All[0].Render();
        Assert.Equal(4, _device.Corners.Count);
    }

    [Theory]
    [InlineData(false, false, 0, 0, 4, 8)]
    [InlineData(true, false, -4, 0, 0, 8)]
    [InlineData(false, true, 0, -8, 4, 0)]
    [InlineData(true, true, -4, -8, 0, 0)]
    public void A_sprite_is_mirrored_about_its_pivot(bool flipX, bool flipY, int left, int bottom, int right, int top)
    {
        var drawer = New("Sprite").Add<SpriteDrawer>();
        drawer.Sprite = new Sprite
        {
            Texture = new Texture(4, 8),
            Rect = new Rect(0, 0, 4, 8),
            Pivot = Vec2.Zero,
        };
        (drawer.FlipX, drawer.FlipY) = (flipX, flipY);
        Frames();
        var (x, y) = (_device.Corners.Select(static c => (int)c.X - 270), _device.Corners.Select(static c => (int)c.Y - 480));
        Assert.Equal((left, bottom, right, top), (x.Min(), y.Min(), x.Max(), y.Max()));
    }

    [Fact]
    public void Parts_of_a_mesh_without_a_material_of_their_own_take_the_common_one()
    {
        var mesh = new Mesh();
        mesh.SetVertices([new Vec3(0, 0), new Vec3(0, 9), new Vec3(9, 9)]);
        mesh.SetTriangles([0, 1, 2], 0);
        mesh.SetTriangles([0, 1, 2], 1);
        var drawer = New("Mesh").Add<MeshDrawer>();
        drawer.Mesh = mesh;
        drawer.Material = new Material("VertexColor") { Color = Color.Black };
        drawer.Materials = [new Material("VertexColor")];
        Frames();
        Assert.Equal([0xFFFFFFFF, 0xFF000000], _device.Corners.Select(static c => c.Tint).Distinct());
    }

    private static SpriteDrawer Make(int x, float z, int order, string layer)
    {
        var drawer = New("Sprite").Add<SpriteDrawer>();
        drawer.Sprite = Sprite.Of(new Texture(2, 2));
        drawer.SortingOrder = order;
        drawer.SortingLayer = layer;
        drawer.Transform.LocalPosition = new Vec3(x, 0, z);
        return drawer;
    }

    private IEnumerable<int> Drawn() => _device.Corners.Where((_, i) => i % 4 == 0).Select(c => (int)MathF.Round(c.X + 1 - 270));
}
