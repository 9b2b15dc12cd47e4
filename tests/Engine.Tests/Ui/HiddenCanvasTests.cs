/// <summary>A page of a menu beside the screen, whose canvas is off.</summary>
public sealed class HiddenCanvasTests : EngineTest
{
    private readonly PageDevice _device = new();

    [Fact]
    public void What_was_prepared_needs_no_upload_when_it_is_shown()
    {
        // Started with the counting device in place of a headless one, so that uploads can be
        // compared.
        EngineHost.Start(new SteppedClock(), new NoInput(), _device, new FixedTextShaper(), new NoImageCodec(), new SilentOutput());
        var camera = New("camera").Add<Camera>();
        // Half the screen height of 960, which makes one unit one pixel.
        camera.OrthoSize = 480;
        var menu = UiCanvas.Make("menu", null, camera);
        menu.Object.Get<UiScaler>()!.Mode = ScaleMode.Fixed;
        // As large as the screen and moved by its full width of 540, so the page begins where the
        // screen ends.
        var page = New("page", menu.Transform).Rect.Place(new Vec2(0.5f, 0.5f), new Vec2(540, 0), new Vec2(540, 960));
        var canvas = page.Object.Add<UiCanvas>();
        canvas.Enabled = false;
        AddImage(0);
        New("label", page).Add<Label>().Text = "0123";
        // Lies far below the page, so neither preparing nor showing it may cost an upload.
        AddImage(-2000);
        Frames(2);

        // With no time to spend nothing is uploaded, and false says that work is left.
        Assert.False(canvas.Prepare(TimeSpan.Zero));
        Assert.Equal(0, _device.Uploads);
        Assert.True(canvas.Prepare(TimeSpan.FromMinutes(1)));
        // The image in view and four letters.
        Assert.Equal(5, _device.Uploads);

        // Brings the page into view. The count must stay at 5, and five quads show that the far
        // image is not drawn.
        page.AnchoredPosition = Vec2.Zero;
        canvas.Enabled = true;
        Frames();
        Assert.Equal((5, 5), (_device.Uploads, _device.Quads));

        void AddImage(float y)
        {
            var image = New("image", page).Add<UiImage>();
            image.Sprite = Sprite.Of(new Texture(8, 8));
            image.Object.Rect.AnchoredPosition = new Vec2(0, y);
        }
    }
}
