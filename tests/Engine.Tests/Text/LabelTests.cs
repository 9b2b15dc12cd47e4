using System.Text;

/// <summary>Without fonts each letter is half an em wide and a line 1.2 em high, so positions can be worked out by hand.</summary>
public sealed class LabelTests : EngineTest
{
    /// <summary>
    /// Setting the size of the rectangle matters: it is the space in which the lines are wrapped
    /// and aligned, and positions count from its lower left corner.
    /// </summary>
    private static Label Make(string text, float size = 20, float width = 400, float height = 200)
    {
        var label = NewUi("label").Add<Label>();
        label.Object.Rect.SizeDelta = new Vec2(width, height);
        label.Text = text;
        label.FontSize = size;
        return label;
    }

    /// <summary>Each visible character with its position from the lower left; images as "*".</summary>
    private static List<(char Char, float X, float Y)> Places(Label label)
    {
        var found = new List<(char, float, float)>();
        var shape = label.Body.Arrange(label.Object.Rect.Size);
        foreach (var line in shape.Lines)
        {
            // Glyphs lie in one run for the whole text, and each line names its slice. A glyph's X
            // counts from the start of its line, so line.X, which holds the alignment, must be
            // added.
            foreach (var glyph in shape.Glyphs.Slice(line.First, line.Count))
                found.Add((glyph.Id == 0 ? '*' : (char)glyph.Id, MathF.Round(line.X + glyph.X, 2), MathF.Round(line.Baseline, 2)));
        }
        return found;
    }

    private static string Shown(Label label)
    {
        var shape = label.Body.Arrange(label.Object.Rect.Size);
        var text = new StringBuilder();
        foreach (var line in shape.Lines)
        {
            foreach (var glyph in shape.Glyphs.Slice(line.First, line.Count))
                text.Append(glyph.Id == 0 ? '*' : (char)glyph.Id);
            // The bar follows every line, so an empty line shows as two bars in a row, while a
            // text without lines gives an empty string.
            text.Append('|');
        }
        return text.ToString();
    }

    /// <summary>
    /// "gems" is only in the fallback set, so finding it proves that the search goes on there.
    /// "smile" has a code point and so also stands in for that character in plain text.
    /// </summary>
    private static void UseCoins()
    {
        var more = new SpriteSet();
        more.Sprites.Add(new InlineSprite("gems"));
        SpriteSet.Default = new SpriteSet();
        SpriteSet.Default.Sprites.AddRange([
            new InlineSprite("gold"),
            new InlineSprite("energy"),
            new InlineSprite("smile", codePoint: 0x1F600),
        ]);
        SpriteSet.Default.Fallbacks.Add(more);
    }

    /// <summary>
    /// Tags that are unknown, or name a colour or image that does not exist, stay visible as typed.
    /// A closing tag without its opening one vanishes. "\r\n" is one break, and a break at the end
    /// opens an empty line.
    /// </summary>
    [Theory]
    [InlineData("<b>a</b><i>b</i><u>c</u>", "abc|")]
    [InlineData("a<br>b<br/>c", "a|b|c|")]
    [InlineData("<smallcaps>Ab</smallcaps>b", "ABb|")]
    [InlineData("<color #96BFFE>a<color=red>b</color><color=#fffa>c", "abc|")]
    [InlineData("<color=nocolour>a", "<color=nocolour>a|")]
    [InlineData("1 < 2 <waiting> </other>", "1 < 2 <waiting> </other>|")]
    [InlineData("a</color></size>b<", "ab<|")]
    [InlineData("<sprite=1>a<sprite=gold>b<sprite name=\"gems\"/>c<sprite name=gold>", "*a*b*c*|")]
    [InlineData("<sprite=9>", "<sprite=9>|")]
    [InlineData("\U0001F600!", "*!|")]
    [InlineData("", "")]
    [InlineData("a\r\n\nb\n", "a||b||")]
    public void Tags_are_obeyed_and_all_else_is_text(string source, string shown)
    {
        UseCoins();
        Assert.Equal(shown, Shown(Make(source)));
    }

    [Theory]
    [InlineData("<size=99><sprite=1>a</b><br>")]
    [InlineData("<<b>> <")]
    public void Escaped_text_shows_as_typed_between_real_tags(string typed)
    {
        UseCoins();
        // The image and the bold tag around the typed text must still work, so Escape has to
        // disarm the typed tags without touching what follows.
        Assert.Equal($"*{typed}!|", Shown(Make($"<sprite=1><b>{Label.Escape(typed)}</b>!")));
    }

    [Fact]
    public void Tags_change_only_what_they_hold()
    {
        UseCoins();
        var plain = Places(Make("abc def"));
        Assert.Equal(plain, Places(Make("ab<link=x>c</link> def")));

        var sized = Places(Make("abc <size=200%>d</size>ef"));
        Assert.Equal(plain[..5].Select(p => p.X), sized[..5].Select(p => p.X));
        // The "d" is 20 wide instead of 10, which moves the letters after it by 10. Only X is
        // compared, as a larger letter may change the height of the line.
        Assert.Equal(plain[5..].Select(p => p.X + 10), sized[5..].Select(p => p.X));

        var withSprite = Places(Make("abc <sprite=gold>def"));
        Assert.Equal(plain[..4], withSprite[..4]);
        // An image takes 22 at size 20 and leaves the baseline where it was. The slice starts at 5
        // to pass over the image itself.
        Assert.Equal(plain[4..].Select(p => (p.Char, p.X + 22, p.Y)), withSprite[5..]);

        // A small capital is 8 wide, four fifths of a letter, so "c" follows at 10 + 8.
        Assert.Equal([0, 10, 18], Places(Make("<smallcaps>Ab</smallcaps>c")).Select(p => p.X));
    }

    /// <summary>
    /// The low byte chooses the side (1 left, 2 centre, 4 right) and the high byte the height (1
    /// top, 2 middle, 4 bottom): 514 is 2 * 256 + 2. "ab" is 20 wide, so its centred start is (400
    /// - 20) / 2 = 190. The baseline lies 5 above the bottom of a line of 24: 176 + 5 = 181 at the
    /// top, 88 + 5 = 93 in the middle.
    /// </summary>
    [Theory]
    [InlineData(257, 0, 181)]
    [InlineData(513, 0, 93)]
    [InlineData(514, 190, 93)]
    [InlineData(516, 380, 93)]
    [InlineData(1028, 380, 5)]
    [InlineData((int)TextAlign.Capline, 190, 93)]
    [InlineData((int)TextAlign.MidlineRight, 380, 93)]
    public void Text_stands_where_its_alignment_says(int align, float x, float baseline)
    {
        var label = Make("ab");
        label.Align = (TextAlign)align;
        Assert.Equal(('a', x, baseline), Places(label)[0]);
    }

    [Fact]
    public void Lines_break_between_words_and_inside_only_when_they_must()
    {
        // Ten letters fit. A hyphen is a place to break and stays on its line; a word is split
        // only if it is too long for a line of its own.
        Assert.Equal("the quick |brown-|foxes |", Shown(Make("the quick brown-foxes ", width: 100)));
        Assert.Equal("abcde|fg|", Shown(Make("abcdefg", width: 50)));
        var label = Make("the quick brown", width: 100);
        // The space at the break does not count: nine letters make 90. PreferredSize without a
        // width keeps all 15 letters on one line.
        Assert.Equal(new Vec2(90, 48), label.RenderedSize);
        Assert.Equal(new Vec2(150, 24), label.PreferredSize());
        label.Margins = new Border(10, 1, 10, 2);
        // The margins leave 75 - 20 = 55, room for one word a line. The longest needs 50, and 50 +
        // 20 = 70; three lines need 72, and 72 + 3 = 75.
        Assert.Equal(new Vec2(70, 75), label.PreferredSize(75));
        label.Wrap = false;
        Assert.Equal("the quick brown|", Shown(label));
        label.Text = "ab ";
        // A space at the end of the text does count here: 30 and the margins of 20.
        Assert.Equal(50, label.PreferredSize().x);
    }

    [Fact]
    public void Two_texts_can_share_a_line()
    {
        // A line height of 0 keeps the break from moving down, so "cd" shares the baseline 181
        // with "ab". The height of 1em then moves "ef" down by 20.
        var places = Places(Make("<align=left>ab<line-height=0>\n<align=right>cd<line-height=1em>\n<align=left>ef"));
        Assert.Equal([('a', 0, 181), ('c', 380, 181), ('e', 0, 161)], [places[0], places[2], places[4]]);
    }

    /// <summary>
    /// At 40 "ab" fills the height of 48 exactly, so the maximum is allowed. Fifteen letters in 200
    /// would fit up to 26.67, and the answer is the step below, 26.5. The last text is too long
    /// even at 20, and the minimum is kept.
    /// </summary>
    [Theory]
    [InlineData("ab", 40)]
    [InlineData("abcdefghijklmno", 26.5f)]
    [InlineData("ab cd ef gh ij kl mn op qr st uv wx yz ab cd ef gh ij", 20)]
    public void Automatic_size_is_the_largest_that_fits(string text, float size)
    {
        var label = Make(text, width: 200, height: 48);
        label.AutoSize = true;
        label.MinSize = 20;
        label.MaxSize = 40;
        // UsedSize is a result of arranging, so it must be read afterwards.
        label.Body.Arrange(label.Object.Rect.Size);
        Assert.Equal(size, label.Body.UsedSize);
    }

    [Fact]
    public void A_link_is_found_under_the_pointer()
    {
        var camera = New("camera").Add<Camera>();
        camera.OrthoSize = Screen.Height / 2f;
        var label = Make("ab <link=\"mice\">cd</link> ef");
        label.Object.Transform.Position = new Vec3(50, 0, 0);

        // One unit is one pixel with this camera. The label's left edge is at 50 - 200 and its top
        // at 100, so 85 lies in the first line, where the link covers 30 to 50. The last check is
        // inside that range but below the line.
        string? At(float x) => label.LinkAt(camera.WorldToScreen(new Vec3(50 - 200 + x, 85, 0)), camera);
        Assert.Equal([null, "mice", "mice", null], [At(25), At(31), At(49), At(51)]);
        Assert.Null(label.LinkAt(camera.WorldToScreen(new Vec3(-110, 60, 0)), camera));
    }

    [Fact]
    public void Fixed_text_comes_back_in_reading_order_when_it_is_turned_round()
    {
        const string text = "\u05D0\u05D1 <color=red>12</color> \u05D2";
        var buffer = new StringBuilder();
        Assert.True(RtlShaper.HasRightToLeft(text));
        Assert.False(RtlShaper.HasRightToLeft("<b>latin</b> 12"));
        // Fix gives the characters back to front, tags included, so reversing the result must
        // return the source.
        RtlShaper.Fix(text, buffer);
        Assert.Equal(text, string.Concat(buffer.ToString().Reverse()));

        var label = Make(text);
        label.RightToLeft = true;
        // The label places its letters from the right, so read from the left the order is turned
        // round, digits included.
        Assert.Equal("\u05D2 21 \u05D1\u05D0|", Shown(label));
    }

    private sealed class Doubler : ITextPreprocessor
    {
        public int Calls;

        public string? PreprocessText(string? text)
        {
            Calls++;
            return text + text;
        }
    }

    [Fact]
    public void A_preprocessor_sees_each_new_text_once()
    {
        // Counts its calls and doubles the text, so the output shows whether it was applied and
        // the count shows how often.
        var doubler = new Doubler();
        var label = Make("ab");
        label.Preprocessor = doubler;
        Assert.Equal(40, label.PreferredSize().x);
        Assert.Equal("abab|", Shown(label));
        label.Text = "ab";
        // Setting an equal text does not call it again. The tuple is evaluated from the left, so
        // the count is read after the label has been arranged. Text keeps what was set, "c", and
        // not the doubled form.
        Assert.Equal(("abab|", 1), (Shown(label), doubler.Calls));
        label.SetText("c");
        Assert.Equal(("cc|", "c", 2), (Shown(label), label.Text, doubler.Calls));
    }

    /// <summary>
    /// Fifteen letters fit into 155. The first text has 17, so plain wrapping puts five words on
    /// the first line and one on the second, and balancing makes it three and three. In the last
    /// row a narrower line would split the long word, so the uneven break stays.
    /// </summary>
    [Theory]
    [InlineData("aa bb cc dd ee ff", TextAlign.Center, 3)]
    [InlineData("aa bb cc dd ee ff", TextAlign.Left, 5)]
    [InlineData("aaaaaaaaaaaaaa bb", TextAlign.Center, 1)]
    public void OnlyCenteredLinesAreBalancedAndNoWordIsBroken(string text, TextAlign align, int wordsOnFirstLine)
    {
        var label = Make(text, width: 155);
        label.Align = align;
        label.BalancesLines = true;

        var lines = Shown(label).Split('|', StringSplitOptions.RemoveEmptyEntries);
        Assert.Equal(2, lines.Length);
        Assert.Equal(text.Split(' ')[..wordsOnFirstLine], lines[0].Split(' ', StringSplitOptions.RemoveEmptyEntries));
    }
}
