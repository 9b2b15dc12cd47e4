using System.Numerics;

namespace Brightoak.Art;

internal sealed partial class Rasterizer
{
    /// <summary>Neighbours within a reach in pixels; lines grow thicker away from the light.</summary>
    private List<(int X, int Y, float Gap)> Around(float reach, float bias)
    {
        reach *= _samples;
        var span = (int)MathF.Ceiling(reach * 1.4f);
        var ring = new List<(int X, int Y, float Gap)>();
        for (var y = -span; y <= span; y++)
        {
            for (var x = -span; x <= span; x++)
            {
                var length = MathF.Sqrt(x * x + y * y);
                var gap = length / (1 + bias * (x + y) / MathF.Max(length, 1));
                if (length > 0 && gap <= reach)
                {
                    ring.Add((x, y, gap));
                }
            }
        }

        return ring;
    }

    /// <summary>Darkens the edge of whatever lies behind a nearer part.</summary>
    private void InnerLines()
    {
        var ring = Around(_view.InnerLine, -0.23f);
        var span = ring.Count == 0 ? 0 : ring.Max(r => Math.Max(Math.Abs(r.X), Math.Abs(r.Y)));
        var (part, depth) = (_scratch.Part, _scratch.Depth);
        var darkened = new List<(int Index, float Amount)>();
        for (var y = 0; y < _height; y++)
        {
            for (var x = 0; x < _width; x++)
            {
                var i = y * _width + x;
                if (part[i] < 0 || IsCalm(x, y, span))
                {
                    continue;
                }

                var step = 0f;
                foreach (var (dx, dy, _) in ring)
                {
                    if ((uint)(x + dx) >= _width || (uint)(y + dy) >= _height)
                    {
                        continue;
                    }

                    var j = i + dy * _width + dx;
                    if (part[j] >= 0)
                    {
                        step = MathF.Max(step, depth[j] - depth[i] - (part[j] == part[i] ? 0.05f : 0));
                    }
                }

                if (step > 0.022f)
                {
                    darkened.Add((i, 0.62f + 0.25f * Tones.Step(0.02f, 0.12f, step)));
                }
            }
        }

        foreach (var (i, amount) in darkened)
        {
            _scratch.Color[i] = Tones.Ink(_scratch.Color[i], amount);
        }
    }

    /// <summary>True when the far neighbours belong to the same part at about the same depth, so that no line can run here.</summary>
    private bool IsCalm(int x, int y, int span)
    {
        if (x < span || y < span || x >= _width - span || y >= _height - span)
        {
            return false;
        }

        var i = y * _width + x;
        var (part, depth) = (_scratch.Part, _scratch.Depth);
        foreach (var j in (ReadOnlySpan<int>)[i - span, i + span, i - span * _width, i + span * _width])
        {
            if (part[j] != part[i] || MathF.Abs(depth[j] - depth[i]) > 0.05f)
            {
                return false;
            }
        }

        return true;
    }

    /// <summary>Grows the silhouette outwards with a dark version of the nearest colour.</summary>
    private void OuterLine()
    {
        var ring = Around(_view.Outline, 0.23f);
        var (part, gaps, sources) = (_scratch.Part, _scratch.Gap, _scratch.Source);
        var grown = new List<int>();
        for (var y = 0; y < _height; y++)
        {
            for (var x = 0; x < _width; x++)
            {
                var i = y * _width + x;
                if (part[i] < 0 || !IsEdge(x, y))
                {
                    continue;
                }

                foreach (var (dx, dy, gap) in ring)
                {
                    if ((uint)(x + dx) >= _width || (uint)(y + dy) >= _height)
                    {
                        continue;
                    }

                    var j = i + dy * _width + dx;
                    if (part[j] >= 0)
                    {
                        continue;
                    }

                    if (part[j] == -1)
                    {
                        part[j] = -2;
                        gaps[j] = float.MaxValue;
                        grown.Add(j);
                    }

                    if (gap < gaps[j])
                    {
                        gaps[j] = gap;
                        sources[j] = i;
                    }
                }
            }
        }

        foreach (var j in grown)
        {
            part[j] = int.MaxValue;
            _scratch.Color[j] = Tones.Ink(_scratch.Color[sources[j]], 0.93f);
        }
    }

    private bool IsEdge(int x, int y)
    {
        var i = y * _width + x;
        var part = _scratch.Part;
        return x == 0
            || y == 0
            || x == _width - 1
            || y == _height - 1
            || part[i - 1] < 0
            || part[i + 1] < 0
            || part[i - _width] < 0
            || part[i + _width] < 0;
    }

    /// <summary>Averages the sub-pixels into the final image.</summary>
    private Bitmap Shrink(bool trim)
    {
        int width = _width / _samples,
            height = _height / _samples;
        var (left, top, right, bottom) = trim ? Content(width, height) : (0, 0, width, height);
        if (right <= left || bottom <= top)
        {
            return Bitmap.Empty;
        }

        var pixels = new byte[(right - left) * (bottom - top) * 4];
        var at = 0;
        for (var y = top; y < bottom; y++)
        {
            for (var x = left; x < right; x++)
            {
                var sum = Vector4.Zero;
                for (var k = 0; k < _samples * _samples; k++)
                {
                    var j = (y * _samples + k / _samples) * _width + x * _samples + k % _samples;
                    if (_scratch.Part[j] >= 0)
                    {
                        sum += new Vector4(Vector3.Clamp(_scratch.Color[j], Vector3.Zero, Vector3.One), 1);
                    }
                }

                sum = sum * (255f / (_samples * _samples)) + new Vector4(0.5f);
                pixels[at] = (byte)sum.X;
                pixels[at + 1] = (byte)sum.Y;
                pixels[at + 2] = (byte)sum.Z;
                pixels[at + 3] = (byte)sum.W;
                at += 4;
            }
        }

        return new Bitmap(right - left, bottom - top, pixels) { Pivot = _foot / _samples - new Vector2(left, top) };
    }

    /// <summary>The pixels that are not empty, as left, top, right and bottom.</summary>
    private (int Left, int Top, int Right, int Bottom) Content(int width, int height)
    {
        int left = width,
            top = height,
            right = 0,
            bottom = 0;
        for (var y = 0; y < _height; y++)
        {
            var row = _scratch.Part.AsSpan(y * _width, _width);
            var first = row.IndexOfAnyExceptInRange(int.MinValue, -1);
            if (first < 0)
            {
                continue;
            }

            var last = row.LastIndexOfAnyExceptInRange(int.MinValue, -1);
            left = Math.Min(left, first / _samples);
            right = Math.Max(right, last / _samples + 1);
            top = Math.Min(top, y / _samples);
            bottom = Math.Max(bottom, y / _samples + 1);
        }

        return (left, top, right, bottom);
    }
}
