/// <summary>How labels paint: which images of letters they ask for and where they put them.</summary>
public sealed class GlyphTests : EngineTest
{
    private readonly PageDevice _device = new();
    private readonly WorldLabel _label;

    /// <summary>
    /// Starts the engine with a device that counts uploads and quads, and draws ten different
    /// digits, so each test begins with 10 uploads. The camera is set so that one unit is one
    /// pixel, which the drifting test relies on.
    /// </summary>
    public GlyphTests()
    {
        EngineHost.Start(new SteppedClock(), new NoInput(), _device, new FixedTextShaper(), new NoImageCodec(), new SilentOutput());
        var camera = New("camera").Add<Camera>();
        camera.OrthoSize = 480;
        camera.Transform.Position = new Vec3(0, 0, -10);
        _label = New("label").Add<WorldLabel>();
        _label.FontSize = 20;
        _label.Text = "0123456789";
        Frames(2);
    }

    [Fact]
    public void A_letter_is_drawn_once_for_each_size_and_anew_when_the_pages_are_cleared()
    {
        Assert.Equal((10, 10), (_device.Uploads, _device.Quads));
        // Eight letters but four different digits, all drawn before: no upload is added, only the
        // quads change. A new size needs those four again, and so does a new PagesVersion, which
        // tells that the pages have lost their images.
        _label.Text = "99887766";
        Frames();
        Assert.Equal((10, 8), (_device.Uploads, _device.Quads));
        _label.FontSize = 30;
        Frames();
        Assert.Equal(14, _device.Uploads);

        _device.PagesVersion++;
        Frames();
        Assert.Equal((18, 8), (_device.Uploads, _device.Quads));
    }

    [Fact]
    public void A_growing_label_is_stretched_and_drawn_sharply_once_it_stands_still()
    {
        // The scale grows from 0.1 to 3.05. Drawing ten letters anew in each frame would cost 600
        // uploads; the limit of 70 allows six sets beyond the first, with stretching in between.
        // Standing still then brings exactly one more set at the final size.
        for (var i = 0; i < 60; i++)
        {
            _label.Transform.LocalScale = new Vec3(0.1f + i * 0.05f, 0.1f + i * 0.05f, 1);
            Frames();
        }
        var uploads = _device.Uploads;
        Assert.InRange(uploads, 11, 70);
        Frames(3);
        Assert.Equal(uploads + 10, _device.Uploads);
    }

    [Fact]
    public void A_label_that_grows_ever_more_slowly_draws_no_letters_anew()
    {
        var before = _device.Uploads;
        for (var i = 1; i <= 60; i++)
        {
            // The scale creeps from 1 towards 1.1 in ever smaller steps, the last below 0.0001.
            // Such a step must not pass for standing still, or the letters would be drawn anew
            // during the movement.
            _label.Transform.LocalScale = Vec3.One * (1.1f - 0.1f / i);
            Frames();
        }
        Assert.Equal(before, _device.Uploads);
    }

    [Fact]
    public void Drifting_letters_move_evenly_and_come_to_rest_on_whole_pixels()
    {
        _device.KeepsVertices = true;
        Frames();
        var start = _device.Vertices[0];
        List<float> places = [];
        for (var i = 1; i <= 3; i++)
        {
            _label.Transform.LocalPosition = new Vec3(0, i * 0.3f);
            Frames();
            // Only the steps between moving frames are compared, since the start was taken at
            // rest, on a whole pixel. While drifting the fractions are kept; the next frame
            // without movement rounds 0.9 up to 1.
            places.Add(MathF.Round(_device.Vertices[0].Y - start.Y, 1));
            Assert.Equal(start.X, _device.Vertices[0].X);
        }
        Frames();
        Assert.Equal(0.3f, places[1] - places[0], 0.001f);
        Assert.Equal(0.3f, places[2] - places[1], 0.001f);
        Assert.Equal(start.Y + 1, _device.Vertices[0].Y);
    }

    [Fact]
    public void Outline_and_shadow_lie_below_the_letters()
    {
        _device.KeepsVertices = true;
        _label.Text = "ab";
        _label.Color = new Color(0, 1, 0, 0.5f);
        _label.Material = new Lettering(0.1f, Color.Red, new Vec2(0, -0.1f), Color.Blue).ToMaterial("title");
        Frames();
        // A letter has four vertices, so each fourth gives one tint per letter. Tints hold alpha,
        // blue, green and red from the highest byte down, with colours already multiplied by the
        // alpha of 0.5. What comes first is painted first: blue shadow, red outline, green
        // letters.
        uint[] tints = [.. _device.Vertices.Where((_, i) => i % 4 == 0).Select(v => v.Tint)];
        Assert.Equal([0x80800000, 0x80800000, 0x80000080, 0x80000080, 0x80008000, 0x80008000], tints);
        // Vertex 8 is the first of the outline, after two shadow letters. The offset of -0.1 is in
        // ems: 20 * -0.1 = -2.
        Assert.Equal(-2, _device.Vertices[0].Y - _device.Vertices[8].Y);

        // Letters with a colour of their own fade with the others.
        _label.Material = null;
        _label.Text = "a<color=#ff0000>b";
        Frames();
        Assert.Equal([0x80008000, 0x80000080], _device.Vertices.Where((_, i) => i % 4 == 0).Select(v => v.Tint));
    }

    [Fact]
    public void Changing_numbers_cost_no_memory()
    {
        var other = New("timer").Add<WorldLabel>();
        other.AutoSize = true;
        other.MinSize = 10;
        other.MaxSize = 30;
        other.Size = new Vec2(90, 30);
        // The first run fills pages and buffers, so that the second measures only steady work. The
        // other label also searches for its size in each frame.
        Run(20);
        var before = GC.GetAllocatedBytesForCurrentThread();
        Run(100);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);

        void Run(int frames)
        {
            // The digits are formatted on the stack and passed as a span, so the test itself
            // allocates nothing. The numbers keep seven digits throughout.
            Span<char> digits = stackalloc char[12];
            for (var i = 0; i < frames; i++)
            {
                (1234567 + i * 7919).TryFormat(digits, out var length);
                _label.SetText(digits[..length]);
                other.SetText(digits[..length]);
                Frames();
            }
        }
    }
}
