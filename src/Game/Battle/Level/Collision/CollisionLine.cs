/// <summary>A wall that holds back only what stands on its left, seen along its direction.</summary>
public sealed class CollisionLine(Vec2 start, Vec2 end)
{
    public readonly float X1 = start.x;
    public readonly float Y1 = start.y;
    public readonly float Dx = end.x - start.x;
    public readonly float Dy = end.y - start.y;
    public readonly float MagSq = (end - start).SqrLength;
}
