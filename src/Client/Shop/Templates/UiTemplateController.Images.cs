/*
 * Puts sprites from the server's image records on authored images, and recolours or greys them.
 * The overloads that take a loader go through Load, which shows or hides the widget and starts
 * loading by address; those that take a ready sprite go through Show. Both end in Arrange, which
 * sets aspect, material, position and size, and is skipped when there is no record.
 * ApplyMaterialConfig gives an image a material copy on first use, and the controller keeps the
 * copies until OnDestroyed destroys them.
 */
using Proto.Ui;

public abstract partial class UiTemplateController
{
    private const string GreyKeyword = "GREYSCALE";
    private const string RecolorKeyword = "HUESAT";

    /// <summary>
    /// Holds one copy per image, so that switching keywords here can't change other images that
    /// share the authored material.
    /// </summary>
    private readonly Dictionary<UiImage, Material> _materialsToDestroy = [];

    /// <summary>Turns "atlas/sprite" into an address. Returns null for an empty or invalid reference.</summary>
    public static string? GetSpriteAddress(string imageRef)
    {
        var address = Globals.GetCheckedSpriteAddress(imageRef);
        // An empty reference is a normal way to name no sprite, so only other bad references are
        // logged.
        if (address is null && imageRef != "")
            Log.Shop.Error($"UI Templating Error: Invalid image ref/address format of '{imageRef}'. Correct format is 'atlas/sprite'");
        return address;
    }

    /// <summary>Returns whether there was a record to apply.</summary>
    public bool SetupImage(AsyncImageLoader? loader, UiTemplateImage? image, bool imageObjectContainsFallback = false)
    {
        if (loader is null || !Load(loader, image?.Address, imageObjectContainsFallback))
            return false;
        Arrange(loader.Image, image!);
        return true;
    }

    /// <inheritdoc cref="SetupImage(AsyncImageLoader?, UiTemplateImage?, bool)"/>
    public bool SetupImage(AsyncImageLoader? loader, UiTemplateImageEx? image, bool imageObjectContainsFallback = false)
    {
        if (loader is null || !Load(loader, image?.Address, imageObjectContainsFallback))
            return false;
        Arrange(loader.Image, image!);
        return true;
    }

    /// <summary>Shows a sprite that the caller has. Returns whether there is one.</summary>
    public bool SetupImage(UiImage? target, UiTemplateImage? image, Sprite? sprite, bool imageObjectContainsFallback = false)
    {
        var isShown = Show(target, sprite, imageObjectContainsFallback);
        if (isShown && image is not null)
            Arrange(target!, image);
        return isShown;
    }

    /// <inheritdoc cref="SetupImage(UiImage?, UiTemplateImage?, Sprite?, bool)"/>
    public bool SetupImage(UiImage? target, UiTemplateImageEx? image, Sprite? sprite, bool imageObjectContainsFallback = false)
    {
        var isShown = Show(target, sprite, imageObjectContainsFallback);
        if (isShown && image is not null)
            Arrange(target!, image);
        return isShown;
    }

    /// <summary>Recolours or greys an image on a material of its own, or undoes both.</summary>
    public void ApplyMaterialConfig(UiImage image, ImageModConfig? config)
    {
        if (!_materialsToDestroy.TryGetValue(image, out var material))
            image.Material = _materialsToDestroy[image] = material = image.Material?.Copy() ?? new Material("Sprite");
        // The shader reads hue, saturation and brightness from the colour channels.
        if (config?.Recolor is { } hsb)
            image.Color = new Color(hsb.Hue / 255f, hsb.Saturation / 255f, hsb.Brightness / 255f);
        else if (material.HasKeyword(RecolorKeyword))
            image.Color = Color.White.WithAlpha(image.Color.a);
        // The keywords change last: the branch above needs the old value to know whether the
        // material was recoloured before. It resets the colour to white only then, so that an
        // authored tint survives.
        material.SetKeyword(RecolorKeyword, config?.Recolor is not null);
        material.SetKeyword(GreyKeyword, config?.GreyScale is true);
    }

    /// <summary>
    /// An override in a subclass has to call this one, or the material copies stay behind.
    /// </summary>
    protected override void OnDestroyed()
    {
        foreach (var material in _materialsToDestroy.Values)
            Destroy(material);
        _materialsToDestroy.Clear();
    }

    /// <summary>An invalid reference leaves the authored sprite.</summary>
    protected static void LoadOrKeep(AsyncImageLoader? loader, string imageRef)
    {
        if (GetSpriteAddress(imageRef) is { } address)
            loader?.LoadSpriteByAddress(address);
        else if (loader?.Image.Sprite is not null)
            loader.SetFullAlpha();
    }

    /// <summary>
    /// Returns whether there is a record, not whether a sprite was found. A null reference hides
    /// the widget, unless it holds a fallback: then it goes on as an empty reference, which brings
    /// the authored sprite to full alpha.
    /// </summary>
    private static bool Load(AsyncImageLoader loader, string? imageRef, bool containsFallback)
    {
        if (ShowIfDescribed(loader, imageRef, containsFallback) || containsFallback)
            LoadOrKeep(loader, imageRef ?? "");
        return imageRef is not null;
    }

    /// <summary>
    /// With no sprite, the widget is hidden, or left as it is if it holds a fallback. False then
    /// keeps the caller from arranging it.
    /// </summary>
    private static bool Show(UiImage? target, Sprite? sprite, bool containsFallback)
    {
        if (target is null || !ShowIfDescribed(target, sprite, containsFallback))
            return false;
        Init.SetSprite(target, sprite);
        return true;
    }

    private void Arrange(UiImage target, UiTemplateImage image)
    {
        target.PreserveAspect = !image.StretchToFit;
        ApplyMaterialConfig(target, image.ImageMod);
        // Only in this form of the record does y grow downwards.
        target.Object.Rect.AnchoredPosition = new Vec2(image.X, -image.Y);
        // A size counts only if both sides are positive: 200 by 0 keeps the authored width and
        // height.
        if (image.Width <= 0 || image.Height <= 0)
            return;
        target.Object.Rect.SetSizeKeepingAnchors(0, image.Width);
        target.Object.Rect.SetSizeKeepingAnchors(1, image.Height);
    }

    private void Arrange(UiImage target, UiTemplateImageEx image)
    {
        target.PreserveAspect = !image.StretchToFit;
        ApplyMaterialConfig(target, image.ImageMod);
        var rect = target.Object.Rect;
        // Here an absent vector, not a zero, keeps the authored value.
        rect.AnchoredPosition = ToVector(image.Pos) ?? rect.AnchoredPosition;
        rect.SizeDelta = ToVector(image.Size) ?? rect.SizeDelta;
    }
}
