namespace Brightoak.Engine;

/// <summary>A rectangle on the shared pages that hold all sprites and glyphs, in texels from a page's upper left.</summary>
public readonly record struct Region(int Page, int X, int Y, int Width, int Height)
{
    /// <summary>What a draw call must bind: 0 for the first pages, which are layers of one texture, and less for each further page.</summary>
    public int Texture { get; init; }
}
