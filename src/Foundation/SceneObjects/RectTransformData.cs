namespace Morrowen.Utils.Runtime;

/// <summary>Stores a rectangle's anchors and position, to restore them later.</summary>
public readonly struct RectTransformData(UiRect rect)
{
    public readonly Vec2 anchorMin = rect.AnchorMin;
    public readonly Vec2 anchorMax = rect.AnchorMax;
    public readonly Vec2 anchoredPosition = rect.AnchoredPosition;
    public readonly Vec2 sizeDelta = rect.SizeDelta;

    public void SetData(UiRect rect)
    {
        rect.AnchorMin = anchorMin;
        rect.AnchorMax = anchorMax;
        rect.AnchoredPosition = anchoredPosition;
        rect.SizeDelta = sizeDelta;
    }
}
