/*
 * Finds a piece of gear by kind or by Uid, among the stored pieces first and then hero by hero
 * among the worn ones. The public searches share two private helpers that scan one list, and
 * return null when no list has a match.
 */
using Google.Protobuf.Collections;

namespace Proto.Player;

public sealed partial class Inventory
{
    /// <summary>The first piece of a kind: stored ones first, then what the heroes wear.</summary>
    public Types.GearPieceData? FindGear(GearPiece.Types.GearId gearId, bool includedEquippedGear)
    {
        // An empty slot is a piece without a kind.
        if (gearId == GearPiece.Types.GearId.Empty)
            return null;
        if (Find(GearOwned, gearId) is { } stored)
            return stored;
        // The flag is part of the loop condition, so without it no hero is looked at.
        for (var i = 0; includedEquippedGear && i < Heroes.Count; i++)
            if (Find(Heroes[i].Gear, gearId) is { } worn)
                return worn;
        return null;
    }

    public bool OwnsGear(GearPiece.Types.GearId gearId, bool includedEquippedGear) => FindGear(gearId, includedEquippedGear) is not null;

    /// <summary>One certain piece, wherever it is.</summary>
    public Types.GearPieceData? FindGear(uint gearUId)
    {
        // An unset Uid reads as 0, so without this check a search for 0 could return a piece that
        // was never given one.
        if (gearUId == 0)
            return null;
        if (Find(GearOwned, gearUId) is { } stored)
            return stored;
        for (var i = 0; i < Heroes.Count; i++)
            if (Find(Heroes[i].Gear, gearUId) is { } worn)
                return worn;
        return null;
    }

    private static Types.GearPieceData? Find(RepeatedField<Types.GearPieceData> pieces, GearPiece.Types.GearId id)
    {
        for (var i = 0; i < pieces.Count; i++)
            if (pieces[i].Id == id)
                return pieces[i];
        return null;
    }

    private static Types.GearPieceData? Find(RepeatedField<Types.GearPieceData> pieces, uint uid)
    {
        for (var i = 0; i < pieces.Count; i++)
            if (pieces[i].Uid == uid)
                return pieces[i];
        return null;
    }
}
