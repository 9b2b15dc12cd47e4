namespace Brightoak.Engine;

/// <summary>How far a <see cref="TextEntry"/> is.</summary>
public enum TextEntryStatus
{
    Visible,
    Done,
    Cancelled,

    /// <summary>It went away without the player's doing.</summary>
    FocusLost,
}
