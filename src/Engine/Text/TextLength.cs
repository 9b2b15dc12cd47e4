using System.Globalization;

namespace Brightoak.Engine;

/// <summary>A length in a tag: in the label's units, in em or in percent.</summary>
internal readonly record struct TextLength(float Value, TextLength.Unit In)
{
    public enum Unit : byte
    {
        None,
        Units,
        Em,
        Percent,
    }

    public bool IsGiven => In != Unit.None;

    /// <summary>The length in units, with the whole that percentages refer to.</summary>
    public float Of(float em, float whole) =>
        In switch
        {
            Unit.Em => Value * em,
            Unit.Percent => Value / 100 * whole,
            _ => Value,
        };

    public static bool TryParse(ReadOnlySpan<char> text, out TextLength length)
    {
        var unit =
            text.EndsWith("%") ? Unit.Percent
            : text.EndsWith("em") ? Unit.Em
            : Unit.Units;
        var digits = text[
            ..^(
                unit switch
                {
                    Unit.Percent => 1,
                    Unit.Em => 2,
                    _ => text.EndsWith("px") ? 2 : 0,
                }
            )
        ];
        var isNumber = float.TryParse(digits, NumberStyles.Float, CultureInfo.InvariantCulture, out var value) && float.IsFinite(value);
        length = new TextLength(value, unit);
        return isNumber;
    }
}
