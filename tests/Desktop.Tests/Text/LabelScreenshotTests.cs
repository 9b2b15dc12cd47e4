/// <summary>Changes one thing in a text between two frames: only that part of the frame may change.</summary>
public sealed class LabelScreenshotTests : ScreenshotTest
{
    [Fact]
    public void A_tag_changes_only_what_follows_it() =>
        OnScreen(
            540,
            960,
            () =>
            {
                UseCoins();
                Font.Title.File = Brightoak.Art.TitleFont.Build();
                var canvas = Canvas();
                Write(canvas, "<b>Brightoak</b> <i>keeps</i> <u>every</u> <smallcaps>Promise</smallcaps>", 880);
                Write(
                    canvas,
                    "\u05E2\u05DC\u05D5\u05EA 150 <sprite=0> <color=yellow>\u05D6\u05D4\u05D1</color> \u05E9\u05DC\u05D5\u05DD \u05E2\u05D5\u05DC\u05DD",
                    820,
                    l => (l.RightToLeft, l.Align) = (true, TextAlign.TopRight)
                );
                Write(
                    canvas,
                    "\u0645\u0631\u062D\u0628\u0627 \u0628\u0627\u0644\u0639\u0627\u0644\u0645 25 <color=#6f6>\u0630\u0647\u0628</color>",
                    760,
                    l => (l.RightToLeft, l.Align) = (true, TextAlign.TopRight)
                );
                Write(
                    canvas,
                    "Victory 12,345",
                    680,
                    l =>
                        (l.Font, l.FontSize, l.Align, l.Material) = (
                            Font.Title,
                            56,
                            TextAlign.Top,
                            new Lettering(0.08f, Color.Black, new Vec2(0, -0.08f), Color.Black).ToMaterial("outline")
                        )
                );
                Write(
                    canvas,
                    "This text looks for the largest size that fits into its box",
                    600,
                    l => (l.AutoSize, l.MinSize, l.MaxSize, l.Align) = (true, 20, 40, TextAlign.Center)
                );

                var label = Write(canvas, "Costs 150 gold", 500);
                var plain = Frame();
                label.Text = "Costs 150<sprite=gold> gold";
                AssertChange(new Rect(130, 520, 120, 42));
                label.Text = "Costs 150 <size=150%>gold";
                Keep("labels");
                AssertChange(new Rect(20, 500, 250, 60));
                label.Text = "Costs 150 <link=shop>gold</link>";
                Assert.Equal(default, plain.ChangesTo(Frame()));

                void AssertChange(Rect allowed)
                {
                    var changed = plain.ChangesTo(Frame());
                    Assert.True(changed.width > 10 && changed.Intersect(allowed) == changed, $"{changed} changed");
                }
            }
        );

    [Fact]
    public void Nothing_is_drawn_around_an_outlined_letter() =>
        OnScreen(
            540,
            960,
            () =>
            {
                var label = Write(
                    Canvas(),
                    "",
                    500,
                    static l => (l.FontSize, l.Material) = (56, new Lettering(0.08f, Color.Black).ToMaterial("outline"))
                );
                var empty = Frame();
                foreach (var round in "OCSG80")
                {
                    label.Text = $"{round}";
                    var screenshot = Frame();
                    Keep($"outlined-{round}");
                    var box = empty.ChangesTo(screenshot);
                    Assert.InRange(box.width, 20, 60);
                    foreach (var x in (int[])[(int)box.xMin, (int)box.xMax - 1])
                    {
                        foreach (var y in (int[])[(int)box.yMin, (int)box.yMax - 1])
                            Assert.Equal(empty.At(x, y), screenshot.At(x, y));
                    }
                }
            }
        );

    private static UiCanvas Canvas()
    {
        var camera = New("camera").Add<Camera>();
        camera.OrthoSize = 480;
        camera.Clear = new Color(0.15f, 0.25f, 0.3f);
        camera.Transform.LocalPosition = new Vec3(270, 480);
        var canvas = UiCanvas.Make("canvas", null, camera);
        canvas.Object.Get<UiScaler>()!.Mode = ScaleMode.Fixed;
        return canvas;
    }

    private static Label Write(UiCanvas canvas, string text, float bottom, Action<Label>? more = null)
    {
        var label = New("label", canvas.Transform).Add<Label>();
        label.Object.Rect.Pivot = Vec2.Zero;
        label.Object.Rect.Place(Vec2.Zero, new Vec2(20, bottom), new Vec2(500, 60));
        label.Text = text;
        label.FontSize = 26;
        more?.Invoke(label);
        return label;
    }

    private static void UseCoins()
    {
        var disc = Texture.FromPixels(
            32,
            32,
            [
                .. Enumerable
                    .Range(0, 32 * 32)
                    .Select(static i =>
                        new Vec2(i % 32 - 15.5f, i / 32 - 15.5f).Length < 15 ? new Color32(250, (byte)(170 + i / 16), 40) : default
                    ),
            ]
        );
        SpriteSet.Default = new SpriteSet();
        SpriteSet.Default.Sprites.Add(new InlineSprite("gold", Sprite.Of(disc)));
    }
}
