/*
 * Turns a vector path into the outline of a TrueType glyph and writes it as a glyph record. From
 * walks the path, adds rounded points and ends each contour through Close; Write then puts out the
 * bounds, contour ends, flags and coordinates. TrueType knows only lines and quadratic curves, so
 * conics and cubics are converted on the way. Ends holds the index of the last point of each
 * contour and must match the order of Points.
 */
using SkiaSharp;

namespace Brightoak.Art;

/// <summary>A TrueType glyph: closed contours of on-curve and off-curve points.</summary>
internal sealed record FontGlyph(int Advance, (int X, int Y, bool OnLine)[] Points, int[] Ends)
{
    /// <summary>
    /// The test for no points is needed because Min and Max throw on an empty sequence. Off-curve
    /// points count towards the bounds too.
    /// </summary>
    public int Left => Points.Length == 0 ? 0 : Points.Min(p => p.X);
    public int Right => Points.Length == 0 ? 0 : Points.Max(p => p.X);
    public int Bottom => Points.Length == 0 ? 0 : Points.Min(p => p.Y);
    public int Top => Points.Length == 0 ? 0 : Points.Max(p => p.Y);

    /// <summary>The glyph for characters that the font lacks.</summary>
    public static FontGlyph Box(int height)
    {
        // A height of 700 gives a width of 420, an outer box from 60 to 480 and an inner one from
        // 130 to 410, so the line is 70 thick. The two contours run in opposite directions, which
        // makes the inner one a hole.
        var width = height * 6 / 10;
        return new FontGlyph(
            width + 120,
            [
                (60, 0, true),
                (60, height, true),
                (60 + width, height, true),
                (60 + width, 0, true),
                (130, 70, true),
                (width - 10, 70, true),
                (width - 10, height - 70, true),
                (130, height - 70, true),
            ],
            [3, 7]
        );
    }

    public static FontGlyph From(SKPath path, int advance)
    {
        var points = new List<(int X, int Y, bool OnLine)>();
        var ends = new List<int>();
        using var verbs = path.CreateRawIterator();
        var p = new SKPoint[4];
        // For verbs other than Move, p[0] is the point already reached, so only the later points
        // are added. The Close verb needs no case: the next Move or the end of the path ends the
        // contour.
        while (verbs.Next(p) is var verb && verb != SKPathVerb.Done)
        {
            switch (verb)
            {
                case SKPathVerb.Move:
                    Close(points, ends);
                    Add(p[0], true);
                    break;
                case SKPathVerb.Line:
                    Add(p[1], true);
                    break;
                case SKPathVerb.Quad:
                    Add(p[1], false);
                    Add(p[2], true);
                    break;
                case SKPathVerb.Conic:
                    // The last argument of 1 gives two quadratic curves in five points. The first
                    // point is already there, odd ones are control points and even ones lie on the
                    // curve.
                    var quads = SKPath.ConvertConicToQuads(p[0], p[1], p[2], verbs.ConicWeight(), 1);
                    for (var i = 1; i < quads.Length; i++)
                    {
                        Add(quads[i], i % 2 == 0);
                    }

                    break;
                case SKPathVerb.Cubic:
                    AddCubic(p);
                    break;
            }
        }

        Close(points, ends);
        return new FontGlyph(advance, [.. points], [.. ends]);

        void Add(SKPoint at, bool onLine) => points.Add(((int)MathF.Round(at.X), (int)MathF.Round(at.Y), onLine));

        // Short cubic segments are close enough to quadratic ones.
        void AddCubic(SKPoint[] c)
        {
            const int Pieces = 4;
            for (var i = 0; i < Pieces; i++)
            {
                float from = i / (float)Pieces,
                    to = (i + 1f) / Pieces;
                SKPoint a = At(c, from),
                    b = At(c, to),
                    middle = At(c, (from + to) / 2);
                // A quadratic curve passes its middle at (a + 2q + b) / 4, and solving for q makes
                // it meet the cubic there. With a = 0, b = 10 and a middle of 7, q is 9.
                Add(new SKPoint(2 * middle.X - (a.X + b.X) / 2, 2 * middle.Y - (a.Y + b.Y) / 2), false);
                Add(b, true);
            }
        }
    }

    private static SKPoint At(SKPoint[] c, float t)
    {
        float a = (1 - t) * (1 - t) * (1 - t),
            b = 3 * t * (1 - t) * (1 - t),
            d = 3 * t * t * (1 - t),
            e = t * t * t;
        return new SKPoint(a * c[0].X + b * c[1].X + d * c[2].X + e * c[3].X, a * c[0].Y + b * c[1].Y + d * c[2].Y + e * c[3].Y);
    }

    /// <summary>Closes a contour, dropping the last point if it repeats the first.</summary>
    private static void Close(List<(int X, int Y, bool OnLine)> points, List<int> ends)
    {
        var first = ends.Count == 0 ? 0 : ends[^1] + 1;
        if (points.Count - first > 1 && points[^1] == points[first])
        {
            points.RemoveAt(points.Count - 1);
        }

        // Fewer than three points enclose no area, so they are removed without an end. This also
        // makes the call before the first Move harmless.
        if (points.Count - first < 3)
        {
            points.RemoveRange(first, points.Count - first);
        }
        else
        {
            ends.Add(points.Count - 1);
        }
    }

    public void Write(FontTable table)
    {
        // A glyph without an outline, such as a space, is a record of no length.
        if (Points.Length == 0)
        {
            return;
        }

        table.Short(Ends.Length).Short(Left).Short(Bottom).Short(Right).Short(Top);
        foreach (var end in Ends)
        {
            table.Short(end);
        }

        // The length of the hinting instructions, of which there are none.
        table.Short(0);
        // Only the on-curve bit is set, which tells the reader that each coordinate is a full
        // 16-bit difference.
        table.Bytes([.. Points.Select(p => (byte)(p.OnLine ? 1 : 0))]);
        var (x, y) = (0, 0);
        foreach (var point in Points)
        {
            // Coordinates are differences from the point before, the first from zero, and all of X
            // comes before Y.
            table.Short(point.X - x);
            x = point.X;
        }

        foreach (var point in Points)
        {
            table.Short(point.Y - y);
            y = point.Y;
        }

        // Pads to a multiple of four: a length of 14 gives 2 bytes, and 16 gives none.
        table.Bytes(new byte[-table.Length & 3]);
    }
}
