/*
 * Paints effect sprites from vector paths, so that they need no image asset. Draw finds a maker by
 * name and runs it, and each run paints a new bitmap; keeping the result is left to EffectArt,
 * which loads an asset when Draw returns null. Makers share a few helpers that put strokes over
 * one another from wide to narrow, so the order of drawing decides what remains visible.
 * Coordinates are pixels, with y running downwards.
 */
using Brightoak.Art;
using SkiaSharp;

namespace Brightoak.Content;

/// <summary>Shapes that only effects need, mostly white, made for being tinted and stretched.</summary>
internal static class EffectShapes
{
    /// <summary>
    /// Paths, centres and some gradients are written for 256 pixels, so another value would crop or
    /// misplace the shapes, not scale them.
    /// </summary>
    private const int Size = 256;

    /// <summary>
    /// EffectArt makes each sprite one unit wide whatever its pixels, so proportions matter more
    /// than size: the bolt, 64 by 256, becomes four units high. A key here also takes precedence
    /// over an art asset of the same name.
    /// </summary>
    private static readonly Dictionary<string, Func<Bitmap>> s_makers = new()
    {
        // Its tip is the lower middle.
        ["shape_cone"] = () => Paint(Size, Size, canvas => Mark(canvas, "M128 250L10 62Q128 -42 246 62Z", 10)),
        ["shape_field"] = () =>
            Paint(Size, Size, canvas => Mark(canvas, "M14 8H242Q248 8 248 14V242Q248 248 242 248H14Q8 248 8 242V14Q8 8 14 8Z", 8)),
        ["shape_arrow"] = () => Paint(Size, Size, canvas => Mark(canvas, "M128 8L236 96H186V248H70V96H20Z", 8)),
        ["shape_target"] = () => Paint(Size, Size, Target),
        ["shape_beam"] = () => Paint(Size, Size, Beam),
        ["shape_bolt"] = () => Paint(64, Size, canvas => Bolt(canvas, "M32 0L14 34L48 74L18 112L46 148L20 190L42 222L32 256")),
        ["shape_line"] = () =>
            Paint(
                32,
                32,
                canvas =>
                {
                    // The line runs past both sides of the 32 pixel tile, so its ends are cut off
                    // and repeated tiles join without a gap.
                    Pen.Line(canvas, "M-20 16H52", SKColors.White.WithAlpha(120), 26, 2);
                    Pen.Line(canvas, "M-20 16H52", SKColors.White, 14);
                }
            ),
        ["shape_links"] = () => Paint(64, 32, Links),
        ["shape_barb"] = () => Paint(96, 96, canvas => Pen.Shape(canvas, "M88 48L22 14L38 48L22 82Z", Pen.Hex(0xDCE3F0), 9)),
        ["shape_alert"] = () => Paint(64, 64, Alert),
        ["shape_plus"] = () => Paint(64, 64, Plus),
        ["shape_chevron"] = () => Paint(64, 64, Chevron),
        ["shape_swirl"] = () => Paint(Size, Size, Swirl),
        ["shape_ray"] = () => Paint(Size, Size, Rays),
    };

    /// <summary>
    /// Null means only that no shape has this name; it is not an error.
    /// </summary>
    public static Bitmap? Draw(string name) => s_makers.TryGetValue(name, out var make) ? make() : null;

    private static Bitmap Paint(int width, int height, Action<SKCanvas> paint) => Bitmap.Paint(width, height, paint);

    /// <summary>A clear edge around a surface that lets the ground show.</summary>
    private static void Mark(SKCanvas canvas, string outline, float edge)
    {
        // The gradient belongs to the canvas and not to the outline: opacity is 120 at the top,
        // about 83 at y 128 and 45 at the bottom, wherever the shape lies.
        using var fade = SKShader.CreateLinearGradient(
            new SKPoint(0, 0),
            new SKPoint(0, Size),
            [SKColors.White.WithAlpha(120), SKColors.White.WithAlpha(45)],
            SKShaderTileMode.Clamp
        );
        Pen.Shape(canvas, outline, SKColors.White, 0, fade);
        // Strokes are centred on the outline, so six more pixels of width leave a dark rim of
        // three on either side of the white. For the field, an edge of 8 gives a dark stroke of
        // 14, which reaches 7 pixels out from an outline 8 pixels inside the canvas.
        Pen.Line(canvas, outline, Pen.Ink.WithAlpha(150), edge + 6);
        Pen.Line(canvas, outline, SKColors.White, edge);
    }

    private static void Target(SKCanvas canvas)
    {
        // The arc ends at 127.9 because an arc that ends exactly where it starts is not drawn; Z
        // closes the tiny gap.
        Pen.Line(canvas, "M218 128A90 90 0 1 1 218 127.9Z", SKColors.White, 15);
        Pen.Line(canvas, "M176 128A48 48 0 1 1 176 127.9Z", SKColors.White.WithAlpha(190), 9);
        // Each bar runs from 118 to 66 pixels from the centre, so it crosses the outer ring at 90
        // and stops short of the inner one at 48.
        Pen.Line(canvas, "M128 10V62M128 194V246M10 128H62M194 128H246", SKColors.White, 19);
    }

    private static void Beam(SKCanvas canvas)
    {
        // Stretches everything below fourfold sideways, the gradient too, so x from 0 to 64 covers
        // the whole 256 pixels. The solid core, from 0.36 to 0.64, is about 72 pixels wide.
        canvas.Scale(4, 1);
        using var across = SKShader.CreateLinearGradient(
            new SKPoint(0, 0),
            new SKPoint(64, 0),
            [
                SKColors.White.WithAlpha(0),
                SKColors.White.WithAlpha(130),
                SKColors.White,
                SKColors.White,
                SKColors.White.WithAlpha(130),
                SKColors.White.WithAlpha(0),
            ],
            [0, 0.28f, 0.36f, 0.64f, 0.72f, 1],
            SKShaderTileMode.Clamp
        );
        // The curves reach only half way to their control points, so the rounded ends lie at y 7
        // and 251, inside the canvas.
        Pen.Shape(canvas, "M0 26Q32 -12 64 26V240Q32 262 0 240Z", SKColors.White, 0, across);
    }

    private static void Bolt(SKCanvas canvas, string path)
    {
        Pen.Line(canvas, path, SKColors.White.WithAlpha(110), 20, 5);
        Pen.Line(canvas, path, SKColors.White, 9);
    }

    private static void Chevron(SKCanvas canvas)
    {
        const string Way = "M13 21L32 40L51 21";
        Pen.Line(canvas, Way, Pen.Hex(0x4A3A66), 21);
        Pen.Line(canvas, Way, SKColors.White, 13);
    }

    private static void Links(SKCanvas canvas)
    {
        // Edge leaves the tile on the right and enters again on the left, so that in a row of
        // tiles the two pieces form one bar between neighbouring rings.
        const string Ring = "M16 7H34A9 9 0 0 1 34 25H16A9 9 0 0 1 16 7Z",
            Edge = "M44 16H70M-6 16H6";
        // Dark strokes for both paths come before any pale one; finishing one path at a time would
        // lay the ring's dark rim over the pale bar.
        foreach (var (color, width) in (ReadOnlySpan<(SKColor, float)>)[(Pen.Ink, 10), (Pen.Hex(0xDCE3F0), 5.5f)])
        {
            Pen.Line(canvas, Edge, color, width);
            Pen.Line(canvas, Ring, color, width);
        }
    }

    private static void Alert(SKCanvas canvas)
    {
        // The dot is a line one pixel long, which gets its size from the width of the stroke.
        const string Mark = "M32 12L32 36M32 51V52";
        Pen.Line(canvas, Mark, Pen.Ink, 22);
        Pen.Line(canvas, Mark, Pen.Hex(0xFF3B30), 13);
    }

    /// <summary>Coloured, because it must be read on meadows too.</summary>
    private static void Plus(SKCanvas canvas)
    {
        const string Cross = "M32 14V50M14 32H50";
        Pen.Line(canvas, Cross, Pen.Hex(0x1E5A2C), 25);
        Pen.Line(canvas, Cross, Pen.Hex(0xE9FFD8), 18);
        Pen.Line(canvas, Cross, Pen.Hex(0x57D63A), 10);
    }

    /// <summary>Three arms that wind inwards.</summary>
    private static void Swirl(SKCanvas canvas)
    {
        for (var arm = 0; arm < 3; arm++)
        {
            // Without Save and Restore the turns would add up: the third arm would stand at 120 +
            // 240 = 360 degrees, on top of the first.
            canvas.Save();
            canvas.RotateDegrees(arm * 120, 128, 128);
            Pen.Shape(canvas, "M128 14C214 22 236 118 186 164C206 104 178 54 128 14Z", SKColors.White.WithAlpha(220));
            Pen.Shape(canvas, "M128 62C170 70 180 112 158 138C164 108 152 84 128 62Z", SKColors.White.WithAlpha(150));
            canvas.Restore();
        }
    }

    private static void Rays(SKCanvas canvas)
    {
        // Reaches zero at 126 pixels, just before the long rays end at the canvas edge, so no cut
        // shows. It is the same in every direction, so turning the canvas does not change it.
        using var fade = SKShader.CreateRadialGradient(
            new SKPoint(128, 128),
            126,
            [SKColors.White, SKColors.White.WithAlpha(150), SKColors.White.WithAlpha(0)],
            [0.1f, 0.45f, 1],
            SKShaderTileMode.Clamp
        );
        for (var ray = 0; ray < 12; ray++)
        {
            canvas.Save();
            canvas.RotateDegrees(ray * 30, 128, 128);
            // Even rays are long and broad; odd ones end 90 pixels out, where the fade still
            // leaves an opacity of about 78.
            Pen.Shape(canvas, ray % 2 == 0 ? "M128 128L112 0H144Z" : "M128 128L120 38H136Z", SKColors.White, 0, fade);
            canvas.Restore();
        }
    }
}
