public static partial class CombatMaths
{
    /// <summary>
    /// Keys of RANGES. The numbers only name the steps and are not distances, and a new member
    /// needs its own entry there, because the indexer throws for a missing key.
    /// </summary>
    public enum RangeCategory
    {
        None = 0,
        Close = 1,
        Melee = 2,
        VeryShort = 3,
        Short = 4,
        Medium = 5,
        Long = 6,
        Far = 7,
        Distant = 8,
        /// <summary>
        /// Not endless: RANGES gives it 2000 units. INFINITE_RANGE is a separate and much larger
        /// value.
        /// </summary>
        Infinity = 9,
    }

    /// <summary>
    /// Keys of AREAS, which holds diameters. Code that needs a radius has to halve the value, as
    /// CatchArea does: Medium is 400 across and so becomes a circle with a radius of 200.
    /// </summary>
    public enum AreaCategory
    {
        /// <summary>
        /// Has a diameter of 0, so a circle made from it is a single point.
        /// </summary>
        SingleTarget = 0,
        ExtraTiny = 1,
        Tiny = 2,
        ExtraSmall = 3,
        Small = 4,
        MediumSmall = 5,
        Medium = 6,
        Large = 7,
        VeryLarge = 8,
        ExtraLarge = 9,
        Huge = 10,
        Gigantic = 11,
        Extreme = 12,
    }

    /// <summary>
    /// Keys of SPREAD, used for the angle of cones. The angles are full openings, so a test against
    /// the middle direction needs half: Medium, at 45, reaches 22.5 degrees to either side.
    /// </summary>
    public enum SpreadCategory
    {
        /// <summary>
        /// An angle of 0, which leaves a cone only its minimum width.
        /// </summary>
        Line = 0,
        Slim = 1,
        Narrow = 2,
        Small = 3,
        Medium = 4,
        Large = 5,
        Wide = 6,
        Extreme = 7,
    }

    /// <summary>Distances in world units.</summary>
    public static readonly IReadOnlyDictionary<RangeCategory, float> RANGES = new Dictionary<RangeCategory, float>
    {
        [RangeCategory.None] = 0,
        [RangeCategory.Close] = 40,
        [RangeCategory.Melee] = 80,
        [RangeCategory.VeryShort] = 150,
        [RangeCategory.Short] = 220,
        [RangeCategory.Medium] = 340,
        [RangeCategory.Long] = 460,
        [RangeCategory.Far] = 620,
        [RangeCategory.Distant] = 780,
        [RangeCategory.Infinity] = 2000,
    };

    /// <summary>Diameters in world units.</summary>
    public static readonly IReadOnlyDictionary<AreaCategory, float> AREAS = new Dictionary<AreaCategory, float>
    {
        [AreaCategory.SingleTarget] = 0,
        [AreaCategory.ExtraTiny] = 40,
        [AreaCategory.Tiny] = 80,
        [AreaCategory.ExtraSmall] = 150,
        [AreaCategory.Small] = 250,
        [AreaCategory.MediumSmall] = 325,
        [AreaCategory.Medium] = 400,
        [AreaCategory.Large] = 550,
        [AreaCategory.VeryLarge] = 600,
        [AreaCategory.ExtraLarge] = 700,
        [AreaCategory.Huge] = 900,
        [AreaCategory.Gigantic] = 1200,
        [AreaCategory.Extreme] = 2500,
    };

    /// <summary>Opening angles in degrees.</summary>
    public static readonly IReadOnlyDictionary<SpreadCategory, float> SPREAD = new Dictionary<SpreadCategory, float>
    {
        [SpreadCategory.Line] = 0,
        [SpreadCategory.Slim] = 15,
        [SpreadCategory.Narrow] = 20,
        [SpreadCategory.Small] = 35,
        [SpreadCategory.Medium] = 45,
        [SpreadCategory.Large] = 55,
        [SpreadCategory.Wide] = 70,
        [SpreadCategory.Extreme] = 150,
    };
}
