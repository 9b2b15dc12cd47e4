using Morrowen.Utils.Runtime;
using static LocalizationGlobals;

namespace CharacterAssets;

/// <summary>A spell and what is shown of it.</summary>
public partial class NewSpellAsset
{
    public SpellDef Def;
    public Color spellCircleColor = Color.White;

    // Cut from the atlas of cards when the catalogue has loaded it.
    public Sprite? cardFront;
    public Sprite? NonRarityPortrait;

    /// <summary>Every effect that the spell uses.</summary>
    public string[] UsedVfxPaths = [];

    public NewSpellAsset(SpellDef def)
    {
        Def = def;
        var key = "spl:" + EnumTools.GetOriginalEnumName(def.Id).ToLowerInvariant();
        LocalizedName = new LocalizedKey(LOC_METAGAME_TEXTS, key, null);
        LocalizedDescription = new LocalizedKey(LOC_METAGAME_TEXTS, key + "_desc", null);
    }

    public LocalizedKey LocalizedName { get; }
    public LocalizedKey LocalizedDescription { get; }
}
