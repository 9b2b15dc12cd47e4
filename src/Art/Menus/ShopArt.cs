/*
 * Paints the shop's pictures and lists the addresses under which they are asked for. Draw splits a
 * name at its underscores and matches the pieces, so that pack_bg_blue becomes a blue Stage and
 * gems_4 goes to Ware, while a name that fits no pattern gives null. Ware and Featured work on a
 * square canvas, lay the shadow first and then pile bitmaps on it through Put, where later ones
 * cover earlier ones. Stage makes the panels and also serves Voucher as the card of a plan.
 */
using SkiaSharp;

namespace Brightoak.Art;

/// <summary>The shop's wares, and the lit stages that they stand on.</summary>
internal static class ShopArt
{
    /// <summary>
    /// The places below are written for a square of 384 with 192 as its middle; Heap works its
    /// middle out from this value, but the others would not follow a change.
    /// </summary>
    private const int Size = 384;

    private static readonly Palette s_gem = Palette.Of(Element.Shadow) with { Main = 0xE04AC8 };

    private static readonly Dictionary<string, (uint Light, uint Dark)> s_colors = new()
    {
        ["blue"] = (0x62C4FA, 0x2A5CC0),
        ["green"] = (0x9CE05A, 0x268A48),
        ["violet"] = (0x9C8AF0, 0x4A3A9C),
        ["purple"] = (0xC07CF4, 0x5C2CA8),
        ["pink"] = (0xB98CFA, 0x6A34B0),
        ["gold"] = (0xFFCB52, 0xC4621E),
        ["orange"] = (0xFFA05A, 0xB83A3C),
        ["teal"] = (0x5CDCD0, 0x1E6E9C),
        ["red"] = (0xFF7460, 0xD02C34),
    };

    /// <summary>What the shop's screens and products ask for, in the order in which the menu needs it.</summary>
    public static IEnumerable<string> Addresses =>
        [
            .. Each("Shop[tile_{0}]", "violet", "green", "blue", "pink", "gold", "teal"),
            .. Each("Shop[gems_{0}]", "1", "2", "3", "4", "5", "6"),
            .. Each("Shop[{0}]", "gold_1", "gold_2", "gold_3", "energy_1", "energy_2", "energy_3", "plan_1", "plan_2"),
            .. Each("Shop[deal_{0}]", "blue", "green", "purple", "orange"),
            .. Each("Shop/Templates/pack_bg_{0}.png", "blue", "pink", "gold", "orange", "green", "purple"),
            .. Each("Shop[{0}]", "starter", "gift", "featured_armored_otho", "sticker_blue", "sticker_green", "sticker_purple"),
            .. Each("MainMenu[{0}]", "starter", "gift", "gems_4", "gold_3", "sticker_red", "glow_common", "glow_rare", "glow_epic"),
            .. Each("Shop/Templates/popup_bg_{0}.png", "blue", "pink", "gold", "orange", "green", "purple", "violet"),
            .. Each("MainMenu[featured_{0}]", "armored_otho", "otho", "raebert", "dagmyr", "adaline", "raol"),
            .. Each(
                "CardItems/{0}.png",
                "gold",
                "gems",
                "shards_common",
                "shards_rare",
                "shards_epic",
                "unknown_hero",
                "unknown_spell",
                "unknown_gear"
            ),
            "LargePopupSprites/gold_3.png",
        ];

    /// <summary>Null for a name that is not the shop's.</summary>
    public static Bitmap? Draw(string name) =>
        name.Split('_') switch
        {
            ["tile", var color] => Stage(348, 450, color, 0.5f, 0.44f, 1.5f),
            ["deal", var color] => Stage(720, 246, color, 0.32f, 0.5f),
            ["pack", "bg", var color, ..] => Stage(720, 380, color, 0.22f, 0.5f),
            ["popup", "bg", var color, ..] => Stage(690, 1020, color, 0.5f, 0.27f),
            ["featured", _, ..] => Bitmap.Paint(Size, Size, canvas => Featured(canvas, name["featured_".Length..])),
            ["sticker", var color] => Bitmap.Paint(256, 256, canvas => Sticker(canvas, ColorsOf(color))),
            ["glow", var rarity] => Bitmap.Paint(
                192,
                192,
                canvas =>
                    Pen.Glow(
                        canvas,
                        96,
                        96,
                        96,
                        Pen.Hex(
                            rarity == "epic" ? 0xF0A8FFu
                            : rarity == "rare" ? 0xFFD070u
                            : 0xE8F6FFu
                        )
                    )
            ),
            ["gems" or "gold" or "energy" or "plan", [>= '1' and <= '6']] or ["starter" or "gift"] => Bitmap.Paint(
                Size,
                Size,
                canvas => Ware(canvas, name)
            ),
            _ => null,
        };

    /// <summary>
    /// Fills the mark by plain replacement: "Shop[tile_{0}]" with "blue" gives "Shop[tile_blue]".
    /// </summary>
    private static IEnumerable<string> Each(string pattern, params string[] names) => names.Select(name => pattern.Replace("{0}", name));

    /// <summary>
    /// An unknown colour becomes violet. That entry is looked up on each call, even when the name
    /// is found, so removing it would make all calls throw.
    /// </summary>
    private static (uint Light, uint Dark) ColorsOf(string name) => s_colors.GetValueOrDefault(name, s_colors["violet"]);

    /// <summary>A framed panel with rays around a point, given in fractions of its size.</summary>
    private static Bitmap Stage(int width, int height, string color, float x, float y, float density = 1) =>
        Bitmap.Paint(
            width,
            height,
            canvas =>
            {
                var (light, dark) = ColorsOf(color);
                // Density scales the frame and its corners together. Each inner edge has a smaller
                // radius, so the bands stay even round the corners: at density 1 the radii are 28,
                // 24 and 19, for a tile at 1.5 they are 42, 36 and 28.5.
                var radius = 28 * density;
                var all = Pen.Box(1, 1, width - 2, height - 2);
                var inner = Pen.Inset(all, 10 * density);
                var centre = new SKPoint(width * x, height * y);
                var reach = MathF.Max(width, height) * 0.75f;
                Pen.Fill(canvas, all, radius, Pen.Ink);
                Pen.Fill(canvas, Pen.Inset(all, 4 * density), radius - 4 * density, Pen.Hex(0xFFF0B0), Pen.Hex(0xE8A03A));

                using var window = new SKRoundRect(inner, radius - 9 * density);
                // The clip stays for the rest of the painting and also bounds Clear, so the frame
                // has to be finished before this point and nothing after it can spill over the
                // frame.
                canvas.ClipRoundRect(window, antialias: true);
                canvas.Clear(Pen.Hex(dark));
                Pen.Glow(canvas, centre.X, centre.Y, reach, Pen.Hex(light));
                using var fade = SKShader.CreateRadialGradient(
                    centre,
                    reach,
                    [SKColors.White.WithAlpha(64), SKColors.White.WithAlpha(0)],
                    SKShaderTileMode.Clamp
                );
                canvas.Save();
                // Each ray is a wedge about 12.6 degrees wide and the canvas turns by about 25.7,
                // so rays and gaps are nearly equal. The turn is about the gradient's own centre,
                // which leaves the fade in place. The length of 1000 goes beyond the reach, 765
                // for the largest panel, so the ends have faded out.
                for (var ray = 0; ray < 14; ray++)
                {
                    // Invariant formatting keeps the decimal point; a culture with decimal commas
                    // would spoil the path.
                    Pen.Shape(canvas, FormattableString.Invariant($"M{centre.X} {centre.Y}l-110 -1000h220Z"), SKColors.White, 0, fade);
                    canvas.RotateDegrees(360f / 14, centre.X, centre.Y);
                }
                canvas.Restore();
                Pen.Glow(canvas, centre.X, centre.Y, MathF.Min(width, height) * 0.42f, SKColors.White.WithAlpha(130));
                Pen.Fill(canvas, Pen.Box(0, height * 0.62f, width, height * 0.38f), 0, Pen.Ink.WithAlpha(0), Pen.Ink.WithAlpha(90));
            }
        );

    private static void Sticker(SKCanvas canvas, (uint Light, uint Dark) colors)
    {
        // Has to be even, as outer and inner corners alternate; an odd count would put two outer
        // ones side by side where the outline closes. Corner 0 lies at 128, 248, the bottom, and
        // corner 7 at 230, 128 on the inner radius, which makes 14 tips in all.
        const int Points = 28;
        var corners = Enumerable
            .Range(0, Points)
            .Select(static i =>
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / Points);
                var radius = i % 2 == 0 ? 120 : 102;
                return FormattableString.Invariant($"{128 + sin * radius:0.0} {128 + cos * radius:0.0}");
            });
        Pen.Shape(canvas, $"M{string.Join('L', corners)}Z", Pen.Hex(colors.Light), 12);
        Pen.Fill(canvas, Pen.Box(34, 34, 188, 188), 94, Pen.Hex(colors.Dark));
    }

    private static void Ware(SKCanvas canvas, string name)
    {
        // Names that begin with neither gold nor energy get the gem, so plans and the starter use
        // it too.
        var piece = Symbol.Draw(
            name.StartsWith("gold") ? "coin"
                : name.StartsWith("energy") ? "bolt"
                : "gem",
            s_gem,
            192
        );
        Shadow(canvas);
        switch (name)
        {
            case "gems_1":
                Put(canvas, piece, (128, 240, 150, -18), (260, 244, 140, 16), (192, 206, 210, 0));
                break;
            case "gems_2" or "gold_1":
                Heap(canvas, piece, 3, 132);
                break;
            case "gems_3" or "gold_2":
                Put(canvas, Symbol.Draw("bag", s_gem, 320), (192, 186, 320, 0));
                Put(canvas, piece, (84, 284, 104, -20), (296, 282, 110, 18), (146, 304, 96, 8), (232, 306, 100, -8));
                break;
            case "gems_4":
                Heap(canvas, piece, 4, 112);
                break;
            case "gems_5" or "gold_3":
                Treasure(canvas, piece, name == "gold_3" ? 0xB4622Fu : 0x3F7FDBu);
                break;
            case "gems_6":
                // These go in before the chest, which hides the parts that it overlaps; the crown
                // comes after it and stays whole.
                Put(canvas, piece, (58, 196, 104, -30), (330, 190, 108, 26), (46, 256, 92, -10), (340, 250, 92, 12));
                Treasure(canvas, piece, 0xC8344A);
                Put(canvas, Symbol.Draw("crown", s_gem, 192), (200, 72, 130, 10));
                break;
            case "energy_1" or "energy_2":
                Put(canvas, Symbol.Draw("potion", Palette.Of(Element.Water), 320), (186, 190, 310, 0));
                Put(canvas, piece, (252, 226, 190, 10));
                break;
            case "energy_3":
                Put(
                    canvas,
                    Symbol.Draw("potion", Palette.Of(Element.Water), 320),
                    (100, 204, 220, -14),
                    (284, 204, 220, 14),
                    (192, 190, 290, 0)
                );
                Put(canvas, piece, (192, 240, 170, 6));
                break;
            case "plan_1" or "plan_2":
                Voucher(canvas, piece, name == "plan_1" ? "blue" : "gold");
                break;
            case "starter":
                // The chest needs its own coins here, since the piece for this name is a gem; the
                // gems then go on top.
                Treasure(canvas, Symbol.Draw("coin", s_gem, 192), 0x4E9A48);
                Put(canvas, piece, (200, 150, 120, 8), (310, 300, 104, 16));
                break;
            // Serves "gift", and also names that Draw lets through without a case of their own,
            // such as gold_5.
            default:
                Put(canvas, Symbol.Draw("gift", Palette.Of(Element.Fire), 320), (192, 190, 330, 0));
                break;
        }
        Put(canvas, Sparks.Draw("star")!, (70, 110, 40, 0), (322, 96, 52, 15), (292, 40, 26, 0));
    }

    /// <summary>
    /// The hero is all that follows "featured_", so featured_armored_otho asks for "armored_otho".
    /// </summary>
    private static void Featured(SKCanvas canvas, string hero)
    {
        Shadow(canvas);
        Put(canvas, SpriteArt.FullBody(hero, Size), (192, 180, 304, 0));
    }

    /// <summary>
    /// Two half arcs make an ellipse about 192, 318, because an arc that ends where it starts draws
    /// nothing.
    /// </summary>
    private static void Shadow(SKCanvas canvas) =>
        Pen.Shape(canvas, "M56 318a136 26 0 1 0 272 0a136 26 0 1 0 -272 0Z", Pen.Ink.WithAlpha(80), blur: 9);

    /// <summary>
    /// Row n holds n pieces, so 3 rows make 6 and 4 make 10. Rows go from the top down, and the
    /// lower ones overlap those above. With 3 rows of size 132 the step is 87.12: the top piece
    /// lies at y 142.6 and the bottom row at 282, from x 104.9 to 279.1. The remainder by 5 picks
    /// tilts from -20 to 20 in tens, the same each time.
    /// </summary>
    private static void Heap(SKCanvas canvas, Bitmap piece, int rows, float size)
    {
        var step = size * 0.66f;
        for (var row = 1; row <= rows; row++)
        for (var i = 0; i < row; i++)
            Put(
                canvas,
                piece,
                (Size / 2f + (i - (row - 1) / 2f) * step, 282 - (rows - row) * step * 0.8f, size, (row * 7 + i * 13) % 5 * 10 - 20)
            );
    }

    private static void Treasure(SKCanvas canvas, Bitmap piece, uint wood)
    {
        // The chest comes first so that the first four pieces lie over its upper part and the last
        // three in front of its foot.
        Put(canvas, Icons.Draw(Props.Chest(true, wood), 448, -18, 20, 0.9f), (192, 190, 356, 0));
        Put(
            canvas,
            piece,
            (190, 156, 92, 6),
            (134, 182, 88, -22),
            (246, 178, 90, 20),
            (188, 196, 84, -6),
            (70, 300, 92, -18),
            (312, 298, 98, 16),
            (126, 320, 76, 10)
        );
    }

    private static void Voucher(SKCanvas canvas, Bitmap gem, string color)
    {
        Put(canvas, Stage(330, 220, color, 0.5f, 0.5f), (192, 176, 310, -10));
        Put(canvas, gem, (192, 170, 160, -10), (96, 292, 96, -16), (290, 280, 112, 14), (196, 306, 88, 4));
        if (color == "gold")
            Put(canvas, Symbol.Draw("crown", s_gem, 192), (84, 84, 120, -28));
    }

    /// <summary>
    /// Each piece turns about its own centre, and Restore undoes the turn so that the angles don't
    /// add up from one place to the next.
    /// </summary>
    private static void Put(SKCanvas canvas, Bitmap bitmap, params ReadOnlySpan<(float X, float Y, float Size, float Degrees)> places)
    {
        foreach (var (x, y, size, degrees) in places)
        {
            canvas.Save();
            canvas.RotateDegrees(degrees, x, y);
            Pen.Put(canvas, bitmap, x, y, size);
            canvas.Restore();
        }
    }
}
