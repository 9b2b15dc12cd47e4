/*
 * Draws three joined lines from the local origin to the right corner, across to the left one and
 * on to the far end. With a length of 500 and a side distance of 300 they meet at (150, 250) and
 * (-150, 250) and end at (0, 500).
 */
using Effects;

/// <summary>Marks the zigzag path of thrown fans.</summary>
public sealed class BladedFansVfx : RootVfx
{
    public float Width { get; set; } = 8;
    public LineVfx? FirstLine { get; set; }
    public LineVfx? SidelLine { get; set; }
    public LineVfx? EndLine { get; set; }
    public float Length { get; set; } = 500;

    /// <summary>From the left corner to the right one.</summary>
    public float SideDistance { get; set; } = 300;

    /// <summary>
    /// Setting the properties alone redraws nothing; UpdateGfx has to follow, as here.
    /// </summary>
    public void Setup(float length, float sideDistance, float width)
    {
        Length = length;
        SideDistance = sideDistance;
        Width = width;
        UpdateGfx();
    }

    public void UpdateGfx()
    {
        Vec2 right = new(SideDistance / 2, Length / 2),
            left = new(-right.x, right.y);
        LayOut(FirstLine, Vec2.Zero, right);
        LayOut(SidelLine, right, left);
        LayOut(EndLine, left, Vec2.Up * Length);
    }

    private void LayOut(LineVfx? line, Vec2 from, Vec2 to)
    {
        if (!Exists(line))
            return;
        line.Width = Width;
        line.SetEnds(from, to);
    }
}
