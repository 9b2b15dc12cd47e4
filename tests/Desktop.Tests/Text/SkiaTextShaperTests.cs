using Brightoak.Engine.Desktop;

public sealed class SkiaTextShaperTests
{
    private static readonly SkiaTextShaper s_shaper = new();

    private static PlacedGlyph[] Shape(string text, params ShapeRun[] runs)
    {
        var shape = new TextShape();
        s_shaper.Shape(text, runs, float.PositiveInfinity, true, shape);
        Assert.Equal(1, shape.Lines.Length);
        return shape.Glyphs.ToArray();
    }

    [Fact]
    public void Arabic_joins_and_runs_to_the_left_while_its_number_does_not()
    {
        Assert.SkipUnless(s_shaper.Has(Font.Text, '\u0628', true), "the machine has no font for Arabic");

        // Three equal letters, a number, a sprite, one more letter in a tag of its own.
        const string text = "\u0628\u0628\u0628 25 \uFFFC\u0628";
        var glyphs = Shape(text, new(0, 7, Font.Text, 0, 20), new(7, 8, Font.Text, 0, 20, 33), new(8, 9, Font.Text, TextStyle.Bold, 20));
        Assert.Equal([2, 1, 0], glyphs.Select(g => g.Run).Distinct());
        Assert.Equal(3, glyphs[^3..].Select(g => g.Id).Distinct().Count());

        var screenshot = glyphs.Single(g => g.Run == 1);
        var after = glyphs.First(g => g.Run == 0);
        Assert.Equal(33, after.X - screenshot.X, 0.1f);

        ushort two = s_shaper.Find(Font.Text, 0, '2').Id,
            five = s_shaper.Find(Font.Text, 0, '5').Id;
        Assert.True(glyphs.Single(g => g.Id == two).X < glyphs.Single(g => g.Id == five).X);
    }

    [Fact]
    public void Letters_that_the_titles_lack_come_from_the_text_font_in_bold()
    {
        var title = new Font("Title", 700) { File = Brightoak.Art.TitleFont.Build() };
        Assert.Equal(
            (true, false, true),
            (s_shaper.Has(title, 'A', false), s_shaper.Has(title, '\u0416', false), s_shaper.Has(title, '\u0416', true))
        );
        Assert.Equal(s_shaper.Find(Font.Text, TextStyle.Bold, '\u0416'), s_shaper.Find(title, 0, '\u0416'));
        // Nobody has a letter for this one, so it shows the box of its own font.
        Assert.Equal(
            (s_shaper.Find(title, 0, 'A').Face, 0),
            (s_shaper.Find(title, 0, '\uFFFF').Face, s_shaper.Find(title, 0, '\uFFFF').Id)
        );
    }

    [Fact]
    public void Letters_are_drawn_inside_their_bitmap_and_outlines_make_them_wider()
    {
        var a = s_shaper.Find(Font.Title, 0, 'A');
        GlyphBitmap plain = new(),
            outlined = new();
        s_shaper.Draw(a.Face, a.Id, 300, 0, 0, plain);
        s_shaper.Draw(a.Face, a.Id, 300, 10, 0, outlined);
        Assert.InRange(outlined.Width - plain.Width, 18, 22);
        Assert.InRange(plain.Top, 200, 230);
        Assert.Equal(0, plain.Pixels[..(plain.Width * 4)].IndexOfAnyExcept((byte)0) + 1);
        Assert.Contains((byte)255, plain.Pixels.ToArray());
    }

    [Theory]
    [InlineData(40, 1.5f)]
    [InlineData(120, 4.25f)]
    [InlineData(300, 30)]
    public void An_outline_adds_its_width_all_around(float size, float outline)
    {
        // The period is a disc, so its area tells its radius.
        var dot = s_shaper.Find(Font.Text, 0, '.');
        Assert.Equal(Radius(0) + outline, Radius(outline), 0.3f);

        float Radius(float width)
        {
            var bitmap = new GlyphBitmap();
            s_shaper.Draw(dot.Face, dot.Id, size, width, 0.25f, bitmap);
            return MathF.Sqrt(bitmap.Pixels.ToArray().Sum(static channel => channel) / 4 / 255f / MathF.PI);
        }
    }

    [Fact]
    public void Bold_letters_are_wider_slanted_ones_lean_to_the_right_and_pairs_move_together()
    {
        Assert.True(s_shaper.Find(Font.Text, TextStyle.Bold, 'm').Advance > s_shaper.Find(Font.Text, 0, 'm').Advance + 0.01f);
        Assert.True(s_shaper.Kerning(Font.Text, 0, 'A', 'V') < -0.02f);
        Assert.Equal(0, s_shaper.Kerning(Font.Text, 0, 'H', 'H'), 0.002f);
        Assert.Equal(0, Lean(0), 2);
        Assert.InRange(Lean(TextStyle.Italic), 15, 25);

        // How much farther to the right the upper end of a line stands than its lower end.
        float Lean(TextStyle style)
        {
            var line = s_shaper.Find(Font.Text, style, '|');
            var bitmap = new GlyphBitmap();
            s_shaper.Draw(line.Face, line.Id, 100, 0, 0, bitmap);
            return Middle(10) - Middle(bitmap.Height - 10);

            float Middle(int row)
            {
                var alphas = Enumerable
                    .Range(0, bitmap.Width)
                    .Select(x => (x, Alpha: bitmap.Pixels[(row * bitmap.Width + x) * 4 + 3]))
                    .ToList();
                return alphas.Sum(static at => at.x * (float)at.Alpha) / alphas.Sum(static at => at.Alpha);
            }
        }
    }
}
