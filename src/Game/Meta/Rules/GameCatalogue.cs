using Proto;

namespace Brightoak.Rules;

/// <summary>Answers the rules' questions about battle content from the definitions that the game has loaded.</summary>
internal sealed class GameCatalogue : ICatalogue
{
    public IReadOnlyList<GearKind> GearKinds =>
        field ??= [.. World.GearItems.Gear.Select(gear => new GearKind(gear.Id, gear.Type, gear.Rarity, gear.ElementalType))];

    public int GetSpecialAbilityUpgradeCount(CharacterTypeId hero) => hero.GetCharacterDef()?.SpecialAbilityUpgrades?.Length ?? 0;

    public int GetAspectCount(SpellTypeId spell) => spell.GetSpellAssetDef()?.Aspects?.Length ?? 0;
}
