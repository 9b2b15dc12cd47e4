/// <summary>Looks at the corners that a canvas sends to the screen.</summary>
public sealed class CanvasPaintTests : UiTest
{
    private readonly Painter _painter = new();

    /// <summary>Left, bottom, right and top of all that is painted, in pixels.</summary>
    private string Bounds()
    {
        // The frames must run before anything is read, or the corners would be those of the
        // previous check.
        Paint();
        // Without this the untouched start values below would be printed as bounds. The dash
        // stands for nothing painted.
        if (_painter.List.VertexCount == 0)
            return "-";
        var (x0, y0, x1, y1) = (float.MaxValue, float.MaxValue, float.MinValue, float.MinValue);
        foreach (var v in _painter.List.Vertices)
        {
            x0 = MathF.Min(x0, v.X);
            x1 = MathF.Max(x1, v.X);
            y0 = MathF.Min(y0, v.Y);
            y1 = MathF.Max(y1, v.Y);
        }
        return $"{x0:0.#} {y0:0.#} {x1:0.#} {y1:0.#}";
    }

    /// <summary>
    /// Adds up the areas of the triangles, in square pixels. It finds what the bounds cannot: half
    /// of a square cut along its diagonal has the bounds of the whole. Where triangles overlap, the
    /// area counts twice.
    /// </summary>
    private float Surface()
    {
        Paint();
        var vertices = _painter.List.Vertices;
        var indices = _painter.List.Indices;
        var sum = 0f;
        for (var i = 0; i < indices.Length; i += 3)
        {
            var (a, b, c) = (vertices[(int)indices[i]], vertices[(int)indices[i + 1]], vertices[(int)indices[i + 2]]);
            // Half the cross product of two edges, made positive because its sign depends on the
            // order of the corners. A right triangle with legs of 100 gives 5000.
            sum += MathF.Abs((b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X)) / 2;
        }
        return sum;
    }

    private void Paint()
    {
        // Lets the changes made by the test take effect before the canvases are painted.
        Frames();
        _painter.Begin(Camera, EngineHost.Device);
        foreach (var canvas in UiSystem.Canvases)
        {
            // A canvas is passed over if it has no layer in common with the camera.
            if ((canvas.Layers & Camera.LayerMask) != 0)
                canvas.PaintEntry(_painter);
        }
    }

    [Fact]
    public void Clips_groups_layers_and_switches_decide_what_is_painted()
    {
        // The window covers 100 to 200 both ways, while the image runs from 50 to 350 across, so
        // it sticks out on both sides and a clip shows at once in the bounds.
        var window = Area("window", Canvas.Transform, 100, 100, 100, 100);
        var image = Plate("image", window, 50, 150, 300, 20);
        Assert.Equal("50 150 350 170", Bounds());
        var clip = window.Object.Add<ClipRect>();
        Assert.Equal("100 150 200 170", Bounds());
        clip.Enabled = false;

        var group = window.Object.Add<UiGroup>();
        group.Alpha = 0;
        Assert.Equal("-", Bounds());
        group.Alpha = 0.5f;
        Assert.Equal("50 150 350 170", Bounds());

        // The image now stands on a layer that the camera leaves out, although its canvas is still
        // on one that it sees.
        Camera.LayerMask = Layers.Mask(Layers.Ui);
        image.Object.Layer = Layers.UiParticles;
        Assert.Equal("-", Bounds());
        Camera.LayerMask |= Layers.Mask(Layers.UiParticles);
        Assert.Equal("50 150 350 170", Bounds());

        // A canvas inside a canvas must neither lose nor move its image, whether or not it has a
        // sorting order of its own.
        var inner = window.Object.Add<UiCanvas>();
        Assert.Equal("50 150 350 170", Bounds());
        inner.SortingOrder = 3;
        Assert.Equal("50 150 350 170", Bounds());
        // Turning the outer canvas off hides the inner one too, and turning off the inner one
        // hides its image although the outer is on again.
        Canvas.Enabled = false;
        Assert.Equal("-", Bounds());
        Canvas.Enabled = true;
        inner.Enabled = false;
        Assert.Equal("-", Bounds());
    }

    /// <summary>
    /// The square is 100 by 100 at (100, 100), so a fill of 0.25 has an area of 2500. Radial fills
    /// turn clockwise: a quarter from the top is the upper right part, a quarter from the usual
    /// origin the lower left.
    /// </summary>
    [Theory]
    [InlineData(FillKind.Horizontal, FillOrigin.Usual, 0.25f, "100 100 125 200", 2500)]
    [InlineData(FillKind.Horizontal, FillOrigin.Right, 0.25f, "175 100 200 200", 2500)]
    [InlineData(FillKind.Vertical, FillOrigin.Top, 0.5f, "100 150 200 200", 5000)]
    [InlineData(FillKind.Radial360, FillOrigin.Top, 0.25f, "150 150 200 200", 2500)]
    [InlineData(FillKind.Radial360, FillOrigin.Usual, 0.25f, "100 100 150 150", 2500)]
    [InlineData(FillKind.Radial360, FillOrigin.Left, 0.875f, "100 100 200 200", 8750)]
    [InlineData(FillKind.Radial180, FillOrigin.Usual, 0.5f, "100 100 150 200", 5000)]
    [InlineData(FillKind.Radial90, FillOrigin.TopRight, 0.5f, "100 100 200 200", 5000)]
    [InlineData(FillKind.Radial90, FillOrigin.Usual, 0, "-", 0)]
    public void A_filled_sprite_shows_its_part(FillKind kind, FillOrigin origin, float fill, string bounds, float surface)
    {
        var image = Plate("image", Canvas.Transform, 100, 100, 100, 100).Object.Get<UiImage>()!;
        image.Type = ImageType.Filled;
        image.FillKind = kind;
        image.FillOrigin = origin;
        image.Fill = fill;
        Assert.Equal(bounds, Bounds());
        Assert.Equal(surface, Surface(), 1);
    }

    /// <summary>
    /// A second fade takes the place of the first. At 0.6, 0.2 of its 0.5 seconds have passed; at
    /// the pace of three seconds the value would still be about 0.93. The alpha of the colour stays
    /// at 0.5 throughout, and a rendered alpha of 0 paints nothing.
    /// </summary>
    [Fact]
    public void Rendered_transparency_fades_apart_from_the_colour()
    {
        var image = Plate("image", Canvas.Transform, 0, 0, 10, 10).Object.Get<UiImage>()!;
        image.Color = new Color(1, 1, 1, 0.5f);
        image.FadeRenderAlpha(0, 3);
        image.RenderAlpha = 1;
        image.FadeRenderAlpha(0, 0.5f);
        Frames(7);
        Assert.Equal(0.6f, image.RenderAlpha, 2);
        Frames(12);
        Assert.Equal((0, 0.5f), (image.RenderAlpha, image.Color.a));
        Assert.Equal("-", Bounds());
    }
}
