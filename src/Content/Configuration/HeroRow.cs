using Proto;

namespace Brightoak.Content.Configuration;

/// <param name="PlayerLevel">The player level that brings the hero; 1 for the starting party.</param>
public sealed record HeroRow(
    CharacterTypeId Id,
    int PlayerLevel,
    ElementalType Element,
    Rarity Rarity,
    HeroRoleType Role,
    PassiveId[] Passives
);
