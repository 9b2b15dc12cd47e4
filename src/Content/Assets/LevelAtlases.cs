/*
 * Supplies the sprites of a landscape, each on a texture of its own or a chosen few packed into
 * one. Find parses the address and returns a factory; Load then reads the drawings and offers them
 * singly through Alone and together through Pack. Both measure a sprite with ScaledSize before its
 * pixels exist and leave the colouring and halving to Draw, so the two must agree on the size.
 * Pack lays out the places with Arrange and fills them with Copy. Without a visible device the
 * bitmaps are empty and only the names count.
 */
using System.Runtime.InteropServices;
using Brightoak.Art;
using Brightoak.Content.Maps;
using SkiaSharp;

namespace Brightoak.Content;

/// <summary>
/// The tiles and scenery of a landscape. A level uses about a sixth of them, which are packed into one texture of its own, so that it takes
/// few draw calls and little memory.
/// </summary>
internal static class LevelAtlases
{
    /// <summary>Fits on one of the renderer's pages with its padding.</summary>
    private const int Width = 2040;

    /// <summary>
    /// Each sprite's border is extruded, so that its neighbours don't bleed in at the edges, even at a quarter of the size.
    /// </summary>
    private const int Frame = 8;

    /// <summary>
    /// The names must be distinct, since ReadAll makes them the keys of a dictionary.
    /// </summary>
    private static IEnumerable<string> Names => [.. Tiles.Names, "grass_a", "grass_b", .. SceneryArt.Names, MapCompiler.Shadow];

    /// <summary>Atlases are addressed by quality and landscape: "Levels/High/Meadow.asset".</summary>
    public static Func<LevelAtlasSprites>? Find(string address) =>
        address.Split('/', '.') is ["Levels", var quality, var name, "asset"]
        && Enum.TryParse<Quality>(quality, out var drawn)
        && Enum.TryParse<Landscape>(name, out var landscape)
            ? () => Load(drawn, landscape)
            : null;

    /// <summary>
    /// The Pack delegate holds on to the bitmaps, so they live as long as it does. It accepts only
    /// names from this dictionary; another one throws.
    /// </summary>
    private static LevelAtlasSprites Load(Quality quality, Landscape landscape)
    {
        var bitmaps = ReadAll(Names);
        return new LevelAtlasSprites
        {
            Sprites = [.. bitmaps.Select(entry => Alone(entry.Key, entry.Value, quality, landscape))],
            Pack = names => Pack([.. names.Select(name => (name, bitmaps[name]))], quality, landscape),
        };
    }

    private static LevelAtlasSprites.Entry Alone(string name, Bitmap bitmap, Quality quality, Landscape landscape)
    {
        var (width, height) = ScaledSize(bitmap, quality);
        // The pixels are drawn in the callback, not here, so making an entry costs little.
        var texture = new Texture(width, height, () => Draw(bitmap, name, quality, landscape).Pixels) { Name = name };
        return Entry(name, texture, new Rect(0, 0, width, height), quality);
    }

    private static LevelAtlasSprites.Entry[] Pack((string Name, Bitmap Bitmap)[] bitmaps, Quality quality, Landscape landscape)
    {
        // The places come back in the order of the bitmaps, not in that of packing, which both the
        // Zip and Compose rely on.
        var places = Arrange([.. bitmaps.Select(entry => ScaledSize(entry.Bitmap, quality))], out var height);
        // A visible device has the sheet composed at once; otherwise there are no pixels yet, and
        // only the function that makes them is passed on.
        var texture = new Texture(Width, height, PreparedPixels.From(EngineHost.Device.IsVisible ? Compose() : null, Compose))
        {
            Name = landscape.ToString(),
        };
        // Places count from the top, but the sprite's Rect counts from the bottom. In a sheet 300
        // high, a sprite 100 high at Y = 8 gets 300 - 8 - 100 = 192.
        return
        [
            .. bitmaps.Zip(
                places,
                (entry, place) =>
                    Entry(entry.Name, texture, new Rect(place.X, height - place.Y - place.Height, place.Width, place.Height), quality)
            ),
        ];

        // Each sprite is unpacked only for its copy, so that they are never all in memory beside the texture.
        byte[] Compose()
        {
            var pixels = new byte[Width * height * 4];
            // The copies can run in parallel because Arrange gives each sprite an area of its own,
            // frame included, so no two write the same bytes.
            Parallel.For(0, bitmaps.Length, i => Copy(Draw(bitmaps[i].Bitmap, bitmaps[i].Name, quality, landscape), places[i], pixels));
            return pixels;
        }
    }

    private static LevelAtlasSprites.Entry Entry(string name, Texture texture, Rect place, Quality quality) =>
        new()
        {
            Name = name,
            Scale = Vec2.One * ScaleOf(quality),
            Sprite = new Sprite
            {
                Name = name,
                Texture = texture,
                Rect = place,
                Pivot = Vec2.Zero,
            },
        };

    // A headless run needs only the names.
    private static Dictionary<string, Bitmap> ReadAll(IEnumerable<string> names) =>
        EngineHost.Device.IsVisible
            ? names.AsParallel().Select(static name => (name, ArtCatalogue.Drawing(name))).ToDictionary()
            : names.ToDictionary(static name => name, static _ => Bitmap.Empty);

    private static float ScaleOf(Quality quality) => quality == Quality.Low ? 0.5f : 1;

    /// <summary>
    /// Rounds up as Halve does: a width of 101 becomes 51 in both.
    /// </summary>
    private static (int Width, int Height) ScaledSize(Bitmap bitmap, Quality quality) =>
        ((int)MathF.Ceiling(bitmap.Width * ScaleOf(quality)), (int)MathF.Ceiling(bitmap.Height * ScaleOf(quality)));

    /// <summary>
    /// On a fiery landscape a lava drawing replaces the packed one where there is one for the name.
    /// It must have the same size, because the place was measured on the packed bitmap.
    /// </summary>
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
                // Linear mipmaps average neighbouring pixels, where plain sampling could skip fine
                // lines.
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
            // A sprite takes its width and a frame on both sides: two of 1000 need 2032 and fit, a
            // third starts a new row. None may be wider than 2024, or it would overrun even an
            // empty row.
            if (x + width + 2 * Frame > Width)
            {
                x = 0;
                y = y + rowHeight;
                rowHeight = 0;
            }
            // The place leaves out the frame, so the first sprite lies at 8, 8.
            places[i] = new Region(0, x + Frame, y + Frame, width, spriteHeight);
            x += width + 2 * Frame;
            rowHeight = Math.Max(rowHeight, spriteHeight + 2 * Frame);
        }
        // The last row is never closed by the loop, so its height is added here.
        height = y + rowHeight;
        return places;
    }

    private static void Copy(Bitmap bitmap, Region place, byte[] pixels)
    {
        // Seen as whole pixels of four bytes, so that one Fill repeats a colour.
        var from = MemoryMarshal.Cast<byte, uint>(bitmap.Pixels);
        var to = MemoryMarshal.Cast<byte, uint>(pixels.AsSpan());
        for (var y = -Frame; y < bitmap.Height + Frame; y++)
        {
            // Rows above and below the bitmap repeat its first and last row. As these are widened
            // like the others, the corners of the frame are filled too.
            var source = from.Slice(Math.Clamp(y, 0, bitmap.Height - 1) * bitmap.Width, bitmap.Width);
            // Starts one frame to the left of the place, which Arrange keeps at least that far
            // from the edge.
            var row = to.Slice((place.Y + y) * Width + place.X - Frame, bitmap.Width + 2 * Frame);
            row[..Frame].Fill(source[0]);
            source.CopyTo(row[Frame..]);
            row[^Frame..].Fill(source[^1]);
        }
    }
}
