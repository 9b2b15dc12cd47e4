/*
 * Loads the gear resource once and indexes it by gear id, for the definition of a piece and for
 * the set it belongs to. The public members all go through the Gear property, which builds the
 * GearIndex at first use and again after a reset has cleared s_gear. Lookups of unknown ids give
 * null.
 */
using Proto;
using static Proto.GearPiece.Types;
using DropTableEntry = Proto.DropTables.Types.DropTableEntry;

public static partial class World
{
    private sealed class GearIndex
    {
        public readonly GearItemsDef Items = Load<GearItemsDef>("World/gear");
        public readonly Dictionary<GearId, GearDef> Defs = [];
        public readonly Dictionary<GearId, GearSet> Sets = [];

        /// <summary>
        /// The field initializers have already loaded Items when this runs. Only listed gear is
        /// indexed, so a set member without a definition gets no entry in Sets. A piece may belong
        /// to one set at most.
        /// </summary>
        public GearIndex()
        {
            foreach (var gear in Items.Gear)
            {
                if (!Defs.TryAdd(gear.Id, gear))
                    throw new InvalidDataException($"World/gear lists {gear.Id} twice");
                foreach (var set in Items.GearSets)
                {
                    if (set.Members.Contains(gear.Id) && !Sets.TryAdd(gear.Id, set))
                        throw new InvalidDataException($"World/gear puts {gear.Id} into two sets");
                }
            }
        }
    }

    private static GearIndex? s_gear;

    public static GearItemsDef GearItems => Gear.Items;
    public static Dictionary<GearId, GearDef> GearIdDefMap => Gear.Defs;
    public static Dictionary<GearId, GearSet> GearIdToGearSetMap => Gear.Sets;

    /// <summary>
    /// Assigned only once the constructor has succeeded, so faulty data throws again on the next
    /// access.
    /// </summary>
    private static GearIndex Gear => s_gear ??= new GearIndex();

    public static GearDef? GetGearDef(GearId id) => GearIdDefMap.GetValueOrDefault(id);

    public static GearSet? GetGearSet(GearId gearId) => GearIdToGearSetMap.GetValueOrDefault(gearId);

    /// <summary>The pieces of a rarity that the entry lets drop; all of them without an entry.</summary>
    public static List<GearDef> GetGearInDropTable(DropTableEntry? dropTableEntry, Rarity rarity) =>
        [.. GearItems.Gear.Where(gear => gear.Rarity == rarity && CanDrop(dropTableEntry, gear.Id))];

    /// <summary>
    /// A null mode means there is no entry and nothing is restricted. A mode that is neither
    /// Include nor Exclude lets nothing drop.
    /// </summary>
    private static bool CanDrop(DropTableEntry? entry, GearId id) =>
        entry?.Mode switch
        {
            null => true,
            DropTableEntry.Types.DropTableEntryMode.Include => entry.GearItems.Contains(id),
            DropTableEntry.Types.DropTableEntryMode.Exclude => !entry.GearItems.Contains(id),
            _ => false,
        };
}
