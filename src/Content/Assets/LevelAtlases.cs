using System.Runtime.InteropServices;
using Brightoak.Art;
using Brightoak.Content.Maps;
using SkiaSharp;

namespace Brightoak.Content;

/// <summary>Packs the ground tiles into one texture and the scenery into another, so that a level takes few draw calls.</summary>
internal static class LevelAtlases
{
    private const int Width = 2048;

    /// <summary>
    /// Each sprite's border is extruded, so that its neighbours don't bleed in at the edges, even at a quarter of the size.
    /// </summary>
    private const int Frame = 8;

    private static IEnumerable<string> Ground => [.. Tiles.Names, "grass_a", "grass_b"];
    private static IEnumerable<string> Things => [.. SceneryArt.Names, MapCompiler.Shadow];

    /// <summary>Atlases are addressed by quality and landscape: "Levels/High/Meadow.asset".</summary>
    public static Func<LevelAtlasSprites>? Find(string address) =>
        address.Split('/', '.') is ["Levels", var quality, var name, "asset"]
        && Enum.TryParse<Quality>(quality, out var drawn)
        && Enum.TryParse<Landscape>(name, out var landscape)
            ? () => new LevelAtlasSprites { Sprites = [.. Pack(Ground, drawn, landscape), .. Pack(Things, drawn, landscape)] }
            : null;

    private static IEnumerable<LevelAtlasSprites.Entry> Pack(IEnumerable<string> names, Quality quality, Landscape landscape)
    {
        var bitmaps = DrawAll(names, quality, landscape);
        var places = Arrange(bitmaps.Select(static entry => entry.Bitmap), out var height);
        var pixels = PreparedPixels.From(Compose(bitmaps, places, height), Recompose(names, quality, landscape));
        var texture = new Texture(Width, height, pixels) { Name = landscape.ToString() };
        var scale = quality == Quality.Low ? 0.5f : 1;
        return bitmaps.Select(
            (entry, i) =>
                new LevelAtlasSprites.Entry
                {
                    Name = entry.Name,
                    Scale = new Vec2(scale, scale),
                    Sprite = new Sprite
                    {
                        Name = entry.Name,
                        Texture = texture,
                        Rect = new Rect(places[i].X, height - places[i].Y - entry.Bitmap.Height, entry.Bitmap.Width, entry.Bitmap.Height),
                        Pivot = Vec2.Zero,
                    },
                }
        );
    }

    // A headless run needs only the names.
    private static List<(string Name, Bitmap Bitmap)> DrawAll(IEnumerable<string> names, Quality quality, Landscape landscape) =>
        EngineHost.Device.IsVisible
            ? [.. names.AsParallel().AsOrdered().Select(name => (name, Draw(name, quality, landscape)))]
            : [.. names.Select(static name => (name, Bitmap.Empty))];

    private static byte[] Compose(List<(string Name, Bitmap Bitmap)> bitmaps, (int X, int Y)[] places, int height)
    {
        var pixels = new byte[Width * height * 4];
        for (var i = 0; i < bitmaps.Count; i++)
            Copy(bitmaps[i].Bitmap, places[i], pixels);
        return pixels;
    }

    // A method of its own, so that the callback doesn't share a closure with the bitmaps and keep them alive.
    private static Func<byte[]> Recompose(IEnumerable<string> names, Quality quality, Landscape landscape) =>
        () =>
        {
            var bitmaps = DrawAll(names, quality, landscape);
            return Compose(bitmaps, Arrange(bitmaps.Select(static entry => entry.Bitmap), out var height), height);
        };

    private static Bitmap Draw(string name, Quality quality, Landscape landscape)
    {
        var drawn = LandscapeColors.Apply(ArtCatalogue.Store.Bitmap(name, () => SpriteArt.Draw(name)), name, landscape);
        return quality == Quality.Low ? Halve(drawn) : drawn;
    }

    private static Bitmap Halve(Bitmap drawn)
    {
        using var bitmap = drawn.ToBitmap();
        using var image = SKImage.FromBitmap(bitmap);
        return Bitmap.Paint(
            (drawn.Width + 1) / 2,
            (drawn.Height + 1) / 2,
            canvas =>
            {
                canvas.Scale(0.5f);
                canvas.DrawImage(image, 0, 0, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear), null);
            }
        );
    }

    /// <summary>Shelf packing: rows of sprites of similar height, the tallest first.</summary>
    private static (int X, int Y)[] Arrange(IEnumerable<Bitmap> bitmaps, out int height)
    {
        var sizes = bitmaps.Select(static (bitmap, i) => (i, bitmap.Width, bitmap.Height)).ToArray();
        var places = new (int X, int Y)[sizes.Length];
        int x = 0,
            y = 0,
            rowHeight = 0;
        foreach (var (i, width, spriteHeight) in sizes.OrderByDescending(static size => size.Height))
        {
            if (x + width + 2 * Frame > Width)
            {
                x = 0;
                y = y + rowHeight;
                rowHeight = 0;
            }
            places[i] = (x + Frame, y + Frame);
            x += width + 2 * Frame;
            rowHeight = Math.Max(rowHeight, spriteHeight + 2 * Frame);
        }
        height = y + rowHeight;
        return places;
    }

    private static void Copy(Bitmap bitmap, (int X, int Y) place, byte[] pixels)
    {
        var from = MemoryMarshal.Cast<byte, uint>(bitmap.Pixels);
        var to = MemoryMarshal.Cast<byte, uint>(pixels.AsSpan());
        for (var y = -Frame; y < bitmap.Height + Frame; y++)
        {
            var source = from.Slice(Math.Clamp(y, 0, bitmap.Height - 1) * bitmap.Width, bitmap.Width);
            var row = to.Slice((place.Y + y) * Width + place.X - Frame, bitmap.Width + 2 * Frame);
            row[..Frame].Fill(source[0]);
            source.CopyTo(row[Frame..]);
            row[^Frame..].Fill(source[^1]);
        }
    }
}
