using Proto;

namespace Brightoak.Content.Configuration;

/// <param name="PlayerLevel">The player level from which chests may hold the spell; 1 for the starting party.</param>
public sealed record SpellRow(SpellTypeId Id, int PlayerLevel, Rarity Rarity);
