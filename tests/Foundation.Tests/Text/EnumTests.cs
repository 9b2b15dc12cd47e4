/*
 * Checks the enum helpers: lookup by name or number with a fallback, cycling, listing and the
 * various text forms. The private enums add what the game's own enums may not show, such as a
 * negative value, a digit inside a name and a byte as underlying type.
 */
using Morrowen.Utils.Runtime;
using Morrowen.Utils.Runtime.Extensions;
using Proto;

public sealed class EnumTests
{
    private enum Wind
    {
        North,
        East,
        Tier2Boss,
        Unknown = -1,
    }

    [Fact]
    public void Values_are_found_by_name_in_any_case_and_by_number()
    {
        Assert.Equal(GearPiece.Types.GearId.AttackBeltOfStrength, EnumTools.Parse("ATTACKBELTOFSTRENGTH", default(GearPiece.Types.GearId)));
        // Neither a leading space nor digits are accepted as a name. The fallback is East so that
        // a wrongly accepted North would show.
        Assert.Equal(Wind.East, EnumTools.Parse(" north", Wind.East));
        Assert.Equal(Wind.East, EnumTools.Parse("0", Wind.East));
        Assert.Equal(GameResult.Types.Version.V1, EnumTools.Parse("currentversion", GameResult.Types.Version.Unused));
        Assert.Equal(Wind.Unknown, EnumTools.FromInt(-1, Wind.East));
        Assert.Equal(Wind.East, EnumTools.FromInt(9, Wind.East));
        // Cast takes no fallback: an undefined number such as 7 becomes North, the zero value.
        Assert.Equal((Wind.Tier2Boss, Wind.North), (EnumTools.Cast<Wind>(2), EnumTools.Cast<Wind>(7)));
        Assert.Equal([Wind.North, Wind.East, Wind.Tier2Boss, Wind.Unknown], EnumTools.GetValues<Wind>());
    }

    [Fact]
    public void Values_cycle_and_show_their_names()
    {
        // Evening is the last value, so the cycle wraps to the start.
        Assert.Equal(DayPart.Morning, EnumTools.CycleOne(DayPart.Evening));
        Assert.Equal("Attack Belt Of Strength", EnumTools.PascalCaseToFormattedText(GearPiece.Types.GearId.AttackBeltOfStrength));
        Assert.Equal("Tier2_Boss", EnumTools.GetOriginalEnumName(Wind.Tier2Boss));
        Assert.Equal((2, "2", "Tier2Boss"), (Wind.Tier2Boss.ToInt(), Wind.Tier2Boss.ToNumberString(), Wind.Tier2Boss.ValueName()));
        // A number without a member has no name, and the result is null rather than "7".
        Assert.Null(((Wind)7).ValueName());
    }

    private enum DayPart : byte
    {
        Morning,
        Evening,
    }
}
