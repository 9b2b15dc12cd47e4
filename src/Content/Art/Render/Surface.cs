namespace Brightoak.Content.Art;

internal enum Surface : byte
{
    Cloth,
    Skin,
    Metal,
    Gem,
    Glow,
}
