using SkiaSharp;

namespace Brightoak.Art;

/// <summary>
/// Panels, buttons, frames and bars. Every raised piece has a dark edge, a thick lower lip and a light upper rim.
/// Most are stretched in nine slices.
/// </summary>
internal static partial class Parts
{
    private static readonly (string Name, uint Light, uint Body, uint Lip)[] s_colors =
    [
        ("green", 0xA5E84B, 0x5FC02E, 0x35852A),
        ("gold", 0xFFDD55, 0xFBAE24, 0xC26A18),
        ("blue", 0x74D0FF, 0x3593F0, 0x2660B8),
        ("red", 0xFF8A6E, 0xE8483E, 0xA32A3C),
        ("purple", 0xD09AFF, 0x9B55E8, 0x62309E),
        ("grey", 0xD5D8E4, 0xA4A8BC, 0x6E7088),
    ];

    private static readonly Dictionary<string, Func<Bitmap>> s_makers = Collect();

    public static IEnumerable<string> Names => s_makers.Keys;

    public static Bitmap? Draw(string name) => s_makers.TryGetValue(name, out var draw) ? draw() : null;

    private static Dictionary<string, Func<Bitmap>> Collect()
    {
        var all = new Dictionary<string, Func<Bitmap>>
        {
            ["white"] = () => Bitmap.Paint(4, 4, c => c.Clear(SKColors.White)),
            ["panel"] = () => Sliced(112, 112, 40, Panel),
            ["panel_paper"] = () => Sliced(64, 64, 24, (c, r) => Framed(c, r, 18, Pen.Paper, Pen.PaperShade)),
            ["panel_violet"] = () => Sliced(64, 64, 24, (c, r) => Framed(c, r, 18, Pen.FrameLight, Pen.Frame)),
            ["panel_dark"] = () => Sliced(64, 64, 24, (c, r) => Framed(c, r, 18, Pen.Hex(0x4A3A78), Pen.Hex(0x33265C))),
            ["panel_inset"] = () => Sliced(48, 48, 18, Inset),
            ["shade"] = () => Sliced(48, 48, 20, (c, r) => Pen.Fill(c, r, 16, Pen.Ink.WithAlpha(150))),
            ["box_shadow"] = () => Sliced(96, 96, 40, (c, r) => Pen.Shadow(c, Pen.Inset(r, 20), 18, 8, 120)),
            ["bubble"] = () => Sliced(72, 72, 30, (c, r) => Framed(c, r, 26, SKColors.White, Pen.Hex(0xF2ECFA))),
            ["bubble_tail"] = () => Bitmap.Paint(48, 40, BubbleTail),
            ["tab_bar"] = () => Sliced(32, 80, (4, 8, 4, 8), TabBar),
            ["tab_active"] = () => Sliced(72, 88, 28, (c, r) => Framed(c, r, 20, Pen.Hex(0xB7A4FF), Pen.Hex(0x6C57BE))),
            ["bar_frame"] = () => Sliced(40, 32, (16, 15, 16, 15), BarFrame),
            ["purse"] = () => Sliced(48, 42, (21, 20, 21, 20), (c, r) => Framed(c, r, 21, Pen.Hex(0x47386E), Pen.Hex(0x5B4A88), 3)),
            ["badge"] = () => Sliced(40, 40, 16, (c, r) => Framed(c, r, 13, Pen.FrameLight, Pen.FrameDark, 3.5f)),
            ["badge_red"] = () => Sliced(34, 34, 16, (c, r) => Framed(c, r, 17, Pen.Hex(0xFF7A66), Pen.Hex(0xE0363C), 3)),
            ["stud"] = () => Bitmap.Paint(32, 32, c => Stud(c, 16, 16, 12)),
            ["knob"] = () => Bitmap.Paint(48, 48, c => Stud(c, 24, 24, 20)),
            ["check_off"] = () => Sliced(44, 44, 16, Inset),
            ["check_on"] = () => Bitmap.Paint(44, 44, CheckMark),
            ["divider"] = () => Sliced(24, 8, (6, 3, 6, 3), (c, r) => Pen.Fill(c, r, 4, Pen.Hex(0xD9BE90), Pen.Hex(0xC9A873))),
            ["scroll_track"] = () => Sliced(16, 32, (7, 12, 7, 12), (c, r) => Pen.Fill(c, r, 8, Pen.Ink.WithAlpha(70))),
            ["scroll_thumb"] = () =>
                Sliced(16, 32, (7, 12, 7, 12), (c, r) => Pen.Fill(c, Pen.Inset(r, 2), 6, Pen.Hex(0xB39FF2), Pen.FrameLight)),
            ["fade_top"] = () => Fade(Pen.Ink, Pen.Ink.WithAlpha(0)),
            ["fade_bottom"] = () => Fade(Pen.Ink.WithAlpha(0), Pen.Ink),
            ["rays"] = () => Bitmap.Paint(512, 512, Rays),
            ["vignette"] = () => Bitmap.Paint(256, 256, Vignette),
        };
        foreach (var tone in s_colors)
        {
            all[$"button_{tone.Name}"] = () =>
                Sliced(88, 76, (30, 26, 30, 32), (c, r) => Button(c, r, tone.Light, tone.Body, tone.Lip, false));
            all[$"button_{tone.Name}_pressed"] = () =>
                Sliced(88, 76, (30, 32, 30, 26), (c, r) => Button(c, r, tone.Light, tone.Body, tone.Lip, true));
            all[$"bar_{tone.Name}"] = () => Sliced(32, 24, (11, 11, 11, 11), (c, r) => BarFill(c, r, tone.Light, tone.Body));
            all[$"ribbon_{tone.Name}"] = () => Ribbon(tone.Body);
        }

        foreach (var rarity in Enum.GetValues<Rarity>())
        {
            var name = rarity.ToString().ToLowerInvariant();
            all[$"card_{name}"] = () => Sliced(96, 112, (26, 26, 26, 56), (c, r) => Cards.Frame(c, r, rarity, 1));
            all[$"frame_{name}"] = () => Sliced(72, 72, 24, (c, r) => Cards.Border(c, r, rarity));
        }

        AddWidgets(all);
        AddHud(all);
        AddBanners(all);
        return all;
    }

    private static Bitmap Sliced(int width, int height, int border, Action<SKCanvas, SKRect> paint) =>
        Sliced(width, height, (border, border, border, border), paint);

    private static Bitmap Sliced(int width, int height, (int Left, int Top, int Right, int Bottom) border, Action<SKCanvas, SKRect> paint)
    {
        var bitmap = Bitmap.Paint(width, height, c => paint(c, new SKRect(0, 0, width, height)));
        return new Bitmap(width, height, bitmap.Pixels) { Border = new SliceBorder(border.Left, border.Top, border.Right, border.Bottom) };
    }

    private static void Framed(SKCanvas canvas, SKRect r, float radius, SKColor top, SKColor bottom, float edge = 4)
    {
        Pen.Fill(canvas, r, radius, Pen.Ink);
        Pen.Fill(canvas, Pen.Inset(r, edge), radius - edge * 0.8f, top, bottom);
    }

    private static void Inset(SKCanvas canvas, SKRect r)
    {
        Pen.Fill(canvas, r, 14, Pen.Hex(0xB8975E));
        Pen.Fill(canvas, new SKRect(r.Left + 2, r.Top + 3, r.Right - 2, r.Bottom - 1), 12, Pen.Hex(0xE0C590), Pen.Hex(0xEBD6AE));
    }

    /// <summary>Paper in a violet frame with gold corner studs.</summary>
    public static void Panel(SKCanvas canvas, SKRect r)
    {
        r = Pen.Inset(r, 3);
        Pen.Fill(canvas, r, 28, Pen.Ink);
        Pen.Fill(canvas, Pen.Inset(r, 4), 25, Pen.FrameLight, Pen.Frame);
        Pen.Fill(canvas, Pen.Inset(r, 7), 22, Pen.Frame, Pen.FrameDark);
        Pen.Fill(canvas, Pen.Inset(r, 15), 16, Pen.Ink);
        var inner = Pen.Inset(r, 18);
        Pen.Fill(canvas, inner, 14, Pen.Paper, Pen.PaperShade);
        Pen.Fill(canvas, new SKRect(inner.Left, inner.Top, inner.Right, inner.Top + 8), 6, Pen.Hex(0xD9BE90, 120), Pen.Hex(0xD9BE90, 0));
        foreach (
            var (x, y) in (ReadOnlySpan<(float, float)>)
                [(r.Left + 15, r.Top + 15), (r.Right - 15, r.Top + 15), (r.Left + 15, r.Bottom - 15), (r.Right - 15, r.Bottom - 15)]
        )
        {
            Stud(canvas, x, y, 11);
        }
    }

    private static void Stud(SKCanvas canvas, float x, float y, float radius)
    {
        Pen.Fill(canvas, Pen.Box(x - radius - 3, y - radius - 3, radius * 2 + 6, radius * 2 + 6), radius + 3, Pen.Ink);
        Pen.Fill(canvas, Pen.Box(x - radius, y - radius, radius * 2, radius * 2), radius, Pen.Hex(0xFFE27A), Pen.Hex(0xE0861E));
        Pen.Fill(
            canvas,
            Pen.Box(x - radius * 0.55f, y - radius * 0.65f, radius * 0.7f, radius * 0.6f),
            radius * 0.35f,
            SKColors.White.WithAlpha(200)
        );
    }

    private static void Button(SKCanvas canvas, SKRect r, uint lightHex, uint bodyHex, uint lipHex, bool pressed)
    {
        var (light, body, lip) = (Pen.Hex(lightHex), Pen.Hex(bodyHex), Pen.Hex(lipHex));
        const float Radius = 23;
        const float Depth = 8;
        Pen.Fill(canvas, r, Radius, Pen.Ink);
        var face = Pen.Inset(r, 4);
        Pen.Fill(canvas, face, Radius - 3, lip);
        face = pressed
            ? new SKRect(face.Left, face.Top + Depth * 0.7f, face.Right, face.Bottom - Depth * 0.3f)
            : new SKRect(face.Left, face.Top, face.Right, face.Bottom - Depth);
        Pen.Fill(canvas, face, Radius - 3, pressed ? body : light, pressed ? lip : body);
        var shine = Pen.Inset(face, 3.5f);
        Pen.Fill(canvas, shine, Radius - 6, pressed ? lip.WithAlpha(90) : body, body);
        var upper = new SKRect(shine.Left + 3, shine.Top + 2, shine.Right - 3, shine.MidY);
        Pen.Fill(canvas, upper, Radius - 9, light.WithAlpha((byte)(pressed ? 50 : 235)), light.WithAlpha((byte)(pressed ? 20 : 110)));
    }

    private static void BarFrame(SKCanvas canvas, SKRect r)
    {
        Pen.Fill(canvas, r, 16, Pen.Ink);
        Pen.Fill(canvas, Pen.Inset(r, 3.5f), 13, Pen.Hex(0x4A3A66), Pen.Hex(0x65548A));
    }

    private static void BarFill(SKCanvas canvas, SKRect r, uint light, uint body)
    {
        Pen.Fill(canvas, r, 12, Pen.Hex(light), Pen.Hex(body));
        Pen.Fill(canvas, new SKRect(r.Left + 6, r.Top + 3.5f, r.Right - 6, r.Top + 9.5f), 3, SKColors.White.WithAlpha(130));
    }

    /// <summary>A title band whose folded ends hang behind it; text stands in the middle of the upper 64 pixels.</summary>
    private static Bitmap Ribbon(uint color)
    {
        const int Width = 240;
        const int Height = 92;
        var bitmap = Bitmap.Paint(Width, Height, c => Ribbon(c, Width / 2f, 11, 110, 62, color));
        return new Bitmap(Width, Height, bitmap.Pixels) { Border = new SliceBorder(100, 44, 100, 44) };
    }

    public static void Ribbon(SKCanvas canvas, float x, float y, float width, float height, uint color)
    {
        var body = Pen.Hex(color);
        var dark = Tones.ToColor(Tones.Drop(Tones.Rgb(color), 0.55f));
        var light = Tones.ToColor(Tones.Lift(Tones.Rgb(color), 0.35f));
        float half = width / 2,
            tail = half + height * 0.95f,
            notch = half + height * 0.59f,
            fold = half - height * 0.45f,
            top = y + height * 0.24f,
            low = top + height;
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            Pen.Shape(
                canvas,
                $"M{x + side * fold} {top}H{x + side * tail}L{x + side * notch} {top + height / 2}L{x + side * tail} {low}H{x + side * fold}Z",
                dark,
                7
            );
            Pen.Shape(canvas, $"M{x + side * half} {y + height}H{x + side * fold}V{low}Z", Pen.Ink, 7);
        }

        using var shader = SKShader.CreateLinearGradient(
            new SKPoint(0, y - 6),
            new SKPoint(0, y + height),
            [light, body, body, dark],
            [0, 0.25f, 0.8f, 1],
            SKShaderTileMode.Clamp
        );
        Pen.Shape(canvas, $"M{x - half} {y}H{x + half}V{y + height}H{x - half}Z", SKColors.White, 7, shader);
        foreach (var at in (ReadOnlySpan<float>)[0.13f, 0.87f])
        {
            Pen.Line(canvas, $"M{x - half + 5} {y + height * at}H{x + half - 5}", Pen.Hex(0xFFD86B), 2.5f);
        }
    }

    private static void BubbleTail(SKCanvas canvas)
    {
        const string Tail = "M10 4Q22 18 6 34Q40 26 42 4Z";
        Pen.Shape(canvas, Tail, SKColors.White, 8);
        Pen.Fill(canvas, new SKRect(8, 0, 44, 6), 0, Pen.Hex(0xF2ECFA));
    }

    private static void TabBar(SKCanvas canvas, SKRect r)
    {
        Pen.Fill(canvas, r, 0, Pen.Ink);
        Pen.Fill(canvas, new SKRect(r.Left, r.Top + 4, r.Right, r.Bottom), 0, Pen.Frame, Pen.FrameDark);
        Pen.Fill(canvas, new SKRect(r.Left, r.Top + 4, r.Right, r.Top + 8), 0, Pen.FrameLight);
    }

    private static void CheckMark(SKCanvas canvas)
    {
        Inset(canvas, new SKRect(0, 0, 44, 44));
        Pen.Line(canvas, "M11 23L19 32L34 12", Pen.Ink, 13);
        Pen.Line(canvas, "M11 23L19 32L34 12", Pen.Hex(0x6FD03A), 7);
    }

    private static void Rays(SKCanvas canvas)
    {
        using var fade = SKShader.CreateRadialGradient(
            new SKPoint(256, 256),
            256,
            [SKColors.White, SKColors.White.WithAlpha(0)],
            SKShaderTileMode.Clamp
        );
        for (var i = 0; i < 12; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 12);
            var (s, k) = MathF.SinCos(i * MathF.Tau / 12 + 0.26f);
            Pen.Shape(canvas, $"M256 256L{256 + cos * 300} {256 + sin * 300}L{256 + k * 300} {256 + s * 300}Z", SKColors.White, 0, fade);
        }
    }

    private static void Vignette(SKCanvas canvas)
    {
        using var fade = SKShader.CreateRadialGradient(
            new SKPoint(128, 128),
            181,
            [Pen.Ink.WithAlpha(0), Pen.Ink.WithAlpha(0), Pen.Ink.WithAlpha(190)],
            [0, 0.55f, 1],
            SKShaderTileMode.Clamp
        );
        Pen.Shape(canvas, "M0 0H256V256H0Z", SKColors.White, 0, fade);
    }

    private static Bitmap Fade(SKColor top, SKColor bottom) =>
        Bitmap.Paint(8, 128, canvas => Pen.Fill(canvas, Pen.Box(0, 0, 8, 128), 0, top, bottom));
}
