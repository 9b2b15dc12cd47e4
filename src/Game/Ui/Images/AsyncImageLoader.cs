using Brightoak.UI;

/// <summary>Fills an image by address. The image is invisible until its sprite is there, and only the latest request counts.</summary>
public class AsyncImageLoader : Component
{
    public enum EReleaseAssetType
    {
        AfterLoad = 0,
        OnDestroy = 1,
        OnDisable = 2,
    }

    public UiImage? _image;
    public EReleaseAssetType _whenToReleaseAssets = EReleaseAssetType.OnDestroy;

    private readonly Dictionary<string, Sprite?> _cache = [];
    private readonly List<SpriteLoad> _asyncOperationHandles = [];
    private bool _hasSetAlpha;
    private string? _lastRequestedAddress;

    public UiImage Image => (_image ??= Get<UiImage>())!;

    /// <summary>An address that is loaded when the loader wakes.</summary>
    public string? ImageToLoad { get; set; }

    /// <summary>The callback runs once the sprite is shown: never if the load fails or a later request replaces it.</summary>
    public void LoadSpriteByAddress(string id, bool useFadeIn = true, Action? completed = null)
    {
        if (!Exists(Image))
            return;

        _lastRequestedAddress = id;
        if (_cache.TryGetValue(id, out var cached) && Exists(cached))
        {
            Show(cached, false);
            completed?.Invoke();
            return;
        }

        Hide();
        _asyncOperationHandles.Add(new SpriteLoad(id).Then(load => OnLoaded(id, load, useFadeIn, completed)));
    }

    public void SetFullAlpha()
    {
        _hasSetAlpha = true;
        if (Exists(Image))
            SpriteHolder.Reveal(Image, false);
    }

    public void SetStaticSprite(Sprite? sprite)
    {
        _lastRequestedAddress = null;
        if (Exists(Image))
            Show(sprite, false);
    }

    /// <summary>Releases all loads, also those in flight. With <paramref name="destroySprites"/> the cached sprites are dropped too.</summary>
    public void ReleaseAssets(bool destroySprites)
    {
        foreach (var load in _asyncOperationHandles)
            load.Release();
        _asyncOperationHandles.Clear();
        if (destroySprites)
            _cache.Clear();
    }

    protected override void OnWake()
    {
        if (!Exists(Image))
            return;
        if (!_hasSetAlpha)
            Hide();
        if (!string.IsNullOrEmpty(ImageToLoad) && _lastRequestedAddress is null)
            LoadSpriteByAddress(ImageToLoad);
    }

    protected override void OnDisabled()
    {
        if (_whenToReleaseAssets == EReleaseAssetType.OnDisable)
            ReleaseAssets(true);
    }

    protected override void OnDestroyed() => ReleaseAssets(true);

    private void OnLoaded(string id, SpriteLoad load, bool useFadeIn, Action? completed)
    {
        if (id != _lastRequestedAddress || !Exists(Image))
            return;
        if ((_cache[id] = load.Sprite) is null)
            EngineLog.Write(LogLevel.Error, "Can not find sprite in sprite atlas, ID=" + id);

        // Released assets are unloaded at once, so the sprite on screen needs a hold of its own.
        if (_whenToReleaseAssets != EReleaseAssetType.OnDestroy)
            SpriteHolder.Of(this).Hold(id);
        Show(load.Sprite, useFadeIn);
        if (_whenToReleaseAssets == EReleaseAssetType.AfterLoad)
            ReleaseAssets(true);
        completed?.Invoke();
    }

    private void Show(Sprite? sprite, bool fade)
    {
        Image.Sprite = sprite;
        _hasSetAlpha = true;
        SpriteHolder.Reveal(Image, fade);
    }

    private void Hide()
    {
        Image.Color = Image.Color.WithAlpha(0);
        _hasSetAlpha = false;
    }
}
