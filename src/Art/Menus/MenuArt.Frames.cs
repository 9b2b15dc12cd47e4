using SkiaSharp;

namespace Brightoak.Art;

// The frames that players can earn or buy. Each has a material and an outline of its own; all others are plain bands.
internal static partial class MenuArt
{
    /// <summary>The middle of every frame's band, clockwise from the upper left corner.</summary>
    private const string FrameLine = "M44 14H148Q178 14 178 44V148Q178 178 148 178H44Q14 178 14 148V44Q14 14 44 14Z";

    private const string LeafShape = "M-11 0Q0 -11 12 0Q0 11 -11 0Z";
    private const string FlameShape = "M-7 5Q-9 -4 -2 -13Q0 -6 4 -9Q10 -1 6 5Q0 10 -7 5Z";

    private static readonly Dictionary<string, Action<SKCanvas>> s_frames = new()
    {
        ["worldtreeleaves"] = static canvas =>
        {
            Band(canvas, 0x8A5530, 0xC08A50, 17);
            Along(canvas, 34, static (canvas, i) => Turned(canvas, i % 2 == 0 ? -38 : 38, LeafShape, i % 3 == 0 ? 0x9BD848u : 0x4FA23Cu));
            Pen.Put(canvas, Thing("leaf", s_gold), 96, 22, 50);
        },
        ["goldleaves"] = static canvas =>
        {
            Band(canvas, 0xB8761E, 0xE0A83C, 15);
            Along(canvas, 38, static (canvas, i) => Turned(canvas, i % 2 == 0 ? -30 : 30, LeafShape, i % 2 == 0 ? 0xFFE27Au : 0xF5B62Eu));
            Pen.Put(canvas, Thing("gem", s_palettes[0]), 96, 170, 44);
        },
        ["flowers"] = static canvas =>
        {
            Band(canvas, 0x3F8A3A, 0x7CC653, 13);
            Along(canvas, 30, static (canvas, i) => Turned(canvas, i % 2 == 0 ? -50 : 50, LeafShape, 0x5BAE45));
            Along(canvas, 15, static (canvas, i) => Flower(canvas, (uint[])[0xFF7FA8, 0xFFF4E0, 0xFFC23D, 0xB48CFF], i));
        },
        ["shiprope"] = static canvas =>
        {
            Band(canvas, 0x8A5F33, 0xA87840, 21);
            Along(
                canvas,
                46,
                static (canvas, i) =>
                    Turned(canvas, 58, "M-11 -4Q0 -8 11 -4Q13 0 11 4Q0 8 -11 4Q-13 0 -11 -4Z", i % 2 == 0 ? 0xE9C88Eu : 0xD3A766u, 3)
            );
            AtCorners(canvas, static canvas => Pen.Put(canvas, Thing("ring", s_gold), 0, 0, 38));
        },
        ["treasuresofdarbad"] = static canvas =>
        {
            Band(canvas, 0xD8922A, 0xFFE07A, 21);
            uint[] stones = [0xE8413C, 0x35B56A, 0x3F8CF0, 0xB45CE0];
            Along(canvas, 20, (canvas, i) => Turned(canvas, 0, "M0 -8L8 0L0 8L-8 0Z", stones[i % stones.Length]));
            Pen.Put(canvas, Thing("coin", s_gold), 24, 168, 46);
            Pen.Put(canvas, Thing("coin", s_gold), 168, 168, 46);
            Pen.Put(canvas, Thing("coin", s_gold), 146, 176, 32);
            Pen.Put(canvas, Thing("coin", s_gold), 46, 176, 32);
        },
        ["icicles"] = static canvas =>
        {
            Band(canvas, 0x6FC3F2, 0xE4F8FF, 17);
            for (var i = 0; i < 12; i++)
            {
                var (x, length) = (24 + 13 * i, 16 + 11 * (i * 5 % 3));
                Pen.Shape(canvas, $"M{x - 7} 18H{x + 7}L{x} {18 + length}Z", Pen.Hex(i % 2 == 0 ? 0xC8EEFFu : 0x8FD4F8u), 5);
            }
            Along(canvas, 26, static (canvas, i) => Turned(canvas, 0, "M-9 3Q-8 -8 0 -8Q8 -8 9 3Q0 7 -9 3Z", 0xFFFFFF, 4));
        },
        ["knightsarmor"] = static canvas =>
        {
            Band(canvas, 0x5F6C86, 0xA9B6CC, 23);
            Along(
                canvas,
                20,
                static (canvas, i) => Turned(canvas, 0, "M-13 -9H9Q14 0 9 9H-13Q-9 0 -13 -9Z", i % 2 == 0 ? 0xDCE5F2u : 0xB4C0D4u, 3)
            );
            Along(canvas, 20, static (canvas, _) => Dot(canvas, 3, 0xFFD46B));
            Pen.Put(canvas, Thing("helmet", s_palettes[0]), 96, 28, 60);
        },
        ["runestone"] = static canvas =>
        {
            Band(canvas, 0x4A5266, 0x5C667C, 25);
            string[] runes = ["M-4 -6V6M-4 -6L4 0", "M0 -6V6M-5 -2L0 -6L5 -2", "M-4 -6L4 6M4 -6L-4 6", "M-4 6V-6L4 6V-6"];
            Along(
                canvas,
                18,
                static (canvas, i) =>
                    Turned(canvas, i * 7 % 5 - 2, "M-14 -9L-10 -12H11L14 -8V9L10 12H-12L-14 8Z", i % 3 == 0 ? 0xA3ADC2u : 0x8791A8u, 4)
            );
            Along(
                canvas,
                18,
                (canvas, i) =>
                {
                    Pen.Line(canvas, runes[i % runes.Length], Pen.Hex(0x2FD8FF, 150), 7, blur: 3);
                    Pen.Line(canvas, runes[i % runes.Length], Pen.Hex(0xD8FBFF), 2.6f);
                }
            );
        },
        ["ravenfeathers"] = static canvas =>
        {
            Band(canvas, 0x1E2238, 0x2F3654, 17);
            Along(
                canvas,
                26,
                static (canvas, i) =>
                {
                    canvas.RotateDegrees(i % 2 == 0 ? -24 : 24);
                    Pen.Shape(canvas, "M-15 0Q-4 -11 17 -2Q5 9 -15 0Z", Pen.Hex(i % 2 == 0 ? 0x6574B4u : 0x3D4878u), 4);
                    Pen.Line(canvas, "M-11 0L11 -1", Pen.Hex(0x8FA0E0), 1.6f);
                }
            );
            Pen.Put(canvas, Thing("gem", s_palettes[3]), 96, 22, 46);
        },
        ["witchmoonlight"] = static canvas =>
        {
            Band(canvas, 0x27306E, 0x4A58B8, 23);
            Along(
                canvas,
                26,
                static (canvas, i) =>
                    Turned(canvas, 20 * i, "M0 -7L2 -2L7 0L2 2L0 7L-2 2L-7 0L-2 -2Z", i % 3 == 0 ? 0xFFFFFFu : 0xFFE58Au, 0)
            );
            Pen.Glow(canvas, 96, 24, 38, Pen.Hex(0xFFF3B0, 150));
            Pen.Put(canvas, Thing("moon", s_gold), 96, 26, 62);
        },
        ["darkfeyfire"] = static canvas =>
        {
            Band(canvas, 0x5A1E8C, 0x8B3AD0, 17);
            Along(canvas, 26, static (canvas, i) => Flame(canvas, i, 0xD64BFF, 0xFFC4FF));
        },
        ["lichlight"] = static canvas =>
        {
            Band(canvas, 0x2C3A44, 0x51646E, 19);
            Along(canvas, 24, static (canvas, i) => Flame(canvas, i, 0x2FD890, 0xD6FFE4));
            Pen.Put(canvas, Thing("skull", s_palettes[2]), 96, 24, 54);
        },
        ["fourskulls"] = static canvas =>
        {
            Band(canvas, 0x6E5F52, 0x8C7A68, 15);
            Along(
                canvas,
                16,
                static (canvas, _) =>
                    Turned(
                        canvas,
                        0,
                        "M-15 -3Q-19 -9 -12 -8Q-11 -4 -8 -3H8Q11 -4 12 -8Q19 -9 15 -3Q19 0 15 3Q19 9 12 8Q11 4 8 3H-8Q-11 4 -12 8Q-19 9 -15 3Q-19 0 -15 -3Z",
                        0xF3E8D2,
                        4
                    )
            );
            AtCorners(canvas, static canvas => Pen.Put(canvas, Thing("skull", s_gold), 0, 0, 54));
        },
        ["kingscrown"] = static canvas =>
        {
            Band(canvas, 0xE09A24, 0xFFE88E, 25);
            Pen.Line(canvas, FrameLine, Pen.Hex(0x9E1E3C), 9);
            Along(canvas, 28, static (canvas, _) => Dot(canvas, 3.2f, 0xFFF6DC));
            AtCorners(canvas, static canvas => Pen.Put(canvas, Thing("gem", s_palettes[1]), 0, 0, 34));
            Pen.Put(canvas, Thing("crown", s_gold), 96, 26, 78);
        },
        ["goldenthorns"] = static canvas =>
        {
            Along(
                canvas,
                24,
                static (canvas, i) =>
                    Turned(canvas, 180, i % 2 == 0 ? "M-8 0Q0 -8 5 -24Q9 -8 9 0Z" : "M-7 0Q0 -6 4 -16Q8 -6 8 0Z", 0xFFD862)
            );
            Band(canvas, 0xD08A20, 0xFFE488, 13);
            AtCorners(canvas, static canvas => Flower(canvas, [0xE8344C], 0));
        },
        ["monstermouth"] = static canvas =>
        {
            Band(canvas, 0x8C2A4C, 0xC84A6C, 21);
            for (var i = 0; i < 10; i++)
            {
                var (x, long_) = (33 + 14 * i, i is 1 or 8 ? 12 : 0);
                Pen.Shape(canvas, $"M{x - 7} 18H{x + 7}L{x} {38 + long_}Z", Pen.Hex(0xFFF8E4), 5);
                Pen.Shape(canvas, $"M{x - 7} 174H{x + 7}L{x} {156 - long_ / 2}Z", Pen.Hex(0xFFF0D0), 5);
            }
            Pen.Put(canvas, Thing("eye", s_palettes[2]), 28, 22, 44);
            Pen.Put(canvas, Thing("eye", s_palettes[2]), 164, 22, 44);
        },
    };

    private static void Band(SKCanvas canvas, uint color, uint light, float width)
    {
        Pen.Line(canvas, FrameLine, Pen.Ink, width + 8);
        Pen.Line(canvas, FrameLine, Pen.Hex(color), width);
        canvas.Save();
        canvas.Translate(0, -width / 8);
        Pen.Line(canvas, FrameLine, Pen.Hex(light), width * 0.4f);
        canvas.Restore();
    }

    /// <summary>Draws something at even distances around the frame, turned with it: x runs clockwise, y to the middle.</summary>
    private static void Along(SKCanvas canvas, int count, Action<SKCanvas, int> draw)
    {
        using var path = SKPath.ParseSvgPathData(FrameLine);
        using var measure = new SKPathMeasure(path);
        for (var i = 0; i < count; i++)
        {
            measure.GetPositionAndTangent(measure.Length * i / count, out var place, out var tangent);
            canvas.Save();
            canvas.Translate(place.X, place.Y);
            canvas.RotateRadians(MathF.Atan2(tangent.Y, tangent.X));
            draw(canvas, i);
            canvas.Restore();
        }
    }

    private static void AtCorners(SKCanvas canvas, Action<SKCanvas> draw)
    {
        foreach (var (x, y) in new[] { (25, 25), (167, 25), (25, 167), (167, 167) })
        {
            canvas.Save();
            canvas.Translate(x, y);
            draw(canvas);
            canvas.Restore();
        }
    }

    private static void Turned(SKCanvas canvas, float degrees, string shape, uint color, float edge = 5)
    {
        canvas.RotateDegrees(degrees);
        Pen.Shape(canvas, shape, Pen.Hex(color), edge);
    }

    private static void Dot(SKCanvas canvas, float radius, uint color)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = Pen.Hex(color) };
        canvas.DrawCircle(0, 0, radius, paint);
    }

    private static void Flower(SKCanvas canvas, uint[] colors, int number)
    {
        using var edge = new SKPaint { IsAntialias = true, Color = Pen.Ink };
        using var petal = new SKPaint { IsAntialias = true, Color = Pen.Hex(colors[number % colors.Length]) };
        foreach (var (paint, radius) in new[] { (edge, 7.5f), (petal, 5.5f) })
        {
            for (var i = 0; i < 5; i++)
            {
                var angle = MathF.Tau * i / 5;
                canvas.DrawCircle(6.5f * MathF.Cos(angle), 6.5f * MathF.Sin(angle), radius, paint);
            }
        }
        Dot(canvas, 4, 0xFFE36B);
    }

    private static void Flame(SKCanvas canvas, int number, uint color, uint heart)
    {
        // Flames rise, whatever side of the frame they burn on.
        var matrix = canvas.TotalMatrix;
        canvas.RotateRadians(-MathF.Atan2(matrix.SkewY, matrix.ScaleX));
        canvas.Scale(number % 2 == 0 ? 1.25f : 0.95f);
        Pen.Shape(canvas, FlameShape, Pen.Hex(color, 120), blur: 5);
        Pen.Shape(canvas, FlameShape, Pen.Hex(color), 4);
        canvas.Scale(0.5f);
        Pen.Shape(canvas, FlameShape, Pen.Hex(heart));
    }
}
