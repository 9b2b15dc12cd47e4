namespace Brightoak.UI;

public enum PanelStyle
{
    /// <summary>No background.</summary>
    None,

    /// <summary>Paper in a violet frame with studs, as around a modal.</summary>
    Framed,

    /// <summary>Raised paper: rows and tiles.</summary>
    Paper,

    /// <summary>Sunken paper: a section on paper, or the ground of a list.</summary>
    Inset,

    /// <summary>Golden paper: the player's own row, a reward that is ready.</summary>
    Highlight,
    Violet,
    Dark,

    /// <summary>Translucent, for text over scenery.</summary>
    Shade,

    /// <summary>A white speech bubble.</summary>
    Bubble,
}
