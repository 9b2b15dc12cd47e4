using Morrowen.Utils.Runtime;
using static LocalizationGlobals;

namespace CharacterAssets;

/// <summary>A type of character and what is shown of it.</summary>
public partial class CharacterAsset
{
    public Proto.CharacterTypeId typeId;
    public CharacterDef Def = new();

    /// <summary>The sprites of the usual look.</summary>
    public string atlasName = "";

    public AlternativeCharacterSkin[] AlternativeSkins = [];

    /// <summary>Recolours the usual look.</summary>
    public Texture? ColorRemapTexture;

    // Cut from the atlas of cards when the catalogue has loaded it.
    public Sprite? portrait;
    public Sprite? NonRarityPortrait;
    public Sprite? SpecialAbilityCard;

    /// <summary>Every effect that the character uses.</summary>
    public string[] UsedVfxPaths = [];

    public CharacterAsset(Proto.CharacterTypeId typeId)
    {
        this.typeId = typeId;
        var key = "hro:" + EnumTools.GetOriginalEnumName(typeId).ToLowerInvariant();
        LocalizedName = new LocalizedKey(LOC_METAGAME_TEXTS, key, null);
        LocalizedDescription = new LocalizedKey(LOC_METAGAME_TEXTS, key + "_desc", null);
        LocalizedUltimatePowerName = new LocalizedKey(LOC_METAGAME_TEXTS, key + "_pwr", null);
        LocalizedUltimatePowerDescription = new LocalizedKey(LOC_METAGAME_TEXTS, key + "_pwr_desc", null);
    }

    public LocalizedKey LocalizedName { get; }
    public LocalizedKey LocalizedDescription { get; }
    public LocalizedKey LocalizedUltimatePowerName { get; }
    public LocalizedKey LocalizedUltimatePowerDescription { get; }

    public string GetAtlasName(string skinName)
    {
        foreach (var skin in AlternativeSkins)
        {
            if (skin.Id == skinName && skin.AtlasName != "")
                return skin.AtlasName;
        }
        return atlasName;
    }

    /// <summary>The sprites of all looks; a skin that only recolours the usual ones adds none.</summary>
    public IEnumerable<string> AtlasNames()
    {
        yield return atlasName;
        foreach (var skin in AlternativeSkins)
        {
            var onlyRecolours = skin.AtlasName == atlasName && Exists(skin.ColorRemapTexture);
            if (skin.AtlasName != "" && !onlyRecolours)
                yield return skin.AtlasName;
        }
    }
}
