namespace CharacterAssets;

/// <summary>A type of character and what is shown of it.</summary>
public partial class CharacterAsset(Proto.CharacterTypeId typeId)
{
    public Proto.CharacterTypeId typeId = typeId;
    public CharacterDef Def = new();

    /// <summary>The pictures of the usual look.</summary>
    public string atlasName = "";

    public AlternativeCharacterSkin[] AlternativeSkins = [];

    /// <summary>Every effect that the character uses.</summary>
    public string[] UsedVfxPaths = [];
}
