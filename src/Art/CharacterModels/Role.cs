namespace Brightoak.Art;

/// <summary>What a two-legged character wears.</summary>
internal enum Role
{
    Tank,
    Archer,
    Healer,
    Mage,
    Rogue,
    Brawler,
}
