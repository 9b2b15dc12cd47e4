using System.Text.Json;
using Brightoak.Content.Configuration;
using Brightoak.Content.Maps;
using Brightoak.Rules;
using Proto;

namespace Brightoak.Content.Validation;

/// <summary>What the content's files define, and so what the configuration may name.</summary>
public sealed class ContentIndex
{
    private static readonly string[] s_textTables =
    [
        LocalizationEntries.LOC_GENERAL_TEXTS,
        LocalizationEntries.LOC_METAGAME_TEXTS,
        LocalizationEntries.LOC_TUTORIAL_TEXTS,
        LocalizationEntries.LOC_STORY_TEXTS,
        LocalizationEntries.LOC_DIALOGUE_TEXTS,
        LocalizationEntries.LOC_ALMANAC_TEXTS,
    ];

    public ContentIndex(ICatalogue catalogue)
    {
        Catalogue = catalogue;
        Skins =
        [
            .. from id in Characters
            from skin in AuthoredJson.Read($"Characters/{id}.json").Items("AlternativeSkins")
            select (id, skin.GetProperty("Id").ToString()),
        ];
    }

    public ICatalogue Catalogue { get; }

    public HashSet<CharacterTypeId> Characters { get; } = AuthoredJson.IdsIn<CharacterTypeId>("Characters/");

    public HashSet<(CharacterTypeId Hero, string AssetId)> Skins { get; }

    public HashSet<SpellTypeId> Spells { get; } = AuthoredJson.IdsIn<SpellTypeId>("Spells/");

    public HashSet<PassiveId> Passives { get; } =
    [.. AuthoredJson.Read("passives.json").Items("Passives").Select(passive => passive.Member<PassiveId>("Id"))];

    public HashSet<string> Maps { get; } = [.. LevelMaps.Ids];

    public HashSet<string> Music { get; } = [.. SoundCatalogue.Songs.Select(song => SoundCatalogue.MusicPrefix + song)];

    /// <summary>The English entries, by table.</summary>
    public Dictionary<string, Dictionary<string, string>> Texts { get; } =
        s_textTables.ToDictionary(table => table, table => TextTables.Read("en", table));

    /// <summary>Returns the names of the characters that a map places or that its rules spawn.</summary>
    public static IEnumerable<string> CharactersOn(string map) => CharactersIn(AuthoredJson.Parse(LevelMaps.Text(map))).Distinct();

    private static IEnumerable<string> CharactersIn(JsonElement element) =>
        element.ValueKind switch
        {
            JsonValueKind.Array => element.EnumerateArray().SelectMany(CharactersIn),
            JsonValueKind.Object => element.EnumerateObject().SelectMany(CharactersIn),
            _ => [],
        };

    private static IEnumerable<string> CharactersIn(JsonProperty property) =>
        (property.Name, property.Value.ValueKind) switch
        {
            ("Characters", JsonValueKind.Object) => property
                .Value.EnumerateObject()
                .Select(letter => letter.Value.GetProperty("Type").ToString()),
            (var name, JsonValueKind.String) when name.EndsWith("character", StringComparison.OrdinalIgnoreCase) =>
            [
                property.Value.ToString(),
            ],
            _ => CharactersIn(property.Value),
        };
}
