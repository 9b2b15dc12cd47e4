/*
 * Names a figure's mood; Calm is the zero default.
 */
namespace Brightoak.Content.Art;

internal enum Mood
{
    Calm,
    Shout,
    Hurt,
    Out,
    Joy,
}
