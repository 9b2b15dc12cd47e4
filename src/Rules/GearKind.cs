namespace Brightoak.Rules;

/// <summary>What all gear pieces with one id have in common.</summary>
public sealed record GearKind(GearPiece.Types.GearId Id, GearPiece.Types.GearType Type, Rarity Rarity, ElementalType Element);
