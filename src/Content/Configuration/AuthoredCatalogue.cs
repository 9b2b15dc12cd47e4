using Brightoak.Rules;
using Proto;

namespace Brightoak.Content.Configuration;

/// <summary>What the server's rules need to know of the definition files.</summary>
internal sealed class AuthoredCatalogue : ICatalogue
{
    private readonly Dictionary<CharacterTypeId, int> _powerUpgrades = AuthoredJson
        .IdsIn<CharacterTypeId>("Characters/")
        .Intersect(Roster.Heroes.Select(row => row.Id))
        .ToDictionary(
            hero => hero,
            hero => AuthoredJson.Read($"Characters/{hero}.json").GetProperty("Def").Items("SpecialAbilityUpgrades").Count()
        );

    public IReadOnlyList<GearKind> GearKinds { get; } =
    [
        .. AuthoredJson
            .Read("World/gear.json")
            .Items("Gear")
            .Select(gear => new GearKind(
                gear.Member<GearPiece.Types.GearId>("Id"),
                gear.Member<GearPiece.Types.GearType>("Type"),
                gear.Member<Rarity>("Rarity"),
                gear.Member<ElementalType>("ElementalType")
            )),
    ];

    public int GetSpecialAbilityUpgradeCount(CharacterTypeId hero) => _powerUpgrades.GetValueOrDefault(hero);

    /// <summary>No call sells an aspect, so the server needs none.</summary>
    public int GetAspectCount(SpellTypeId spell) => 0;
}
