namespace Brightoak.Art;

internal enum Rarity
{
    Common,
    Rare,
    Epic,
    Legendary,
}
