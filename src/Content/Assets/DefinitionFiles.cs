using CharacterAssets;

namespace Brightoak.Content;

/// <summary>The authored characters, spells and passives, which the build puts into this assembly.</summary>
public static class DefinitionFiles
{
    /// <summary>The number of embedded content files.</summary>
    internal static int Count => typeof(DefinitionFiles).Assembly.GetManifestResourceNames().Length;

    /// <summary>All of it, ready to become the catalogue of the program.</summary>
    public static NewCharacterAssets ReadCatalogue() => new(ReadCharacters(), ReadSpells(), ReadPassives());

    public static CharacterAsset[] ReadCharacters() =>
        ReadAll(
            "Characters/",
            static (text, name) => Named(name, DefinitionReader.ReadCharacter(text, name), static character => character.typeId)
        );

    public static NewSpellAsset[] ReadSpells() =>
        ReadAll("Spells/", static (text, name) => Named(name, DefinitionReader.ReadSpell(text, name), static spell => spell.Def.Id));

    public static PassivesDef ReadPassives() => DefinitionReader.ReadPassives(Text("passives.json"), "passives.json");

    /// <summary>The text key of a character's name.</summary>
    internal static LocalizationGlobals.LocalizedKey NameOf(string characterType) =>
        new CharacterAsset(Enum.Parse<Proto.CharacterTypeId>(characterType)).LocalizedName;

    /// <summary>Skips unknown keys as <see cref="World"/> does, so that both use the same generated reader.</summary>
    internal static GearItemsDef ReadGear() => Json.Read<GearItemsDef>(Text("World/gear.json"), "World/gear.json", skipUnknown: true);

    /// <summary>Registers the text resources that <see cref="World"/> reads, such as "World/gear".</summary>
    public static void RegisterWorld()
    {
        foreach (var (name, text) in ReadAll("World/", static (text, name) => (name, text)))
            Catalogue.AddReady(Path.ChangeExtension(name, null), text);
    }

    /// <summary>Refuses a file with another's id, which a copied file easily keeps.</summary>
    private static T Named<T>(string file, T definition, Func<T, Enum> idOf) =>
        Path.GetFileNameWithoutExtension(file) == $"{idOf(definition)}"
            ? definition
            : throw new FormatException($"{file}: holds the id {idOf(definition)} instead of its own name");

    private static T[] ReadAll<T>(string folder, Func<string, string, T> read) =>
        [
            .. typeof(DefinitionFiles)
                .Assembly.GetManifestResourceNames()
                .Where(name => name.StartsWith(folder))
                .Order(StringComparer.Ordinal)
                .Select(name => read(Text(name), name)),
        ];

    private static string Text(string name)
    {
        using var reader = new StreamReader(typeof(DefinitionFiles).Assembly.GetManifestResourceStream(name)!);
        return reader.ReadToEnd();
    }
}
