using SkiaSharp;

namespace Brightoak.Art;

/// <summary>Plain white signs with a dark edge for buttons: arrows, a cross, a tick and the like.</summary>
internal static class Marks
{
    private const int Size = 96;

    /// <summary>Strokes on a grid 100 wide and high.</summary>
    private static readonly Dictionary<string, string> s_lines = new()
    {
        ["close"] = "M27 27L73 73M73 27L27 73",
        ["check"] = "M24 52L43 71L77 32",
        ["left"] = "M60 22L32 50L60 78",
        ["right"] = "M40 22L68 50L40 78",
        ["up"] = "M22 60L50 32L78 60",
        ["down"] = "M22 40L50 68L78 40",
        ["back"] = "M74 50H28M46 30L26 50L46 70",
        ["minus"] = "M26 50H74",
        ["add"] = "M26 50H74M50 26V74",
        ["menu"] = "M26 32H74M26 50H74M26 68H74",
        ["pause"] = "M37 28V72M63 28V72",
        ["play"] = "M38 28L72 50L38 72Z",
        ["fast"] = "M28 30L50 50L28 70ZM54 30L76 50L54 70Z",
        ["stop"] = "M34 34H66V66H34Z",
        ["refresh"] = "M72 38A26 26 0 1 0 75 56M75 22V40H57",
        ["search"] = "M44 24A20 20 0 1 0 44.1 24ZM60 60L76 76",
        ["info"] = "M50 28V29M50 46V74",
        ["question"] = "M35 36C36 18 66 20 64 39C62 51 50 50 50 60M50 76V77",
        ["warning"] = "M50 24V56M50 75V76",
        ["sound"] = "M18 44V56H30L46 70V30L30 44ZM30 50H44M71 30Q88 50 71 70",
        ["mute"] = "M16 44V56H26L40 70V30L26 44ZM26 50H38M65 38L85 62M85 38L65 62",
        ["music"] = "M38 70V28L72 22V64M38 70A8 7 0 1 1 37.9 69.9M72 64A8 7 0 1 1 71.9 63.9",
        ["edit"] = "M28 72L32 56L62 26L74 38L44 68Z",
        ["share"] = "M22 76Q24 40 74 40M58 21L78 40L58 59",
        ["swap"] = "M26 38H72M58 24L74 38L58 52M74 64H28M42 50L26 64L42 78",
        ["filter"] = "M24 30H76L56 54V74L44 66V54Z",
        ["chat"] = "M26 32H74V62H50L38 74V62H26Z",
    };

    private static readonly string[] s_solid = ["play", "fast", "stop", "edit", "filter", "chat"];

    public static IEnumerable<string> Names => s_lines.Keys;

    public static Bitmap? Draw(string name) =>
        s_lines.TryGetValue(name, out var line)
            ? Bitmap.Paint(
                Size,
                Size,
                canvas =>
                {
                    canvas.Scale(Size / 100f);
                    canvas.Translate(0, 3);
                    Pen.Line(canvas, line, Pen.Ink, 27);
                    canvas.Translate(0, -3);
                    Pen.Line(canvas, line, Pen.Ink, 27);
                    Pen.Line(canvas, line, SKColors.White, 14);
                    if (s_solid.Contains(name))
                    {
                        Pen.Shape(canvas, line, SKColors.White);
                    }
                }
            )
            : null;
}
