namespace Brightoak.Engine;

/// <summary>Where text stands in its box: one value for the height, one for the width.</summary>
[Flags]
public enum TextAlign
{
    AtLeft = 0x1,
    AtCenter = 0x2,
    AtRight = 0x4,

    /// <summary>Centred by what is visible instead of by the letters' advances.</summary>
    AtGeometry = 0x20,

    AtTop = 0x100,
    AtMiddle = 0x200,
    AtBottom = 0x400,

    /// <summary>The visible letters' middle stands in the box's middle.</summary>
    AtMidline = 0x1000,

    /// <summary>The capital letters' middle stands in the box's middle.</summary>
    AtCapline = 0x2000,

    TopLeft = AtTop | AtLeft,
    Top = AtTop | AtCenter,
    TopRight = AtTop | AtRight,
    TopGeoAligned = AtTop | AtGeometry,
    Left = AtMiddle | AtLeft,
    Center = AtMiddle | AtCenter,
    Right = AtMiddle | AtRight,
    CenterGeoAligned = AtMiddle | AtGeometry,
    BottomLeft = AtBottom | AtLeft,
    Bottom = AtBottom | AtCenter,
    BottomRight = AtBottom | AtRight,
    BottomGeoAligned = AtBottom | AtGeometry,
    MidlineLeft = AtMidline | AtLeft,
    Midline = AtMidline | AtCenter,
    MidlineRight = AtMidline | AtRight,
    MidlineGeoAligned = AtMidline | AtGeometry,
    CaplineLeft = AtCapline | AtLeft,
    Capline = AtCapline | AtCenter,
    CaplineRight = AtCapline | AtRight,
}
