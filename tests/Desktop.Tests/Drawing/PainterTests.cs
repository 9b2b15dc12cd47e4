/*
 * Checks the pixels that Painter and the drawers built on it produce: clips, stretched and tiled
 * sprites, textures from several sources, meshes and lines. Most tests set up the camera of
 * LookTests, where a unit is a pixel, and then sample a frame or compare two. Paint registers a
 * callback that runs whenever a frame is drawn, so a test can change a captured variable between
 * two calls of Frame and see its effect. The last test works on Pages directly, without drawing.
 */
using Brightoak.Engine.Desktop;

public sealed class PainterTests : ScreenshotTest
{
    private static readonly Color32 s_white = new(255, 255, 255);

    [Theory]
    [InlineData(0)]
    [InlineData(30)]
    public void A_clip_cuts_sprites_without_another_draw_call(float degrees) =>
        OnScreen(
            540,
            960,
            () =>
            {
                LookTests.MakeCamera();
                var area = new Rect(100, 200, 150, 120);
                var isClipped = false;
                // The callback reads isClipped anew in each frame, so the same nine squares are
                // drawn first without and then with the clip.
                Paint(painter =>
                {
                    // The clip has its own matrix and comes before Place, so it stays upright
                    // while the squares turn by 30 degrees.
                    if (isClipped)
                        painter.PushClip(Matrix4.Identity, area);
                    painter.Place(Matrix4.Trs(new Vec3(180, 260), Rotation.FromDegrees(degrees), Vec3.One));
                    // Squares of 60 in steps of 70 reach from -100 to 100 around (180, 260),
                    // beyond the clip on all four sides.
                    for (var i = 0; i < 9; i++)
                        painter.Quad(null, new Rect(i % 3 * 70 - 100, i / 3 * 70 - 100, 60, 60), default, s_white);
                    if (isClipped)
                        painter.PopClip();
                });
                var all = Frame();
                isClipped = true;
                var cut = Frame();
                Keep($"clip-{degrees}");
                Assert.Equal(1, Host.DrawCalls);
                // Makes sure the clip removes something; otherwise the loop below would prove
                // little.
                Assert.NotEqual(default, all.ChangesTo(cut));
                for (var i = 0; i < 540 * 960; i++)
                {
                    var (x, y) = (i % 540, i / 540);
                    // Tests the middle of the pixel, as that decides whether a pixel belongs to
                    // the area. Outside it must equal pixel (0, 0), which no square touches.
                    if (area.Contains(new Vec2(x + 0.5f, y + 0.5f)))
                        Assert.Equal(all.At(x, y), cut.At(x, y));
                    else
                        Assert.Equal(cut.At(0, 0), cut.At(x, y));
                }
            }
        );

    [Fact]
    public void A_stretched_frame_keeps_its_borders() =>
        OnScreen(
            540,
            960,
            () =>
            {
                LookTests.MakeCamera();
                // Red is three texels wide on each side. The border of 4 set below thus takes in
                // one yellow texel, so the stretched part is purely yellow.
                var frame = Pixels(16, (x, y) => x is < 3 or > 12 || y is < 3 or > 12 ? Color.Red : Color.Yellow);
                var sprite = new Sprite
                {
                    Texture = frame,
                    Rect = new Rect(0, 0, 16, 16),
                    Border = new Border(4),
                };
                var width = 200;
                // The scale of 2 makes the borders 8 pixels wide whatever the width of the frame.
                // Later changes of the captured width reach this callback in the next frame.
                Paint(painter => painter.Sliced(sprite, new Rect(100, 100, width, 100), 2, s_white));
                var narrow = Frame();
                width = 260;
                var wide = Frame();
                Keep("sliced");
                var changed = narrow.ChangesTo(wide);
                // The narrow frame ends at 300 and its red begins 3 * 2 pixels before, at 294.
                // Everything left of that must stay the same when the frame grows.
                Assert.InRange(changed.xMin, 292, 296); // the narrow frame's right border
                Assert.Equal(360, changed.xMax);
                Assert.Equal(
                    ((Color32)Color.Red, (Color32)Color.Yellow, (Color32)Color.Red),
                    (wide.At(104, 150), wide.At(110, 150), wide.At(356, 150))
                );

                // Borders that don't fit shrink, so a flat frame is a low image of the same frame.
                Paint(painter => painter.Sliced(sprite, new Rect(100, 400, 200, 8), 2, s_white));
                // At a scale of 2 both borders would need 16 pixels, but there are 8, so each gets
                // 4. A texel is then one pixel high: three rows red, two yellow, three red.
                var flat = Frame();
                Assert.Equal(
                    ((Color32)Color.Red, (Color32)Color.Yellow, (Color32)Color.Red),
                    (flat.At(200, 401), flat.At(200, 404), flat.At(200, 406))
                );
            }
        );

    [Fact]
    public void Tiles_repeat_and_the_last_are_cut() =>
        OnScreen(
            540,
            960,
            () =>
            {
                LookTests.MakeCamera();
                var drawer = LookTests.MakeSprite(new Vec3(200, 200), Pixels(20, (x, _) => x < 10 ? Color.Red : Color.Blue));
                drawer.Mode = DrawMode.Tiled;
                // Two and a half tiles of 20, from x = 175 to 225. The five stripes of 10 start
                // and end with red, and the sixth sample at 230 hits the background.
                drawer.Size = new Vec2(50, 20);
                var screenshot = Frame();
                // Compared as Color32, since a pixel holds bytes and 0.3 or 0.25 wouldn't survive
                // the way there and back exactly.
                Assert.Equal(
                    [Color.Red, Color.Blue, Color.Red, Color.Blue, Color.Red, new Color(0.2f, 0.3f, 0.25f)],
                    Enumerable.Range(0, 6).Select(i => (Color)screenshot.At(180 + i * 10, 200)),
                    (a, b) => (Color32)a == (Color32)b
                );
            }
        );

    [Fact]
    public void Textures_come_from_everywhere() =>
        OnScreen(
            540,
            960,
            () =>
            {
                LookTests.MakeCamera();
                // Large ones, squares instead of smooth texels, another camera's texture, an encoded texture, colour and alpha apart.
                var target = Texture.ForCamera(80, 80);
                var second = New("Second").Add<Camera>();
                second.Target = target;
                second.OrthoSize = 40;
                // Lets this camera draw before the main one, so its target is filled when the
                // painter uses it in the same frame.
                second.Depth = -1;
                second.LayerMask = Layers.Mask(Layers.Effects);
                second.Clear = Color.Clear;
                second.Transform.LocalPosition = new Vec3(0, 0, -500);
                // In the second camera's view from -40 to 40 this square fills y from 0 upwards.
                // The target is therefore green above and clear below, which is why its lower half
                // is expected to show the main background.
                LookTests.MakeSprite(new Vec3(0, 30), null, Color.Green).Object.Layer = Layers.Effects;

                var half = Pixels(40, (_, y) => y < 20 ? Color.Red : Color.Blue);
                Texture[] textures =
                [
                    Pixels(2500, (_, y) => y < 1250 ? Color.Red : Color.Blue),
                    Texture.FromPixels(1, 2, [Color.Red, Color.Blue], false),
                    target,
                    Texture.FromEncoded(half.EncodePng()),
                    half,
                ];
                var material = new Material("SplitAlpha");
                material.SetKeyword("SPLIT_ALPHA", true);
                // Gives the left half of the picture full alpha and the right half none; the
                // colour still comes from the texture that is drawn.
                material.Set("_AlphaChannel", Pixels(8, (x, _) => x < 4 ? Color.White : Color.Black));
                Paint(painter =>
                {
                    for (var i = 0; i < textures.Length; i++)
                    {
                        // The material holds for the quads that follow, so it has to be reset to
                        // null for the others.
                        painter.Use(i == 4 ? material : null);
                        painter.Quad(textures[i], new Rect(i * 100, 100, 80, 80), new Rect(0, 0, 1, 1), s_white);
                    }
                });
                var screenshot = Frame();
                Keep("textures");
                for (var i = 0; i < textures.Length; i++)
                {
                    var (upper, lower) = i == 2 ? (Color.Green, new Color(0.2f, 0.3f, 0.25f)) : (Color.Red, Color.Blue);
                    // Samples 20 pixels from the left, at heights of 65 and 15 out of 80. Row 0 of
                    // a texture is its top, so the first colour is the upper one.
                    Assert.Equal(((Color32)upper, (Color32)lower), (screenshot.At(i * 100 + 20, 165), screenshot.At(i * 100 + 20, 115)));
                }
                Assert.Equal(screenshot.At(530, 900), screenshot.At(460, 140)); // transparent
                // Rows read back start at the top as well: row 5, column 40 lies in the green
                // half.
                Assert.Equal(new Color32(0, 255, 0), target.ReadPixels()[5 * 80 + 40]);
            }
        );

    [Theory]
    [InlineData(0.45f)]
    [InlineData(0.2f)]
    public void A_fine_pattern_shown_much_smaller_turns_into_its_mean(float scale) =>
        OnScreen(
            540,
            960,
            () =>
            {
                LookTests.MakeCamera();
                // The fractional place keeps texels and pixels from lining up. Picking single
                // texels would give 0 or 255, whereas the mean of black and white is 127.5.
                var sprite = LookTests.MakeSprite(
                    new Vec3(200.3f, 200.3f),
                    Pixels(200, (x, y) => (x + y) % 2 == 0 ? Color.White : Color.Black)
                );
                sprite.Transform.LocalScale = new Vec3(scale, scale, 1);
                var screenshot = Frame();
                for (var i = 0; i < 15; i++)
                    Assert.InRange(screenshot.At(190 + i, 195).r, 120, 135);
            }
        );

    [Fact]
    public void A_mesh_looks_the_same_before_and_after_it_goes_to_the_device() =>
        OnScreen(
            540,
            960,
            () =>
            {
                LookTests.MakeCamera();
                var mesh = new Mesh();
                mesh.SetVertices([new(0, 0), new(0, 100), new(150, 100), new(100, 0)]);
                mesh.SetUv([new(0, 0), new(0, 1), new(1, 1), new(1, 0)]);
                // One corner is tinted and half transparent, so the comparison also covers
                // blending and the colours between the corners.
                mesh.SetColors([Color.White, Color.White, new Color(1, 0.5f, 1, 0.5f), Color.White]);
                mesh.SetTriangles([0, 1, 2, 0, 2, 3]);
                var drawer = New("Mesh").Add<MeshDrawer>();
                drawer.Transform.LocalPosition = new Vec3(200, 300);
                drawer.Transform.LocalRotation = Rotation.FromDegrees(30);
                // Taken before the drawer has its mesh, as proof later that the mesh shows at all.
                var empty = Frame();
                drawer.Mesh = mesh;
                var texture = Pixels(64, (x, y) => new Color(x / 64f, y / 64f, 0.5f));
                drawer.Materials = [new Material("Sprite") { MainTexture = texture }];
                // Sprites behind and in front share its texture.
                for (var i = -1; i <= 1; i += 2)
                    LookTests.MakeSprite(new Vec3(225 + i * 25, 340 + i * 30, -i), texture).SortingOrder = i;
                var streamed = Frame();
                // From here the vertices live on the device and no longer go out with each frame.
                // The mesh is fixed from then on, so SetVertices throws.
                mesh.Upload();
                var uploaded = Frame();
                Keep("mesh");
                Assert.NotEqual(default, empty.ChangesTo(streamed));
                for (var i = 0; i < streamed.Pixels.Length; i++)
                {
                    var (a, b) = (streamed.Pixels[i], uploaded.Pixels[i]);
                    // The two ways may round differently, so the three channels may differ by 6 in
                    // total.
                    Assert.InRange(Math.Abs(a.r - b.r) + Math.Abs(a.g - b.g) + Math.Abs(a.b - b.b), 0, 6);
                }
                Assert.Throws<InvalidOperationException>(() => mesh.SetVertices([]));
            }
        );

    [Fact]
    public void Overlays_and_debug_lines_lie_over_the_sprite_of_their_camera() =>
        OnScreen(
            540,
            960,
            () =>
            {
                var camera = LookTests.MakeCamera();
                // The square covers 70 to 130 both ways, so the sampled parts of both lines lie on
                // it; only lines drawn after the sprites can be seen there.
                LookTests.MakeSprite(new Vec3(100, 100), null).SortingLayer = "Projectiles";
                var cross = new Mesh();
                // The half puts the line through the middle of pixel row 100, so that it doesn't
                // fall between two rows.
                cross.SetVertices([new(80, 100.5f), new(120, 100.5f)]);
                cross.SetColors([Color.Red, Color.Red]);
                cross.SetLines([0, 1]);
                // DrawMesh works only while its camera renders, so the call sits in this event;
                // made outside, as at the end of the test, it throws.
                camera.AfterRender += () => camera.DrawMesh(cross, Matrix4.Identity, new Material("VertexColor"));
                DebugLines.Draw(new Vec3(110.5f, 80), new Vec3(110.5f, 120), Color.Blue);
                var screenshot = Frame();
                Assert.Equal(((Color32)Color.Red, (Color32)Color.Blue), (screenshot.At(90, 100), screenshot.At(110, 90)));
                // A debug line lasts for one frame, so the second frame shows the white sprite
                // again.
                Assert.Equal(s_white, Frame().At(110, 90));
                Assert.Throws<InvalidOperationException>(() => camera.DrawMesh(cross, Matrix4.Identity, null));
            }
        );

    [Fact]
    public void Full_pages_start_afresh_with_the_next_frame() =>
        OnScreen(
            540,
            960,
            () =>
            {
                using var pages = new Pages(2);
                var pixels = new byte[1000 * 1000 * 4];
                // Four squares of 1000 fill a page, so numbers 0 to 3 go to page 0 and 4 to 7 to
                // page 1.
                for (var i = 0; i < 8; i++)
                    Assert.Equal(i / 4, pages.Add(pixels, 1000, 1000).Page);
                // With both pages full, Add returns a default region instead of throwing, so a
                // caller must expect one without a size.
                Assert.Equal(default, pages.Add(pixels, 1000, 1000));
                var version = pages.Version;
                pages.BeginFrame();
                // The new version tells holders of regions that their old places no longer count
                // and must be added again.
                Assert.NotEqual(version, pages.Version);
                Assert.Equal(1000, pages.Add(pixels, 1000, 1000).Width);
            }
        );

    /// <summary>
    /// Adds another object at each call and leaves earlier ones in place, so a second picture in
    /// the same test must keep clear of the first.
    /// </summary>
    private static void Paint(Action<Painter> screenshot) => New("Painted").Add<PaintedDrawer>().Screenshot = screenshot;

    /// <summary>
    /// Calls the function with column and row for each texel, row 0 being the top one.
    /// </summary>
    private static Texture Pixels(int size, Func<int, int, Color> color)
    {
        var pixels = new Color32[size * size];
        for (var i = 0; i < pixels.Length; i++)
            pixels[i] = color(i % size, i / size);
        return Texture.FromPixels(size, size, pixels);
    }
}
