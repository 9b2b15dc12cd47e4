/*
 * Lists two scaling modes; an unset value means Fixed.
 */
namespace Brightoak.Engine;

public enum ScaleMode
{
    Fixed,
    WithScreen,
}
