/*
 * Gives a MoveEvent its direction; the default value is Left, not None.
 */
namespace Brightoak.Engine;

public enum MoveDirection
{
    Left,
    Up,
    Right,
    Down,
    None,
}
