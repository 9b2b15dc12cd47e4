/*
 * Paints the pictures for expeditions, battle results, bosses and the arena. Each public method
 * turns a name or a flag into a choice of models, symbols and colours, then paints from back to
 * front: backdrop, glow, figures. Arena hands on to a bar or a card by the name's ending. They
 * share Width, BannerHeight and the drawing helpers with the other scenes of the class.
 */
using SkiaSharp;

namespace Brightoak.Art;

// The illustrations of the game modes' screens.
internal static partial class Scenes
{
    /// <summary>The destination of an expedition, on a patch of meadow.</summary>
    public static Bitmap Expedition(string name) =>
        Bitmap.Paint(
            256,
            256,
            canvas =>
            {
                // Names without a case of their own get one of five places by a stable hash, so a
                // name keeps its place. The choice is among functions, so that just the chosen
                // model is built.
                var place = name switch
                {
                    "orchard" => Props.Oak(3),
                    "mill" or "market" => Landmarks.House(name == "mill" ? 0x3E7FD9u : 0xD9583E),
                    "watchtower" => Standing("tower"),
                    _ => StableHash
                        .Of(name)
                        .Pick<Func<Model>>(
                            "place",
                            Landmarks.Well,
                            () => Camp.Tent(0xC9483E),
                            () => Landmarks.Crystals(0x8FD8F8),
                            () => Landmarks.Crag(2, 0xC9905A),
                            Camp.Pillar
                        )(),
                };
                // The brown rim goes first and reaches 14 pixels lower than the grass, which then
                // covers its top.
                Pen.Shape(canvas, "M14 186A114 46 0 0 0 242 186V200A114 46 0 0 1 14 200Z", Pen.Hex(0x8C5A3A), 9);
                Pen.Shape(canvas, "M14 186A114 46 0 0 1 242 186A114 46 0 0 1 14 186Z", Pen.Hex(0xB4DE6C), 7);
                var bitmap = Render(place, 190, -16);
                // The longer side is fitted to 170, so half the drawn height is 85 times height
                // over longer side. Taking that from 210 puts the foot at y = 210 for tall and
                // wide pictures alike: one twice as wide as high is centred at 167.5.
                Pen.Put(canvas, bitmap, 128, 210 - 85f * bitmap.Height / Math.Max(bitmap.Width, bitmap.Height), 170);
                Stand(canvas, Props.Bush(2, 0xF0483A), 206, 208, 76);
            }
        );

    /// <summary>The heroes facing their opponents, above a battle's result.</summary>
    public static Bitmap Clash(bool againstUndead) =>
        Bitmap.Paint(
            Width,
            BannerHeight,
            canvas =>
            {
                // Set before the first drawing, so that the backdrop gets the round corners too.
                canvas.ClipRoundRect(new SKRoundRect(Pen.Box(0, 0, Width, BannerHeight), 26), antialias: true);
                Put(canvas, Backgrounds.Draw("bg_meadow")!, 0, -540, againstUndead ? 0x8486D0u : 0xFFFFFF);
                Pen.Glow(canvas, Width / 2f, 140, 220, Pen.Hex(0xFFF2A0, 220));
                // Exactly two, as both are placed by index below.
                string[] foes = againstUndead ? ["Zombie", "Skeleton"] : ["Raol", "Dagmyr"];
                // The outer figures come first, and the inner ones stand lower and larger in front
                // of them. The last number changes sign between the sides, so that they face each
                // other.
                Stand(canvas, Standing("Raebert"), 90, 250, 170, 35);
                Stand(canvas, Standing("Otho"), 220, 268, 200, 35);
                Stand(canvas, Standing(foes[0]), Width - 90, 250, 170, -35);
                Stand(canvas, Standing(foes[1]), Width - 220, 268, 200, -35);
                Pen.Put(canvas, Icons.Find("icon_swords", 192)!, Width / 2f, 140, 150);
            }
        );

    /// <param name="name">A character, optionally followed by "_on_" and the element whose colours the backdrop takes.</param>
    public static Bitmap Boss(string name)
    {
        // "Otho_on_water" gives the character "Otho" and the element Water, whatever its case.
        // Without "_on_" the single part is tried as an element itself, and if it is none the
        // backdrop is that of Fire.
        var parts = name.Split("_on_");
        var backdrop = Enum.TryParse<Element>(parts[^1], ignoreCase: true, out var element) ? element : Element.Fire;
        return Bitmap.Paint(
            Width,
            496,
            canvas =>
            {
                // As high as the canvas, so it fills the picture.
                Put(canvas, Sunburst(Palette.Of(backdrop), 496), 0, 0, 0xFFFFFF);
                Pen.Put(canvas, SpriteArt.FullBody(parts[0], 440), Width / 2f, 256, 440);
            }
        );
    }

    /// <summary>The image on an arena mode's card, or the low bar of a friendly battle.</summary>
    public static Bitmap Arena(string name) => name.EndsWith("_bar") ? ArenaBar(name) : ArenaCard(name);

    private static Bitmap ArenaBar(string name) =>
        Bitmap.Paint(
            Width,
            140,
            canvas =>
            {
                // The same prefixes are tested again for the symbol below; a new mode needs a case
                // in both. Other names count as the castle's.
                var colors = Palette.Of(
                    name.StartsWith("race") ? Element.Nature
                    : name.StartsWith("duel") ? Element.Shadow
                    : Element.Water
                );
                var symbol =
                    name.StartsWith("race") ? "flag"
                    : name.StartsWith("duel") ? "swords"
                    : "castle";
                Pen.Fill(canvas, Pen.Box(0, 0, Width, 140), 0, Pen.Hex(colors.Main), Pen.Hex(colors.Dark));
                Pen.Glow(canvas, Width - 110, 70, 98, Pen.Hex(colors.Glow, 190));
                Pen.Put(canvas, Symbol.Draw(symbol, Palette.Of(Element.Fire), 256), Width - 110, 70, 124);
            }
        );

    private static Bitmap ArenaCard(string name) =>
        Bitmap.Paint(
            Width / 2,
            BannerHeight,
            canvas =>
            {
                var card = Pen.Box(0, 0, Width / 2, BannerHeight);
                Pen.Fill(canvas, card, 22, Pen.Ink);
                // Keeps later drawing 4 pixels inside the ink, which stays visible as a frame. The
                // paths below are written for a card of 384 by 280.
                canvas.ClipRoundRect(new SKRoundRect(Pen.Inset(card, 4), 18), antialias: true);
                // Picks blue or orange sky. A name with no side in it counts as left.
                var isLeft = !name.EndsWith("_right");
                Pen.Fill(canvas, card, 0, Pen.Hex(isLeft ? 0x4FA8F0u : 0xF08A5A), Pen.Hex(isLeft ? 0xE0F6FFu : 0xFFF0B0));
                Pen.Put(canvas, Parts.Draw("rays")!.Faded(0.5f), 192, 130, 560);
                Pen.Shape(canvas, "M0 170Q90 128 200 160T384 140V280H0Z", Pen.Hex(0x86C05A));
                Pen.Shape(canvas, "M0 196Q190 160 384 196V280H0Z", Pen.Hex(0xB4DE6C));

                // A race has a scene of its own and returns, so the facing pair below is not drawn
                // over it.
                if (name.StartsWith("race"))
                {
                    // Both ends lie 20 pixels outside the card, where they are cut off.
                    Road(canvas, "M-20 250Q190 222 404 240", 64);
                    Pen.Put(canvas, Symbol.Draw("flag", Palette.Of(Element.Fire), 192), 316, 140, 140);
                    // The two are taken at different times of the walk, so they do not move in
                    // step.
                    Stand(canvas, Posed("Raebert", Motion.Walk, 0.75f), 78, 240, 140, 50);
                    Stand(canvas, Posed("Raol", Motion.Walk, 0.25f), 196, 256, 165, 50);
                    return;
                }

                if (name.StartsWith("duel"))
                    Pen.Put(canvas, Symbol.Draw("swords", Palette.Of(Element.Fire), 192), 192, 100, 140);
                else
                    Stand(canvas, Standing("castle"), 192, 196, 88, -12);
                Stand(canvas, Standing("Otho"), 72, 264, 150, 35);
                Stand(canvas, Standing("Dagmyr"), 314, 264, 150, -35);
            }
        );

    /// <summary>
    /// Builds a character at one moment of a motion, for figures that should not just stand. The
    /// name is looked up among the character designs.
    /// </summary>
    private static Model Posed(string name, Motion motion, float time) =>
        CharacterModels.Build(CharacterDesigns.For(name), new Beat(motion, time));
}
