/// <summary>A rectangle of grid cells.</summary>
public record struct CellRect(int x, int y, int width, int height);
