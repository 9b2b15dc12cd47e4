using SkiaSharp;

namespace Brightoak.Art;

/// <summary>Strokes and fills in the colours of the interface.</summary>
internal static class Pen
{
    public static readonly SKColor Ink = Hex(0x2B1D3D);
    public static readonly SKColor Paper = Hex(0xFBF0D6);
    public static readonly SKColor PaperShade = Hex(0xEBD6AE);
    public static readonly SKColor Frame = Hex(0x5A479C);
    public static readonly SKColor FrameLight = Hex(0x8C78D6);
    public static readonly SKColor FrameDark = Hex(0x3B2C6E);

    public static SKColor Hex(uint hex, byte alpha = 255) => new((byte)(hex >> 16), (byte)(hex >> 8), (byte)hex, alpha);

    public static SKRect Box(float left, float top, float width, float height) => new(left, top, left + width, top + height);

    public static SKRect Inset(SKRect r, float by) => new(r.Left + by, r.Top + by, r.Right - by, r.Bottom - by);

    public static void Fill(SKCanvas canvas, SKRect r, float radius, SKColor top, SKColor? bottom = null)
    {
        using var shader = SKShader.CreateLinearGradient(
            new SKPoint(0, r.Top),
            new SKPoint(0, r.Bottom),
            [top, bottom ?? top],
            SKShaderTileMode.Clamp
        );
        using var paint = new SKPaint { IsAntialias = true, Shader = shader };
        canvas.DrawRoundRect(r, radius, radius, paint);
    }

    /// <summary>Fills an outline written as path text; an edge adds the dark border behind it.</summary>
    public static void Shape(SKCanvas canvas, string outline, SKColor color, float edge = 0, SKShader? shader = null, float blur = 0)
    {
        using var path = SKPath.ParseSvgPathData(outline);
        if (edge > 0)
        {
            Line(canvas, outline, Ink, edge);
        }

        using var soft = blur > 0 ? SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur) : null;
        using var paint = new SKPaint
        {
            IsAntialias = true,
            Color = color,
            Shader = shader,
            MaskFilter = soft,
        };
        canvas.DrawPath(path, paint);
    }

    public static void Line(SKCanvas canvas, string outline, SKColor color, float width, float blur = 0)
    {
        using var path = SKPath.ParseSvgPathData(outline);
        using var soft = blur > 0 ? SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur) : null;
        using var paint = new SKPaint
        {
            IsAntialias = true,
            Color = color,
            MaskFilter = soft,
            Style = SKPaintStyle.Stroke,
            StrokeWidth = width,
            StrokeJoin = SKStrokeJoin.Round,
            StrokeCap = SKStrokeCap.Round,
        };
        canvas.DrawPath(path, paint);
    }

    public static void Shadow(SKCanvas canvas, SKRect r, float radius, float drop = 6, byte strength = 80)
    {
        using var blur = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, drop * 0.7f);
        using var paint = new SKPaint
        {
            IsAntialias = true,
            Color = Ink.WithAlpha(strength),
            MaskFilter = blur,
        };
        r.Offset(0, drop);
        canvas.DrawRoundRect(r, radius, radius, paint);
    }

    public static void Put(SKCanvas canvas, Bitmap bitmap, float x, float y, float size)
    {
        using var skBitmap = bitmap.ToBitmap();
        using var image = SKImage.FromBitmap(skBitmap);
        var scale = size / MathF.Max(bitmap.Width, bitmap.Height);
        var target = Box(x - bitmap.Width * scale / 2, y - bitmap.Height * scale / 2, bitmap.Width * scale, bitmap.Height * scale);
        canvas.DrawImage(
            image,
            new SKRect(0, 0, image.Width, image.Height),
            target,
            new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear),
            null
        );
    }

    public static void Glow(SKCanvas canvas, float x, float y, float radius, SKColor color)
    {
        using var shader = SKShader.CreateRadialGradient(new SKPoint(x, y), radius, [color, color.WithAlpha(0)], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shader };
        canvas.DrawCircle(x, y, radius, paint);
    }
}
