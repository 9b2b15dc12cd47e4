/*
 * Draws gear, skills, elements, stones, chests, card backs and hero souls from nothing but their
 * names. Draw in the same class chooses the method by folder, and the method looks for words in
 * the name to settle symbol and colours. Most pictures are then put together from smaller ones:
 * Thing gives a symbol, Tile and Medallion give it a ground, and WithEmblem sets one bitmap on
 * another. Order matters throughout, because the first word that fits wins, both in the table and
 * in the chains of conditions.
 */
using SkiaSharp;

namespace Brightoak.Art;

internal static partial class MenuArt
{
    /// <summary>The symbol of a piece of gear or a skill, by the first of these word beginnings that its name has.</summary>
    private static readonly (string Symbol, string[] Words)[] s_things =
    [
        ("belt", ["belt"]),
        ("ring", ["ring", "armband", "bracelet", "torc", "earring"]),
        ("helmet", ["helmet", "mask", "headband"]),
        ("vest", ["vest", "mail", "plate", "hide", "pelt"]),
        ("cloak", ["cloak", "cape", "robe", "veil"]),
        ("claw", ["claw", "talon"]),
        ("horn", ["horn", "fang", "antler", "spike", "thorn"]),
        ("harp", ["harp", "flute", "bell", "drum"]),
        ("orb", ["orb", "pearl", "egg", "moonstone"]),
        ("crystal", ["crystal", "shard", "splinter"]),
        ("book", ["tome", "book", "codex", "folio", "tablet", "tactic"]),
        ("potion", ["flask", "vial", "oil", "blood", "brew", "venom", "fluid", "urn", "jar"]),
        ("arrows", ["arrows"]),
        ("arrow", ["arrow"]),
        ("aim", ["shot", "crit"]),
        ("fist", ["gauntlet", "knuckle", "hand", "strong"]),
        ("flag", ["banner"]),
        ("shield", ["shield", "crest", "shell"]),
        ("leaf", ["leaf", "petal", "rose", "clover", "sapling"]),
        ("heart", ["heart"]),
        ("cross", ["heal"]),
        ("swords", ["blade", "sword", "dagger", "strike"]),
        ("axe", ["berserk"]),
        ("skull", ["skull", "head"]),
        ("bone", ["bone"]),
        ("scroll", ["scroll"]),
        ("eye", ["eye"]),
        ("key", ["key"]),
        ("coin", ["coin", "nugget"]),
        ("cup", ["chalice", "goblet", "trophy", "mug"]),
        ("crown", ["crown"]),
        ("boot", ["boot"]),
        ("hammer", ["hammer"]),
        ("bag", ["pouch", "dust", "resource"]),
        ("medal", ["mark"]),
        ("clock", ["hourglass"]),
    ];

    /// <summary>
    /// The order of the table decides, not the order of the words in the name: sword_belt becomes a
    /// belt, because that row comes before the swords. Only beginnings count, so a word in the
    /// middle of another does not match. A name without a match gives a null symbol and ends as an
    /// amulet.
    /// </summary>
    private static string SymbolFor(string name)
    {
        var words = name.Split('_');
        return s_things.FirstOrDefault(thing => thing.Words.Any(start => words.Any(word => word.StartsWith(start)))).Symbol ?? "amulet";
    }

    private static Bitmap Gear(string name)
    {
        // These colours serve only the two kinds of background below. The gear itself takes its
        // colours from ColorsFor, which looks at the whole name.
        var colors = name.Split('_')[0] switch
        {
            "attack" => s_palettes[0],
            "defense" => s_palettes[1],
            "magic" => s_palettes[3],
            _ => s_gold,
        };
        if (name.EndsWith("_item_bg_glow"))
            return Bitmap.Paint(Size, Size, canvas => Pen.Glow(canvas, Size / 2f, Size / 2f, Size / 2f, Pen.Hex(colors.Glow)));
        if (name.EndsWith("_item_bg"))
            return Bitmap.Paint(Size, Size, canvas => Tile(canvas, colors, 30));
        // ChosenGear goes first, and its null means that the symbol is to be found by the words of
        // the name.
        return ChosenGear(name) ?? Thing(SymbolFor(name), ColorsFor(name));
    }

    /// <summary>
    /// Paints three plates, each inside the last, and a white glow. The corner radius shrinks along
    /// with the plates, 30 to 25 to 18 for gear, so that the rims keep an even width round the
    /// corners. The radius passed in has to be more than 12.
    /// </summary>
    private static void Tile(SKCanvas canvas, Palette colors, float radius)
    {
        var all = Pen.Box(2, 2, Size - 4, Size - 4);
        Pen.Fill(canvas, all, radius, Pen.Ink);
        Pen.Fill(canvas, Pen.Inset(all, 6), radius - 5, Pen.Hex(colors.Second), Pen.Hex(colors.Main));
        Pen.Fill(canvas, Pen.Inset(all, 14), radius - 12, Pen.Hex(colors.Dark), Pen.Hex(colors.Main));
        Pen.Glow(canvas, Size / 2f, Size / 2f, Size * 0.42f, SKColors.White.WithAlpha(130));
    }

    private static Bitmap Medallion(string? symbol, Palette colors) =>
        Bitmap.Paint(
            Size,
            Size,
            canvas =>
            {
                // Half the size as a corner radius makes the square tile a disc. Without a symbol
                // it stays empty, which is how an unknown element looks.
                Tile(canvas, colors, Size / 2f);
                if (symbol is not null)
                    Pen.Put(canvas, Thing(symbol, colors), Size / 2f, Size / 2f, Size * 0.72f);
            }
        );

    /// <summary>
    /// Takes the name apart in steps: stones by their beginning, then the wildcard element, then a
    /// real element found by ElementIn. The result is a bare medallion for an element, or a flask
    /// or crystal that carries it.
    /// </summary>
    private static Bitmap ElementOrStone(string name)
    {
        if (name.StartsWith("stone"))
            return WithEmblem(
                Thing("stone", s_air),
                name.Contains("energy") ? Thing("bolt", s_gold) : Thing("heart", s_gold),
                0.5f,
                0.48f,
                0.56f
            );
        // Has to be asked before ElementIn, which finds no element word in element_any and would
        // leave it with the plain grey medallion.
        if (name.StartsWith("element_any"))
            return Essence(name, s_steel with { Main = 0xE878D0, Second = 0xFFD0F4 }, AnyElement());
        // The pattern matches only when ElementIn returns a value, so null goes to the grey
        // medallion.
        return ElementIn(name) is var (_, colors, symbol)
            ? Essence(name, colors, Medallion(symbol, colors))
            : Medallion(null, new Palette(0xA4A8BC, 0xD5D8E4, 0x6E7088, 0, 0));
    }

    /// <summary>
    /// The end of the name tells the form. With element_fire_pure the sign, a flame medallion, goes
    /// on the lower right of a flask in fire colours; a name with neither ending gives back the
    /// sign alone.
    /// </summary>
    private static Bitmap Essence(string name, Palette colors, Bitmap sign) =>
        name.EndsWith("pure") ? WithEmblem(Thing("potion", colors), sign, 0.76f, 0.76f, 0.46f)
        : name.EndsWith("primal") ? WithEmblem(Thing("crystal", colors), sign, 0.76f, 0.76f, 0.46f)
        : sign;

    /// <summary>A wheel of all the elements' colours under a question mark.</summary>
    private static Bitmap AnyElement() =>
        Bitmap.Paint(
            Size,
            Size,
            canvas =>
            {
                Tile(canvas, s_steel, Size / 2f);
                var wheel = Pen.Box(16, 16, Size - 32, Size - 32);
                // The slices share the circle evenly, 360 / 6 = 60 degrees for six palettes, so a
                // palette added to the list gets a slice without a change here.
                var sweep = 360f / s_palettes.Length;
                using var paint = new SKPaint { IsAntialias = true };
                foreach (var (index, colors) in s_palettes.Index())
                {
                    paint.Color = Pen.Hex(colors.Main);
                    // Skia counts angles clockwise from the right, so taking off 90 starts the
                    // first slice at the top. The true asks for wedges that reach the centre.
                    canvas.DrawArc(wheel, index * sweep - 90, sweep, true, paint);
                }
                Pen.Put(canvas, Marks.Draw("question")!, Size / 2f, Size / 2f, Size * 0.68f);
            }
        );

    /// <summary>
    /// Places are shares of the base bitmap, so one set of numbers fits any size: x and y give the
    /// emblem's centre, and share its size against the base's width. The emblem goes on last, to
    /// lie on top.
    /// </summary>
    private static Bitmap WithEmblem(Bitmap bitmap, Bitmap emblem, float x, float y, float share) =>
        Bitmap.Paint(
            bitmap.Width,
            bitmap.Height,
            canvas =>
            {
                Pen.Put(canvas, bitmap, bitmap.Width / 2f, bitmap.Height / 2f, bitmap.Width);
                Pen.Put(canvas, emblem, bitmap.Width * x, bitmap.Height * y, bitmap.Width * share);
            }
        );

    /// <summary>The colour tells a chest's family, the metal its size, and an emblem what is in it.</summary>
    private static Bitmap Chest(string name)
    {
        var (body, metal) = ChestColors(name);
        var zoom =
            Has(name, "small", "free") ? 0.88f
            : Has(name, "medium") ? 0.96f
            : 1.04f;
        var chest = Icons.Draw(Props.Chest(false, body, metal), 256, -28, 17, zoom);
        // The first match wins, so a chest with both magic and key in its name shows the book.
        // With no match the chest is returned without an emblem.
        var emblem =
            Has(name, "gear") ? "helmet"
            : Has(name, "currency") ? "coin"
            : Has(name, "magic") ? "book"
            : Has(name, "hero") ? "crown"
            : Has(name, "key") ? "key"
            : Has(name, "trophy") ? "cup"
            : Has(name, "soul") ? "flame"
            : Has(name, "mixed") ? "cards"
            : null;
        return emblem is null ? chest : WithEmblem(chest, Thing(emblem, s_palettes[1]), 0.76f, 0.76f, 0.42f);
    }

    /// <summary>
    /// Body and metal are settled by separate chains, so family and size combine freely:
    /// small_silver_chest has a silver body with the small chest's metal. Within a chain the
    /// earlier line wins, and silver beats key for the body.
    /// </summary>
    private static (uint Body, uint Metal) ChestColors(string name)
    {
        uint body =
            Has(name, "blue") ? 0x3F7FDBu
            : Has(name, "silver") ? 0x8E98B4u
            : Has(name, "royal") ? 0xC8344Au
            : Has(name, "magic", "soul") ? 0x7A48C0u
            : Has(name, "key", "clan") ? 0x2F8FB8u
            : Has(name, "expedition", "free") ? 0x4E9A48u
            : Has(name, "arena") ? 0xD8622Fu
            : 0xB4622Fu;
        uint metal =
            Has(name, "small", "free", "empty") ? 0xD08A4Eu
            : Has(name, "medium") ? 0xD0DCECu
            : 0xFFC22Eu;
        return (body, metal);
    }

    private static Bitmap CardBack(Rarity rarity) =>
        Bitmap.Paint(
            Cards.Width,
            Cards.Height,
            canvas =>
            {
                // The frame follows the card's measures, but the glow, the diamond and the star
                // are fixed round the point (120, 144). They have to be moved by hand if the card
                // changes size.
                Cards.Frame(canvas, Pen.Box(0, 0, Cards.Width, Cards.Height), rarity, 1.5f);
                Pen.Glow(canvas, 120, 144, 110, SKColors.White.WithAlpha(150));
                Pen.Line(canvas, "M120 30L212 144L120 258L28 144Z", Pen.Hex(0xFFE98A), 6);
                Pen.Put(canvas, Thing("star", s_gold), 120, 144, 140);
            }
        );

    private static Bitmap Soul(string name)
    {
        // Palette and sign both come from the hash of the name, so a soul needs no entry in a
        // table. Changing either list of choices can give existing souls another look.
        var hash = StableHash.Of(name);
        var colors = hash.Pick<Palette>("colors", s_palettes);
        return Bitmap.Paint(
            Size,
            Size,
            canvas =>
            {
                Pen.Glow(canvas, Size / 2f, Size / 2f, Size / 2f, Pen.Hex(colors.Glow));
                Pen.Put(canvas, Thing("flame", colors), Size / 2f, Size / 2f, Size * 0.95f);
                Pen.Put(
                    canvas,
                    Thing(hash.Pick("sign", "eye", "skull", "star", "heart", "swords", "shield", "crown", "moon"), colors),
                    Size / 2f,
                    Size * 0.62f,
                    Size * 0.36f
                );
            }
        );
    }
}
