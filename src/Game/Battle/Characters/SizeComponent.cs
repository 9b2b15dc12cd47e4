using static CharacterDef;

/// <summary>How much room a character takes.</summary>
public partial class SizeComponent
{
    /// <summary>The radius of the body in world units.</summary>
    public static readonly IReadOnlyDictionary<CharacterSize, float> SizeLookup = new Dictionary<CharacterSize, float>
    {
        [CharacterSize.Small] = 30,
        [CharacterSize.Medium] = 45,
        [CharacterSize.Large] = 60,
        [CharacterSize.ExtraLarge] = 75,
        [CharacterSize.Huge] = 90,
    };
}
