using System.Text.Json;
using System.Text.Json.Serialization;
using static LocalizationGlobals;

/// <summary>A kind of gear piece, with its bonuses at level 1.</summary>
public sealed class GearDef
{
    public Proto.GearPiece.Types.GearId Id;
    public string ImagePath = "";
    public Proto.GearPiece.Types.GearType Type;
    public Proto.Rarity Rarity;
    public Proto.ElementalType ElementalType;
    public int ReleasedInContentVersion;
    public StatBonusDef Bonuses = new();
    public StatBonusDef SecondaryBonuses = new();
    public StatBonusDef TertiaryBonuses = new();

    /// <summary>
    /// Built on the first read and then kept, so Id must be set before that.
    /// </summary>
    [JsonIgnore]
    public LocalizedKey LocalizedName => field ??= NameKey("ger:", Id);

    /// <summary>
    /// Sums into a new object, because adding onto Bonuses would change the shared definition for
    /// its other readers.
    /// </summary>
    public StatBonusDef GetTotalBonuses()
    {
        var total = new StatBonusDef(Bonuses);
        total.AddBonuses(SecondaryBonuses);
        total.AddBonuses(TertiaryBonuses);
        return total;
    }

    /// <summary>
    /// An id named IronHelm with the prefix "ger:" gives the key "ger:iron_helm". GearSet builds
    /// its names here too.
    /// </summary>
    internal static LocalizedKey NameKey(string prefix, Enum id) =>
        new(LOC_METAGAME_TEXTS, prefix + JsonNamingPolicy.SnakeCaseLower.ConvertName(id.ToString()), null);
}
