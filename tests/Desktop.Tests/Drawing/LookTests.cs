/// <summary>Changes one thing between two frames: the frame must change there and nowhere else.</summary>
public sealed class LookTests : ScreenshotTest
{
    /// <summary>
    /// Shared by the nine sprites of a test, so that they differ only in what the test changes.
    /// </summary>
    private static readonly Texture s_face = Face();

    /// <summary>
    /// Draws a grid of nine equal faces, alters the middle one and compares the frames. The second
    /// argument is the colour expected afterwards at the middle of that face, in hex. For "hide" it
    /// is the camera's background, for "flip" the unchanged skin, as only the eye moves to the
    /// other side.
    /// </summary>
    [Theory]
    [InlineData("hide", "334D40")]
    [InlineData("flip", "F2B359")]
    [InlineData("frozen", "B4B7A2")]
    [InlineData("enraged", "F5964E")]
    [InlineData("ghostly", "6D9099")]
    [InlineData("grey", "BBBBBB")]
    [InlineData("hue", "307EF2")]
    [InlineData("flash", "FAE0BD")]
    [InlineData("white", "FBE8CD")]
    [InlineData("remap", "78FF50")]
    [InlineData("colour", "F20000")]
    public void A_change_shows_on_its_sprite_alone(string change, string middle) =>
        OnScreen(
            540,
            960,
            () =>
            {
                MakeCamera();
                var sprites = new SpriteDrawer[9];
                for (var i = 0; i < sprites.Length; i++)
                {
                    // Index 4 lands at (120 + 150, 200 + 200) = (270, 400), the point that is
                    // sampled below.
                    sprites[i] = MakeSprite(new Vec3(120 + i % 3 * 150, 200 + i / 3 * 200), s_face);
                    // Each sprite has its own material, so a keyword set on the middle one can't
                    // reach its neighbours.
                    sprites[i].Material = new Material("Sprite");
                }
                var before = Frame();
                var (changed, material) = (sprites[4], sprites[4].Material!);
                switch (change)
                {
                    case "hide":
                        changed.Enabled = false;
                        break;
                    case "flip":
                        changed.FlipX = true;
                        break;
                    case "frozen":
                        material.SetKeyword("FROZEN", true);
                        // With the keyword on but the fade at 0 the picture must stay exactly as
                        // it was; only the fade of 1 may show the effect.
                        changed.Params.Set("_FrozenFade", 0);
                        Assert.Equal(default, before.ChangesTo(Frame()));
                        changed.Params.Set("_FrozenFade", 1);
                        break;
                    case "enraged":
                        material.SetKeyword("ENRAGED", true);
                        changed.Params.Set("_EnragedFade", 0.5f);
                        break;
                    case "ghostly":
                        material.SetKeyword("GHOSTLY", true);
                        break;
                    case "grey":
                        material.SetKeyword("GREYSCALE", true);
                        break;
                    case "hue":
                        material.SetKeyword("HUESAT", true);
                        changed.Color = new Color(0.6f, 0.8f, 1);
                        break;
                    case "flash":
                        // Mixes 60% white into the skin: red becomes 0.95 * 0.4 + 0.6 = 0.98,
                        // which is FA in the expected colour.
                        changed.Params.Set("_Flash", Color.White.WithAlpha(0.6f));
                        break;
                    case "white":
                        material.SetKeyword("WHITE", true);
                        // At -1 the effect must leave no trace although its keyword is on, so the
                        // change seen later comes from the 0.7 alone.
                        material.Set("_WetDry", -1);
                        Assert.Equal(default, before.ChangesTo(Frame()));
                        material.Set("_WetDry", 0.7f);
                        break;
                    case "remap":
                        material.SetKeyword("REMAPTEXTURE", true);
                        // The skin at the middle is bright enough to take the colour of the right
                        // texel: (120, 255, 80) is the expected 78FF50.
                        changed.Params.Set("_RemapTex", Texture.FromPixels(2, 1, [new Color32(40, 0, 90), new Color32(120, 255, 80)]));
                        break;
                    case "colour":
                        // Multiplies the skin by red, which leaves 0.95 * 255 = 242, or F2, in the
                        // red channel and nothing in the others.
                        changed.Params.Set("_Color", Color.Red);
                        break;
                }
                var after = Frame();
                Keep("look-" + change);

                // The face is 100 pixels wide and high, so this square around (270, 400) holds all
                // that may change.
                var place = new Rect(270 - 50, 400 - 50, 100, 100);
                var area = before.ChangesTo(after);
                // Comes before the check of the place, so that a change without effect is reported
                // as such: an empty area has a width of 0.
                Assert.True(area.width > 10, "nothing changed");
                Assert.Equal(area, area.Intersect(place));
                // The sprites must still go out in one draw call, although they have separate
                // materials and one of them looks different.
                Assert.Equal(1, Host.DrawCalls);
                var (shown, expected) = (after.At(270, 400), (Color32)Color.FromHex(middle));
                // Adds up the differences of the three channels, so rounding may cost 11 steps in
                // total. On failure the message gives the colour in the form the test data uses.
                var error = Math.Abs(shown.r - expected.r) + Math.Abs(shown.g - expected.g) + Math.Abs(shown.b - expected.b);
                Assert.True(error < 12, $"{shown.r:X2}{shown.g:X2}{shown.b:X2}");
            }
        );

    [Fact]
    public void The_nearer_of_two_overlapping_sprites_is_on_top() =>
        OnScreen(
            540,
            960,
            () =>
            {
                MakeCamera();
                var red = MakeSprite(new Vec3(270, 480, -10), null, Color.Red);
                // Near 10, neighbouring floats are about 0.00000095 apart, so this is the next
                // float after -10 and the smallest step towards the camera. The squares cover x
                // from 240 to 300 and from 250 to 310, so 275 lies in both.
                var blue = MakeSprite(new Vec3(280, 480, -10.000001f), null, Color.Blue);
                Assert.Equal(new Color32(0, 0, 255), Frame().At(275, 480));

                blue.Transform.LocalPosition = new Vec3(280, 480, -9.999999f);
                Assert.Equal(new Color32(255, 0, 0), Frame().At(275, 480));

                // The sorting order outweighs the distance: blue is still the farther one.
                blue.SortingOrder = 1;
                Assert.Equal(new Color32(0, 0, 255), Frame().At(275, 480));

                // The layer outweighs the order in turn, as red keeps order 0 against blue's 1.
                red.SortingLayer = "Characters";
                Assert.Equal(new Color32(255, 0, 0), Frame().At(275, 480));
            }
        );

    [Fact]
    public void Blending_follows_the_map_shaders() =>
        OnScreen(
            540,
            960,
            () =>
            {
                MakeCamera().Clear = new Color32(100, 100, 100);
                (string Keyword, int Source, int Target, int Expected)[] modes =
                [
                    ("", 5, 10, 128),
                    ("", 5, 1, 228),
                    ("MULTIPLY", 2, 10, 50),
                    ("SCREEN", 1, 6, 178),
                    ("LINEAR_LIGHT", 5, 1, 101),
                ];
                for (var i = 0; i < modes.Length; i++)
                {
                    // The squares are 60 wide and 100 apart, so each blends with the plain
                    // background and not with its neighbour.
                    var sprite = MakeSprite(new Vec3(50 + i * 100, 100), null, new Color32(128, 128, 128));
                    sprite.Material = new Material("Map/DecalShader");
                    if (modes[i].Keyword != "")
                        sprite.Material.SetKeyword(modes[i].Keyword, true);
                    sprite.Material.Set("_SrcBlend", modes[i].Source);
                    sprite.Material.Set("_DstBlend", modes[i].Target);
                }
                var screenshot = Frame();
                // With 128 drawn on 100, covering gives 128 and adding 228. Multiplying gives 128
                // * 100 / 255 = 50, screening 128 + 100 - 50 = 178, and linear light 100 + 2 * 128
                // - 255 = 101. A difference of 2 is left for rounding.
                for (var i = 0; i < modes.Length; i++)
                    Assert.Equal(modes[i].Expected, screenshot.At(50 + i * 100, 100).g, 2f);
            }
        );

    [Fact]
    public void Overlay_shaders_make_holes_letters_and_columns() =>
        OnScreen(
            540,
            960,
            () =>
            {
                MakeCamera().Clear = Color.Green;
                // The alpha of the spot's texture is the distance from its middle.
                var distance = Texture.FromPixels(
                    64,
                    64,
                    [.. Enumerable.Range(0, 4096).Select(i => Color.White.WithAlpha(new Vec2(i % 64 - 31.5f, i / 64 - 31.5f).Length / 32))]
                );
                var spot = MakeSprite(new Vec3(100, 100), distance);
                spot.Material = new Material("Spot") { Color = Color.Black.WithAlpha(0.8f) };
                // The first number is the distance at which the darkness begins, the second the
                // reciprocal of the width over which it grows, so it is complete at 0.68.
                spot.Material.Set("_MinMaxDist", new Color(0.4f, 1 / (0.6823529f - 0.4f), 0, 0));

                var letter = Texture.FromPixels(2, 1, [default, Color.White], false);
                // Scaled to 60 by 60 pixels, the clear left texel covers x from 170 to 200 and
                // must show the background colour; the white right one up to 230 shows the
                // sprite's own colour.
                var text = MakeSprite(new Vec3(200, 100), letter, Color.Yellow);
                text.Transform.LocalScale = new Vec3(30, 60, 1);
                text.Material = new Material("Morrowen/DebugDraw/TextShaderTransparent");
                text.Material.Set("_BackgroundColor", Color.Blue);
                text.Material.Set("_Alpha", 1);

                // One texel describes one column: red is its height and green the shadow on top of
                // it, both as parts of the full height.
                var samples = Texture.FromPixels(3, 1, [new Color(0.25f, 0, 0), new Color(0.5f, 0.25f, 0), new Color(1, 0, 0)], false);
                var graph = MakeSprite(new Vec3(300, 100), samples);
                graph.Transform.LocalScale = new Vec3(20, 60, 1);
                graph.Material = new Material("Morrowen/DebugDraw/GraphShader");
                graph.Material.Set("_BaseColor", Color.Red);

                var screenshot = Frame();
                Keep("overlay");
                Assert.Equal((Color32)Color.Green, screenshot.At(100, 100));
                // This point is 32.7 / 32 = 1.02 from the middle, where the spot is fully dark:
                // 80% black leaves 255 * 0.2 = 51 of the green.
                Assert.InRange(screenshot.At(125, 120).g, 48, 54);
                Assert.Equal(((Color32)Color.Blue, (Color32)Color.Yellow), (screenshot.At(185, 100), screenshot.At(215, 100)));
                // The columns reach a quarter, a half with a shadow up to three quarters, and the top.
                Assert.True(screenshot.At(280, 80).r == 255 && screenshot.At(280, 90).r < 100);
                Assert.True(
                    screenshot.At(300, 95).r == 255 && screenshot.At(300, 110).r is > 100 and < 200 && screenshot.At(300, 120).r < 100
                );
                // The graph covers y from 70 to 130, so a quarter ends at 85, a half at 100 and
                // three quarters at 115. The samples in the three columns lie on either side of
                // these heights.
                Assert.Equal(255, screenshot.At(320, 125).r);
            }
        );

    /// <summary>
    /// Sets up a view in which one unit is one pixel and (0, 0) is the lower left corner, so tests
    /// can use the same numbers for placing and for sampling. It reads the screen's size, so call
    /// it inside OnScreen.
    /// </summary>
    internal static Camera MakeCamera()
    {
        var camera = New("Camera").Add<Camera>();
        camera.IsMain = true;
        camera.OrthoSize = Screen.Height / 2f;
        camera.Clear = new Color(0.2f, 0.3f, 0.25f);
        camera.Transform.LocalPosition = new Vec3(Screen.Width / 2f, Screen.Height / 2f, -500);
        return camera;
    }

    /// <summary>
    /// Centres the sprite on the place given. Without a texture it is a white square of 60 by 60,
    /// which shows the colour unaltered.
    /// </summary>
    internal static SpriteDrawer MakeSprite(Vec3 place, Texture? texture, Color? color = null)
    {
        var drawer = New("Sprite").Add<SpriteDrawer>();
        texture ??= Texture.FromPixels(60, 60, Enumerable.Repeat(new Color32(255, 255, 255), 3600).ToArray());
        drawer.Sprite = Sprite.Of(texture);
        drawer.Color = color ?? Color.White;
        drawer.Transform.LocalPosition = place;
        return drawer;
    }

    /// <summary>A round face that looks to the right.</summary>
    private static Texture Face()
    {
        var pixels = new Color32[100 * 100];
        for (var i = 0; i < pixels.Length; i++)
        {
            // Row 0 is the top of the picture, so y is turned round to grow upwards.
            float x = i % 100 - 49.5f,
                y = 49.5f - i / 100;
            float edge = Math.Clamp(48 - MathF.Sqrt(x * x + y * y), 0, 1);
            // A disc with a radius of about 7 to the upper right of the middle. It makes the face
            // lopsided, without which a flip wouldn't show, and leaves the sampled middle free.
            var isEye = (x - 20) * (x - 20) + (y - 12) * (y - 12) < 50;
            pixels[i] = isEye ? new Color32(60, 30, 30) : new Color(0.95f, 0.7f - y * 0.004f, 0.35f, edge);
        }
        return Texture.FromPixels(100, 100, pixels);
    }
}
