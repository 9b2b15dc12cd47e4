/*
 * Names the sides of a scrollable area that callers can refer to.
 */
namespace Brightoak.Engine;

public enum ScrollEdge
{
    Top,
    Bottom,
    Left,
    Right,
}
