using System.Text.Json.Serialization;

/// <summary>Gear pieces that give further bonuses when one hero wears several of them.</summary>
public sealed class GearSet
{
    public Proto.GearPiece.Types.GearSetId Id;
    public Proto.GearPiece.Types.GearId[] Members = [];
    public GearSetBonus[] Bonuses = [];

    [JsonIgnore]
    public LocalizationGlobals.LocalizedKey LocalizedName => field ??= GearDef.NameKey("grs:", Id);
}
