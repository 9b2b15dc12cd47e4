using System.Reflection;
using Brightoak.Art;

namespace Brightoak.Content;

/// <summary>
/// Finds a drawing for every address that asks for one: characters in all their looks, atlases, and single sprites, which are files by
/// their names ("SideEffectIcons/icon_daze.png") or begin with "Art/".
/// </summary>
public static class ArtCatalogue
{
    private const string PicturePrefix = "Art/",
        PictureEnd = ".png",
        EncodedEnd = ".bytes";

    private static readonly Lazy<ArtStore> s_store = new(static () => new ArtStore(Path.Combine(App.CacheFolder, "art"), Version!));

    private static readonly Lazy<ArtStore> s_figureStore = new(static () =>
        new ArtStore(Path.Combine(App.CacheFolder, "characters"), BuildStamp("FigureVersion"))
    );

    /// <summary>Changes with the generator's code.</summary>
    public static string Version { get; } = BuildStamp("ArtVersion");

    public static ArtStore Store => s_store.Value;

    /// <summary>Character sprites take longest to draw, so they have a version of their own, which a change to an icon leaves alone.</summary>
    public static ArtStore FigureStore => s_figureStore.Value;

    public static void Register()
    {
        var others = Catalogue.RegisterOnDemand;
        Catalogue.RegisterOnDemand = key => RegisterDrawn(key) || others?.Invoke(key) == true;
        foreach (var banner in Pictures.ClanBannerNames)
            Catalogue.Add(
                Globals.GetClanBannerImageAddress(banner),
                () => ToSprite(Drawing($"{Globals.CLANS_BANNERS_ADDRESS}/{banner}"), banner),
                Globals.ADDRESS_CLAN_BANNERS_LABEL
            );
    }

    /// <summary>A sprite of a drawn sprite, which owns its texture.</summary>
    public static Sprite ToSprite(Picture picture, string name, float pixelsPerUnit = 1) =>
        new()
        {
            Name = name,
            Texture = new Texture(picture.Width, picture.Height, () => picture.Pixels) { Name = name },
            OwnsTexture = true,
            Rect = new Rect(0, 0, picture.Width, picture.Height),
            Pivot = new Vec2(picture.Pivot.X / picture.Width, 1 - picture.Pivot.Y / picture.Height),
            Border = new Border(picture.Border.Left, picture.Border.Bottom, picture.Border.Right, picture.Border.Top),
            PixelsPerUnit = pixelsPerUnit,
        };

    /// <summary>A hash of generator code that the build stores in this assembly.</summary>
    internal static string BuildStamp(string key) =>
        typeof(ArtCatalogue).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().First(a => a.Key == key).Value!;

    private static bool RegisterDrawn(string key)
    {
        if (FigureAssets.FindSprites(key) is { } sprites)
            Catalogue.Add(key, sprites);
        else if (FigureAssets.FindMeta(key) is { } meta)
            Catalogue.Add(key, meta);
        else if (Atlases.Find(key) is { } atlas)
            Catalogue.Add(key, atlas);
        else if (LevelAtlases.Find(key) is { } level)
            Catalogue.Add(key, level);
        else if (PictureName(key) is { } name)
            Catalogue.Add(key, () => ToSprite(Drawing(name), name));
        else if (key.EndsWith(EncodedEnd))
            Catalogue.Add(key, () => Encode(key[..^EncodedEnd.Length]));
        else
            return false;
        return true;
    }

    private static Picture Drawing(string name) => Store.Picture(name, () => Pictures.Draw(name));

    /// <summary>The endings "_c" and "_a" ask for the colour and the alpha half of a split image.</summary>
    private static byte[] Encode(string name) =>
        (name.EndsWith("_a") ? Drawing(name[..^2]).AlphaMask() : Drawing(name.EndsWith("_c") ? name[..^2] : name)).ToPng();

    private static string? PictureName(string key) =>
        key.StartsWith(PicturePrefix) && key.Length > PicturePrefix.Length ? key[PicturePrefix.Length..]
        : key.EndsWith(PictureEnd) && key.Length > PictureEnd.Length ? key[..^PictureEnd.Length]
        : key == Init.SplashAddress ? "splash_image"
        : null;
}
