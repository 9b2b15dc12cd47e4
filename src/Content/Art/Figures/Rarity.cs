/*
 * Grades a figure from Common, the zero default, to Legendary.
 */
namespace Brightoak.Content.Art;

internal enum Rarity
{
    Common,
    Rare,
    Epic,
    Legendary,
}
