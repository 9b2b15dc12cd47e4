namespace Brightoak.Engine;

/// <summary>A piece of a large texture. Neighbours overlap, so that filtering shows no seam between them.</summary>
/// <param name="Covered">What the piece's texture holds, in fractions of the whole from its lower left.</param>
/// <param name="Shown">The part of that which this piece draws.</param>
public sealed record TextureTile(Texture Texture, Rect Covered, Rect Shown);
