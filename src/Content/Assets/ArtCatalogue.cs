using System.Reflection;
using Brightoak.Art;

namespace Brightoak.Content;

/// <summary>
/// Resolves art addresses: characters in all their skins, atlases, and single sprites, which have file names
/// ("SideEffectIcons/icon_daze.png") or begin with "Art/".
/// </summary>
public static class ArtCatalogue
{
    private const string SpritePrefix = "Art/",
        SpriteEnd = ".png",
        EncodedEnd = ".bytes";

    private static readonly Lazy<ArtStore> s_store = new(static () =>
    {
        PreparedFile.Unpack();
        return new ArtStore(Path.Combine(App.CacheFolder, "art"), Version!);
    });

    private static readonly Lazy<ArtStore> s_characterStore = new(static () =>
    {
        PreparedFile.UnpackCharacters();
        return new ArtStore(Path.Combine(App.CacheFolder, "characters"), CharacterVersion!);
    });

    /// <summary>Changes with the generator's code.</summary>
    public static string Version { get; } = BuildStamp("ArtVersion");

    public static ArtStore Store => s_store.Value;

    public static ArtStore CharacterStore => s_characterStore.Value;

    /// <summary>Character sprites take longest to draw, so they have a version of their own, which a change to an icon leaves alone.</summary>
    internal static string CharacterVersion { get; } = BuildStamp("CharacterVersion");

    public static void Register()
    {
        var others = Catalogue.RegisterOnDemand;
        Catalogue.RegisterOnDemand = key => RegisterDrawn(key) || others?.Invoke(key) == true;
        foreach (var banner in SpriteArt.ClanBannerNames)
            Catalogue.Add(
                Globals.GetClanBannerImageAddress(banner),
                () => ToSprite(Drawing($"{Globals.CLANS_BANNERS_ADDRESS}/{banner}"), banner),
                Globals.ADDRESS_CLAN_BANNERS_LABEL
            );
    }

    /// <summary>Wraps a bitmap in a sprite that owns its texture.</summary>
    public static Sprite ToSprite(Bitmap bitmap, string name, float pixelsPerUnit = 1) =>
        new()
        {
            Name = name,
            Texture = new Texture(bitmap.Width, bitmap.Height, bitmap.CopyTo)
            {
                Name = name,
                Tiles = (bitmap as PackedBitmap)?.Packed.CreateTiles() ?? [],
            },
            OwnsTexture = true,
            Rect = new Rect(0, 0, bitmap.Width, bitmap.Height),
            Pivot = new Vec2(bitmap.Pivot.X / bitmap.Width, 1 - bitmap.Pivot.Y / bitmap.Height),
            Border = new Border(bitmap.Border.Left, bitmap.Border.Bottom, bitmap.Border.Right, bitmap.Border.Top),
            PixelsPerUnit = pixelsPerUnit,
        };

    /// <summary>A hash of generator code that the build stores in this assembly.</summary>
    internal static string BuildStamp(string key) =>
        typeof(ArtCatalogue).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().First(a => a.Key == key).Value!;

    /// <summary>Draws a single sprite, or one of an atlas without a fixed list, into the cache.</summary>
    internal static void Prepare(string address)
    {
        var name = SpriteName(address) ?? address;
        Store.Prepare(name, () => SpriteArt.Draw(name));
    }

    internal static Bitmap Drawing(string name) => Store.PackedBitmap(name, () => SpriteArt.Draw(name));

    private static bool RegisterDrawn(string key)
    {
        if (CharacterArtAssets.FindSprites(key) is { } sprites)
            Catalogue.Add(key, sprites);
        else if (CharacterArtAssets.FindMeta(key) is { } meta)
            Catalogue.Add(key, meta);
        else if (Atlases.Find(key) is { } atlas)
            Catalogue.Add(key, atlas);
        else if (LevelAtlases.Find(key) is { } level)
            Catalogue.Add(key, level);
        else if (SpriteName(key) is { } name)
            Catalogue.Add(key, () => ToSprite(Drawing(name), name));
        else if (key.EndsWith(EncodedEnd))
            Catalogue.Add(key, () => Encode(key[..^EncodedEnd.Length]));
        else
            return false;
        return true;
    }

    /// <summary>The endings "_c" and "_a" ask for the colour and the alpha half of a split image.</summary>
    private static byte[] Encode(string name) =>
        (name.EndsWith("_a") ? Drawing(name[..^2]).AlphaMask() : Drawing(name.EndsWith("_c") ? name[..^2] : name)).ToPng();

    private static string? SpriteName(string key) =>
        key.StartsWith(SpritePrefix) && key.Length > SpritePrefix.Length ? key[SpritePrefix.Length..]
        : key.EndsWith(SpriteEnd) && key.Length > SpriteEnd.Length ? key[..^SpriteEnd.Length]
        : key == Init.SplashAddress ? "splash_image"
        : null;
}
