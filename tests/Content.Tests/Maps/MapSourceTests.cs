using Brightoak.Content.Maps;

public class MapSourceTests : MapsTest
{
    [Theory]
    [InlineData("""{ "Things": [".."], "Ground": ["...", ".."] }""", "Ground, row 2: 2 letters instead of 3")]
    [InlineData("""{ "Things": ["..", "."], "Ground": ["...", "...", "..."] }""", "Things, row 2: 1 letters instead of 2")]
    [InlineData("""{ "Things": [".."], "Ground": ["..."] }""", "Ground: 1 rows instead of 2")]
    [InlineData("""{ "Things": ["§."], "Ground": ["...", "..."] }""", "row 1: nothing is known of the letter §")]
    [InlineData(
        """{ "Things": ["O."], "Ground": ["...", "..."], "Characters": { "O": { "Type": "Goblin" } } }""",
        "test: the letter O of Goblin stands for scenery"
    )]
    [InlineData("""{ "Things": ["=="], "Ground": ["...", "..."] }""", "row 1: a bridge is two letters wide and two to five long")]
    [InlineData("""{ "Thing": [] }""", "Thing")]
    [InlineData(
        """{ "Things": [".."], "Ground": ["...", "..."], "Characters": { "g": { "Type": "Gobblin" } } }""",
        "test: there is no character Gobblin"
    )]
    [InlineData(
        """{ "Things": [".."], "Ground": ["...", "..."], "Properties": { "music": "st_mus_ork" } }""",
        "test: there is no music st_mus_ork"
    )]
    [InlineData(
        """{ "Things": [".."], "Ground": ["...", "..."], "Properties": { "damagemultiplyer": 2 } }""",
        "test: the game reads no property \"damagemultiplyer\""
    )]
    [InlineData(
        """{ "Things": [".."], "Ground": ["...", "..."], "Properties": { "level": 1.5 } }""",
        "test: \"level\" must be a whole number"
    )]
    [InlineData(
        """{ "Things": [".."], "Ground": ["...", "..."], "Shapes": [{ "Name": "camp", "Waves": [{ "Things": ["."] }] }] }""",
        "test, camp, wave 1, row 1: 1 letters instead of 2"
    )]
    [InlineData(
        """
            {
              "Things": [".."], "Ground": ["...", "..."], "Characters": { "g": { "Type": "Goblin" } },
              "Shapes": [{ "Type": "encounter", "Name": "camp", "Area": [0, 0, 1, 1], "Waves": [{ "Things": [".g"] }] }]
            }
            """,
        "camp_wave_1: the letter g stands outside of its encounter"
    )]
    public void MistakesAreNamedWithTheirPlace(string text, string message)
    {
        var fault = Assert.Throws<FormatException>(() => MapCompiler.Compile(MapSource.Read(text, "test"), "test"));
        Assert.Contains(message, fault.Message);
    }
}
