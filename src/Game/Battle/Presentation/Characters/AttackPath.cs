/// <summary>
/// The curve of an attack's arrow: from the attacker's side to a place on the target's body that nobody hides. It passes around both faces,
/// and can be told from the arrow that points back.
/// </summary>
public readonly record struct AttackPath(Vec2 Start, Vec2 Control, Vec2 End)
{
    /// <summary>How a path leaves the straight line, and where it ends.</summary>
    /// <param name="Side">1 bends to the right of the direction, -1 to the left.</param>
    /// <param name="End">From the target's feet, so that the arrow stays on a target that moves.</param>
    public readonly record struct Bend(int Side, Vec2 End);

    /// <param name="Cost">In faces that it hides.</param>
    /// <param name="IsOnTarget">False if all of the target's body is behind others.</param>
    public readonly record struct Choice(Bend Bend, float Cost, bool IsOnTarget);

    private const float WidthOfBend = 42,
        WidthOfLength = 0.14f;

    /// <summary>Between two who stand close it takes a detour, so that one sees more than its head.</summary>
    private const float LeastWidth = 125;

    /// <summary>The face's height above the ground.</summary>
    private const float Face = 62;

    private const float CostOfWrongTarget = 6;

    /// <summary>Places on the target's right half, and by mirroring on its left, as shares of half its width and of its height.</summary>
    private static readonly Vec2[] s_ends = [new(0.85f, 0.2f), new(0, 0.15f), new(0.95f, 0.4f), new(0.9f, 0.85f)],
        s_endsOfLarge = [new(0.8f, 0.35f), new(0.3f, 0.32f), new(0.8f, 0.6f), new(0.65f, 0.85f)];

    /// <summary>A little too short for a strong bend.</summary>
    public float Length => (Vec2.Distance(Start, Control) + Vec2.Distance(Control, End) + Vec2.Distance(Start, End)) / 2;

    public static AttackPath Between(CharacterGo attacker, CharacterGo target, Bend bend)
    {
        Vec2 from = HipsOf(attacker),
            end = BodyInView.FeetOf(target) + bend.End,
            way = end - from;
        var right = new Vec2(way.y, -way.x).Normalized;
        var width = MathF.Max(WidthOfBend + WidthOfLength * way.Length, LeastWidth - way.Length / 3);
        var control = (from + end) / 2 + right * (bend.Side * width);
        // It begins on the attacker, at the hips.
        return new AttackPath(Vec2.Lerp(from, RimOf(attacker, from, control), 0.35f), control, end);
    }

    /// <summary>The path that ends on the target and on nobody else, and hides the fewest faces.</summary>
    /// <param name="other">The arrow of the other side, which this one should neither cross nor touch.</param>
    /// <param name="current">An arrow that is seen keeps its side, and its end for as long as that is about as good as others.</param>
    public static Choice FindClearest(CharacterGo attacker, CharacterGo target, AttackPath? other = null, Bend? current = null)
    {
        const float CostOfChange = 1.5f;
        var best = new Choice(default, float.MaxValue, false);
        if (current is { } shown)
        {
            best = Judge(attacker, target, shown, other);
            best = best with { Cost = best.Cost - CostOfChange };
        }
        // The pose's own width changes with each blow.
        var size = new Vec2(BodyInView.HalfWidthOf(target), BodyInView.Of(target).height);
        foreach (var end in AttackArrows.IsLarge(target) ? s_endsOfLarge : s_ends)
        {
            for (var i = 0; i < 4; i++)
            {
                var (side, flank) = (i % 2 == 0 ? 1 : -1, i < 2 ? 1 : -1);
                if (current is not null && current.Value.Side != side || end.x == 0 && flank < 0)
                    continue;
                var choice = Judge(attacker, target, new Bend(side, new Vec2(end.x * flank, end.y) * size), other);
                if (choice.Cost < best.Cost)
                    best = choice;
            }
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

    private static Choice Judge(CharacterGo attacker, CharacterGo target, Bend bend, AttackPath? other)
    {
        // The tip, and the middle of the head behind it.
        const float HalfHead = 26;
        var path = Between(attacker, target, bend);
        var isOnTarget = BodyInView.WhoHides(target, path.End) is null;
        var cost = path.CostOfFaces(target) + path.CostOfMeeting(other);
        if (!isOnTarget)
            cost += CostOfWrongTarget;
        if (BodyInView.WhoHides(target, path.End - path.DirectionAt(1) * HalfHead) is { } hidden && hidden != attacker)
            cost += CostOfWrongTarget / 3;
        return new Choice(bend, cost, isOnTarget);
    }

    private float CostOfFaces(CharacterGo target)
    {
        const int Samples = 8;
        const float Radius = 40,
            CostOfCrossing = 3,
            LengthOfOneFace = 90;
        var cost = Length / LengthOfOneFace;
        // The way to the far side of a body crosses it.
        var middle = target.Transform.Position.x;
        if ((Start.x - middle) * (End.x - middle) < 0)
            cost += AttackArrows.IsLarge(target) ? CostOfCrossing : CostOfCrossing / 3;
        var edge = new Vec2(Radius, Radius);
        Vec2 min = Vec2.Min(Vec2.Min(Start, Control), End) - edge,
            max = Vec2.Max(Vec2.Max(Start, Control), End) + edge;
        foreach (var other in target.LevelScene.Registry.AllCharacters)
        {
            var face = (Vec2)other.Transform.Position + new Vec2(0, Face);
            if (face.x < min.x || face.x > max.x || face.y < min.y || face.y > max.y)
                continue;
            if (other.IsDead() || AttackArrows.IsLarge(other) || !other.Visuals.IsVisible)
                continue;
            for (var i = 1; i <= Samples; i++)
            {
                if (MathTools.DistanceSq(At(i / (float)Samples), face) < Radius * Radius)
                    cost += 0.75f;
            }
        }
        return cost;
    }

    /// <summary>Two arrows that cross look like one, most of all at their heads.</summary>
    private float CostOfMeeting(AttackPath? shown)
    {
        const int Samples = 8;
        const float Near = 34,
            BetweenHeads = 75;
        if (shown is not { } other)
            return 0;
        float cost = Vec2.Distance(End, other.End) < BetweenHeads ? 2.5f : 0;
        for (var i = 1; i <= Samples; i++)
        {
            for (var j = 1; j <= Samples; j++)
            {
                if (MathTools.DistanceSq(At(i / (float)Samples), other.At(j / (float)Samples)) < Near * Near)
                    cost += 0.6f;
            }
        }
        return cost;
    }

    private static Vec2 HipsOf(CharacterGo character) =>
        BodyInView.FeetOf(character) + new Vec2(0, 0.5f * character.SizeComponent.Body.InscribedCircleRadius());

    /// <summary>Where the path leaves a character: never above its hips, and never below a large one, at whose feet others fight.</summary>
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
