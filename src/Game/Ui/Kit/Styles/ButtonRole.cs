namespace Brightoak.UI;

public enum ButtonRole
{
    /// <summary>Gold: the one thing that the screen is for.</summary>
    Primary = Tone.Gold,

    /// <summary>Green: OK, claim, buy.</summary>
    Confirm = Tone.Green,

    /// <summary>Blue: everything else.</summary>
    Neutral = Tone.Blue,

    /// <summary>Red: leave, delete, close.</summary>
    Danger = Tone.Red,

    /// <summary>Purple: offers and advertisements.</summary>
    Special = Tone.Purple,
}
