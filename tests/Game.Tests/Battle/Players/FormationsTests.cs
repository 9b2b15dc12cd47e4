/*
 * Checks how Formations joins configurations to the patterns they name, looks them up by exact
 * head count per rank, and reports faulty ones without losing the rest. Both tests build it from
 * the shared patterns and then read its lookups or its errors.
 */
using static FormationsRoot;
using Slot = FormationsRoot.ConfigurationDef.BriefSlotType;

public sealed class FormationsTests
{
    /// <summary>
    /// "pair" is sound; the second offset of "bent" has one coordinate instead of two, which makes
    /// it invalid.
    /// </summary>
    private static readonly PatternDef[] s_patterns =
    [
        new()
        {
            Name = "pair",
            Offsets =
            [
                [-2, 0],
                [2, 1],
            ],
        },
        new()
        {
            Name = "bent",
            Offsets =
            [
                [0, 0],
                [1],
            ],
        },
    ];

    [Fact]
    public void PlacesAreOrderedWithinTheirRankAndMatchedByExactCounts()
    {
        var formations = new Formations(
            [
                new()
                {
                    Name = "two",
                    Pattern = "pair",
                    Slots = [Slot.B2, Slot.B1],
                },
            ],
            s_patterns
        );
        // Slots pair with offsets by index, so B2 gets (-2, 0) and B1 gets (2, 1); the result is
        // sorted by slot number, which puts B1 first.
        Assert.Equal([new(2, 1), new(-2, 0)], formations.GetFormation(0, 0, 2)!.Offsets[Formations.SlotType.Back]);
        // One hero in the back rank finds nothing, as a formation for two is no substitute.
        Assert.Null(formations.GetFormation(0, 0, 1));
    }

    /// <summary>
    /// In order: a missing pattern, one slot for two offsets, a short offset, a slot without a
    /// number, and a slot used twice.
    /// </summary>
    [Theory]
    [InlineData("none", new[] { Slot.F1, Slot.F2 }, "Unable to find pattern")]
    [InlineData("pair", new[] { Slot.F1 }, "do not match")]
    [InlineData("bent", new[] { Slot.F1, Slot.F2 }, "Invalid slot offset")]
    [InlineData("pair", new[] { Slot.F1, Slot.M }, "Unknown slot id")]
    [InlineData("pair", new[] { Slot.F1, Slot.F1 }, "Duplicate slot id")]
    public void AFaultyConfigurationIsReportedAndLeftOut(string pattern, Slot[] slots, string error)
    {
        var formations = new Formations(
            [
                new()
                {
                    Name = "bad",
                    Pattern = pattern,
                    Slots = slots,
                },
                new()
                {
                    Name = "good",
                    Pattern = "pair",
                    Slots = [Slot.F1, Slot.M1],
                },
            ],
            s_patterns
        );
        Assert.Contains(error, formations.Errors);
        Assert.Equal("good", Assert.Single(formations.AllFormations).Config);
    }
}
