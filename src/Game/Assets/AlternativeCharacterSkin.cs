using System.Text.Json.Serialization;

namespace CharacterAssets;

/// <summary>An alternative skin of a character.</summary>
public partial class AlternativeCharacterSkin
{
    public string Id = "";

    /// <summary>Without sprites of its own the skin uses the usual ones.</summary>
    public string AtlasName = "";

    /// <summary>The address of a row of colours, from dark to light, that replaces the sprites' own.</summary>
    public string ColorRemap = "";

    [JsonIgnore]
    public Texture? ColorRemapTexture
    {
        get => field ?? (ColorRemap == "" ? null : Assets.BuiltIn<Sprite>(ColorRemap)?.Texture);
        set;
    }
}
