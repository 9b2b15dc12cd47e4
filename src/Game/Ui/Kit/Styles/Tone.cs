namespace Brightoak.UI;

/// <summary>The colours in which ribbons, bars and buttons are drawn.</summary>
public enum Tone
{
    Green,
    Gold,
    Blue,
    Red,
    Purple,
    Grey,
}
