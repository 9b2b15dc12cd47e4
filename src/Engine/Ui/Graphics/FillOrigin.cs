namespace Brightoak.Engine;

/// <summary>Where a filled sprite begins: an edge, or a corner for quarter turns.</summary>
public enum FillOrigin
{
    /// <summary>The left edge for horizontal filling, the lower left corner for quarter turns, the lower edge otherwise.</summary>
    Usual,
    Left,
    Right,
    Bottom,
    Top,
    BottomLeft,
    TopLeft,
    TopRight,
    BottomRight,
}
