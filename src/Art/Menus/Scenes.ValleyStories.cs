/*
 * Paints the story pages of the siege, the darkened oak, the bandits and the trail, with the
 * helpers and the list of friends that the rest of the class provides. Each method fills one
 * canvas from the backdrop forwards, so a later call covers an earlier one. GnawedOak and
 * FallenTroll share DarkOak and differ in the troll's pose, place and yaw.
 */
using SkiaSharp;

namespace Brightoak.Art;

// The pages of the stories around the first three areas.
internal static partial class Scenes
{
    /// <summary>Goblins camp around the city at night.</summary>
    private static void Siege(SKCanvas canvas)
    {
        Backdrop(canvas, "bg_night");
        (float X, float Y, float Size)[] fires = [(80, 770, 110), (700, 770, 110), (290, 800, 130), (490, 800, 130), (390, 980, 260)];
        // The small fires at the back come before the large one in front. Glow and flame sit 0.3
        // of the size above the feet: the front fire, of size 260 at 980, has both at 902, with a
        // glow of 390 and a flame of 130. The flame follows the fireplace so as not to be hidden
        // by it.
        foreach (var (x, y, size) in fires)
        {
            Pen.Glow(canvas, x, y - size * 0.3f, size * 1.5f, Pen.Hex(0xFF9A3C, 150));
            Stand(canvas, Camp.Fireplace(), x, y, size);
            Pen.Put(canvas, Symbol.Draw("flame", Palette.Of(Element.Fire), 192), x, y - size * 0.3f, size * 0.5f);
        }
        Stand(canvas, Standing("Goblin"), 160, 900, 200, 35, 0xD8B8C0);
        Stand(canvas, Standing("GoblinArcher"), 655, 910, 200, -35, 0xD8B8C0);
        Stand(canvas, Standing("GoblinShaman"), 210, 1050, 270, 30, 0xE8CCC8);
        Stand(canvas, Standing("Goblin"), 590, 1050, 270, -30, 0xE8CCC8);
        Pen.Put(canvas, Parts.Draw("vignette")!, 384, Height / 2f, Height);
    }

    /// <summary>A troll at the roots of the oak, whose light is gone.</summary>
    private static void GnawedOak(SKCanvas canvas) => DarkOak(canvas, Standing("TrollBrute"), 560, 960, -30);

    private static void FallenTroll(SKCanvas canvas) => DarkOak(canvas, Posed("TrollBrute", Motion.Death, 0.6f), 540, 980, 70);

    /// <summary>
    /// The troll's feet must lie lower than the oak's 900 for him to seem in front of it, as he is
    /// drawn after it; the callers pass 960 and 980.
    /// </summary>
    private static void DarkOak(SKCanvas canvas, Model troll, float x, float y, float yaw)
    {
        Backdrop(canvas, "bg_meadow", 0x6A5C9C);
        Pen.Glow(canvas, 384, 560, 420, Pen.Hex(0xB45AE8, 110));
        Stand(canvas, Props.Oak(0x5A4A52, 0x6C545A, 0x7C6460), 384, 900, 680, tint: 0xC0A8D0);
        Stand(canvas, troll, x, y, 300, yaw, 0xC8B8E0);
        Pen.Put(canvas, Parts.Draw("vignette")!, 384, Height / 2f, Height);
    }

    private static void Bandits(SKCanvas canvas)
    {
        Backdrop(canvas, "bg_dusk");
        Stand(canvas, Props.Rock(5), 120, 860, 260, tint: 0xE8B8B8);
        Stand(canvas, Props.Rock(8), 670, 900, 240, tint: 0xE8B8B8);
        Stand(canvas, Standing("Bandit"), 250, 930, 250, 20, 0xF0D0D0);
        Stand(canvas, Standing("BanditArcher"), 560, 930, 250, -20, 0xF0D0D0);
        // Lies over the two bandits behind but under the one in front, who then stands out against
        // the light.
        Pen.Glow(canvas, 400, 900, 190, Pen.Hex(0xFFE27A, 220));
        Stand(canvas, Standing("Bandit"), 400, 1020, 300, 0, 0xF8E0D8);
        Pen.Put(canvas, Symbol.Draw("orb", new Palette(0xFFC83D, 0xFFE98A, 0xA8641E, 0xFFF3B0, 0), 128), 400, 930, 96);
        Pen.Put(canvas, Parts.Draw("vignette")!, 384, Height / 2f, Height);
    }

    /// <summary>The friends on the way up, seen from behind.</summary>
    private static void OldTrail(SKCanvas canvas)
    {
        Backdrop(canvas, "bg_dusk");
        (float X, float Y, float Size)[] places = [(330, 780, 130), (450, 790, 135), (240, 900, 180), (540, 910, 185), (384, 1010, 230)];
        // The yaw turns the backs to the viewer and bends the path to the middle: 162 at x 240,
        // 199.5 at x 540.
        foreach (var (name, (x, y, size)) in s_friends.Zip(places))
            Stand(canvas, Posed(name, Motion.Walk, x % 7 / 7), x, y, size, 180 - (384 - x) / 8, 0xF8DCD0);
    }
}
