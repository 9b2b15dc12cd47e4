namespace Brightoak.Art;

internal enum Surface : byte
{
    Cloth,
    Skin,
    Metal,
    Gem,
    Glow,
}
