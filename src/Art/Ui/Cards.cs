/*
 * Paints card images of one fixed size: portraits, spells, blank cards and a bare rim. These all
 * go through the private Draw, which paints the optional frame, clips to the window, lays the
 * ground with its rays and then calls back for the content. Portraits render a character model
 * through Bust, and spells render a symbol over a glow. Frame and Border work instead on a canvas
 * and rectangle given by the caller.
 */
using System.Numerics;
using SkiaSharp;

namespace Brightoak.Art;

/// <summary>Portraits of characters and images of spells, plain or in the frame of a card.</summary>
internal static class Cards
{
    public const int Width = 240;
    public const int Height = 288;
    /// <summary>
    /// A power's name is its hero's name followed by this, so "othospecialattack" is cut to "otho"
    /// to look it up.
    /// </summary>
    private const string PowerSuffix = "specialattack";

    /// <summary>A hero power is asked for by its hero's name, which tells nothing of what it does.</summary>
    private static readonly Dictionary<string, (string Symbol, Element Element)> s_heroPowers = new()
    {
        ["adaline"] = ("heart", Element.Light),
        ["carmyn"] = ("aim", Element.Fire),
        ["dagmyr"] = ("claw", Element.Water),
        ["dyane"] = ("shield", Element.Light),
        ["jargen"] = ("skull", Element.Shadow),
        ["jendrik"] = ("leaf", Element.Nature),
        ["khaare"] = ("hammer", Element.Water),
        ["latyra"] = ("bolt", Element.Air),
        ["lyang"] = ("boot", Element.Air),
        ["lyc"] = ("moon", Element.Shadow),
        ["marthe"] = ("potion", Element.Nature),
        ["montez"] = ("flame", Element.Fire),
        ["niena"] = ("snow", Element.Water),
        ["otho"] = ("shield", Element.Fire),
        ["qeijie"] = ("swords", Element.Light),
        ["raebert"] = ("swords", Element.Shadow),
        ["raol"] = ("arrow", Element.Light),
        ["zao"] = ("tornado", Element.Air),
    };

    /// <summary>
    /// The order light, body, dark matters, since Frame and Ground take the colours apart by
    /// position. A rarity not named here gets the gold set.
    /// </summary>
    private static (SKColor Light, SKColor Body, SKColor Dark) Of(Rarity rarity) =>
        rarity switch
        {
            Rarity.Common => (Pen.Hex(0xD6DEE4), Pen.Hex(0x94A3B0), Pen.Hex(0x5C6878)),
            Rarity.Rare => (Pen.Hex(0x8ADCFF), Pen.Hex(0x2F93F0), Pen.Hex(0x1F559F)),
            Rarity.Epic => (Pen.Hex(0xF0A8FF), Pen.Hex(0xA846EA), Pen.Hex(0x5F2798)),
            _ => (Pen.Hex(0xFFF08A), Pen.Hex(0xFFA81E), Pen.Hex(0xB3521A)),
        };

    /// <summary>
    /// Expects the bare hero name, without the suffix that Spell looks for.
    /// </summary>
    public static bool HasHeroPower(string hero) => s_heroPowers.ContainsKey(hero);

    /// <summary>
    /// The rarity colours both the frame and the ground behind the portrait.
    /// </summary>
    public static Bitmap Character(CharacterDesign design, bool framed) =>
        Draw(framed, Of(design.Rarity), Of(design.Rarity), (canvas, window) => Portrait(canvas, window, design));

    public static Bitmap Spell(string name, bool framed, Rarity rarity = Rarity.Common)
    {
        // A name that lacks the suffix, or whose hero is not in the table, goes whole to
        // SpellRules. The table is keyed in lower case, so a capital letter in the hero's name
        // also leads there.
        var (symbol, element) =
            name.EndsWith(PowerSuffix) && s_heroPowers.TryGetValue(name[..^PowerSuffix.Length], out var power)
                ? power
                : SpellRules.For(name);
        var colors = Palette.Of(element);
        // For light the middle colour comes from Second, as the symbol's does in Bright, because
        // Main is too pale there.
        var back = (
            Tones.ToColor(Tones.Lift(Tones.Rgb(colors.Second), 0.35f)),
            Tones.ToColor(Tones.Drop(Tones.Rgb(element == Element.Light ? colors.Second : colors.Main), 0.25f)),
            Tones.ToColor(Tones.Rgb(colors.Dark))
        );
        return Draw(
            framed,
            back,
            Of(rarity),
            (canvas, window) =>
            {
                // The framed window is 202 by 203, which gives 173.72 and a symbol drawn at 173
                // pixels; the plain one gives 206.4.
                var size = MathF.Min(window.Width, window.Height) * 0.86f;
                var glow = new SKPoint(window.MidX, window.MidY);
                // The white fades to nothing at 0.62 of the symbol's size. Clamp carries that
                // clear colour on to the corners, so filling the whole window leaves the outer
                // ground as it was.
                using var shader = SKShader.CreateRadialGradient(
                    glow,
                    size * 0.62f,
                    [SKColors.White.WithAlpha(170), SKColors.White.WithAlpha(0)],
                    SKShaderTileMode.Clamp
                );
                Pen.Shape(canvas, $"M{window.Left} {window.Top}H{window.Right}V{window.Bottom}H{window.Left}Z", SKColors.White, 0, shader);
                Pen.Put(canvas, Symbol.Draw(symbol, Bright(colors, element), (int)size), window.MidX, window.MidY, size);
            }
        );
    }

    /// <summary>A card without a subject, to put an item on. Items without a rarity get a wooden one.</summary>
    public static Bitmap Blank(Rarity? rarity)
    {
        var colors = rarity is { } known ? Of(known) : (Pen.Hex(0xF2C98C), Pen.Hex(0xC98A4B), Pen.Hex(0x8A5228));
        // With a rarity the ground repeats the frame's colours; without one it is a cream that
        // stands apart from the wood.
        var ground = rarity is null ? (Pen.Hex(0xFFFBE8), Pen.Hex(0xFBE3A6), Pen.Hex(0xE6B673)) : colors;
        return Draw(
            true,
            ground,
            colors,
            static (canvas, window) => Pen.Glow(canvas, window.MidX, window.MidY, 96, SKColors.White.WithAlpha(120))
        );
    }

    /// <summary>The frame alone, to lay over a plain portrait.</summary>
    public static Bitmap Rim() =>
        Draw(true, Of(Rarity.Common), Of(Rarity.Common), static (canvas, _) => canvas.Clear(SKColors.Transparent));

    /// <summary>Symbols of pale elements would vanish before their pale ground.</summary>
    private static Palette Bright(Palette colors, Element element) =>
        element == Element.Light ? colors with { Main = colors.Second } : colors;

    private static Bitmap Draw(
        bool framed,
        (SKColor, SKColor, SKColor) back,
        (SKColor, SKColor, SKColor) frame,
        Action<SKCanvas, SKRect> content
    ) =>
        Bitmap.Paint(
            Width,
            Height,
            canvas =>
            {
                var all = new SKRect(0, 0, Width, Height);
                var window = all;
                if (framed)
                {
                    // With a unit of 1.5 the three layers begin 0, 6 and 12 pixels in. The dark
                    // edge of the window begins at 14.5, which leaves 2.5 pixels of the innermost
                    // layer in sight.
                    Frame(canvas, all, frame, 1.5f);
                    // Leaves 19 pixels at the top and sides and 66 at the bottom, where the name
                    // goes.
                    window = new SKRect(19, 19, Width - 19, Height - 66);
                    // The negative inset makes the rectangle larger than the window, so a dark
                    // line of 4.5 pixels remains once the ground covers the middle.
                    Pen.Fill(canvas, Pen.Inset(window, -4.5f), 15, Pen.Ink);
                }

                canvas.Save();
                // The clip must come before the ground and the content, since both paint beyond
                // the window. It also bounds Clear, which is how Rim empties the window without
                // wiping out the frame.
                canvas.ClipRoundRect(new SKRoundRect(window, framed ? 12 : 0), antialias: true);
                Ground(canvas, window, back);
                // The content comes last, over the ground, and must take its measures from the
                // window, which differs between framed and plain cards.
                content(canvas, window);
                canvas.Restore();
            }
        );

    /// <summary>The body of a card in the colour of its rarity, with room for a name at the bottom.</summary>
    public static void Frame(SKCanvas canvas, SKRect r, Rarity rarity, float unit) => Frame(canvas, r, Of(rarity), unit);

    private static void Frame(SKCanvas canvas, SKRect r, (SKColor, SKColor, SKColor) colors, float unit)
    {
        var (light, body, dark) = colors;
        // Painted from the outside in: each fill covers all but a margin of the one before, so the
        // order cannot change. The radii shrink with the insets to keep the corners even.
        Pen.Fill(canvas, r, 18 * unit, Pen.Ink);
        Pen.Fill(canvas, Pen.Inset(r, 4 * unit), 15 * unit, light, body);
        Pen.Fill(canvas, Pen.Inset(r, 8 * unit), 12 * unit, body, dark);
    }

    /// <summary>An empty frame to lay over an image.</summary>
    public static void Border(SKCanvas canvas, SKRect r, Rarity rarity)
    {
        var (light, body, _) = Of(rarity);
        // Rings are used here because the fills of Frame would cover the image. Counted from the
        // edge they span 0 to 4, 3 to 10 and 9 to 12, so each overlaps the one before by one pixel
        // and no gap shows.
        Ring(canvas, r, 18, 4, Pen.Ink, Pen.Ink);
        Ring(canvas, Pen.Inset(r, 3), 15, 7, light, body);
        Ring(canvas, Pen.Inset(r, 9), 10, 3, Pen.Ink, Pen.Ink);
    }

    private static void Ring(SKCanvas canvas, SKRect r, float radius, float width, SKColor top, SKColor bottom)
    {
        using var shader = SKShader.CreateLinearGradient(
            new SKPoint(0, r.Top),
            new SKPoint(0, r.Bottom),
            [top, bottom],
            SKShaderTileMode.Clamp
        );
        using var paint = new SKPaint
        {
            IsAntialias = true,
            Shader = shader,
            Style = SKPaintStyle.Stroke,
            StrokeWidth = width,
        };
        // A stroke lies half on each side of its path, so moving the path in by half the width
        // puts the outer edge on r.
        canvas.DrawRoundRect(Pen.Inset(r, width / 2), radius, radius, paint);
    }

    /// <summary>Rays before a round light.</summary>
    private static void Ground(SKCanvas canvas, SKRect r, (SKColor Light, SKColor Body, SKColor Dark) colors)
    {
        // The light sits a tenth of the height below the middle.
        float x = r.MidX,
            y = r.MidY + r.Height * 0.1f;
        using var glow = SKShader.CreateRadialGradient(
            new SKPoint(x, y),
            r.Height * 0.75f,
            [colors.Light, colors.Body, colors.Dark],
            [0, 0.55f, 1],
            SKShaderTileMode.Clamp
        );
        Pen.Shape(canvas, $"M{r.Left} {r.Top}H{r.Right}V{r.Bottom}H{r.Left}Z", SKColors.White, 0, glow);
        for (var i = 0; i < 12; i++)
        {
            // A ray begins every 0.52 radians and is 0.26 wide, so rays and gaps are about equal.
            // They are as long as the window is high, which reaches past its corners from this
            // centre; the clip trims the rest.
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 12);
            var (s, k) = MathF.SinCos(i * MathF.Tau / 12 + 0.26f);
            Pen.Shape(
                canvas,
                $"M{x} {y}L{x + cos * r.Height} {y + sin * r.Height}L{x + k * r.Height} {y + s * r.Height}Z",
                SKColors.White.WithAlpha(38)
            );
        }
    }

    private static void Portrait(SKCanvas canvas, SKRect r, CharacterDesign design)
    {
        // The bust is larger than the window and stands on its lower edge. In a frame it is 252 by
        // 213 pixels in a window of 202 by 203, so the clip cuts 25 from each side and 10 from the
        // top.
        using var bitmap = Bust(design, (int)(r.Width * 1.25f), (int)(r.Height * 1.05f)).ToBitmap();
        canvas.DrawBitmap(bitmap, r.MidX - bitmap.Width / 2f, r.Bottom - bitmap.Height, new SKSamplingOptions(SKFilterMode.Linear), null);
    }

    /// <summary>Head and shoulders, or the whole body if there is no head; slightly turned, seen almost from the front.</summary>
    private static Bitmap Bust(CharacterDesign design, int width, int height)
    {
        var model = CharacterModels.Build(design, new Beat(Motion.Stand, 0), out var anchors);
        // The scale of 1 is only a start: both branches below measure the model first and then set
        // PixelsPerUnit. Line widths follow the image's width, so they keep their proportion at
        // any size.
        var view = new View(1, 18)
        {
            Elevation = 12,
            Outline = width / 75f,
            InnerLine = width / 150f,
            Samples = 2,
        };
        // Riders and bodies without two legs are fitted whole by their extent further down.
        if (design.HasTwoLegs && design.Mount == null)
        {
            // The head's middle stands a little above that of the image.
            var tall =
                design.Headgear is Headgear.WizardHat or Headgear.FeatherHood or Headgear.FeatherCap or Headgear.Winged or Headgear.Antlers;
            // The scale is a share of the image's height per unit. Body is tested before headgear,
            // so a golem in a tall hat still gets 0.72.
            var scale =
                height
                * (
                    design.Body is Body.Brute or Body.Golem ? 0.72f
                    : design.Body == Body.Goblin ? 1.15f
                    : tall ? 0.94f
                    : 1.08f
                );
            var head = Rasterizer.Project(anchors.Head, view) * scale;
            // The last argument is where the model's origin goes: the place wanted for the head,
            // less the head's own offset. Y is added because the projection counts upwards and the
            // image downwards. Tall headgear puts the head lower, at 0.60, to leave room above it.
            return Rasterizer.Draw(
                model,
                view with
                {
                    PixelsPerUnit = scale,
                },
                width,
                height,
                new Vector2(width / 2f - head.X, height * (tall ? 0.60f : 0.52f) + head.Y)
            );
        }

        var (low, high) = Rasterizer.Extent(model, view);
        var size = high - low;
        // The smaller scale wins, so the body keeps within both limits. As the bust is 1.25 times
        // as wide as the window, 0.76 of it is about 0.95 of what can be seen.
        var fit = MathF.Min(width * 0.76f / size.X, height * 0.84f / size.Y);
        var center = (low + high) * 0.5f * fit;
        return Rasterizer.Draw(
            model,
            view with
            {
                PixelsPerUnit = fit,
            },
            width,
            height,
            new Vector2(width / 2f - center.X, height * 0.52f + center.Y)
        );
    }
}
