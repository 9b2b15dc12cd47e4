// Colours for tools that draw the grid.
public sealed partial class AStar
{
    /// <summary>Grey in the open and red inside walls, brighter with the distance from the wall's edge.</summary>
    public static Color32 GetDebugColorForDistance(int distance)
    {
        var brightness = (byte)Math.Min(Math.Abs(distance) * 255 / 16 + 32, 255);
        return distance < 0 ? new Color32(brightness, 0, 0, 255) : new Color32(brightness, brightness, brightness, 255);
    }

    /// <summary>An island always gets the same colour.</summary>
    public static Color32 GetDebugColorForIsland(int island)
    {
        var random = new Random(island);
        return new Color32((byte)random.Next(256), (byte)random.Next(256), (byte)random.Next(256), 255);
    }
}
