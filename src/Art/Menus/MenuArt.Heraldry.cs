/*
 * Paints player portraits, the borders round them and clan banners, and tells which ids have a
 * border or a sitter of their own. Draw sends a lower-case name to Portrait, IconFrame or
 * ClanBanner, and each paints a new bitmap. The tables here turn the name into a picture: sitters
 * go by the whole name, ornaments by a word inside it, and charges by the name's place in
 * ClanBannerNames. Palettes and the helpers Thing, ColorsFor and Has are shared with the rest of
 * the class.
 */
using SkiaSharp;

namespace Brightoak.Art;

internal static partial class MenuArt
{
    /// <summary>
    /// The place of a charge does two jobs in ClanBanner: the banner's number selects it, and its
    /// index modulo 4 selects the palette. Moving an entry changes both the emblem and the colours
    /// of existing banners.
    /// </summary>
    private static readonly string[] s_charges =
    [
        "swords",
        "crown",
        "flame",
        "leaf",
        "skull",
        "star",
        "moon",
        "sun",
        "axe",
        "castle",
        "heart",
        "bolt",
        "helmet",
        "key",
        "hammer",
        "mushroom",
    ];

    /// <summary>
    /// Searched from top to bottom, anywhere in the name, so the order settles names with two of
    /// these words: frozen_skull gets the skull, which stands before froz.
    /// </summary>
    private static readonly (string Word, string Symbol)[] s_ornaments =
    [
        ("bash", "star"),
        ("skull", "skull"),
        ("bone", "bone"),
        ("lea", "leaf"),
        ("flower", "leaf"),
        ("shamrock", "leaf"),
        ("snow", "snow"),
        ("froz", "snow"),
        ("ic", "snow"),
        ("crown", "crown"),
        ("gift", "gift"),
        ("birthday", "gift"),
        ("valentine", "heart"),
        ("treasure", "coin"),
        ("coin", "coin"),
        ("chalice", "cup"),
        ("dagger", "swords"),
        ("anvil", "hammer"),
        ("horn", "horn"),
        ("fire", "flame"),
        ("moon", "moon"),
        ("psion", "eye"),
        ("monster", "eye"),
        ("tome", "book"),
        ("stone", "stone"),
        ("armor", "helmet"),
        ("year", "stars"),
    ];

    /// <summary>Icons that are named after a story or a costume, and who sits for them.</summary>
    private static readonly Dictionary<string, string> s_sitters = new()
    {
        ["villainbattleforsouthmarsh"] = "GoblinBoss",
        ["villainhallsofthedead"] = "RestlessBossLich",
        ["villaincaravanofsouls"] = "RestlessGhost",
        ["villainthemindbenders"] = "PsionBoss",
        ["moonlightvillain"] = "ShadeBoss",
        ["darbadvillain"] = "ScaledBoss",
        ["othoarmor"] = "ArmoredOtho",
        ["raebertgold"] = "GoldenRaebert",
        ["dagmyrvalkyrie"] = "ValkyrieDagmyr",
        ["raolchicken"] = "ChickenRaol",
        ["raolsanta"] = "SantaRaol",
    };

    public static IEnumerable<string> ClanBannerNames => Enumerable.Range(1, 12).Select(static number => $"clan_banner_{number:00}");

    public static bool HasFrame(string id) => s_frames.ContainsKey(id.ToLowerInvariant());

    /// <summary>
    /// The keys are lower case and the lookup minds case, so the id is lowered first. Portrait can
    /// still draw an id that has no entry, because it then takes the name itself as the character.
    /// </summary>
    public static bool HasSitter(string id) => s_sitters.ContainsKey(id.ToLowerInvariant());

    private static Bitmap Portrait(string name) =>
        Bitmap.Paint(
            Size,
            Size,
            canvas =>
            {
                // The clip has to come before the picture, since it cuts only what is drawn after
                // it. It leaves a rounded square with a margin of 8 on each side.
                canvas.ClipRoundRect(new SKRoundRect(Pen.Box(8, 8, Size - 16, Size - 16), 30), antialias: true);
                Pen.Put(
                    canvas,
                    SpriteArt.Character(s_sitters.GetValueOrDefault(name, name)),
                    Size / 2f,
                    Size * 0.46f,
                    Size * Cards.Height / (float)Cards.Width
                );
            }
        );

    /// <summary>A border with a clear middle, of the same size as a portrait.</summary>
    private static Bitmap IconFrame(string name) =>
        Bitmap.Paint(
            Size,
            Size,
            canvas =>
            {
                // A border with a drawing of its own ends here, without the metal rings and
                // ornaments below.
                if (s_frames.TryGetValue(name, out var drawn))
                {
                    drawn(canvas);
                    return;
                }
                var colors =
                    Has(name, "bronze", "invalid") ? new Palette(0xB9763E, 0xE8B078, 0, 0, 0)
                    : Has(name, "silver", "iron", "marble", "bone", "armor") ? new Palette(0x8E98B4, 0xE6ECF6, 0x5C6878, 0, 0)
                    : ColorsFor(name);
                // The same path is stroked three times, each time thinner. Of the ink, 25 wide, 5
                // stay visible on each side of the 15 wide main colour.
                Pen.Line(canvas, FrameLine, Pen.Ink, 25);
                Pen.Line(canvas, FrameLine, Pen.Hex(colors.Main), 15);
                // Lifts the thin highlight off the middle of the ring. The shift is not undone, so
                // the ornaments below move up too: those placed at 166 land at 163.5.
                canvas.Translate(0, -2.5f);
                Pen.Line(canvas, FrameLine, Pen.Hex(colors.Second), 6);

                // Without a match FirstOrDefault gives a tuple of nulls, so the pattern fails and
                // a name longer than eight letters gets a gem at the top instead. A match puts the
                // same ornament in both lower corners.
                if (s_ornaments.FirstOrDefault(ornament => name.Contains(ornament.Word)).Symbol is { } symbol)
                {
                    var ornament = Thing(symbol, colors);
                    Pen.Put(canvas, ornament, 28, 166, 56);
                    Pen.Put(canvas, ornament, 164, 166, 56);
                }
                else if (name.Length > 8)
                    Pen.Put(canvas, Thing("gem", colors), Size / 2f, 22, 44);
            }
        );

    private static Bitmap ClanBanner(string name) =>
        Bitmap.Paint(
            160,
            Size,
            canvas =>
            {
                const string Cloth = "M18 16H142V140L80 184L18 140Z";
                var hash = StableHash.Of(name);
                var isBlank = name == "no_clan_banner";
                // A name that is not in the list has index -1, which Max turns into 0, the swords.
                // As an example, clan_banner_07 has index 6: the moon, with palette 6 % 4 = 2,
                // nature.
                var charge = s_charges[Math.Max(0, ClanBannerNames.ToList().IndexOf(name)) % s_charges.Length];
                var colors = isBlank ? new Palette(0xA4A8BC, 0xD5D8E4, 0x6E7088, 0, 0) : s_palettes[Array.IndexOf(s_charges, charge) % 4];
                Pen.Shape(canvas, Cloth, Pen.Hex(colors.Main), 10);
                // One of three divisions, picked by the hash of the name, lies half clear over the
                // cloth, so the main colour still shows through.
                Pen.Shape(
                    canvas,
                    hash.Pick("field", "M80 16H142V140L80 184Z", "M18 16L142 140L80 184L18 140Z", "M18 140L80 90L142 140L80 184Z"),
                    Pen.Hex(colors.Dark, 130)
                );
                Pen.Line(canvas, "M28 24V135L80 171L132 135V24", Pen.Hex(isBlank ? colors.Second : 0xFFD86B), 4);
                Pen.Line(canvas, "M12 14H148", Pen.Ink, 20);
                Pen.Line(canvas, "M12 14H148", Pen.Hex(0xC98F56), 11);
                Pen.Put(canvas, isBlank ? Marks.Draw("question")! : Thing(charge, s_gold), 80, 86, 100);
            }
        );
}
