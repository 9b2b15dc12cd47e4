/// <summary>Grids drawn as text: '#' is a wall, the first line is the row y = 0.</summary>
internal static class Grids
{
    public static AStar Draw(params string[] rows)
    {
        var grid = new AStar(rows[0].Length, rows.Length);
        for (var y = 0; y < rows.Length; y++)
        {
            for (var x = 0; x < rows[y].Length; x++)
                grid.SetBlocked(x, y, rows[y][x] == '#');
        }
        return grid;
    }

    public static string Cells(this AStar.Path path) => string.Join(" ", path.points.Select(p => $"{p.pos.x},{p.pos.y}"));
}
