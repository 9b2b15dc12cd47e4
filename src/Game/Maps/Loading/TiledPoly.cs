namespace LevelData.Tiled;

/// <summary>An outline, or a line when it is not closed.</summary>
internal readonly record struct TiledPoly(string Name, string Type, bool Closed, Vec2[] Poly);
