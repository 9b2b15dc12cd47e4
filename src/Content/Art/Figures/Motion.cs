/*
 * Names what a figure is doing; Stand is the zero default.
 */
namespace Brightoak.Content.Art;

internal enum Motion
{
    Stand,
    Walk,
    Attack,
    Special,
    Death,
    Victory,
}
