/*
 * Tells the mouse buttons apart; Left is the default value.
 */
namespace Brightoak.Engine;

public enum PointerButton
{
    Left,
    Right,
    Middle,
}
