/// <summary>
/// The curve of an attack's arrow: from the attacker's side to the target's side or feet. It passes around both, so that it hides neither
/// face, and can be told from the arrow that points back.
/// </summary>
public readonly record struct AttackPath(Vec2 Start, Vec2 Control, Vec2 End)
{
    /// <summary>How a path leaves the straight line. An arrow keeps it for as long as it is shown.</summary>
    /// <param name="Side">1 bends to the right of the direction, -1 to the left.</param>
    /// <param name="IsHigh">Whether it ends beside the target's shoulder, because somebody stands before its feet.</param>
    public readonly record struct Bend(int Side, bool IsHigh);

    private const float WidthOfBend = 42,
        WidthOfLength = 0.14f;

    /// <summary>Between two who stand close it takes a detour, so that one sees more than its head.</summary>
    private const float LeastWidth = 125;

    /// <summary>The face's height above the ground.</summary>
    private const float Face = 62;

    private static readonly Bend[] s_bends = [new(1, false), new(-1, false), new(1, true), new(-1, true)];

    /// <summary>A little too short for a strong bend.</summary>
    public float Length => (Vec2.Distance(Start, Control) + Vec2.Distance(Control, End) + Vec2.Distance(Start, End)) / 2;

    public static AttackPath Between(CharacterGo attacker, CharacterGo target, Bend bend)
    {
        Vec2 from = HipsOf(attacker),
            to = HipsOf(target),
            way = to - from;
        var right = new Vec2(way.y, -way.x).Normalized;
        var width = MathF.Max(WidthOfBend + WidthOfLength * way.Length, LeastWidth - way.Length / 3);
        var control = (from + to) / 2 + right * (bend.Side * width);
        var end = RimOf(target, to, control);
        if (bend.IsHigh && !AttackArrows.IsLarge(target))
            end.y = MathF.Max(end.y, to.y) + Face / 2;
        // It begins on the attacker, at the hips.
        return new AttackPath(Vec2.Lerp(from, RimOf(attacker, from, control), 0.35f), control, end);
    }

    /// <summary>The bend that hides the fewest faces and doesn't end on somebody else.</summary>
    public static Bend FindClearest(CharacterGo attacker, CharacterGo target)
    {
        var best = s_bends[0];
        var lowest = float.MaxValue;
        foreach (var bend in s_bends)
        {
            var cost = Between(attacker, target, bend).CostOf(target);
            if (cost >= lowest)
                continue;
            lowest = cost;
            best = bend;
        }
        return best;
    }

    public Vec2 At(float t) => Start * ((1 - t) * (1 - t)) + Control * (2 * t * (1 - t)) + End * (t * t);

    public Vec2 DirectionAt(float t) => ((Control - Start) * (1 - t) + (End - Control) * t).Normalized;

    /// <summary>The unit vector to the left.</summary>
    public Vec2 SideAt(float t)
    {
        var ahead = DirectionAt(t);
        return new Vec2(-ahead.y, ahead.x);
    }

    private float CostOf(CharacterGo target)
    {
        const int Samples = 6;
        const float Radius = 40,
            HalfWidth = 34,
            CostOfWrongTarget = 4,
            LengthOfOneFace = 90;
        var cost = Length / LengthOfOneFace;
        // The way to the far side of a boss crosses its face.
        var middle = target.Transform.Position.x;
        if (AttackArrows.IsLarge(target) && (Start.x - middle) * (End.x - middle) < 0)
            cost += CostOfWrongTarget;
        foreach (var other in target.LevelScene.Registry.AllCharacters)
        {
            if (other.IsDead() || AttackArrows.IsLarge(other) || !other.Visuals.IsVisible)
                continue;
            var foot = (Vec2)other.Transform.Position;
            for (var i = 1; i <= Samples; i++)
            {
                if (MathTools.DistanceSq(At(i / (float)Samples), foot + new Vec2(0, Face)) < Radius * Radius)
                    cost++;
            }
            if (other != target && MathF.Abs(End.x - foot.x) < HalfWidth && End.y > foot.y && End.y < foot.y + 1.6f * Face)
                cost += CostOfWrongTarget;
        }
        return cost;
    }

    /// <summary>Follows the sprite, which is above the ground during a leap.</summary>
    private static Vec2 HipsOf(CharacterGo character)
    {
        var ground = (Vec2)(character.Visuals.Sprite?.Transform.Position ?? character.Transform.Position);
        return ground + new Vec2(0, 0.5f * character.SizeComponent.Body.InscribedCircleRadius());
    }

    /// <summary>Where the path meets a character: never above its hips, and never below a large one, at whose feet others fight.</summary>
    private static Vec2 RimOf(CharacterGo character, Vec2 hips, Vec2 towards)
    {
        const float Highest = 0.15f,
            Lowest = -0.9f,
            LowestOfLarge = -0.3f,
            // A large sprite is narrower than the space that it keeps free.
            WidthOfLarge = 0.6f;
        var isLarge = AttackArrows.IsLarge(character);
        var radius = character.SizeComponent.Body.InscribedCircleRadius();
        var direction = (towards - hips).Normalized;
        var y = Math.Clamp(direction.y, isLarge ? LowestOfLarge : Lowest, Highest);
        if (y != direction.y)
            direction = new Vec2(MathF.CopySign(MathF.Sqrt(1 - y * y), direction.x), y);
        return hips + new Vec2(direction.x * radius * (isLarge ? WidthOfLarge : 1), direction.y * radius * 0.8f);
    }
}
