using System.Numerics;

namespace Brightoak.Art;

/// <summary>Where the roads run on the drawn maps. The campaign puts its areas and levels on these points.</summary>
public static class MapLayout
{
    public const int WorldWidth = 2400,
        WorldHeight = 2000,
        AreaWidth = 768,
        AreaHeight = 2400;

    /// <summary>Places on the world map, as distances from its upper right corner.</summary>
    public static readonly Vector2 City = new(1880, 1300),
        Woods = new(1640, 930),
        Trail = new(1240, 720),
        Keep = new(790, 500),
        Tower = new(400, 690),
        Camp = new(1440, 1370),
        Wilds = new(2010, 800);

    /// <summary>How far the road to a place bends away from the straight line, with y up.</summary>
    public static readonly Vector2 AreaBend = new(40, 60);

    /// <summary>A level's place on its area's map, from the lower left corner. A marker stands 20 further right and 20 lower.</summary>
    public static Vector2 Level(int index) => new(360 - MathF.Round(200 * MathF.Cos(index * 1.15f)), 320 + 230 * index);

    /// <summary>The name of an area's map, which has a spot for each of its levels.</summary>
    public static string AreaMap(string area, int levels) => $"{area}_{levels}";

    public static Vector2 LevelBend(int index) => new(index % 2 == 0 ? 50 : -50, 0);
}
