namespace Brightoak.Engine;

/// <summary>A drawn glyph on the pages; left and top count in pixels from its start on the baseline.</summary>
internal readonly record struct CachedGlyph(Region Region, int Left, int Top);
