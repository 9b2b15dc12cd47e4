using System.Reflection;
using Brightoak.Content.Art;

namespace Brightoak.Content;

/// <summary>Gives the drawings addresses: "Art/" and the name of a picture, "Figures/" and the name of a character.</summary>
public static class ArtCatalogue
{
    private const string PicturePrefix = "Art/", FigurePrefix = "Figures/";

    private static readonly Lazy<ArtStore> s_store = new(static () => new ArtStore(Path.Combine(App.DataFolder, "art"), Version!));

    /// <summary>Changes with the generator's code.</summary>
    public static string Version { get; } =
        typeof(ArtCatalogue).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().FirstOrDefault(static a => a.Key == "ArtVersion")?.Value ?? "none";

    public static ArtStore Store => s_store.Value;

    public static void Register()
    {
        var others = Catalogue.RegisterOnDemand;
        Catalogue.RegisterOnDemand = key => RegisterDrawn(key) || others?.Invoke(key) == true;
    }

    /// <summary>A sprite of a drawn picture, which owns its texture.</summary>
    public static Sprite ToSprite(Picture picture, string name, float pixelsPerUnit = 1) => new()
    {
        Name = name,
        Texture = new Texture(picture.Width, picture.Height, () => picture.Pixels) { Name = name },
        OwnsTexture = true,
        Rect = new Rect(0, 0, picture.Width, picture.Height),
        Pivot = new Vec2(picture.Pivot.X / picture.Width, 1 - picture.Pivot.Y / picture.Height),
        Border = new Border(picture.Border.Left, picture.Border.Bottom, picture.Border.Right, picture.Border.Top),
        PixelsPerUnit = pixelsPerUnit,
    };

    private static bool RegisterDrawn(string key)
    {
        if (key.StartsWith(PicturePrefix) && key.Length > PicturePrefix.Length)
        {
            var name = key[PicturePrefix.Length..];
            Catalogue.Add(key, () => ToSprite(Store.Picture(name, () => Pictures.Draw(name)), name));
            return true;
        }
        if (key.StartsWith(FigurePrefix) && key.Length > FigurePrefix.Length)
        {
            var name = key[FigurePrefix.Length..];
            Catalogue.Add(key, () => new FigureSheet(Store.Figure(name, Quality.High)));
            return true;
        }
        return false;
    }
}
