/*
 * Shows one image at a time and wraps around at both ends. Build loads the sprites and creates the
 * image, and OnStart then shows the first. Both step buttons go through ShowImage, which keeps the
 * index and the picture in step.
 */
using Brightoak.UI;

/// <summary>Pages through a few images.</summary>
public sealed class GalleryScene : DevSceneRoot
{
    public const string Path = "Assets/Scenes/HeroGallery.scene";

    private Sprite?[] _sprites = null!;
    private UiImage _image = null!;
    private int _imageIndex;

    public void ShowImage(int index)
    {
        // Adding the length first keeps the remainder from going negative one step before the
        // start: with three sprites, -1 becomes 2 and 3 becomes 0. The index must not be below
        // minus the length.
        _imageIndex = (index + _sprites.Length) % _sprites.Length;
        Init.SetSprite(_image, _sprites[_imageIndex]);
    }

    public void NextImage() => ShowImage(_imageIndex + 1);

    public void PrevImage() => ShowImage(_imageIndex - 1);

    /// <summary>
    /// Goes back to whatever scene is on the stack and not to a fixed one.
    /// </summary>
    public override void OnBackPressed() => Init.Instance.PopSceneStackAndLoad();

    protected override void Build(UiRect root, UiRect column)
    {
        _sprites = [UiArt.Get("bg_valley"), UiArt.Get("bg_dusk"), UiArt.Get("bg_winter")];
        _image = column.Image(null, 620, 1100);
        var row = column.Row();
        row.DevButton("Previous", PrevImage);
        row.DevButton("Close", OnBackPressed, ButtonRole.Danger);
        row.DevButton("Next", NextImage);
    }

    protected override void OnStart()
    {
        base.OnStart();
        EngineLog.Write(LogLevel.Log, $"{_sprites.Length}");
        ShowImage(0);
    }
}
