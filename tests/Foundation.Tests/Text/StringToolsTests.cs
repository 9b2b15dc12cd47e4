/*
 * Checks number formatting, comma-separated lists and tags, text comparison, digests, markup and
 * the expansion of tags in structured texts. Most cases are tables of input and exact output,
 * because the formatting has rules of its own that differ from ToString. The last test plugs in a
 * small supplier, which the builder calls when it meets a tag.
 */
using System.Text;
using Morrowen.Utils.Runtime.Extensions;

public sealed class StringToolsTests : EngineTest
{
    /// <summary>
    /// At -1 places as many decimals are written as needed; otherwise places is an upper limit, so
    /// 1.5 with 3 stays "1.5". Seven digits count overall: 123456.78 has six before the point,
    /// leaving room for one after it. The decimalAt argument pads on the left until the whole part,
    /// sign included, fills that width, and longer numbers are not cut. Values beyond the range of
    /// long give "Ovf".
    /// </summary>
    [Theory]
    [InlineData(3.14159f, -1, 0, "3.14159")]
    [InlineData(2.5f, 0, 0, "2")]
    [InlineData(-0.25f, -1, 0, "-0.25")]
    [InlineData(1.256f, 2, 0, "1.26")]
    [InlineData(1.255f, 2, 0, "1.25")]
    [InlineData(-1.26f, 1, 0, "-1.3")]
    [InlineData(0.96f, 1, 0, "0.9")]
    [InlineData(1.5f, 3, 0, "1.5")]
    [InlineData(1f, 2, 0, "1.0")]
    [InlineData(7f, -1, 0, "7")]
    [InlineData(12345678f, -1, 0, "12345680")]
    [InlineData(123456.78f, 2, 0, "123456.8")]
    [InlineData(5f, 1, 4, "   5.0")]
    [InlineData(-5f, 0, 4, "  -5")]
    [InlineData(12345f, 1, 4, "12345.0")]
    [InlineData(float.PositiveInfinity, -1, 0, "+Inf")]
    [InlineData(float.NaN, -1, 0, "NaN")]
    [InlineData(1e20f, -1, 0, "Ovf")]
    [InlineData(-9.223372e18f, -1, 0, "Ovf")]
    public void Floats_are_written_with_seven_digits_at_most(float number, int places, int decimalAt, string text)
    {
        Assert.Equal(text, StringTools.FloatToNewString(number, places, decimalAt));
        // The leading "x" shows that the builder version appends, and its text must equal that of
        // the string version.
        Assert.Equal("x" + text, new StringBuilder("x").AppendNoAlloc(number, places, decimalAt).ToString());
    }

    [Fact]
    public void Numbers_need_room_in_the_array()
    {
        var dest = new char[5];
        // From index 1 four characters are free, which "-120" fills exactly; "-1200" below needs
        // one more.
        Assert.Equal(4, StringTools.IntegerToString(-120, dest, 1));
        Assert.Equal("-120", new string(dest, 1, 4));
        // This value has no positive counterpart in a long, so simply negating it before writing
        // the digits would not work.
        Assert.Equal("-9223372036854775808", StringTools.IntegerToNewString(long.MinValue));
        // With the last argument true, a number too large for plain digits is written with an
        // exponent instead of "Ovf".
        Assert.Equal(5, StringTools.FloatToString(1e20f, 0, 0, dest, 0, true));
        Assert.Equal("1E+20", new string(dest));

        Assert.Throws<ArgumentException>("dest", () => StringTools.IntegerToString(-1200, dest, 1));
        Assert.Throws<ArgumentException>("dest", () => StringTools.FloatToString(1.2345f, -1, 0, dest, 0, false));
        // The number itself is one character, but padding to width 6 exceeds the array.
        Assert.Throws<ArgumentException>("dest", () => StringTools.FloatToString(1, 0, 6, dest, 0, false));
        Assert.Throws<ArgumentOutOfRangeException>("startIndex", () => StringTools.IntegerToString(1, dest, 5));
    }

    /// <summary>
    /// The two overloads differ on entries of blanks only: the list keeps them as empty strings,
    /// the lazy one drops them. Entries with nothing between the commas are dropped by both.
    /// </summary>
    [Theory]
    [InlineData(" a , b,,c ", "a|b|c", "a|b|c")]
    [InlineData("a, ,b", "a||b", "a|b")]
    [InlineData(",a", "a", "a")]
    [InlineData("", "", "")]
    public void Lists_are_split_at_commas(string input, string list, string lazy)
    {
        // The old entry must be gone afterwards, since the call replaces the contents instead of
        // adding to them.
        List<string> entries = ["old"];
        StringTools.Undelimit(input, ref entries);
        Assert.Equal(list, string.Join('|', entries));
        Assert.Equal(lazy, string.Join('|', StringTools.Undelimit(input)));
    }

    /// <summary>
    /// Existing tags come first and the added ones follow. A trailing comma is removed, but an
    /// empty entry in the middle stays.
    /// </summary>
    [Theory]
    [InlineData("a,b,", "x", "x,a,b")]
    [InlineData("a,,b", "x", "x,a,,b")]
    [InlineData("a", "", "a")]
    [InlineData("", "x", "x")]
    public void Tags_are_added_to_a_list(string added, string tags, string result) =>
        Assert.Equal(result, StringTools.AddTags(added, tags));

    /// <summary>
    /// Case counts and nothing is trimmed: "a, b" holds " b", not "b". An empty tag matches the gap
    /// between two commas.
    /// </summary>
    [Theory]
    [InlineData("b", "a,b", true)]
    [InlineData("b", "a, b", false)]
    [InlineData("B", "a,b", false)]
    [InlineData("a", "ab", false)]
    [InlineData("", "a,,b", true)]
    [InlineData("a", null, false)]
    public void Tags_match_exactly(string tag, string? tags, bool contained) => Assert.Equal(contained, StringTools.ContainsTag(tag, tags));

    [Fact]
    public void Texts_are_compared_digested_and_marked_up()
    {
        // Despite the name the result is a likeness, 1 - edits / longer length: three edits over
        // seven letters here. Two empty texts give 0 / 0, hence NaN.
        Assert.Equal(1 - 3f / 7, StringTools.LevenshteinDistance("kitten", "sitting"));
        Assert.Equal(float.NaN, StringTools.LevenshteinDistance("", ""));
        Assert.Equal("A9-99-3E-36-47-06-81-6A-BA-3E-25-71-78-50-C2-6C-9C-D0-D8-9D", StringTools.GetSHA1HexDigest("abc"));
        Assert.Matches(@"^\d\d\.\d\d\.\d\d$", StringTools.GetTimeStamp(true));
        // Red 2 is clamped to FF, 0.5 becomes 80, and alpha is left out.
        Assert.Equal("<color=#FF8000>x</color>", TextTools.Color("x", new Color(2, 0.5f, 0, 0.1f)));
    }

    [Fact]
    public void Structured_texts_expand_the_tags_that_a_supplier_knows()
    {
        // A tag no supplier accepts stays as written, while the unclosed "{open" at the end is
        // dropped.
        Assert.Equal("7 of {total}!", StructuredTextBuilder.Build("{next} of {total}!{open", [7], [new NextArgument()]));
    }

    private sealed class NextArgument : IStructuredTextSupplier
    {
        public bool InterpretTag(StringBuilder text, string tag, int numArgs, Func<object?> consumeArg)
        {
            if (tag != "next" || numArgs != 1)
                return false;
            text.Append(consumeArg());
            // The second call finds no argument left and gets null, so the tag counts as handled
            // only if the first call really used up the 7.
            return consumeArg() is null;
        }
    }
}
