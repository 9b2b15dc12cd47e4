/*
 * Finds the text's size, breaks it into lines and places them in the box. Every trial goes through
 * Shape, which turns the tag reader's spans into runs, picks a shaper and applies position tags.
 * FindSize and BalanceLines search by repeated shaping and overwrite _shape and _runs each time.
 * PlaceLines comes last, since it needs the final lines, UsedSize and _renderedSize.
 */
namespace Brightoak.Engine;

// Auto-sizing, line breaking and alignment.
internal sealed partial class TextBody
{
    /// <summary>
    /// Searches for the largest step that fits, on the premise that smaller text fits wherever
    /// larger does. MinSize is returned even if it doesn't fit. _shape may be left at another size
    /// that was tried last.
    /// </summary>
    private float FindSize(Vec2 area)
    {
        if (Fits(MaxSize, area))
            return MaxSize;
        int low = 0,
            high = (int)((MaxSize - MinSize) / SizeStep);
        while (low < high)
        {
            // Rounding up makes low = middle advance; rounding down would repeat forever at low 3,
            // high 4. For sizes 10 to 20 in steps of 2, high is 5 and the first trial is step 3,
            // size 16.
            var middle = (low + high + 1) / 2;
            if (Fits(MinSize + middle * SizeStep, area))
                low = middle;
            else
                high = middle - 1;
        }
        return MinSize + low * SizeStep;
    }

    private bool Fits(float size, Vec2 area)
    {
        Shape(size, area.x, _shape);
        if (_shape.BrokeWord)
            return false;
        var used = MeasureAll(_shape);
        return used.x <= area.x + Tolerance && used.y <= area.y + Tolerance;
    }

    /// <summary>Narrows the text as far as it can without needing another line.</summary>
    private void BalanceLines(float width)
    {
        const int Halvings = 5;
        var count = _shape.Lines.Length;
        if (count < 2 || !Wrap || _shape.BrokeWord)
            return;

        // Needs _shape laid out at this width. The range starts at half the width and is halved
        // five times: for 320 it shrinks from 160 to 5.
        float tooNarrow = width / 2,
            enough = width;
        for (var i = 0; i < Halvings; i++)
        {
            var middle = (tooNarrow + enough) / 2;
            Shape(UsedSize, middle, _shape);
            if (_shape.Lines.Length == count && !_shape.BrokeWord)
                enough = middle;
            else
                tooNarrow = middle;
        }
        // The last trial may have failed, so the narrowest width that kept the line count is
        // shaped again.
        Shape(UsedSize, enough, _shape);
    }

    private void Shape(float size, float width, TextShape into)
    {
        var spans = _tags.Spans;
        if (_runs.Length < spans.Length)
            _runs = new ShapeRun[spans.Length];
        // One run per span, at the same index, so that a glyph's Run finds both. Relative sizes
        // count from the label's size, not from an enclosing tag. Reduced letters get 0.8 of it:
        // 16 at size 20.
        for (var i = 0; i < spans.Length; i++)
        {
            ref readonly var span = ref spans[i];
            var em = span.Size.IsGiven ? span.Size.Of(size, size) : size;
            var end = i + 1 < spans.Length ? spans[i + 1].Start : _tags.Text.Length;
            _runs[i] = new ShapeRun(span.Start, end, Font, span.Style, span.IsReduced ? em * 0.8f : em, span.Sprite?.Width * em ?? 0);
        }

        var runs = _runs.AsSpan(0, spans.Length);
        // The tolerance keeps rounding errors from wrapping text that just fits. Without a
        // positive width nothing wraps.
        var limit = Wrap && width > 0 ? width + Tolerance : float.PositiveInfinity;
        into.CountsEndSpaces = !Wrap;
        if (_tags.Text.Length == 0)
            into.Clear();
        else if (!RightToLeft && PlainShaper.Covers(_tags.Text))
            PlainShaper.Shape(_tags.Text, runs, limit, into);
        else
            EngineHost.Shaper.Shape(_tags.Text, runs, limit, RightToLeft, into);
        // Lines are already broken here, so a position never changes where they wrap.
        MoveToPositions(into, width);
    }

    /// <summary>Moves what follows a position tag, up to the end of its line.</summary>
    private void MoveToPositions(TextShape shape, float width)
    {
        foreach (ref var line in shape.Lines)
        {
            var glyphs = shape.Glyphs.Slice(line.First, line.Count);
            int last = -1;
            float move = 0;
            foreach (ref var glyph in glyphs)
            {
                // Only the first glyph of a newly reached run sets the move. At X 30 with position
                // 100 the move is 70, and a next glyph at 42 lands on 112. It replaces an earlier
                // move, as glyph.X is still unmoved here.
                if (glyph.Run > last && _tags.Spans[glyph.Run].Position is { IsGiven: true } position)
                    move = position.Of(_runs[glyph.Run].Size, width) - glyph.X;
                last = Math.Max(last, glyph.Run);
                glyph.X += move;
            }
            if (move != 0)
                line.Width = shape.MeasureLine(line);
        }
    }

    private Vec2 MeasureAll(TextShape shape)
    {
        if (shape.Lines.Length == 0)
            return default;
        // Steps between baselines cover all but the first line's ascent and the last one's
        // descent.
        float width = 0,
            height = shape.Lines[0].Ascent + shape.Lines[^1].Descent;
        for (var i = 0; i < shape.Lines.Length; i++)
        {
            width = MathF.Max(width, shape.Lines[i].Width);
            if (i > 0)
                height += Step(shape.Lines[i - 1], shape.Lines[i]);
        }
        return new Vec2(width, height);
    }

    /// <summary>The distance from one baseline down to the next.</summary>
    private float Step(in TextLine upper, in TextLine lower)
    {
        // The run that ends the upper line decides; a relative height counts from that line's own
        // height.
        var given = _tags.Spans[upper.LastRun].LineHeight;
        return given.IsGiven ? given.Of(_runs[upper.LastRun].Size, upper.Ascent + upper.Descent) : upper.Descent + lower.Ascent;
    }

    private void PlaceLines(Vec2 area)
    {
        var lines = _shape.Lines;
        if (lines.Length == 0)
            return;
        var size = _renderedSize;
        float ascent = lines[0].Ascent,
            toLastBaseline = size.y - ascent - lines[^1].Descent;
        var capitals = Font.Table(Style).Metrics.CapHeight * UsedSize;
        // Baselines count upwards from the bottom. In the middle, with area 100, text height 40
        // and ascent 16, the text's top is at 70 and the first baseline at 54. Midline centres the
        // span from the first line's capitals to the last baseline; capline centres the first
        // line's capitals alone.
        var baseline =
            Margins.Bottom
            + (Align & (TextAlign)0xFF00) switch
            {
                TextAlign.AtMiddle => (area.y + size.y) / 2 - ascent,
                TextAlign.AtBottom => size.y - ascent,
                TextAlign.AtMidline => (area.y + toLastBaseline - capitals) / 2,
                TextAlign.AtCapline => (area.y - capitals) / 2,
                _ => area.y - ascent,
            };
        for (var i = 0; i < lines.Length; i++)
        {
            ref var line = ref lines[i];
            if (i > 0)
                baseline -= Step(lines[i - 1], line);
            // An align tag counts only if it holds at the line's first run.
            var side = _tags.Spans[line.FirstRun].Align;
            if (side == 0)
                side = Align & (TextAlign)0xFF;
            line.Baseline = baseline;
            line.X =
                Margins.Left
                + side switch
                {
                    TextAlign.AtCenter => (area.x - line.Width) / 2,
                    TextAlign.AtGeometry => (area.x - line.Width - LeadingSpace(line)) / 2,
                    TextAlign.AtRight => area.x - line.Width,
                    _ => 0,
                };
        }
    }

    /// <summary>
    /// A line of spaces alone, or without glyphs, counts as having none.
    /// </summary>
    private float LeadingSpace(in TextLine line)
    {
        foreach (ref readonly var glyph in _shape.Glyphs.Slice(line.First, line.Count))
        {
            if (!glyph.IsSpace)
                return glyph.X;
        }
        return 0;
    }
}
