namespace CharacterAssets;

/// <summary>A spell and what is shown of it.</summary>
public partial class NewSpellAsset(SpellDef def)
{
    public SpellDef Def = def;
    public Color spellCircleColor = Color.White;

    /// <summary>Every effect that the spell uses.</summary>
    public string[] UsedVfxPaths = [];
}
