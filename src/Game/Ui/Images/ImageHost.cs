/// <summary>An image that shows one of a fixed list of sprites.</summary>
public class ImageHost : UiImage
{
    public List<Sprite?> Sprites = [];

    /// <summary>An index outside the list changes nothing.</summary>
    public void SelectSpriteByIndex(int idx, bool setNativeSize = false, bool setPivot = false)
    {
        if (idx < 0 || idx >= Sprites.Count)
            return;
        Sprite = Sprites[idx];
        if (setPivot && Sprite is not null)
            Rect.Pivot = Sprite.Pivot;
        if (setNativeSize)
            SetNativeSize();
    }
}
