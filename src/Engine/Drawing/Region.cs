namespace Brightoak.Engine;

/// <summary>A rectangle on the shared pages that hold all sprites and glyphs, in texels from a page's upper left.</summary>
public readonly record struct Region(int Page, int X, int Y, int Width, int Height);
