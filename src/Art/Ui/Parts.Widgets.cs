using SkiaSharp;

namespace Brightoak.Art;

internal static partial class Parts
{
    private static void AddWidgets(Dictionary<string, Func<Bitmap>> all)
    {
        all["panel_highlight"] = () => Sliced(64, 64, 24, (c, r) => Framed(c, r, 18, Pen.Hex(0xFFF0A8), Pen.Hex(0xFFD368)));
        all["button_white"] = () => Sliced(88, 76, (30, 26, 30, 32), (c, r) => Button(c, r, 0xFFFFFF, 0xE4E4E4, 0x9A9A9A, false));
        all["field"] = () => Sliced(48, 48, 18, (c, r) => Framed(c, r, 16, Pen.Hex(0xF1EADB), SKColors.White, 3.5f));
        all["slot"] = () => Sliced(56, 56, 22, Slot);
        all["dot_red"] = () => Bitmap.Paint(64, 64, c => Framed(c, Pen.Box(0, 0, 64, 64), 32, Pen.Hex(0xFF7A66), Pen.Hex(0xE0363C), 5));
        all["dot_green"] = () => Bitmap.Paint(64, 64, c => Framed(c, Pen.Box(0, 0, 64, 64), 32, Pen.Hex(0xA5E84B), Pen.Hex(0x4FAE28), 5));
        all["circle"] = () => Bitmap.Paint(128, 128, c => Pen.Fill(c, Pen.Box(1, 1, 126, 126), 63, SKColors.White));
        all["rounded"] = () => Sliced(48, 48, 20, (c, r) => Pen.Fill(c, r, 18, SKColors.White));
        all["outline"] = () =>
            Sliced(64, 64, 26, c => Pen.Line(c, "M22 5H42Q59 5 59 22V42Q59 59 42 59H22Q5 59 5 42V22Q5 5 22 5Z", SKColors.White, 7));
        all["card_blank_plain"] = () => Cards.Blank(null);
        all["card_blank_common"] = () => Cards.Blank(Rarity.Common);
        all["card_blank_rare"] = () => Cards.Blank(Rarity.Rare);
        all["card_blank_epic"] = () => Cards.Blank(Rarity.Epic);
        all["card_rim"] = Cards.Rim;
        all["card_glow"] = () => Bitmap.Paint(296, 344, CardGlow);
        all["arrow_up_green"] = () => UpArrow(0x8EDB3F);
        all["arrow_up_blue"] = () => UpArrow(0x5CB8FF);
        all["clock_face"] = () => Bitmap.Paint(96, 96, ClockFace);
        all["clock_hand"] = () => Bitmap.Paint(96, 96, ClockHand);
        all["unknown_player"] = () => Bitmap.Paint(160, 160, UnknownPlayer);
        all["spinner"] = () => Bitmap.Paint(192, 192, Spinner);
        all["bg_menu"] = () => Bitmap.Paint(768, 1365, MenuBackground);
        foreach (var tone in s_colors)
            all[$"tag_{tone.Name}"] = () => Sliced(36, 32, 14, (c, r) => Framed(c, r, 12, Pen.Hex(tone.Light), Pen.Hex(tone.Body), 3));
    }

    private static Bitmap Sliced(int width, int height, int border, Action<SKCanvas> paint) =>
        Sliced(width, height, border, (canvas, _) => paint(canvas));

    // Translucent, so that it looks sunken on paper and on dark panels alike.
    private static void Slot(SKCanvas canvas, SKRect r)
    {
        Pen.Fill(canvas, r, 18, Pen.Ink.WithAlpha(60), Pen.Ink.WithAlpha(28));
        Pen.Fill(canvas, Pen.Inset(r, 4), 14, Pen.Ink.WithAlpha(26));
    }

    private static Bitmap UpArrow(uint color) =>
        Bitmap.Paint(96, 96, canvas => Pen.Shape(canvas, "M48 10L84 50H64V86H32V50H12Z", Pen.Hex(color), 13));

    /// <summary>Soft rays that reach out from behind a card.</summary>
    private static void CardGlow(SKCanvas canvas)
    {
        const float halfWidth = 148,
            halfHeight = 172;
        const int rays = 24;
        Pen.Shape(canvas, "M36 36H260V308H36Z", SKColors.White.WithAlpha(235), blur: 9);
        for (var i = 0; i < rays; i++)
        {
            // As far as the edge of the drawing, also in its corners.
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / rays);
            var reach = (i % 2 == 0 ? 0.97f : 0.9f) / MathF.Max(MathF.Abs(sin), MathF.Abs(cos));
            float x = sin * reach * halfWidth,
                y = cos * reach * halfHeight;
            Pen.Shape(
                canvas,
                FormattableString.Invariant(
                    $"M{halfWidth + x} {halfHeight + y}L{halfWidth + x * 0.7f + cos * 11} {halfHeight + y * 0.7f - sin * 11}L{halfWidth + x * 0.7f - cos * 11} {halfHeight + y * 0.7f + sin * 11}Z"
                ),
                SKColors.White.WithAlpha(210),
                blur: 4
            );
        }
    }

    private static void ClockFace(SKCanvas canvas)
    {
        Framed(canvas, Pen.Box(2, 2, 92, 92), 46, Pen.Hex(0xFFE27A), Pen.Hex(0xE0861E), 6);
        Framed(canvas, Pen.Box(15, 15, 66, 66), 33, SKColors.White, Pen.Paper, 3);
        Pen.Line(canvas, "M48 23V26M48 70V73M23 48H26M70 48H73", Pen.FrameLight, 4);
    }

    private static void ClockHand(SKCanvas canvas)
    {
        Pen.Line(canvas, "M48 48V27", Pen.Hex(0xE8483E), 7);
        Pen.Fill(canvas, Pen.Box(42, 42, 12, 12), 6, Pen.Ink);
    }

    /// <summary>A helmeted bust in the dark, for a portrait that isn't known yet.</summary>
    private static void UnknownPlayer(SKCanvas canvas)
    {
        const string Mark = "M62 62Q62 44 80 44Q98 44 98 61Q98 71 86 78Q80 82 80 91";
        Framed(canvas, Pen.Box(0, 0, 160, 160), 26, Pen.FrameLight, Pen.FrameDark, 5);
        canvas.ClipRoundRect(new SKRoundRect(Pen.Box(8, 8, 144, 144), 19), antialias: true);
        Pen.Glow(canvas, 80, 70, 84, Pen.FrameLight);
        Pen.Shape(canvas, "M12 168Q16 116 54 110H106Q144 116 148 168Z", Pen.Ink);
        Pen.Shape(canvas, "M38 72A42 44 0 0 1 122 72V90A42 34 0 0 1 38 90Z", Pen.Ink);
        Pen.Shape(canvas, "M78 32Q84 6 118 12Q112 32 94 40Z", Pen.Ink);
        Pen.Line(canvas, Mark, Pen.Hex(0xFFD447), 11);
        Pen.Fill(canvas, Pen.Box(73, 100, 14, 14), 7, Pen.Hex(0xFFD447));
    }

    private static void Spinner(SKCanvas canvas)
    {
        const int Leaves = 8;
        for (var i = 0; i < Leaves; i++)
        {
            Pen.Shape(canvas, "M96 58Q72 34 96 8Q120 34 96 58Z", i % 2 == 0 ? Pen.Hex(0xFFD447) : Pen.Hex(0x8EDB3F), 9);
            Pen.Line(canvas, "M96 52V26", Pen.Ink.WithAlpha(90), 3);
            canvas.RotateDegrees(360f / Leaves, 96, 96);
        }
        Stud(canvas, 96, 96, 17);
    }

    /// <summary>A quilted violet wall that is lightest in the upper middle.</summary>
    private static void MenuBackground(SKCanvas canvas)
    {
        const int Step = 96;
        using var light = SKShader.CreateRadialGradient(
            new SKPoint(384, 420),
            1000,
            [Pen.Hex(0x7462C4), Pen.Hex(0x33265C)],
            SKShaderTileMode.Clamp
        );
        Pen.Shape(canvas, "M0 0H768V1365H0Z", SKColors.White, 0, light);
        for (var y = 0; y < 1365 + Step; y += Step)
        {
            for (var x = 0; x <= 768; x += Step)
                Pen.Shape(canvas, $"M{x} {y - 48}l48 48l-48 48l-48 -48Z", SKColors.White.WithAlpha(9));
        }
    }
}
