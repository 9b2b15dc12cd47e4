/*
 * Checks that hand-written JSON is read leniently and that faults are easy to find. Whole texts go
 * through the deserializers, while the comment and comma strippers are also tested alone, mainly
 * on markers that sit inside strings. A small private class serves as the target type.
 */
using Google.Protobuf.WellKnownTypes;

public sealed class JsonToolsTests : EngineTest
{
    private sealed class Bow
    {
        public string name = "";
        public int[] range = [];
        public SerializableBool3 pierces = SerializableBool3.None;
        public SerializableBool3 burns = SerializableBool3.None;
    }

    [Fact]
    public void Authored_json_may_hold_comments_trailing_commas_and_unknown_keys()
    {
        var bow = JsonTools.DeserializeWithErrorParsing<Bow>(
            """{ "name": "Yew", /* cm */ "range": [1, 2, ], "burns": { "value": "True" }, "color": "brown", } // done""",
            "World/gear"
        );
        // The key missing from the text leaves its field at None, the string "True" becomes a true
        // value, and the unknown key is ignored.
        Assert.Equal(("Yew", 2, false, true), (bow.name, bow.range.Length, bow.pierces.HasValue, (bool)bow.burns));
    }

    [Fact]
    public void A_fault_is_reported_with_the_lines_around_it()
    {
        var lines = new List<string>();
        EngineLog.Received += (text, _, _) => lines.Add(text);
        var text = "{\n\"name\":\n\"Yew\",\n\n\n\"range\": [\n1 2\n]\n\n}";
        var fault = Assert.Throws<Exception>(() => JsonTools.DeserializeWithErrorParsing<Bow>(text, "World/gear"));

        Assert.Equal("Error in json 'World/gear' around line 7", fault.Message);
        Assert.StartsWith("Error in json\n'World/gear':7\n", Assert.Single(lines));
        Assert.EndsWith("\nSurrounding lines:\n\n\"range\": [\n1 2\n]\n\n", lines[0]);
    }

    /// <summary>
    /// An escaped quote does not end a string, a lone star does not end a block comment, and an
    /// unclosed comment runs to the end of the text. A line comment takes the \r with it but leaves
    /// the \n.
    /// </summary>
    [Theory]
    [InlineData("[\"//\", \"\\\"/*\"] // x\n", "[\"//\", \"\\\"/*\"] \n")]
    [InlineData("1/*a*b**/2", "12")]
    [InlineData("1 /* open", "1 ")]
    [InlineData("1 // it's \"so\r\n2", "1 \n2")]
    public void Comments_are_removed_outside_of_strings(string text, string stripped) =>
        Assert.Equal(stripped, JsonTools.StripComments(text));

    /// <summary>
    /// Only the comma goes; the white space between it and the bracket stays, even a line break.
    /// </summary>
    [Theory]
    [InlineData("[1, 2, ]", "[1, 2 ]")]
    [InlineData("[1, 2]", "[1, 2]")]
    [InlineData("[\",]\\\",}\",\n]", "[\",]\\\",}\"\n]")]
    public void Trailing_commas_are_removed_outside_of_strings(string text, string stripped) =>
        Assert.Equal(stripped, JsonTools.StripTrailingCommas(text));

    /// <summary>
    /// Comments have to go before commas: here the comma is followed by a comment, and only once
    /// that is gone does it stand before the bracket. The unpaired quote in the comment must not
    /// open a string.
    /// </summary>
    [Fact]
    public void Messages_may_hold_a_comment_behind_a_trailing_comma() =>
        Assert.Equal([1.0], JsonTools.DeserializeProtoJson<ListValue>("[1, // the \"only one\n]").Values.Select(v => v.NumberValue));
}
