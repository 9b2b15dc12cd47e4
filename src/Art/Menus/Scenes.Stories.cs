/*
 * Paints the pages of stories as tall bitmaps, each built up from back to front on one canvas.
 * Story looks a name up in s_pages and hands the method found there to Bitmap.Paint. A page lays
 * down its backdrop, then glows and distant scenery, then figures standing on the ground, and
 * often closes with stars, snow or a vignette. Nothing sorts by depth, so the order of the calls
 * decides what covers what. DarkTower, Moon and Snow hold the parts that several pages share.
 */
using SkiaSharp;

namespace Brightoak.Art;

// The pages of stories.
internal static partial class Scenes
{
    /// <summary>
    /// Story falls back to GreatOak for a name without an entry, so a misspelt key shows that page
    /// instead of failing. A null name throws, as a dictionary takes no null key.
    /// </summary>
    private static readonly Dictionary<string, Action<SKCanvas>> s_pages = new()
    {
        ["oak"] = GreatOak,
        ["falling_leaves"] = FallingLeaves,
        ["dark_woods"] = DarkWoods,
        ["friends"] = Friends,
        ["siege"] = Siege,
        ["gnawed_oak"] = GnawedOak,
        ["fallen_troll"] = FallenTroll,
        ["bandits"] = Bandits,
        ["old_trail"] = OldTrail,
        ["haunted_keep"] = HauntedKeep,
        ["open_graves"] = OpenGraves,
        ["thaw"] = Thaw,
        ["lichs_tower"] = LichsTower,
        ["tower_door"] = TowerDoor,
        ["lich"] = LichOnHisThrone,
        ["fallen_tower"] = FallenTower,
        ["way_home"] = WayHome,
        ["homecoming"] = Homecoming,
    };

    /// <summary>A page of a story. Its lowest quarter lies behind the text.</summary>
    public static Bitmap Story(string name) => Bitmap.Paint(Width, Height, s_pages.GetValueOrDefault(name, GreatOak));

    /// <summary>
    /// Glow and rays share the centre 384, 430, with 384 being half the page's width, and come
    /// before the oak so that it stands against the light. The feet at 900 and 960 stay above the
    /// text, which begins at three quarters of 1365, about 1024.
    /// </summary>
    private static void GreatOak(SKCanvas canvas)
    {
        Backdrop(canvas, "bg_meadow");
        Pen.Glow(canvas, 384, 430, 520, Pen.Hex(0xFFF2A0, 230));
        Pen.Put(canvas, Parts.Draw("rays")!, 384, 430, 1150);
        Stand(canvas, Props.BrightOak(), 384, 900, 680);
        Stand(canvas, Props.Bush(2, 0xF0483A), 650, 960, 190);
        Scatter(canvas, Sparks.Draw("star")!, 22, 60, 700, 14, 36);
    }

    private static void FallingLeaves(SKCanvas canvas)
    {
        Backdrop(canvas, "bg_meadow", 0xC89AB4);
        Pen.Glow(canvas, 384, 430, 380, Pen.Hex(0xFFB060, 130));
        Stand(canvas, Props.Oak(0x8A5A3A, 0xA8683A, 0xC07E3C), 384, 900, 680);
        // These lie on the ground; the story's player lets others fall.
        Scatter(canvas, Symbol.Draw("leaf", new Palette(0xF0A02E, 0xFFD868, 0x8A5A2A, 0, 0), 96), 18, 880, 1060, 34, 60);
        // Comes last so that it lies over figures and backdrop alike. The f keeps the half pixel:
        // 1365 / 2f is 682.5, where whole numbers would give 682.
        Pen.Put(canvas, Parts.Draw("vignette")!, 384, Height / 2f, Height);
    }

    private static void DarkWoods(SKCanvas canvas)
    {
        Backdrop(canvas, "bg_meadow", 0x5A54A8);
        Pen.Glow(canvas, 560, 200, 260, Pen.Hex(0xD9D0FF, 170));
        // A box of 120 with a corner radius of 60 is a disc, and its centre, 560, 200, is that of
        // the glow before it.
        Pen.Fill(canvas, Pen.Box(500, 140, 120, 120), 60, Pen.Hex(0xFFFBE0));
        // The remainders vary the seven pines without a random source: feet alternate between 700
        // and 750, and sizes run 380, 430, 480. Pine 4 stands at 512, 700 with size 430.
        for (var i = 0; i < 7; i++)
            Stand(canvas, Props.Pine(i), i * 128, 700 + i % 2 * 50, 380 + i % 3 * 50, tint: 0x50508C);
        Pen.Glow(canvas, 384, 800, 380, Pen.Hex(0xB45AE8, 150));
        Stand(canvas, Standing("TrollBrute"), 400, 810, 240, 10, 0xA8A0D0);
        Stand(canvas, Standing("GoblinShaman"), 170, 900, 270, 25, 0xD0C8F0);
        Stand(canvas, Standing("GoblinArcher"), 610, 910, 270, -25, 0xD0C8F0);
        Stand(canvas, Standing("Goblin"), 384, 1000, 330, 0, 0xE8E0FF);
        Pen.Put(canvas, Parts.Draw("vignette")!, 384, Height / 2f, Height);
    }

    /// <summary>
    /// Zip pairs names and places by index and stops at the shorter list, so a friend without a
    /// place would silently be left out. The places run from the back row to the front, because
    /// later figures cover earlier ones. The yaw turns the friends towards the middle: 244 / 12,
    /// about 20 degrees, at x 140, and about -20 at x 628.
    /// </summary>
    private static void Friends(SKCanvas canvas)
    {
        Backdrop(canvas, "bg_valley");
        (float X, float Y, float Size)[] places = [(262, 810, 190), (512, 810, 190), (140, 980, 240), (628, 980, 240), (388, 1010, 270)];
        foreach (var (name, (x, y, size)) in s_friends.Zip(places))
            Stand(canvas, Standing(name), x, y, size, (384 - x) / 12);
    }

    private static void HauntedKeep(SKCanvas canvas)
    {
        Backdrop(canvas, "bg_winter", 0x7C8CCC);
        Moon(canvas, 590, 190);
        for (var i = 0; i < 6; i++)
            Stand(canvas, Props.Pine(i, snowy: true), 30 + i * 142, 720 + i % 2 * 40, 300 + i % 3 * 40, tint: 0x98A8DC);
        Pen.Glow(canvas, 384, 640, 420, Pen.Hex(0x8CF0FF, 120));
        Stand(canvas, Strongholds.HauntedKeep(), 384, 880, 430, -12, 0xC8D4FF);
        // The tint is named because the yaw is skipped; given by position, the number would
        // silently become the yaw, since an int converts to float.
        Stand(canvas, Landmarks.DeadTree(3), 90, 960, 300, tint: 0x98A8DC);
        Stand(canvas, Landmarks.Gravestone(), 230, 1000, 190, tint: 0xB8C4F0);
        Stand(canvas, Landmarks.Gravestone(), 650, 990, 210, 20, 0xB8C4F0);
        Snow(canvas);
        Pen.Put(canvas, Parts.Draw("vignette")!, 384, Height / 2f, Height);
    }

    private static void OpenGraves(SKCanvas canvas)
    {
        Backdrop(canvas, "bg_winter", 0x6A78BC);
        Moon(canvas, 180, 210);
        for (var i = 0; i < 5; i++)
            Stand(canvas, Landmarks.DeadTree(i + 2), 40 + i * 175, 690 + i % 2 * 40, 330, tint: 0x7884B8);
        Pen.Glow(canvas, 384, 800, 400, Pen.Hex(0x7AF0D8, 130));
        Stand(canvas, Standing("RestlessBrute"), 400, 830, 300, 0, 0xB0BCE8);
        Stand(canvas, Standing("RestlessGhost"), 150, 880, 250, 25, 0xD8E4FF);
        Stand(canvas, Standing("RestlessGhost"), 630, 870, 250, -25, 0xD8E4FF);
        Stand(canvas, Landmarks.Gravestone(), 80, 1010, 210, 12, 0xB8C4F0);
        Stand(canvas, Standing("Sceletor"), 270, 1000, 290, 15, 0xE0E8FF);
        Stand(canvas, Standing("RestlessZombie"), 500, 1010, 300, -15, 0xE0E8FF);
        Stand(canvas, Landmarks.Gravestone(), 690, 1020, 210, -12, 0xB8C4F0);
        Snow(canvas);
        Pen.Put(canvas, Parts.Draw("vignette")!, 384, Height / 2f, Height);
    }

    private static void Thaw(SKCanvas canvas)
    {
        Backdrop(canvas, "bg_valley");
        Pen.Glow(canvas, 384, 520, 460, Pen.Hex(0xFFF2A0, 170));
        Stand(canvas, Strongholds.HauntedKeep(), 384, 780, 330, -12);
        (float X, float Y)[] places = [(250, 850), (520, 850), (130, 985), (640, 985), (388, 1010)];
        // Size follows depth: feet at 850 give about 193, at 1010 about 230. Taking the turn from
        // 180 shows the friends from behind and still has them lean to the middle; at x 130 the
        // yaw is about 159.
        foreach (var (name, (x, y)) in s_friends.Zip(places))
            Stand(canvas, Standing(name), x, y, y / 4.4f, 180 - (384 - x) / 12);
        Scatter(canvas, Sparks.Draw("star")!, 16, 80, 640, 12, 30);
    }

    private static void LichsTower(SKCanvas canvas)
    {
        DarkTower(canvas);
        Pen.Put(canvas, Parts.Draw("vignette")!, 384, Height / 2f, Height);
    }

    /// <summary>The friends go in, the smith first.</summary>
    private static void TowerDoor(SKCanvas canvas)
    {
        DarkTower(canvas);
        (float X, float Y, float Size)[] places = [(384, 925, 130), (268, 945, 155), (500, 945, 155), (150, 1010, 190), (620, 1010, 190)];
        // Reverse yields a new sequence and leaves the shared s_friends as it is, so Otho gets the
        // first and farthest place. x % 7 / 7 turns the place into a fraction below 1 for the
        // pose, 6/7 at 384 and 2/7 at 268, so that the friends don't all step alike.
        foreach (var (name, (x, y, size)) in s_friends.Reverse().Zip(places))
            Stand(canvas, Posed(name, Motion.Walk, x % 7 / 7), x, y, size, 180 - (384 - x) / 8, 0xC8BCF0);
        Pen.Put(canvas, Parts.Draw("vignette")!, 384, Height / 2f, Height);
    }

    /// <summary>
    /// Leaves the vignette to its callers, so that the friends whom TowerDoor adds come under it
    /// too.
    /// </summary>
    private static void DarkTower(SKCanvas canvas)
    {
        Backdrop(canvas, "bg_night", 0xB0A0E0);
        for (var i = 0; i < 6; i++)
            Stand(canvas, Landmarks.Crag(i + 1, 0x655C80), 20 + i * 148, 740 + i % 2 * 40, 330, tint: 0x9088C0);
        Pen.Glow(canvas, 384, 330, 420, Pen.Hex(0x8CFF7A, 170));
        Stand(canvas, Strongholds.LichsTower(), 384, 920, 400, -10, 0xD8D0FF);
        Stand(canvas, Landmarks.DeadTree(5), 110, 980, 330, tint: 0x9088C0);
        Stand(canvas, Landmarks.DeadTree(8), 670, 990, 330, tint: 0x9088C0);
        Scatter(canvas, Sparks.Draw("star")!, 18, 60, 620, 10, 26);
    }

    private static void LichOnHisThrone(SKCanvas canvas)
    {
        Backdrop(canvas, "bg_night", 0x7A68B0);
        Pen.Glow(canvas, 384, 560, 560, Pen.Hex(0x8CFF7A, 150));
        Pen.Put(canvas, Parts.Draw("rays")!.Faded(0.3f), 384, 560, 1100);
        // The side mirrors the hall about 384: pillars at 84 and 684, ghosts at 154 and 614. The
        // ghosts' yaw takes the opposite sign, 20 on the left and -20 on the right, so that both
        // turn inwards.
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            Stand(canvas, Camp.Pillar(), 384 + side * 300, 800, 420, tint: 0xA8A0D8);
            Stand(canvas, Standing("RestlessGhost"), 384 + side * 230, 880, 230, -side * 20, 0xD0F0E0);
            Stand(canvas, Burials.Brazier(), 384 + side * 320, 990, 330, tint: 0xE8E0FF);
        }
        Stand(canvas, Standing("RestlessBossLich"), 384, 960, 500, 0, 0xF4ECFF);
        Pen.Put(canvas, Parts.Draw("vignette")!, 384, Height / 2f, Height);
    }

    private static void FallenTower(SKCanvas canvas)
    {
        Backdrop(canvas, "bg_dusk");
        Pen.Glow(canvas, 384, 560, 520, Pen.Hex(0xFFE0A0, 200));
        Pen.Put(canvas, Parts.Draw("rays")!.Faded(0.6f), 384, 600, 1150);
        // The division is exact here and gives the crags four different first arguments: 15, 16,
        // 13 and 12.
        foreach (var (x, y, size) in (ReadOnlySpan<(int, int, int)>)[(120, 830, 300), (660, 820, 320), (250, 900, 260), (540, 900, 240)])
            Stand(canvas, Landmarks.Crag(size / 20, 0x8C80A8), x, y, size);
        Stand(canvas, Posed("RestlessBossLich", Motion.Death, 0.6f), 384, 890, 300);
        Stand(canvas, Props.Rock(5), 150, 1010, 230);
        Stand(canvas, Props.Rock(3), 640, 1000, 260);
        Scatter(canvas, Sparks.Draw("star")!, 34, 60, 900, 12, 40);
    }

    private static void WayHome(SKCanvas canvas)
    {
        Backdrop(canvas, "bg_valley");
        // The x doubles as Birch's argument, so moving a tree changes that argument as well.
        foreach (var (x, y) in (ReadOnlySpan<(int, int)>)[(60, 800), (700, 790), (30, 960), (740, 950)])
            Stand(canvas, Props.Birch(x), x, y, 330);
        (float X, float Y, float Size)[] places = [(330, 750, 130), (440, 765, 135), (300, 860, 170), (470, 880, 175), (384, 990, 215)];
        foreach (var (name, (x, y, size)) in s_friends.Zip(places))
            Stand(canvas, Standing(name), x, y, size, 170);
        Scatter(canvas, Symbol.Draw("leaf", new Palette(0xF6C83E, 0xFFF0A0, 0xB8862A, 0, 0), 96), 14, 260, 900, 30, 56);
    }

    private static void Homecoming(SKCanvas canvas)
    {
        Backdrop(canvas, "bg_meadow");
        Pen.Glow(canvas, 384, 400, 560, Pen.Hex(0xFFF2A0, 240));
        Pen.Put(canvas, Parts.Draw("rays")!, 384, 400, 1200);
        Stand(canvas, Props.BrightOak(), 384, 850, 640);
        (float X, float Y, float Size)[] places = [(250, 860, 170), (520, 860, 170), (120, 980, 215), (648, 980, 215), (384, 1010, 235)];
        foreach (var (name, (x, y, size)) in s_friends.Zip(places))
            Stand(canvas, Posed(name, Motion.Victory, 0.5f), x, y, size, (384 - x) / 12);
        Scatter(canvas, Sparks.Draw("star")!, 30, 60, 760, 14, 40);
    }

    /// <summary>
    /// The box starts 62 left of the point and 62 above it, so the disc and its glow share the
    /// point as their centre.
    /// </summary>
    private static void Moon(SKCanvas canvas, float x, float y)
    {
        Pen.Glow(canvas, x, y, 260, Pen.Hex(0xD9E8FF, 170));
        Pen.Fill(canvas, Pen.Box(x - 62, y - 62, 124, 124), 62, Pen.Hex(0xFFFBE8));
    }

    private static void Snow(SKCanvas canvas)
    {
        // The fixed seed gives the same snow on each call. Size, x, y and alpha are drawn in that
        // order, so one more call to random would shift all the flakes after it.
        var random = new Random(5);
        for (var i = 0; i < 150; i++)
        {
            var size = random.Next(4, 13);
            var place = Pen.Box(random.Next(Width), random.Next(Height), size, size);
            Pen.Fill(canvas, place, size / 2f, SKColors.White.WithAlpha((byte)random.Next(120, 230)));
        }
    }
}
