namespace Brightoak.Engine;

/// <summary>The state of a <see cref="TextEntry"/>.</summary>
public enum TextEntryStatus
{
    Visible,
    Done,
    Cancelled,

    /// <summary>It was closed by something other than the player.</summary>
    FocusLost,
}
