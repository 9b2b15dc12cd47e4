/// <summary>What a level of the special ability brings.</summary>
public sealed class SpecialAbilityLevelDef
{
    public enum DescriptionValueScaling
    {
        NoScaling = 0,
        ScaleWithRarityCorrectedLevel = 1,
    }

    public enum DescriptionValueRounding
    {
        NoRounding = 0,
        Floor = 1,
        Ceiling = 2,
        RoundTo0Dp = 3,
    }

    // The text on the hero screens and the numbers in it.
    public string? DescriptionText;
    public float[]? DescriptionValues;
    public DescriptionValueScaling[]? DescriptionValueScalings;
    public DescriptionValueRounding[]? DescriptionValueRoundings;

    /// <summary>An action that replaces the ability, unless the ability below does.</summary>
    public string OverrideId = "";

    public AbilityDef? Override;
    public AbilityModDef? Mod;
}
