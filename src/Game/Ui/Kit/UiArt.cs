namespace Brightoak.UI;

/// <summary>The sprites that templates are made of. They load at once and stay for the whole run.</summary>
public static class UiArt
{
    private static readonly Dictionary<string, Sprite?> s_sprites = [];

    static UiArt() => EngineHost.OnReset(s_sprites.Clear);

    /// <summary>Turns the name of a drawing ("icon_coin") into an address; full addresses stay as they are.</summary>
    public static string Address(string art) => art.AsSpan().ContainsAny("/[.") ? art : "Art/" + art;

    /// <summary>Null where no art is registered, as in tests without content.</summary>
    public static Sprite? Get(string art)
    {
        if (s_sprites.TryGetValue(art, out var sprite))
            return sprite;
        var address = Address(art);
        return s_sprites[art] = Catalogue.Has(address.Split('[')[0]) ? new SpriteLoad(address).FinishNow().Sprite : null;
    }

    /// <summary>Shows a drawing. One with borders is stretched in nine slices; any other keeps its shape.</summary>
    public static T SetArt<T>(this T image, string art)
        where T : UiImage
    {
        image.Sprite = Get(art);
        image.PreserveAspect = image.Sprite?.Border is null or { Left: 0, Top: 0 };
        image.Type = image.PreserveAspect ? ImageType.Simple : ImageType.Sliced;
        return image;
    }

    internal static string In(this Tone tone, string part) => $"{part}_{tone.ToString().ToLowerInvariant()}";
}
