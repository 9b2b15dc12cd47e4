/*
 * Finds a scenery picture by name and draws it on demand. Collect fills a table from names to
 * functions once, when the class is set up, and Draw runs the function anew on each call. Models
 * built here go through Stand, which fixes the camera; walls are then cut at the edges of their
 * tile, and their shadows are painted flat as pictures of their own. Wall, ClearBelow and
 * WallShade repeat measures from Props.Wall and must change with it.
 */
using SkiaSharp;

namespace Brightoak.Art;

/// <summary>What stands and lies on the ground. Standing things have their pivot where they touch it.</summary>
internal static class SceneryArt
{
    /// <summary>A tile of ground is 0.6 units wide.</summary>
    private const float Scale = Tiles.Size / 0.6f;

    /// <summary>A tile and as much around it as the shadow of a wall may reach.</summary>
    private const int ShadeSize = 136;

    private static readonly Dictionary<string, Func<Bitmap>> s_makers = Collect();

    public static IEnumerable<string> Names => s_makers.Keys;

    /// <summary>
    /// An unknown name gives null; names must match in upper and lower case too.
    /// </summary>
    public static Bitmap? Draw(string name) => s_makers.TryGetValue(name, out var draw) ? draw() : null;

    private static Dictionary<string, Func<Bitmap>> Collect()
    {
        // Entries are set by index, here and below, so a name used twice doesn't throw: the later
        // one replaces the earlier.
        var all = new Dictionary<string, Func<Bitmap>>
        {
            ["torch"] = () => Stand(Props.Torch()),
            ["prop_chest"] = () => Stand(Props.Chest()),
            ["prop_chest_open"] = () => Stand(Props.Chest(true)),
            ["prop_tower"] = () => Stand(CharacterModels.Build(CharacterDesigns.For("tower"), new Beat(Motion.Stand, 0))),
            ["bush_berries"] = () => Stand(Props.Bush(4, 0xF0483A)),
            ["bush_flowers"] = () => Stand(Props.Bush(6, 0xFFF0B0)),
            ["barrels"] = () => Stand(Camp.Barrels()),
            ["crates"] = () => Stand(Camp.Crates()),
            ["tent_red"] = () => Stand(Camp.Tent(0xD8433A)),
            ["tent_blue"] = () => Stand(Camp.Tent(0x4B7FD8)),
            ["fireplace"] = () => Stand(Camp.Fireplace()),
            ["banner_red"] = () => Stand(Camp.Banner(0xC8382F)),
            ["signpost"] = () => Stand(Camp.Signpost()),
            ["stump"] = () => Stand(Camp.Stump()),
            ["log"] = () => Stand(Camp.Log()),
            ["pillar"] = () => Stand(Camp.Pillar()),
            ["banner_blue"] = () => Stand(Camp.Banner(0x3F74D0)),
            ["house_red"] = () => Stand(Landmarks.House(0xD8573A)),
            ["house_blue"] = () => Stand(Landmarks.House(0x4B7FD8)),
            ["house_straw"] = () => Stand(Landmarks.House(0xE0AC48)),
            ["well"] = () => Stand(Landmarks.Well()),
            ["haystack"] = () => Stand(Landmarks.Haystack()),
            ["toadstool_red"] = () => Stand(Landmarks.Toadstools(0xE8506A)),
            ["toadstool_teal"] = () => Stand(Landmarks.Toadstools(0x3FC8C0)),
            ["crystal_blue"] = () => Stand(Landmarks.Crystals(0x5AD0FF)),
            ["crystal_pink"] = () => Stand(Landmarks.Crystals(0xE878E8)),
            ["gravestone"] = () => Stand(Landmarks.Gravestone()),
            ["fence"] = () => Stand(Camp.Fence()),
            ["hedge"] = () => Stand(Townscape.Hedge()),
            ["house_tall_red"] = () => Stand(Townscape.Townhouse(0xD8573A, 0xF6E8C8)),
            ["house_tall_blue"] = () => Stand(Townscape.Townhouse(0x4B7FD8, 0xF8E0A0)),
            ["house_tall_teal"] = () => Stand(Townscape.Townhouse(0x3FA898, 0xF8D8C8)),
            ["house_tall_brown"] = () => Stand(Townscape.Townhouse(0xA5693C, 0xDCE8F4)),
            ["prop_windmill"] = () => Stand(Townscape.Windmill()),
            ["prop_stall_red"] = () => Stand(Townscape.Stall(0xD8433A, 0xF8A838)),
            ["prop_stall_blue"] = () => Stand(Townscape.Stall(0x4B7FD8, 0xF0483A)),
            ["prop_stall_green"] = () => Stand(Townscape.Stall(0x3FA868, 0xF8D868)),
            ["prop_cart"] = () => Stand(Townscape.Cart(0xB87339, 0xEAD8B0)),
            ["prop_ore_cart"] = () => Stand(Townscape.Cart(0x7C7894, 0xFFC22E)),
            ["prop_lamp"] = () => Stand(Townscape.Lamp()),
            ["prop_statue"] = () => Stand(Townscape.Statue()),
            ["prop_target"] = () => Stand(Townscape.ArcheryTarget()),
            ["prop_bookshelf"] = () => Stand(Townscape.Bookshelf()),
            ["prop_cabbages"] = () => Stand(Townscape.Cabbages()),
            ["prop_wheat"] = () => Stand(Townscape.Wheat()),
            ["prop_palisade"] = () => Stand(Wilds.Palisade()),
            ["prop_totem"] = () => Stand(Wilds.Totem()),
            ["prop_carcass"] = () => Stand(Wilds.Carcass()),
            ["prop_cactus_1"] = () => Stand(Wilds.Cactus(1)),
            ["prop_cactus_2"] = () => Stand(Wilds.Cactus(2)),
            ["prop_cocoons"] = () => Stand(Wilds.Cocoons()),
            ["prop_sarcophagus"] = () => Stand(Burials.Sarcophagus()),
            ["prop_brazier"] = () => Stand(Burials.Brazier()),
            ["prop_railing"] = () => Stand(Burials.Railing()),
            ["prop_vigil"] = () => Stand(Burials.Vigil()),
            ["prop_boat"] = () => Stand(Shores.Boat()),
            ["prop_stone_lantern"] = () => Stand(Shores.StoneLantern()),
            ["prop_den"] = () => Stand(Shores.Den()),
        };
        for (var i = 1; i <= 4; i++)
        {
            // Each function needs its own copy. A for loop has a single i, which stands at 5 when
            // the functions run, so all four would draw the same thing.
            var seed = i;
            // The number in the name isn't the seed: oak_2 is built with seed 6, pine_2 with 10.
            all[$"oak_{i}"] = () => Stand(Props.Oak(seed * 3));
            all[$"pine_{i}"] = () => Stand(Props.Pine(seed * 5));
            all[$"pine_snow_{i}"] = () => Stand(Props.Pine(seed * 5, snowy: true));
            all[$"bush_{i}"] = () => Stand(Props.Bush(seed * 2));
            all[$"rock_{i}"] = () => Stand(Props.Rock(seed * 7));
            all[$"snag_{i}"] = () => Stand(Landmarks.DeadTree(seed * 11));
            all[$"crag_red_{i}"] = () => Stand(Landmarks.Crag(seed, 0xC87A50));
            all[$"crag_dark_{i}"] = () => Stand(Landmarks.Crag(seed, 0x655C80));
            all[$"birch_{i}"] = () => Stand(Props.Birch(seed * 4));
            all[$"prop_cherry_{i}"] = () => Stand(Props.Cherry(seed * 3));
            all[$"prop_palm_{i}"] = () => Stand(Shores.Palm(seed));
        }

        // Four sides that go on or end make 16 masks. A wall and its shade are separate pictures
        // with the same number, so wall_shade_10 belongs to wall_10.
        for (var mask = 0; mask < 16; mask++)
        {
            var sides = mask;
            all[$"wall_{mask}"] = () => Wall(sides);
            all[$"wall_shade_{mask}"] = () => Bitmap.Paint(ShadeSize, ShadeSize, c => WallShade(c, sides));
        }

        all["wall_gate"] = () => Stand(Props.Gate());
        for (var length = 1; length <= 4; length++)
        {
            var tiles = length;
            all[$"bridge_{length}"] = () => Crossings.Draw(Crossings.Bridge, tiles);
            all[$"ford_{length}"] = () => Crossings.Draw(Crossings.Ford, tiles);
        }

        // Comes last, so names from Undergrowth win over equal ones above.
        foreach (var (name, draw) in Undergrowth.All)
            all[name] = draw;
        return all;
    }

    /// <summary>
    /// The elevation can't change alone: Wall relies on 0.809, the cosine of 36 degrees, and
    /// WallShade on 0.59, close to its sine.
    /// </summary>
    private static Bitmap Stand(Model model) =>
        Rasterizer.Draw(
            model,
            new View(Scale)
            {
                Elevation = 36,
                Outline = 2.3f,
                InnerLine = 1.2f,
            }
        );

    /// <summary>Cuts a wall at the edges of its tile where it goes on, so that no outline runs between two pieces.</summary>
    private static Bitmap Wall(int mask)
    {
        // The cuts are measured in pixels from the pivot. Rise starts from 0.42, the Height in
        // Props.Wall, so a higher wall there needs the same change here.
        const float Half = Tiles.Size / 2f;
        // The top of a wall is seen this much higher than its foot.
        const float Rise = 0.42f * 0.809f * Scale;
        var bitmap = Stand(Props.Wall(mask));
        // Only a side that goes on is cut, half a tile from the pivot; a side that ends keeps the
        // whole bitmap and with it the outline. Mask 10 thus becomes as wide as a tile.
        var left = (mask & 8) != 0 ? bitmap.Pivot.X - Half : 0;
        var right = (mask & 2) != 0 ? bitmap.Pivot.X + Half : bitmap.Width;
        // The tops of two pieces have to meet, so both cuts lie Rise above the tile's edges. The
        // lower cut of one piece falls where the upper cut of the next begins, one tile further
        // down.
        var top = (mask & 1) != 0 ? bitmap.Pivot.Y - Half - Rise : 0;
        // The next piece towards the viewer covers a row more than it must, so that no gap shows.
        var bottom = (mask & 4) != 0 ? bitmap.Pivot.Y + Half - Rise + 1 : bitmap.Height;
        // 10 stands for left or right. Mask 6, for example, goes down and right: the strip that
        // comes forward ends at the cut, while the front of the right arm stays whole.
        if ((mask & 4) != 0 && (mask & 10) != 0)
        {
            // The front of a wall to the side reaches further down than the cut.
            ClearBelow(bitmap, (int)MathF.Round(bottom));
            // ClearBelow has already made this cut, so the full height is kept.
            bottom = bitmap.Height;
        }

        return bitmap.Cut((int)MathF.Round(left), (int)MathF.Round(top), (int)MathF.Round(right), (int)MathF.Round(bottom));
    }

    /// <summary>Clears the part of a wall that comes towards the viewer.</summary>
    private static void ClearBelow(Bitmap bitmap, int top)
    {
        // The cap of a wall reaches 0.192 to each side, 0.17 and an overhang of 0.022, so a strip
        // of 0.2 takes it in.
        const float HalfThick = 0.2f * Scale;
        int left = (int)(bitmap.Pivot.X - HalfThick),
            right = (int)(bitmap.Pivot.X + HalfThick);
        for (var y = top; y < bitmap.Height; y++)
        {
            bitmap.Pixels.AsSpan((y * bitmap.Width + left) * 4, (right - left) * 4).Clear();
        }
    }

    /// <summary>
    /// The shadow that a wall throws to its right and towards the viewer. It ends where the next piece of the wall brings its own.
    /// </summary>
    private static void WallShade(SKCanvas canvas, int mask)
    {
        // Far is as long as the whole picture, so an arm that goes on runs past the edge and the
        // clip decides where it ends.
        const float Middle = ShadeSize / 2f,
            Half = Tiles.Size / 2f,
            Far = ShadeSize;
        // What the foot of a wall covers, half as long as wide because the ground is seen aslant.
        const float HalfWide = 0.17f * Scale,
            HalfDeep = HalfWide * 0.59f;
        // The clip is set before the canvas moves, so it stays on the tile's edges while the
        // shadow itself shifts by 12 and 9.
        canvas.ClipRect(
            new SKRect(
                (mask & 8) != 0 ? Middle - Half : 0,
                (mask & 1) != 0 ? Middle - Half : 0,
                (mask & 2) != 0 ? Middle + Half : ShadeSize,
                (mask & 4) != 0 ? Middle + Half : ShadeSize
            )
        );
        using var foot = new SKPathBuilder();
        // This bar runs across, the next one up and down. With mask 0 both are the same small
        // foot; with 10 only this one grows, to both sides.
        foot.AddRect(
            new SKRect(
                Middle - ((mask & 8) != 0 ? Far : HalfWide),
                Middle - HalfDeep,
                Middle + ((mask & 2) != 0 ? Far : HalfWide),
                Middle + HalfDeep
            )
        );
        foot.AddRect(
            new SKRect(
                Middle - HalfWide,
                Middle - ((mask & 1) != 0 ? Far : HalfDeep),
                Middle + HalfWide,
                Middle + ((mask & 4) != 0 ? Far : HalfDeep)
            )
        );
        using var area = foot.Detach();
        using var blur = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 5);
        // The stroke of 12 widens the foot by 6 on each side with round corners, and the blur
        // softens the rim.
        using var paint = new SKPaint
        {
            IsAntialias = true,
            MaskFilter = blur,
            Color = Pen.Hex(0x2E4A2A, 110),
            Style = SKPaintStyle.StrokeAndFill,
            StrokeWidth = 12,
            StrokeJoin = SKStrokeJoin.Round,
        };
        canvas.Translate(12, 9);
        canvas.DrawPath(area, paint);
    }
}
