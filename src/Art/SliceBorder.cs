namespace Brightoak.Art;

/// <summary>The edges, in pixels, that keep their size when an image is stretched in nine slices.</summary>
public readonly record struct SliceBorder(int Left, int Top, int Right, int Bottom);
