using System.Numerics;
using SkiaSharp;

namespace Brightoak.Art;

/// <summary>Large images behind menus, and the game's emblem.</summary>
internal static class Backgrounds
{
    private const int Width = 768;
    private const int Height = 1365;

    /// <summary>The hub's landscape lies higher than that of other menus, clear of its buttons.</summary>
    private const int HomeTop = -66;

    /// <summary>Colours of sky (above, below), sun, far, middle and near hills, meadow and road, and of the light on all of it.</summary>
    private sealed record Mood(
        uint Sky,
        uint Haze,
        uint Sun,
        uint Far,
        uint Middle,
        uint Near,
        uint Meadow,
        uint Road,
        bool HasCastle,
        uint Light = 0xFFFFFF
    );

    private static readonly Dictionary<string, Mood> s_moods = new()
    {
        ["bg_valley"] = new(0x4AA8F0, 0xD9F4FF, 0xFFF2B0, 0xB8E0EE, 0x9AD4BC, 0x9CD268, 0xB4DE6C, 0xEBCD9B, true),
        ["bg_meadow"] = new(0x4AA8F0, 0xD9F4FF, 0xFFF2B0, 0xB8E0EE, 0x9AD4BC, 0x9CD268, 0xB4DE6C, 0xEBCD9B, false),
        ["bg_dusk"] = new(0x4A3A8E, 0xFFB58A, 0xFFD27A, 0xB890C4, 0x9A78B0, 0x7A6AA0, 0xA8A86A, 0xE8C49A, true, 0xFFC8B8),
        ["bg_winter"] = new(0x7FB0DC, 0xEEF8FF, 0xFFFFFF, 0xD4E6F4, 0xC0DCEC, 0xDDEEF8, 0xF4FAFF, 0xD4DCE8, true),
        ["bg_night"] = new(0x1E1A4A, 0x5A4A9C, 0xD9D0FF, 0x4A4590, 0x3A3A78, 0x2F4A6A, 0x7FB06A, 0xD8C8B8, true, 0x8486D0),
    };

    public static IEnumerable<string> Names =>
        [.. s_moods.Keys, "logo", "splash_image", "bg_home", "bg_victory", "bg_defeat", "home_sky", "cloud", "autumn_leaf"];

    public static Bitmap? Draw(string name) =>
        name == "logo" ? Logo()
        : name == "splash_image" ? Bitmap.Paint(Width, Height, Splash)
        : name == "bg_home" ? Bitmap.Paint(Width, Height, Home)
        : name == "bg_victory" ? Bitmap.Paint(Width, Height, static c => Landscape(c, s_moods["bg_meadow"], hasClouds: false))
        : name == "bg_defeat" ? Bitmap.Paint(Width, Height, static c => Landscape(c, s_moods["bg_dusk"], hasClouds: false))
        : name == "home_sky" ? Bitmap.Paint(Width / 2, Height / 4, HomeSky)
        : name == "autumn_leaf" ? Symbol.Draw("leaf", new Palette(0xF0A02E, 0xFFD868, 0x8A5A2A, 0, 0), 72)
        : name == "cloud" ? Bitmap.Paint(230, 110, static c => Cloud(c, 112, 76, 1.15f, s_moods["bg_valley"]))
        : s_moods.TryGetValue(name, out var mood) ? Bitmap.Paint(Width, Height, c => Landscape(c, mood))
        : null;

    /// <summary>The title screen: the first heroes on the road to the castle, below the emblem.</summary>
    private static void Splash(SKCanvas canvas)
    {
        // The valley lies lower than in the menu, so that the castle's flag stays clear of the emblem.
        var mood = s_moods["bg_valley"];
        canvas.Clear(Pen.Hex(mood.Sky));
        canvas.Translate(0, 70);
        Landscape(canvas, mood);
        Put(canvas, Logo(), Width / 2f, 130);
        Party(
            canvas,
            ("Raol", 268, 850, 185),
            ("Dagmyr", 506, 850, 185),
            ("Raebert", 156, 1020, 235),
            ("Adaline", 616, 1020, 235),
            ("Otho", 388, 1046, 270)
        );
    }

    /// <summary>The land of the hub. The sky is transparent, because clouds drift behind the castle.</summary>
    private static void Home(SKCanvas canvas)
    {
        canvas.Translate(0, HomeTop);
        Land(canvas, s_moods["bg_valley"], static canvas => Puppets.DrawCastle(canvas, 384, 742));
        // The strip that this leaves empty at the bottom lies under the page buttons.
        Pen.Fill(canvas, Pen.Box(0, Height - 1, Width, -HomeTop + 1), 0, Pen.Hex(s_moods["bg_valley"].Meadow));
    }

    private static void HomeSky(SKCanvas canvas)
    {
        canvas.Scale(0.5f);
        canvas.Translate(0, HomeTop);
        Sky(canvas, s_moods["bg_valley"]);
    }

    private static void Party(SKCanvas canvas, params (string Name, float X, float Y, int Size)[] heroes)
    {
        using var shadow = new SKPaint { Color = Pen.Hex(0x2B1D3D, 70), MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 8) };
        foreach (var (name, x, y, size) in heroes)
        {
            canvas.DrawOval(x, y, size * 0.27f, size * 0.09f, shadow);
            Put(canvas, SpriteArt.FullBody(name, size), x, y);
        }
    }

    private static void Put(SKCanvas canvas, Bitmap bitmap, float x, float y)
    {
        using var skBitmap = bitmap.ToBitmap();
        canvas.DrawBitmap(skBitmap, x - bitmap.Pivot.X, y - bitmap.Pivot.Y, new SKSamplingOptions(), null);
    }

    private static void Landscape(SKCanvas canvas, Mood mood, bool hasClouds = true)
    {
        Sky(canvas, mood);
        if (hasClouds)
        {
            Cloud(canvas, 120, 330, 1.1f, mood);
            Cloud(canvas, 660, 270, 1.35f, mood);
            Cloud(canvas, 420, 190, 0.7f, mood);
        }

        Land(
            canvas,
            mood,
            static canvas =>
                Put(canvas, CharacterModels.Build(CharacterDesigns.For("castle"), new Beat(Motion.Stand, 0)), 384, 742, 236, -16)
        );
        using var light = new SKPaint { Color = Pen.Hex(mood.Light), BlendMode = SKBlendMode.Multiply };
        canvas.DrawRect(0, 0, Width, Height, light);
    }

    private static void Sky(SKCanvas canvas, Mood mood)
    {
        Pen.Fill(canvas, new SKRect(0, 0, Width, 700), 0, Pen.Hex(mood.Sky), Pen.Hex(mood.Haze));
        using (
            var glow = SKShader.CreateRadialGradient(
                new SKPoint(150, 250),
                420,
                [Pen.Hex(mood.Sun, 210), Pen.Hex(mood.Sun, 0)],
                SKShaderTileMode.Clamp
            )
        )
        {
            Pen.Shape(canvas, "M0 -200H768V700H0Z", SKColors.White, 0, glow);
        }
    }

    private static void Land(SKCanvas canvas, Mood mood, Action<SKCanvas> drawCastle)
    {
        Hill(canvas, 560, mood.Far, 70, 0.011f, 0.4f);
        Hill(canvas, 610, mood.Middle, 55, 0.013f, 2.1f);
        Hill(canvas, 668, mood.Near, 42, 0.009f, 4.4f);
        if (mood.HasCastle)
        {
            drawCastle(canvas);
        }

        Hill(canvas, 738, mood.Meadow, 16, 0.012f, 1.0f);
        const string Road =
            "M372 728C330 800 470 830 330 960C250 1040 190 1180 170 1365H640C600 1180 520 1060 520 960C540 840 400 800 420 728Z";
        Pen.Line(canvas, Road, Shade(mood.Meadow, 0.5f), 14);
        Pen.Line(canvas, Road, Shade(mood.Road, 0.55f), 5);
        Pen.Shape(canvas, Road, Pen.Hex(mood.Road));
        Model[] things = [Props.Oak(3), Props.Pine(5), Props.Oak(9), Props.Pine(4), Props.Bush(2, 0xF0483A), Props.Rock(8)];
        (float X, float Y, float Size)[] places =
        [
            (70, 850, 200),
            (172, 800, 150),
            (700, 842, 190),
            (606, 796, 140),
            (60, 1060, 170),
            (716, 1050, 160),
        ];
        for (var i = 0; i < things.Length; i++)
        {
            Put(canvas, things[i], places[i].X, places[i].Y, places[i].Size, 0);
        }
    }

    private static SKColor Shade(uint color, float amount) => Tones.ToColor(Tones.Drop(Tones.Rgb(color), amount));

    private static void Put(SKCanvas canvas, Model model, float x, float y, float height, float yaw)
    {
        var view = new View(height * 1.08f, yaw)
        {
            Elevation = 21,
            Outline = 2.4f,
            InnerLine = 1.3f,
            Samples = 2,
        };
        var bitmap = Rasterizer.Draw(model, view);
        using var skBitmap = bitmap.ToBitmap();
        canvas.DrawBitmap(skBitmap, x - bitmap.Pivot.X, y - bitmap.Pivot.Y, new SKSamplingOptions(), null);
    }

    private static void Hill(SKCanvas canvas, float y, uint top, float height, float wave, float shift)
    {
        var line = new System.Text.StringBuilder($"M0 {Height}");
        for (var x = 0; x <= Width + 8; x += 8)
        {
            var rise = height * (0.5f + 0.5f * MathF.Sin(x * wave + shift)) + height * 0.3f * MathF.Sin(x * wave * 2.3f + shift * 2);
            line.Append(System.Globalization.CultureInfo.InvariantCulture, $"L{x} {y - rise}");
        }

        using var shader = SKShader.CreateLinearGradient(
            new SKPoint(0, y - height),
            new SKPoint(0, y + 130),
            [Pen.Hex(top), Shade(top, 0.16f)],
            SKShaderTileMode.Clamp
        );
        Pen.Shape(canvas, $"{line}V{Height}Z", SKColors.White, 0, shader);
    }

    private static void Cloud(SKCanvas canvas, float x, float y, float size, Mood mood)
    {
        foreach (var (lift, color) in (ReadOnlySpan<(float, SKColor)>)[(7, Pen.Hex(mood.Haze)), (0, SKColors.White.WithAlpha(235))])
        {
            foreach (
                var (dx, dy, rx, ry) in (ReadOnlySpan<(float, float, float, float)>)
                    [(-62, 6, 24, 24), (-30, -8, 34, 34), (10, -18, 42, 42), (48, -2, 30, 30), (76, 8, 20, 20), (5, 16, 89, 14)]
            )
            {
                Pen.Fill(
                    canvas,
                    Pen.Box(x + (dx - rx) * size, y + (dy + lift - ry) * size, rx * 2 * size, ry * 2 * size),
                    ry * size,
                    color
                );
            }
        }
    }

    /// <summary>The game's name before an oak.</summary>
    private static Bitmap Logo() =>
        Bitmap.Paint(
            640,
            400,
            canvas =>
            {
                var oak = Rasterizer.Draw(
                    Props.BrightOak(),
                    new View(305)
                    {
                        Elevation = 18,
                        Outline = 6,
                        InnerLine = 2.5f,
                        Samples = 2,
                    }
                );
                using var skBitmap = oak.ToBitmap();
                canvas.DrawBitmap(skBitmap, 320 - oak.Pivot.X, 358 - oak.Pivot.Y, new SKSamplingOptions(), null);
                Parts.Ribbon(canvas, 320, 246, 430, 96, 0xE8483E);
                var size = 62 * 390 / TitleLetters.Measure("Brightoak", 62);
                TitleLetters.Draw(
                    canvas,
                    "Brightoak",
                    320,
                    246 + 48 + size * 0.5f,
                    size,
                    SKColors.White,
                    Pen.Hex(0xFFDF8A),
                    Pen.Ink,
                    size * 0.13f
                );
            }
        );
}
