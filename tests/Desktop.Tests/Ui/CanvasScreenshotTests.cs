/// <summary>Changes one thing on a canvas between two frames: only its area may change.</summary>
public sealed class CanvasScreenshotTests : ScreenshotTest
{
    /// <summary>A frame of 8 texels around a centre with a diagonal.</summary>
    private static readonly Texture s_frame = Texture.FromPixels(
        32,
        32,
        [
            .. Enumerable
                .Range(0, 32 * 32)
                .Select(static i =>
                {
                    var (x, y) = (i % 32, i / 32);
                    if (Math.Min(Math.Min(x, 31 - x), Math.Min(y, 31 - y)) < 8)
                        return new Color32(150, 90, 40);
                    return x == y ? new Color32(220, 60, 40) : new Color32(250, 230, 190);
                }),
        ]
    );

    [Fact]
    public void Clips_sliced_widths_and_controls_change_only_their_area() =>
        OnScreen(
            540,
            960,
            () =>
            {
                var camera = New("camera").Add<Camera>();
                camera.OrthoSize = 480;
                camera.Clear = new Color(0.5f, 0.7f, 0.4f);
                camera.Transform.LocalPosition = new Vec3(270, 480);
                var canvas = UiCanvas.Make("canvas", null, camera);
                canvas.Object.Get<UiScaler>()!.Mode = ScaleMode.Fixed;

                var sprite = new Sprite
                {
                    Texture = s_frame,
                    Rect = new Rect(0, 0, 32, 32),
                    Border = new Border(8),
                };
                UiImage Image(float x, float y, float width, float height, ImageType type)
                {
                    var image = New("image", canvas.Transform).Add<UiImage>();
                    image.Object.Rect.Pivot = Vec2.Zero;
                    image.Object.Rect.Place(Vec2.Zero, new Vec2(x, y), new Vec2(width, height));
                    image.Sprite = sprite;
                    image.Type = type;
                    return image;
                }

                Image(20, 820, 120, 120, ImageType.Simple);
                var sliced = Image(160, 820, 120, 120, ImageType.Sliced);
                Image(300, 820, 120, 120, ImageType.Tiled);
                for (var i = 0; i < 5; i++)
                {
                    var wedge = Image(20 + i * 100, 700, 90, 90, ImageType.Filled);
                    wedge.FillKind = (FillKind)i;
                    wedge.Fill = 0.7f;
                }

                var window = Image(20, 480, 200, 200, ImageType.Sliced);
                var inner = New("inner", window.Transform).Add<UiImage>();
                inner.Object.Rect.Place(new Vec2(1, 0.5f), Vec2.Zero, new Vec2(100, 60));
                inner.Color = new Color(0.2f, 0.4f, 0.9f, 0.7f);

                var before = Frame();
                Keep("canvas");
                window.Object.Add<ClipRect>();
                Assert.Equal(new Rect(220, 550, 50, 60), before.ChangesTo(Frame()));

                before = Frame();
                sliced.Object.Rect.SizeDelta = new Vec2(100, 120);
                // The left border stays, the middle is stretched less.
                Assert.Equal(new Rect(168, 820, 112, 120), before.ChangesTo(Frame()));

                before = Frame();
                window.Object.Add<UiGroup>().Alpha = 0.5f;
                Assert.Equal(new Rect(20, 480, 200, 200), before.ChangesTo(Frame()));
            }
        );
}
