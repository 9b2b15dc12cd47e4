using System.Text.Json;
using Brightoak.Content.Maps;
using Brightoak.Rules;
using Proto;

namespace Brightoak.Content.Configuration;

/// <summary>
/// Which definitions and maps exist. It reads the JSON itself instead of asking the game's catalogue, because a session
/// server runs without the engine.
/// </summary>
public sealed class AuthoredFiles : ICatalogue
{
    private static readonly JsonDocumentOptions s_json = new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };

    private readonly Dictionary<CharacterTypeId, int> _powerUpgrades;

    private AuthoredFiles()
    {
        Characters = IdsIn<CharacterTypeId>("Characters/");
        Spells = IdsIn<SpellTypeId>("Spells/");
        Maps = LevelMaps.Ids.ToHashSet(StringComparer.OrdinalIgnoreCase);
        Passives = Parse("passives.json")
            .GetProperty("Passives")
            .EnumerateArray()
            .Select(passive => Member<PassiveId>(passive, "Id"))
            .ToHashSet();
        GearKinds =
        [
            .. Parse("World/gear.json")
                .GetProperty("Gear")
                .EnumerateArray()
                .Select(gear => new GearKind(
                    Member<GearPiece.Types.GearId>(gear, "Id"),
                    Member<GearPiece.Types.GearType>(gear, "Type"),
                    Member<Rarity>(gear, "Rarity"),
                    Member<ElementalType>(gear, "ElementalType")
                )),
        ];
        _powerUpgrades = Roster
            .PlannedHeroes.Select(row => row.Id)
            .Where(Characters.Contains)
            .ToDictionary(hero => hero, CountPowerUpgrades);
    }

    public IReadOnlySet<CharacterTypeId> Characters { get; }

    public IReadOnlySet<SpellTypeId> Spells { get; }

    public IReadOnlySet<PassiveId> Passives { get; }

    public IReadOnlySet<string> Maps { get; }

    public IReadOnlyList<GearKind> GearKinds { get; }

    public static AuthoredFiles Read() => new();

    /// <summary>Returns the id of a map if it exists, else that of its stand-in.</summary>
    public string Map(string id, string standIn = MapIds.StandIn) => Maps.Contains(id) ? id : standIn;

    public int GetSpecialAbilityUpgradeCount(CharacterTypeId hero) => _powerUpgrades.GetValueOrDefault(hero);

    /// <summary>No call sells an aspect, so the server needs none.</summary>
    public int GetAspectCount(SpellTypeId spell) => 0;

    private static HashSet<T> IdsIn<T>(string folder)
        where T : struct, Enum =>
        [
            .. typeof(AuthoredFiles)
                .Assembly.GetManifestResourceNames()
                .Where(name => name.StartsWith(folder))
                .Select(name => Enum.TryParse<T>(Path.GetFileNameWithoutExtension(name), out var id) ? id : (T?)null)
                .OfType<T>(),
        ];

    private static int CountPowerUpgrades(CharacterTypeId hero) =>
        Parse($"Characters/{hero}.json").GetProperty("Def").TryGetProperty("SpecialAbilityUpgrades", out var upgrades)
            ? upgrades.GetArrayLength()
            : 0;

    private static T Member<T>(JsonElement owner, string name)
        where T : struct, Enum => owner.TryGetProperty(name, out var value) ? Enum.Parse<T>(value.ToString()) : default;

    private static JsonElement Parse(string resource)
    {
        using var stream = typeof(AuthoredFiles).Assembly.GetManifestResourceStream(resource)!;
        using var document = JsonDocument.Parse(stream, s_json);
        return document.RootElement.Clone();
    }
}
