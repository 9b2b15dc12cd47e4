namespace Brightoak.UI;

/// <summary>Keeps the sprite that its object shows loaded, also across scene changes, and makes the object's latest request win.</summary>
internal sealed class SpriteHolder : Component
{
    private const float FadeSeconds = 0.15f;

    private SpriteLoad? _shown;
    private SpriteLoad? _pending;

    public static SpriteHolder Of(Component target) => target.Get<SpriteHolder>() ?? target.Object.Add<SpriteHolder>();

    /// <summary>Makes an image opaque. The fade is no tween, because scene changes kill those and modals outlive scenes.</summary>
    public static void Reveal(UiImage image, bool fade)
    {
        image.Color = image.Color.WithAlpha(1);
        image.RenderAlpha = fade && image.ActiveAndEnabled ? 0 : 1;
        if (image.RenderAlpha == 0)
            image.FadeRenderAlpha(1, FadeSeconds, true);
    }

    /// <summary>Starts a request in place of any earlier one. The callback runs once the sprite is there.</summary>
    public void Request(string address, Action<SpriteLoad> loaded)
    {
        Cancel();
        _pending = new SpriteLoad(address).Then(load =>
        {
            if (Exists(this))
            {
                Commit();
                loaded(load);
            }
            else
                load.Release();
        });
    }

    /// <summary>Holds a sprite that is already loaded.</summary>
    public void Hold(string address)
    {
        Cancel();
        _pending = new SpriteLoad(address).FinishNow();
        Commit();
    }

    public void Cancel()
    {
        _pending?.Release();
        _pending = null;
    }

    protected override void OnDestroyed()
    {
        Cancel();
        _shown?.Release();
    }

    private void Commit()
    {
        _shown?.Release();
        _shown = _pending;
        _pending = null;
    }
}
