namespace Brightoak.Engine;

/// <summary>A sprite, placed in its bone's space by its centre.</summary>
public sealed class SpriteAttachment(string slot, string name, Sprite sprite) : Attachment(slot, name)
{
    public Sprite Sprite { get; } = sprite;
    public float X { get; init; }
    public float Y { get; init; }
    public float Rotation { get; init; }
    public float ScaleX { get; init; } = 1;
    public float ScaleY { get; init; } = 1;

    /// <summary>Lower left, upper left, upper right, lower right, in the bone's space.</summary>
    internal Vec2[] Corners => field ??= FindCorners();

    private Vec2[] FindCorners()
    {
        var half = Sprite.Rect.Size / (2 * Sprite.PixelsPerUnit) * new Vec2(ScaleX, ScaleY);
        var (sin, cos) = MathF.SinCos(Rotation / 57.29578f);
        Vec2 Place(float x, float y) => new(X + x * cos - y * sin, Y + x * sin + y * cos);
        return [Place(-half.x, -half.y), Place(-half.x, half.y), Place(half.x, half.y), Place(half.x, -half.y)];
    }
}
