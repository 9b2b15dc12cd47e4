namespace Brightoak.Viewers;

/// <summary>
/// For developers: all effects side by side on a meadow, each on a character and again and again. The arrow keys move the view.
/// </summary>
public static class EffectGallery
{
    public const string Address = "Assets/Scenes/Effects.scene";

    /// <summary>Units of the world between two effects.</summary>
    public const float Cell = 250;

    /// <summary>Opens the gallery on the given effect ids and the template of the floating texts.</summary>
    public static void Open(IEnumerable<string> effectIds, string textsAddress)
    {
        Scenes.Register(Address, () => Build(effectIds, textsAddress));
        Scenes.Load(Address, true);
    }

    private static void Build(IEnumerable<string> effectIds, string textsAddress)
    {
        Screen.MaxAspect = 0;
        var camera = New("Camera").Add<Camera>();
        camera.IsMain = true;
        camera.Clear = Color.FromHex("98C859");
        camera.Transform.LocalPosition = new Vec3(0, 0, -100);
        camera.LayerMask = Layers.Mask(Layers.Default, Layers.Tiled, Layers.TiledEffects, Layers.Effects);
        var texts = New("Texts camera", camera.Transform).Add<Camera>();
        texts.Depth = 1;
        texts.LayerMask = Layers.Mask(Layers.Ui);
        camera.Object.Add<GalleryView>().Texts = texts;
        var cells = New("Effects").Add<GalleryCells>();
        cells.Texts = texts;
        cells.EffectIds = effectIds;
        cells.TextsAddress = textsAddress;
    }
}
