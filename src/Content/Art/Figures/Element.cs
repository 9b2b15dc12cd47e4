/*
 * Names a figure's element; Person casts a picked number to it.
 */
namespace Brightoak.Content.Art;

internal enum Element
{
    Fire,
    Water,
    Nature,
    Light,
    Shadow,
}
