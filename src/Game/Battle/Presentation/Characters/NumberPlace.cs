/// <summary>Where a damage number hides the least of those who fight around its target.</summary>
public static class NumberPlace
{
    public enum Side
    {
        Above,
        Feet,
        Left,
        Right,
    }

    // In world units: a number while it can be read, and a face.
    private const float Width = 60,
        Height = 48,
        CriticalScale = 1.5f,
        HalfFace = 30,
        FaceHeight = 62,
        Neighbourhood = 300;

    /// <summary>How far numbers rise from where they start until they can be read. Those of critical hits start higher.</summary>
    private const float Rise = 44,
        RiseOfCritical = 70;

    private const float CostOfFace = 1,
        CostOfBody = 0.5f,
        CostOfChange = 0.2f;

    /// <summary>By side. Players look over the health bar first.</summary>
    private static ReadOnlySpan<float> CostOfSide => [0, 0.1f, 0.25f, 0.25f];

    /// <summary>Returns the best side of the target. The current one is kept while it is about as good, so that a row of hits stays together.</summary>
    public static Side Find(CharacterGo target, Side current, bool isCritical)
    {
        var body = BodyInView.Of(target);
        var size = new Vec2(Width, Height) * (isCritical ? CriticalScale : 1);
        Span<float> costs = stackalloc float[4];
        CostOfSide.CopyTo(costs);
        costs[(int)current] -= CostOfChange;
        foreach (var other in target.LevelScene.Registry.AllCharacters)
        {
            if (other.IsDead() || !other.Visuals.IsVisible || Vec2.Distance(BodyInView.FeetOf(other), body.Min) > Neighbourhood)
                continue;
            var covered = BodyInView.Of(other);
            var face = FaceOf(other, covered);
            for (var side = Side.Above; side <= Side.Right; side++)
            {
                var number = new Rect(CenterOf(target, body, side) - size / 2, size);
                costs[(int)side] += CostOfFace * ShareOf(number, face);
                if (other != target)
                    costs[(int)side] += CostOfBody * ShareOf(number, covered);
            }
        }
        var best = Side.Above;
        for (var side = Side.Feet; side <= Side.Right; side++)
            if (costs[(int)side] < costs[(int)best])
                best = side;
        return best;
    }

    /// <summary>Where a number has to start to be read on that side.</summary>
    public static Vec2 StartOf(CharacterGo target, Side side, bool isCritical) =>
        CenterOf(target, BodyInView.Of(target), side) - new Vec2(0, isCritical ? RiseOfCritical : Rise);

    private static Vec2 CenterOf(CharacterGo target, Rect body, Side side) =>
        side switch
        {
            Side.Feet => new Vec2(body.Center.x, body.yMin),
            Side.Left => new Vec2(body.xMin - Width / 4, body.Center.y),
            Side.Right => new Vec2(body.xMax + Width / 4, body.Center.y),
            _ => new Vec2(body.Center.x, BarOf(target, body) + Rise),
        };

    private static float BarOf(CharacterGo target, Rect body) => target.HealthBar?.Transform.Position.y ?? body.yMax;

    private static Rect FaceOf(CharacterGo character, Rect body)
    {
        if (!AttackArrows.IsLarge(character))
            return new Rect(body.Center.x - HalfFace, body.y + FaceHeight - HalfFace, 2 * HalfFace, 2 * HalfFace);
        return new Rect(body.x + body.width / 4, body.y + body.height / 2, body.width / 2, body.height / 2);
    }

    /// <summary>How much of the number lies over something.</summary>
    private static float ShareOf(Rect number, Rect covered)
    {
        var shared = number.Intersect(covered);
        return shared.width * shared.height / (number.width * number.height);
    }
}
