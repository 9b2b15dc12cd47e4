using Effects;

/// <summary>Marks the ground that a sweep with an axe will cover.</summary>
public sealed class AxeSweepVfx : RootVfx
{
    private const float HalfCircleLineThickness = 5;

    private readonly List<LineVfx> _lines = [];

    public float Width { get; set; } = 8;

    /// <summary>Degrees from straight up to each side.</summary>
    public float Radius { get; set; } = 30;

    public float Length { get; set; } = 100;

    /// <summary>To the left, with <see cref="LineUp"/> going on from its end.</summary>
    public LineVfx? LineOut { get; set; }
    public LineVfx? LineUp { get; set; }

    /// <summary>To the right, with <see cref="LineDown"/> going on from its end.</summary>
    public LineVfx? LineBack { get; set; }
    public LineVfx? LineDown { get; set; }

    /// <summary>Closes the two vertical lines.</summary>
    public SpriteDrawer? HalfCircle { get; set; }

    public void Setup(float radius, float length)
    {
        Radius = radius;
        Length = length;
        UpdateGfx();
    }

    public void UpdateGfx()
    {
        var (sin, cos) = MathF.SinCos((Radius + 90) / MathTools.RadToDeg);
        var left = new Vec2(cos, sin) * Length;
        var right = new Vec2(-left.x, left.y);
        LayOut(LineOut, LineUp, left);
        LayOut(LineBack, LineDown, right);
        if (!Exists(HalfCircle))
            return;

        HalfCircle.Transform.LocalPosition = new Vec3(0, right.y + Length, 0);
        if (!Exists(HalfCircle.Sprite))
            return;
        var scale = (right - left).Length / (HalfCircle.Sprite.Texture.Width - HalfCircleLineThickness) * 2.1f;
        HalfCircle.Transform.LocalScale = new Vec3(scale, scale, 0);
    }

    /// <summary>A chain of lines that bulges to the left of its path, or to the right with a negative radius.</summary>
    public void DrawCurve(Vec2 from, Vec2 to, float radius)
    {
        if (!Exists(LineOut))
            return;
        var count = (int)Math.Clamp(MathF.Abs(radius) * MathF.PI / 50, 16, 60);
        while (_lines.Count < count + 1)
            _lines.Add(Instantiate(LineOut, Transform));

        var span = to - from;
        var side = MathTools.PerpCcw(span.Normalized);
        var last = from;
        for (var i = 1; i <= count; i++)
        {
            var a = (float)i / count;
            var next = from + span * a + side * (MathF.Sin(a * MathF.PI) * radius);
            _lines[i - 1].SetEnds(last, next);
            last = next;
        }
    }

    private void LayOut(LineVfx? diagonal, LineVfx? upright, Vec2 corner)
    {
        if (!Exists(diagonal))
            return;
        diagonal.Width = Width;
        diagonal.SetEnds(Vec2.Zero, corner);
        if (!Exists(upright))
            return;
        upright.Width = Width;
        upright.SetEnds(corner, corner + Vec2.Up * Length);
    }
}
