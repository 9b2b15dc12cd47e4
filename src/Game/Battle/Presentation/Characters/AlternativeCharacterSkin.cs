namespace CharacterAssets;

/// <summary>Another look of a character.</summary>
public partial class AlternativeCharacterSkin
{
    public string Id = "";

    /// <summary>Without pictures of its own the skin uses the usual ones.</summary>
    public string AtlasName = "";

    /// <summary>Recolours the pictures.</summary>
    public Texture? ColorRemapTexture;
}
