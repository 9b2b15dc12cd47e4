namespace Brightoak.UI;

public enum ButtonSize
{
    /// <summary>280 x 92: two fit side by side in a modal.</summary>
    Normal,

    /// <summary>180 x 68: in rows of lists.</summary>
    Small,

    /// <summary>380 x 116.</summary>
    Large,
}
