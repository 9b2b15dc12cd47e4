using Proto;
using GearPieceData = Proto.Player.Inventory.Types.GearPieceData;

/// <summary>A player's gear piece as the menus show it.</summary>
public sealed class GearInfo
{
    public GearPieceData GearPiece = new();

    /// <summary><c>None</c> when nobody wears it.</summary>
    public CharacterTypeId Owner;
    public int SlotIndex = -1;
    public bool IsSelected;
    public bool IsNew;
    public string Name = "";
    public GearPiece.Types.GearType Type;

    public static GearInfo CreateEmpty(GearPiece.Types.GearType type) => new() { SlotIndex = 0, Type = type };
}
