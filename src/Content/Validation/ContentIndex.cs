using System.Text.Json;
using Brightoak.Content.Configuration;
using Brightoak.Content.Maps;
using Brightoak.Rules;
using Proto;

namespace Brightoak.Content.Validation;

/// <summary>What the content's files define, and so what the configuration may name.</summary>
public sealed class ContentIndex
{
    /// <summary>A character has one slot for an ability that its skills use, and drops the second of them.</summary>
    private static readonly PassiveDef.EffectType[] s_slotEffects =
    [
        PassiveDef.EffectType.FreePassiveAbility,
        PassiveDef.EffectType.FreeRegular,
        PassiveDef.EffectType.FreeSpecial,
        PassiveDef.EffectType.ForcePassiveAbility,
    ];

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

    private HashSet<PassiveId> SlotPassives { get; } = [.. SlotPassivesIn(AuthoredJson.Read("passives.json").Items("Passives"))];

    public HashSet<string> Maps { get; } = [.. LevelMaps.Ids];

    public HashSet<string> Music { get; } = [.. SoundCatalogue.Songs.Select(song => SoundCatalogue.MusicPrefix + song)];

    /// <summary>The English entries, by table.</summary>
    public Dictionary<string, Dictionary<string, string>> Texts { get; } =
        s_textTables.ToDictionary(table => table, table => TextTables.Read("en", table));

    /// <summary>Returns those of a hero's skills, learnt and innate, that need its slot for an ability.</summary>
    public IEnumerable<PassiveId> SlotPassivesOf(CharacterTypeId hero, IEnumerable<PassiveId> skills) =>
        Characters.Contains(hero)
            ? SlotPassivesIn(AuthoredJson.Read($"Characters/{hero}.json").GetProperty("Def").Items("CustomPassiveBonuses"))
                .Concat(skills.Where(SlotPassives.Contains))
            : [];

    /// <summary>Returns the names of the characters that a map places or that its rules spawn.</summary>
    public static IEnumerable<string> CharactersOn(string map) => CharactersIn(AuthoredJson.Parse(LevelMaps.Text(map))).Distinct();

    private static IEnumerable<PassiveId> SlotPassivesIn(IEnumerable<JsonElement> passives) =>
        passives
            .Where(passive => s_slotEffects.Contains(passive.Member<PassiveDef.EffectType>("Effect")))
            .Select(passive => passive.Member<PassiveId>("Id"));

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
