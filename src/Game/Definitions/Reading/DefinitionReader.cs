using CharacterAssets;
using Proto;

/// <summary>
/// Reads the authored texts of characters, spells and passives. A text that would fail in battle is refused here, with the location of
/// each error.
/// </summary>
public static class DefinitionReader
{
    private sealed class CharacterFile
    {
        public CharacterTypeId typeId = CharacterTypeId.None;
        public string atlasName = "";
        public AlternativeCharacterSkin[] AlternativeSkins = [];
        public CharacterDef Def = new();
    }

    private sealed class SpellFile
    {
        /// <summary>Only the cards of players have a circle, which shows where they would land.</summary>
        public Color? spellCircleColor = null;

        public SpellDef Def = new();
    }

    /// <summary>The names of the type and of its sprites need not be repeated in the definition.</summary>
    public static CharacterAsset ReadCharacter(string text, string source)
    {
        var file = Json.Read<CharacterFile>(text, source);
        var name = file.typeId.ToString();
        if (file.Def.CharTypeId == new CharacterDef().CharTypeId)
            file.Def.CharTypeId = name;

        var checks = new DefinitionChecks(source) { Owner = file.Def };
        if (file.typeId == CharacterTypeId.None)
            checks.Fault("typeId", "is missing");
        var vfx = checks.Run(nameof(file.Def), file.Def);
        return new CharacterAsset(file.typeId)
        {
            Def = file.Def,
            atlasName = file.atlasName.Length == 0 ? name : file.atlasName,
            AlternativeSkins = file.AlternativeSkins,
            UsedVfxPaths = vfx,
        };
    }

    public static NewSpellAsset ReadSpell(string text, string source)
    {
        var file = Json.Read<SpellFile>(text, source);
        var checks = new DefinitionChecks(source) { IsPlayersCard = file.spellCircleColor is not null };
        if (file.Def.Id == 0)
            checks.Fault("Def.Id", "is missing");
        var vfx = checks.Run(nameof(file.Def), file.Def);
        return new NewSpellAsset(file.Def) { spellCircleColor = file.spellCircleColor ?? Color.White, UsedVfxPaths = vfx };
    }

    public static PassivesDef ReadPassives(string text, string source)
    {
        var passives = Json.Read<PassivesDef>(text, source);
        new DefinitionChecks(source).Run("", passives);
        return passives;
    }
}
