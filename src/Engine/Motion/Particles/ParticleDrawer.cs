/*
 * Draws each living particle of the emitter as one quad, sized and coloured by its share of life.
 * The emitter owns and moves the particles; this code only reads them. Unrotated particles take a
 * short path, rotated ones get computed corners, and custom data leads to a scrolling pattern
 * instead.
 */
namespace Brightoak.Engine;

/// <summary>Shows the particles of the emitter on the same object. While it is disabled, the emitter still simulates.</summary>
public sealed class ParticleDrawer : Drawer
{
    private static readonly Rect s_whole = new(0, 0, 1, 1);

    private ParticleEmitter? _emitter;

    protected override void Paint(Painter painter)
    {
        _emitter ??= Get<ParticleEmitter>();
        if (_emitter is not { Count: > 0 } emitter)
            return;
        // These particles hold world positions already, so the object's own matrix must not be
        // applied again.
        if (!emitter.IsLocal)
            painter.Place(Matrix4.Identity);
        foreach (ref readonly var particle in emitter.Particles)
            Paint(painter, emitter, particle);
    }

    private static void Paint(Painter painter, ParticleEmitter emitter, in Particle p)
    {
        // A particle without a lifetime counts as being at its end, which avoids a division by
        // zero.
        var life = p.Life > 0 ? p.Age / p.Life : 1;
        var color = emitter.ColorOverLife is { } colors ? p.Color * colors.At(life) : p.Color;
        var size = emitter.SizeOverLife is { } sizes ? p.Size * sizes.At(life) : p.Size;
        if (color.a <= 0 || size.x == 0 || size.y == 0)
            return;

        var sprite = SpriteAt(emitter, life + p.Phase);
        var uv = sprite?.UvRect ?? s_whole;
        if (p.Rotation == 0 && !emitter.HasCustomData)
        {
            painter.Quad(sprite?.Texture, new Rect(p.Position - size * emitter.Pivot, size), uv, color);
            return;
        }

        var (sin, cos) = MathF.SinCos(p.Rotation / 57.29578f);
        // The sides are the turned axes times the size, and corner is the lower left before
        // turning. With size (2, 4), pivot (0.5, 0.5) and 90 degrees, across is (0, 2), up is (-4,
        // 0) and corner is Position + (2, -1).
        Vec2 across = new Vec2(cos, sin) * size.x,
            up = new Vec2(-sin, cos) * size.y,
            corner = p.Position - across * emitter.Pivot.x - up * emitter.Pivot.y;
        if (emitter.HasCustomData)
        {
            var shift = emitter.Custom1 * p.Age + emitter.Custom2.Min;
            // Only the fraction is kept, also for negative shifts: -0.25 becomes 0.75.
            shift -= new Vec2(MathF.Floor(shift.x), MathF.Floor(shift.y));
            painter.Pattern(sprite?.Texture, uv, corner, across, up, new Rect(shift, emitter.Custom2.Size), color);
            return;
        }
        // Corners and page points must go round in the same order: lower left, upper left, upper
        // right, lower right.
        painter.Quad(
            sprite?.Texture,
            [corner, corner + up, corner + across + up, corner + across],
            [uv.Min, new Vec2(uv.xMin, uv.yMax), uv.Max, new Vec2(uv.xMax, uv.yMin)],
            color
        );
    }

    private static Sprite? SpriteAt(ParticleEmitter emitter, float life)
    {
        var count = emitter.Sprites.Count;
        if (count == 0)
            return null;
        // The remainder wraps the sequence: with 4 sprites, 1 round and life 1.1, 4.4 is cut to 4
        // and gives sprite 0.
        var sprite = emitter.Sprites[(int)(life * emitter.SpriteRounds * count) % count];
        return Exists(sprite) ? sprite : null;
    }
}
