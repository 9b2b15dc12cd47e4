using System.Runtime.InteropServices;
using Brightoak.Art;
using Brightoak.Content.Maps;
using SkiaSharp;

namespace Brightoak.Content;

/// <summary>Packs the ground tiles into one texture and the scenery into another, so that a level takes few draw calls.</summary>
internal static class LevelAtlases
{
    /// <summary>Fits on one of the renderer's pages with its padding.</summary>
    private const int Width = 2040;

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
        var scale = quality == Quality.Low ? 0.5f : 1;
        var bitmaps = ReadAll(names);
        var places = Arrange([.. bitmaps.Select(entry => ScaledSize(entry.Bitmap, scale))], out var height);
        var texture = new Texture(Width, height, PreparedPixels.From(Compose(), Compose)) { Name = landscape.ToString() };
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
                        Rect = new Rect(places[i].X, height - places[i].Y - places[i].Height, places[i].Width, places[i].Height),
                        Pivot = Vec2.Zero,
                    },
                }
        );

        // Each sprite is unpacked only for its copy, so that they are never all in memory beside the atlas.
        byte[] Compose()
        {
            var pixels = new byte[Width * height * 4];
            if (EngineHost.Device.IsVisible)
                Parallel.For(0, bitmaps.Count, i => Copy(Draw(bitmaps[i].Bitmap, bitmaps[i].Name, quality, landscape), places[i], pixels));
            return pixels;
        }
    }

    // A headless run needs only the names.
    private static List<(string Name, Bitmap Bitmap)> ReadAll(IEnumerable<string> names) =>
        EngineHost.Device.IsVisible
            ? [.. names.AsParallel().AsOrdered().Select(static name => (name, ArtCatalogue.Drawing(name)))]
            : [.. names.Select(static name => (name, Bitmap.Empty))];

    private static (int Width, int Height) ScaledSize(Bitmap bitmap, float scale) =>
        ((int)MathF.Ceiling(bitmap.Width * scale), (int)MathF.Ceiling(bitmap.Height * scale));

    private static Bitmap Draw(Bitmap packed, string name, Quality quality, Landscape landscape)
    {
        var drawn =
            LandscapeColors.IsFiery(landscape) && Tiles.DrawLava(name) is { } lava ? lava : LandscapeColors.Apply(packed, name, landscape);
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
    private static Region[] Arrange((int Width, int Height)[] sizes, out int height)
    {
        var places = new Region[sizes.Length];
        int x = 0,
            y = 0,
            rowHeight = 0;
        foreach (var (i, (width, spriteHeight)) in sizes.Index().OrderByDescending(static size => size.Item.Height))
        {
            if (x + width + 2 * Frame > Width)
            {
                x = 0;
                y = y + rowHeight;
                rowHeight = 0;
            }
            places[i] = new Region(0, x + Frame, y + Frame, width, spriteHeight);
            x += width + 2 * Frame;
            rowHeight = Math.Max(rowHeight, spriteHeight + 2 * Frame);
        }
        height = y + rowHeight;
        return places;
    }

    private static void Copy(Bitmap bitmap, Region place, byte[] pixels)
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
