namespace Brightoak.Art;

public enum Rarity
{
    Common,
    Rare,
    Epic,
    Legendary,
}
