namespace Brightoak.Rules;

/// <summary>What all gear pieces with one id have in common.</summary>
public sealed record GearKind(GearPiece.Types.GearId Id, GearPiece.Types.GearType Type, Rarity Rarity, ElementalType Element)
{
    /// <summary>Returns a piece of level 1, as prizes list it.</summary>
    public GearPiece NewPiece() =>
        new()
        {
            Id = Id,
            Type = Type,
            Rarity = Rarity,
            ElementalType = Element,
            Level = 1,
        };
}
