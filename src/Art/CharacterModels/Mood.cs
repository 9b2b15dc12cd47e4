namespace Brightoak.Art;

internal enum Mood
{
    Calm,
    Shout,
    Hurt,
    Out,
    Joy,
}
