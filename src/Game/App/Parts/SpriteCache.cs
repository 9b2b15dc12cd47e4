/*
 * Loads sprites by address and shares them by id through one dictionary. A request for an image or
 * a drawer tries the dictionary first; on a miss the target's SpriteHolder loads the sprite, and
 * the callback stores and shows it. Beside the dictionary stands a list of the loads that the
 * cache itself keeps open, and ReleaseAssets empties both together when the active scene changes.
 * Split alpha images take a separate path, a coroutine on the root that uses neither.
 */
using Brightoak.UI;

namespace Brightoak;

/// <summary>Keeps sprites loaded until the active scene changes. Whatever shows one also holds it itself.</summary>
internal sealed class SpriteCache(Init init) : InitPart(init)
{
    private readonly Dictionary<string, Sprite?> _spriteCache = [];
    private readonly List<SpriteLoad> _asyncOperationHandles = [];

    /// <summary>Shows a sprite that the caller already has, in place of any that the image is still waiting for.</summary>
    public static void SetSprite(UiImage image, Sprite? sprite)
    {
        image.Get<SpriteHolder>()?.Cancel();
        image.Sprite = sprite;
        SpriteHolder.Reveal(image, false);
    }

    /// <summary>The image is transparent until the sprite fades in. Of several requests for one image the last wins.</summary>
    public void LoadSpriteFromAddress(UiImage image, string id, Action? completed = null, bool releaseAfterLoad = false)
    {
        if (TakeCached(image, id) is { } cached)
        {
            SetSprite(image, cached);
            completed?.Invoke();
            return;
        }

        // Kept so that the callback can tell whether other code has set a sprite while this one
        // was loading.
        var before = image.Sprite;
        image.Color = image.Color.WithAlpha(0);
        Request(
            image,
            id,
            releaseAfterLoad,
            sprite =>
            {
                // A sprite set in the meantime is newer than this request, so it stays and is
                // revealed without a fade. completed runs either way.
                var wasSetDirectly = image.Sprite != before;
                if (!wasSetDirectly)
                    image.Sprite = sprite;
                SpriteHolder.Reveal(image, !wasSetDirectly);
                completed?.Invoke();
            }
        );
    }

    public void LoadSpriteFromAddress(SpriteDrawer spriteRenderer, string id, Action? completed = null, bool releaseAfterLoad = false)
    {
        if (TakeCached(spriteRenderer, id) is { } cached)
            Show(cached);
        else
            Request(spriteRenderer, id, releaseAfterLoad, Show);

        void Show(Sprite sprite)
        {
            spriteRenderer.Sprite = sprite;
            completed?.Invoke();
        }
    }

    /// <summary>Passes null if the atlas has no such sprite. A failed load is reported silently and passes nothing.</summary>
    public void LoadSprite(string id, Action<Sprite?>? onSpriteLoaded, bool releaseAfterLoad = false)
    {
        var load = new SpriteLoad(id).Then(done =>
        {
            onSpriteLoaded?.Invoke(Cache(id, done));
            if (releaseAfterLoad)
                done.Release();
        });
        // Listed right away and not on completion, so that ReleaseAssets also reaches a load that
        // is still running.
        if (!releaseAfterLoad)
            _asyncOperationHandles.Add(load);
    }

    public void LoadSplitAlphaImageFromAddress(UiImage image, string imageName, Action<bool>? onResult) =>
        _init.Run(LoadSplitAlphaImageFromAddressRoutine(image, imageName, onResult));

    public void OnChangedActiveScene_SpriteLoader(Scene current, Scene next) => ReleaseAssets();

    public void ReleaseAssets()
    {
        foreach (var load in _asyncOperationHandles)
            load.Release();
        _asyncOperationHandles.Clear();
        _spriteCache.Clear();
    }

    private static System.Collections.IEnumerator LoadSplitAlphaImageFromAddressRoutine(
        UiImage image,
        string imageName,
        Action<bool>? onResult
    )
    {
        var load = SplitAlphaImage.LoadAsyncByAddress(imageName).Task;
        yield return Wait.Until(() => load.IsCompleted);

        if (load.IsFaulted)
            ErrorBroker.SilentClientError(
                ErrorBroker.ClientErrorCode.ResourceError,
                "Unable to load split alpha image " + imageName,
                load.Exception.InnerException
            );
        // The image may have been destroyed during the wait. Then onResult is not called at all,
        // whereas a failed load calls it with false.
        if (!Exists(image))
            yield break;
        if (!load.IsFaulted)
            SplitAlphaImage.ApplyToUiImage(load.Result.Color, load.Result.Alpha, image);
        onResult?.Invoke(!load.IsFaulted);
    }

    private Sprite? TakeCached(Component target, string id)
    {
        // An entry can hold null from a failed lookup, or a sprite that no longer exists. Both
        // count as a miss, so the caller loads again.
        if (!_spriteCache.TryGetValue(id, out var sprite) || !Exists(sprite))
            return null;
        SpriteHolder.Of(target).Hold(id);
        return sprite;
    }

    private void Request(Component target, string id, bool releaseAfterLoad, Action<Sprite> show) =>
        SpriteHolder
            .Of(target)
            .Request(
                id,
                load =>
                {
                    // Cache has already logged the failure. show is skipped, and with it the
                    // caller's completed.
                    if (Cache(id, load) is not { } sprite)
                        return;
                    // A second load of the same id, owned by the cache. The holder's load belongs
                    // to the target; this one keeps the sprite for later requests until
                    // ReleaseAssets.
                    if (!releaseAfterLoad && Exists(_init))
                        _asyncOperationHandles.Add(new SpriteLoad(id));
                    show(sprite);
                }
            );

    private Sprite? Cache(string id, SpriteLoad load)
    {
        if (load.Sprite is null)
            Log.AssetAddress.Error(load.FailureMessage);
        return _spriteCache[id] = load.Sprite;
    }
}
