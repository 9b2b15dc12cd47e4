/*
 * Paints landscapes and places: islands, event maps, banners, the pedlar's stall, and the walls
 * and gates of dungeons. Most landscapes start from LandOf, which matches a name against the words
 * in s_lands and yields the colours, landmark, backdrop and dweller for it. The maps of areas and
 * of the world use the same table. Random choices come from a fixed seed or a hash of the name, so
 * a picture comes out the same each time.
 */
using SkiaSharp;

namespace Brightoak.Art;

internal static partial class Scenes
{
    /// <summary>
    /// ShopBanner lays a banner into its frame unscaled, so both must keep this height.
    /// </summary>
    private const int BannerHeight = 280;
    /// <summary>
    /// The ground, the woods, the trail and the shore of an event's map all run down to this height
    /// or past it.
    /// </summary>
    private const int EventMapHeight = 1900;

    /// <summary>What stands on the island of an event's area, in place of a landmark.</summary>
    private static readonly Dictionary<string, string> s_eventSigns = new()
    {
        ["event_trail"] = "swords",
        ["event_waves"] = "shield",
        ["event_solo_boss"] = "skull",
        ["event_clan_boss"] = "golem",
        ["event_castle"] = "castle",
        ["event_race"] = "flag",
        ["event_tower"] = "crystal",
        ["event_shop"] = "bag",
    };

    /// <summary>The ground colours of a kind of land, the light on what stands there, and its landmark and backdrop.</summary>
    private sealed record Land(string[] Words, uint Ground, uint Shade, uint Tint, string Landmark, string Backdrop, string Dweller);

    /// <summary>
    /// The order matters, because the first entry with a word inside the name wins. "haunted_keep"
    /// must come before the entry with "haunted", and "lichs_tower" before the one with "lich". The
    /// last has no words and takes the names that match nothing, so it must stay last.
    /// </summary>
    private static readonly Land[] s_lands =
    [
        new(["haunted_keep"], 0xDCE6F4, 0xA9BAD8, 0xC4D2F0, "haunted_keep", "bg_winter", "Ghost"),
        new(["lichs_tower"], 0x66587E, 0x453C60, 0xB8A8E4, "lichs_tower", "bg_night", "Lich"),
        new(["frozen", "ice", "norland", "north", "winter", "endless"], 0xEEF6FF, 0xBCD6EC, 0xD8ECFF, "pine", "bg_winter", "FrostTroll"),
        new(["psion"], 0x6F6478, 0x4C4260, 0xC8B0F0, "tower", "bg_night", "PsionAoe"),
        new(["scaled"], 0xE6B98E, 0xC98A68, 0xFFE0C0, "rock", "bg_dusk", "ScaledSkirmisher"),
        new(
            ["haunted", "dead", "grave", "lich", "dread", "dark", "psion", "dungeon", "horror", "morrowen"],
            0x6F7F8C,
            0x4C5578,
            0xB0A8E0,
            "tower",
            "bg_night",
            "Skeleton"
        ),
        new(["blasted", "blwd", "fire", "flame"], 0xC2A064, 0x9A7450, 0xFFB890, "oak", "bg_dusk", "Treant"),
        new(["bandit", "trail", "mountain", "beach", "coast", "harbour"], 0xE6CB8E, 0xC9A468, 0xFFF0D0, "rock", "bg_dusk", "Bandit"),
        new(["city", "castle", "keep", "brightoak"], 0xB4DE6C, 0x86C05A, 0xFFFFFF, "castle", "bg_meadow", "Otho"),
        new(["goblin"], 0xA2CC62, 0x74A852, 0xFFFFFF, "pine", "bg_meadow", "Goblin"),
        new([], 0xB4DE6C, 0x86C05A, 0xFFFFFF, "oak", "bg_meadow", "Adaline"),
    ];

    /// <summary>An area's sign on the world map: its landmark on a patch of its ground.</summary>
    public static Bitmap Island(string name) =>
        Bitmap.Paint(
            256,
            256,
            canvas =>
            {
                var land = LandOf(name);
                Pen.Shape(canvas, "M14 186A114 46 0 0 0 242 186V200A114 46 0 0 1 14 200Z", Pen.Hex(0x8C5A3A), 9);
                Pen.Shape(canvas, "M14 186A114 46 0 0 1 242 186A114 46 0 0 1 14 186Z", Pen.Hex(land.Ground), 7);
                // Dead lands get a bare tree and a gravestone where others have a pine and a bush.
                var isDead = land.Dweller is "Ghost" or "Lich";
                Stand(canvas, isDead ? Landmarks.DeadTree(2) : Props.Pine(1), 54, 186, 76, tint: land.Tint);
                // An event's icon goes before the land's landmark. With no entry, or no such icon,
                // this is null and the landmark is rendered instead.
                var sign = s_eventSigns.TryGetValue(name, out var icon) ? Icons.Find(icon, 256) : null;
                var landmark = sign ?? Render(Landmark(land), 150, -16);
                var size = 190f;
                // Puts the foot at y = 208 whatever the shape. A picture twice as wide as high is
                // drawn 190 by 95, so its centre goes to 160.5.
                Pen.Put(canvas, landmark, 134, 208 - size / 2 * landmark.Height / MathF.Max(landmark.Width, landmark.Height), size);
                // Comes last, so that it overlaps the landmark's foot.
                Stand(canvas, isDead ? Landmarks.Gravestone() : Props.Bush(3), 204, 208, 80, tint: land.Tint);
            }
        );

    /// <summary>The ground of an event's map: open in the middle, where the areas go, and wooded at the sides.</summary>
    public static Bitmap Map(string name) =>
        Bitmap.Paint(
            Width,
            EventMapHeight,
            canvas =>
            {
                var land = LandOf(name);
                // Seeds from the whole name, so a map keeps its woods from one painting to the
                // next.
                var random = new Random((int)(StableHash.Of(name).Value >> 1));
                Pen.Fill(canvas, Pen.Box(0, 0, Width, EventMapHeight), 0, Pen.Hex(land.Shade), Pen.Hex(land.Ground));
                for (var i = 0; i < 46; i++)
                    Pen.Fill(
                        canvas,
                        Pen.Box(random.Next(-60, Width), random.Next(EventMapHeight), random.Next(90, 260), random.Next(36, 70)),
                        35,
                        Pen.Hex(i % 2 == 0 ? land.Shade : land.Ground, 110)
                    );

                // Before the sea and the woods, which may overlap it.
                DrawTrail(canvas, land);
                // At a harbour the sea takes the left edge, so the loop below plants nothing
                // there.
                var isCoast = name.Contains("harbour");
                if (isCoast)
                    DrawSea(canvas);

                // Each kind is rendered once and stamped many times. Winter lands have three
                // kinds, the others four, with a rock in the oak's place where rock is the
                // landmark.
                Bitmap[] things =
                    land.Backdrop == "bg_winter"
                        ? [Render(Props.Pine(2, snowy: true), 150), Render(Props.Pine(5, snowy: true), 180), Render(Props.Rock(8), 110)]
                        :
                        [
                            Render(Props.Pine(2), 150),
                            Render(land.Landmark == "rock" ? Props.Rock(5) : Props.Oak(4), 150),
                            Render(Props.Bush(1), 120),
                            Render(Props.Rock(8), 130),
                        ];
                // Goes down the map, so each plant overlaps the one above without sorting. The
                // right side is shifted by 26, half a step, so the two edges do not match. The
                // loop runs 120 past the bottom to show the tops of plants rooted below it.
                for (var y = 40; y < EventMapHeight + 120; y += 52)
                {
                    if (!isCoast)
                        Stand(canvas, things[random.Next(things.Length)], random.Next(-20, 70), y, land.Tint);
                    Stand(canvas, things[random.Next(things.Length)], Width - random.Next(-20, 70), y + 26, land.Tint);
                }
            }
        );

    /// <summary>A strip of landscape with a character on the right; the left stays free for a title.</summary>
    public static Bitmap Banner(string name) =>
        Bitmap.Paint(
            Width,
            BannerHeight,
            canvas =>
            {
                var land = LandOf(name);
                // Slides the tall backdrop up so that the wanted strip shows: by 330 pixels, or by
                // 400 for the meadow.
                Put(canvas, Backgrounds.Draw(land.Backdrop)!, 0, -330 - (land.Backdrop == "bg_meadow" ? 70 : 0), 0xFFFFFF);
                Pen.Glow(canvas, 620, 150, 200, SKColors.White.WithAlpha(150));
                // The stall brings its own figure, so the usual character is left out.
                if (name == "pedlar")
                {
                    DrawStall(canvas);
                    return;
                }
                // A quest's bar and prize would cover a character on these.
                if (name is "first_day" or "gold_rush" or "castle_forge" or "dungeon_essence")
                    return;

                // A land found by its words shows its dweller. The plain land shows one of the
                // friends, chosen by a hash of the name and so the same each time. The feet are at
                // 296, below the banner's edge at 280, and are cut off.
                Stand(
                    canvas,
                    Standing(land.Words.Length > 0 ? land.Dweller : StableHash.Of(name).Pick<string>("hero", s_friends)),
                    620,
                    296,
                    250,
                    -20
                );
            }
        );

    /// <summary>The banner in a frame, for the shop.</summary>
    public static Bitmap ShopBanner(string name) =>
        Bitmap.Paint(
            Width,
            BannerHeight,
            canvas =>
            {
                var all = Pen.Box(0, 0, Width, BannerHeight);
                Pen.Fill(canvas, all, 30, Pen.Ink);
                // Leaves 5 pixels of the ink as a frame around the banner.
                canvas.ClipRoundRect(new SKRoundRect(Pen.Inset(all, 5), 26), antialias: true);
                Put(canvas, Banner(name), 0, 0, 0xFFFFFF);
            }
        );

    /// <summary>A pedlar behind the counter of his stall, with his wares before him.</summary>
    private static void DrawStall(SKCanvas canvas)
    {
        // The outer edges of the counter; the rest of the stall is placed from these two.
        const float Left = 516,
            Right = 752;
        SKColor wood = Pen.Hex(0xB9783E),
            shade = Pen.Hex(0x7C4A26);
        Pen.Fill(canvas, Pen.Box(Left + 14, 70, Right - Left - 28, 150), 6, Pen.Hex(0x5B3A5E), Pen.Hex(0x3B2747));
        // Drawn after the dark back but before the posts and the counter, which hides his legs.
        Stand(canvas, Standing("Zao"), (Left + Right) / 2, 262, 160, -8);
        // Both posts stand 8 pixels in from the counter's ends, their own width of 14 included.
        foreach (var x in new[] { Left + 8, Right - 22 })
            Plank(Pen.Box(x, 60, 14, 190));
        Plank(Pen.Box(Left, 196, Right - Left, 18));
        Plank(Pen.Box(Left + 8, 212, Right - Left - 16, 80));

        (string Name, Element Element, float X, float Size)[] wares =
        [
            ("crown", Element.Fire, Left + 36, 56),
            ("potion", Element.Shadow, Left + 76, 50),
            ("crystal", Element.Water, Right - 80, 54),
            ("gift", Element.Nature, Right - 36, 56),
        ];
        // The bottom of each lies at y = 202, on the counter's top. The crown, 56 high, is
        // therefore centred at 174.
        foreach (var ware in wares)
            Pen.Put(canvas, Symbol.Draw(ware.Name, Palette.Of(ware.Element), 128), ware.X, 202 - ware.Size / 2, ware.Size);

        const int Stripes = 8;
        // Here Width means one stripe of the awning and hides the scene's width throughout this
        // method. The awning is 260 wide, 12 more than the counter on either side, so a stripe has
        // 32.5.
        const float Width = (Right - Left + 24) / Stripes;
        for (var i = 0; i < Stripes; i++)
        {
            var x = Left - 12 + i * Width;
            // Straight at the top, with a rounded hem that hangs 14 pixels lower. The stripes have
            // fractions, so the invariant culture is needed to keep the path readable.
            var outline = FormattableString.Invariant($"M{x} 44H{x + Width}V92A{Width / 2} 14 0 0 1 {x} 92Z");
            Pen.Shape(canvas, outline, i % 2 == 0 ? Pen.Hex(0xE8483E) : Pen.Hex(0xFFF3DC), 4);
        }

        // The ink shows as an outline of 3 pixels around the wood.
        void Plank(SKRect r)
        {
            Pen.Fill(canvas, r, 5, Pen.Ink);
            Pen.Fill(canvas, Pen.Inset(r, 3), 3, wood, shade);
        }
    }

    /// <summary>Rays in one colour, behind an offer.</summary>
    public static Bitmap Sunburst(Palette colors, int height) =>
        Bitmap.Paint(
            Width,
            height,
            canvas =>
            {
                canvas.ClipRoundRect(new SKRoundRect(Pen.Box(0, 0, Width, height), 24), antialias: true);
                Pen.Fill(canvas, Pen.Box(0, 0, Width, height), 0, Pen.Hex(colors.Main), Pen.Hex(colors.Dark));
                // The rays are painted on a bitmap of their own first, so that they can be faded
                // as a whole before they are laid over the gradient.
                Put(
                    canvas,
                    Bitmap.Paint(Width, height, rays => Pen.Put(rays, Parts.Draw("rays")!, Width / 2f, height / 2f, 1100)).Faded(0.35f),
                    0,
                    0,
                    0xFFFFFF
                );
                Pen.Glow(canvas, Width / 2f, height / 2f, 340, Pen.Hex(colors.Glow, 150));
            }
        );

    /// <summary>A dungeon's wall in the light of its element; without one, of a closed dungeon.</summary>
    public static Bitmap Cave(Palette? colors) =>
        Bitmap.Paint(
            Width,
            Height,
            canvas =>
            {
                // A null palette means a closed dungeon: it gets this grey and, below, neither
                // light nor crystals.
                var dark = Pen.Hex(colors?.Dark ?? 0x3A3850);
                Pen.Fill(canvas, Pen.Box(0, 0, Width, Height), 0, dark, Pen.Ink);
                // The same seed for each dungeon, so the bricks match and just the light differs.
                var random = new Random(4);
                for (var row = 0; row * 72 < Height; row++)
                {
                    // Odd rows start half a brick to the left, at -72, as in a real wall. Bricks
                    // are 136 by 64 in cells of 144 by 72, which leaves joints of 8.
                    for (var x = row % 2 * -72; x < Width; x += 144)
                        Pen.Fill(
                            canvas,
                            Pen.Box(x + 4, row * 72 + 4, 136, 64),
                            12,
                            SKColors.White.WithAlpha((byte)random.Next(10, 30)),
                            SKColors.White.WithAlpha(6)
                        );
                }
                if (colors is null)
                    return;

                // The light is laid over the bricks, so they take on its colour.
                Pen.Glow(canvas, Width / 2f, 520, 620, Pen.Hex(colors.Main, 140));
                // One drawing serves for the four crystals, scaled to each size.
                var crystal = Symbol.Draw("crystal", colors, 256);
                foreach (
                    var (x, y, size) in (ReadOnlySpan<(int, int, int)>)[(40, 620, 170), (735, 860, 190), (70, 1180, 260), (700, 1240, 220)]
                )
                {
                    Pen.Glow(canvas, x, y, size, Pen.Hex(colors.Glow, 110));
                    Pen.Put(canvas, crystal, x, y, size);
                }
            }
        );

    /// <summary>The archway to a dungeon floor, with one of its guards.</summary>
    public static Bitmap Gate(Palette colors, string floor) =>
        Bitmap.Paint(
            320,
            320,
            canvas =>
            {
                // Open at the bottom, so the strokes draw no line across the ground. The fill of
                // the opening adds the Z itself.
                const string Arch = "M62 296V140A98 98 0 0 1 258 140V296";
                Pen.Shape(canvas, Arch + "Z", Pen.Hex(colors.Dark));
                Pen.Glow(canvas, 160, 200, 110, Pen.Hex(colors.Glow));
                // Ink 48 wide under stone 37 wide leaves an outline of 5.5 on both sides.
                Pen.Line(canvas, Arch, Pen.Ink, 48);
                Pen.Line(canvas, Arch, Pen.Hex(0xACA7BD), 37);
                // Short lines across the stone, which divide it into blocks.
                Pen.Line(
                    canvas,
                    "M44 240H80M44 180H80M50 112L84 122M92 48L112 78M228 48L208 78M270 112L236 122M276 180H240M276 240H240",
                    Pen.Hex(0x6E6A84),
                    4
                );
                // Centred at y = 42, the top of the arch: its curve has a radius of 98 about y =
                // 140.
                Pen.Put(canvas, Symbol.Draw("gem", colors, 96), 160, 42, 72);
                // The floor's name picks the guard by a stable hash, so a floor keeps its guard.
                // Drawn last, the guard stands before the arch.
                Stand(
                    canvas,
                    Standing(StableHash.Of(floor).Pick("guard", "Goblin", "Skeleton", "Slime", "Spider", "Cultist", "Zombie")),
                    160,
                    294,
                    170,
                    12
                );
            }
        );

    /// <summary>Winds through the places where an event's areas stand.</summary>
    private static void DrawTrail(SKCanvas canvas, Land land)
    {
        // The trail turns at these two x positions by turns, one Pitch further down each time.
        const int Top = 365,
            Pitch = 175,
            Left = 248,
            Right = 543;
        var path = $"M{Left} {Top}";
        // Goes on until a turn lies below the map: the ninth is at y = 1940, past 1900, so the
        // trail does not end in view.
        for (var step = 1; Top + step * Pitch < EventMapHeight + Pitch; step++)
        {
            var (from, to) = step % 2 == 1 ? (Left, Right) : (Right, Left);
            var y = Top + step * Pitch;
            // Each control point lies straight below or above its end, so the trail passes the
            // turns vertically and without a kink. The first step gives "C248 482 543 424 543
            // 540"; the thirds are whole numbers, 58 and 116.
            path += $"C{from} {y - Pitch / 3} {to} {y - 2 * Pitch / 3} {to} {y}";
        }
        // A faint edge shows 6 pixels on either side of the trail.
        Pen.Line(canvas, path, Pen.Ink.WithAlpha(40), 66);
        Pen.Line(canvas, path, Pen.Hex(land.Backdrop == "bg_winter" ? 0xFFFFFFu : 0xF7E6B8u), 54);
    }

    /// <summary>A wavy shore along the left edge.</summary>
    private static void DrawSea(SKCanvas canvas)
    {
        // One repeat swings right and then left over 360 pixels. Whole division gives 5 and one is
        // added, so six repeats from y = -100 reach 2060, past the bottom.
        var shore = "M70 -100" + string.Concat(Enumerable.Repeat("q44 90 0 180t0 180", EventMapHeight / 360 + 1));
        // The sea covers the left half of this stroke, which leaves a strip of sand on the land's
        // side.
        Pen.Line(canvas, shore, Pen.Hex(0xFFF6DC), 44);
        // Closes the shore line along x = -20, outside the picture, so the whole left side is
        // filled.
        Pen.Shape(canvas, shore + "H-20V-100Z", Pen.Hex(0x3FA9E0));
        Pen.Line(canvas, shore, Pen.Hex(0xBFEBFF), 12);
    }

    /// <summary>
    /// Looks for the words inside the name and minds their case: "haunted_forest" matches
    /// "haunted". An empty name contains none of them and gets the last entry.
    /// </summary>
    private static Land LandOf(string name) => s_lands.FirstOrDefault(land => land.Words.Any(name.Contains)) ?? s_lands[^1];

    /// <summary>
    /// "tower" and "castle" have no case here and go to Standing by their names. An oak is green
    /// where the land's tint is white and brown elsewhere, as on blasted land.
    /// </summary>
    private static Model Landmark(Land land) =>
        land.Landmark switch
        {
            "pine" => Props.Pine(5),
            "rock" => Props.Rock(3),
            "haunted_keep" => Strongholds.HauntedKeep(),
            "lichs_tower" => Strongholds.LichsTower(),
            "oak" => land.Tint == 0xFFFFFF ? Props.Oak(3) : Props.Oak(0x8A5A3A, 0xA8683A, 0xC07E3C),
            _ => Standing(land.Landmark),
        };
}
