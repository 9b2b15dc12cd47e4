namespace Brightoak.Art;

/// <summary>The looks that a map can have. All use the same sprites, recoloured by <see cref="LandscapeColors"/>.</summary>
public enum Landscape
{
    Meadow,
    Town,
    Woods,
    Trail,
    Dungeon,
    Marsh,
    Snow,
    Ashes,
    Tower,
    Keep,
    Spire,
    Grotto,
    Storm,
    Blossom,
    Night,
    Beach,
}
