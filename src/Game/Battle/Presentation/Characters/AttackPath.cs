using Morrowen.Utils.Runtime.Extensions;

/// <summary>
/// The curve of an attack's arrow: it leaves the attacker's side, and arrives at the rim of the target's body, pointing at its middle.
/// </summary>
public readonly record struct AttackPath(Vec2 Start, Vec2 Control, Vec2 End)
{
    /// <param name="End">Where the path ends, from the middle of the target's body.</param>
    /// <param name="Cost">How hard it is to tell who attacks whom. A face under the arrow costs about 1.</param>
    public readonly record struct Choice(Vec2 End, float Cost);

    /// <summary>Somebody near the path.</summary>
    private readonly record struct Neighbour(Rect Body, Vec2 Face, bool IsLarge, bool IsAttacker, bool IsTarget);

    private const int MostNeighbours = 24;

    /// <summary>The face's height above the ground.</summary>
    private const float Face = 62;

    /// <summary>Angles in radians between the straight line and the arrow's last part, best ones first.</summary>
    private static readonly float[] s_turns = [0.5f, -0.5f, 1, -1, 1.6f, -1.6f, 2.4f, -2.4f];

    /// <summary>How far from the middle it ends. Others often fight at the feet of somebody large.</summary>
    private static readonly float[] s_shares = [1],
        s_sharesOfLarge = [1, 0.3f];

    /// <summary>A little too short for a strong bend.</summary>
    public float Length => (Vec2.Distance(Start, Control) + Vec2.Distance(Control, End) + Vec2.Distance(Start, End)) / 2;

    /// <param name="end">From the middle of the target's body, so that the arrow stays on a target that moves.</param>
    public static AttackPath Between(CharacterGo attacker, CharacterGo target, Vec2 end)
    {
        // Between two who touch it takes a detour, so that one sees more than its head.
        const float LeastReach = 75,
            ShareOfDistance = 0.4f;
        Vec2 hips = HipsOf(attacker),
            tip = BodyInView.MiddleOf(target) + end,
            control = tip + end.Normalized * MathF.Max(LeastReach, ShareOfDistance * Vec2.Distance(hips, tip));
        // It begins on the attacker, at the hips.
        return new AttackPath(Vec2.Lerp(hips, RimOf(attacker, hips, control), 0.5f), control, tip);
    }

    /// <summary>The path that ends on the target and on nobody else, and hides the fewest faces.</summary>
    /// <param name="other">The arrow of the other side, which this one should neither cross nor touch.</param>
    /// <param name="current">An arrow that is seen keeps its side, and its end for as long as that is about as good as others.</param>
    public static Choice FindClearest(CharacterGo attacker, CharacterGo target, AttackPath? other = null, Vec2? current = null)
    {
        const float CostOfChange = 0.8f;
        Span<Neighbour> near = stackalloc Neighbour[MostNeighbours];
        near = near[..FindNeighbours(attacker, target, near)];
        var towards = (HipsOf(attacker) - BodyInView.MiddleOf(target)).Normalized;
        var best = new Choice(default, float.MaxValue);
        if (current is { } shown)
            best = new Choice(shown, Between(attacker, target, shown).CostOf(near, other, towards) - CostOfChange);
        foreach (var turn in s_turns)
        {
            var rim = BodyInView.RimOf(target, MathTools.Rotate2D(towards, turn));
            if (current is not null && Vec2.Dot(rim, current.Value) < 0)
                continue;
            foreach (var share in AttackArrows.IsLarge(target) ? s_sharesOfLarge : s_shares)
            {
                var end = rim * share;
                var cost = Between(attacker, target, end).CostOf(near, other, towards);
                if (cost < best.Cost)
                    best = new Choice(end, cost);
            }
        }
        return best with { Cost = best.Cost + CostOfCrowd(near) };
    }

    public Vec2 At(float t) => Start * ((1 - t) * (1 - t)) + Control * (2 * t * (1 - t)) + End * (t * t);

    public Vec2 DirectionAt(float t) => ((Control - Start) * (1 - t) + (End - Control) * t).Normalized;

    /// <summary>The unit vector to the left.</summary>
    public Vec2 SideAt(float t)
    {
        var ahead = DirectionAt(t);
        return new Vec2(-ahead.y, ahead.x);
    }

    /// <summary>Attacker and target come first.</summary>
    private static int FindNeighbours(CharacterGo attacker, CharacterGo target, Span<Neighbour> near)
    {
        const float Margin = 130;
        near[0] = Describe(attacker) with { IsAttacker = true };
        near[1] = Describe(target) with { IsTarget = true };
        var edge = new Vec2(Margin, Margin);
        Vec2 min = Vec2.Min(attacker.Position, target.Position) - edge,
            max = Vec2.Max(attacker.Position, target.Position) + edge;
        var count = 2;
        foreach (var other in target.LevelScene.Registry.AllCharacters)
        {
            var place = other.Position;
            if (place.x < min.x || place.x > max.x || place.y < min.y || place.y > max.y || other == attacker || other == target)
                continue;
            if (other.IsDead() || !other.Visuals.IsVisible)
                continue;
            near[count++] = Describe(other);
            if (count == near.Length)
                break;
        }
        return count;
    }

    private static Neighbour Describe(CharacterGo character) =>
        new(BodyInView.Of(character), BodyInView.FeetOf(character) + new Vec2(0, Face), AttackArrows.IsLarge(character), false, false);

    /// <summary>What others share of the places in view where attacker and target stand.</summary>
    private static float CostOfCrowd(ReadOnlySpan<Neighbour> near)
    {
        const float CostOfWholeBody = 4;
        var cost = 0f;
        foreach (var fighter in near[..2])
        {
            foreach (var other in near[2..])
            {
                // Nobody takes those beside somebody large for it, but it hides whoever stands behind it.
                if ((fighter.IsLarge || other.IsLarge) && other.Body.y > fighter.Body.y || !fighter.Body.Overlaps(other.Body))
                    continue;
                var shared = fighter.Body.Intersect(other.Body);
                cost += CostOfWholeBody * shared.width * shared.height / MathF.Max(1, fighter.Body.width * fighter.Body.height);
            }
        }
        return cost;
    }

    /// <param name="straight">Where the attacker stands, seen from the target.</param>
    private float CostOf(ReadOnlySpan<Neighbour> near, AttackPath? other, Vec2 straight)
    {
        const int Samples = 8;
        const float HalfHead = 28,
            RadiusOfFace = 40,
            CostOfWrongTarget = 4,
            LeastLength = 110;
        var ahead = DirectionAt(1);
        var head = End - ahead * HalfHead;
        // Hooks are hard to follow, and so are heads without a shaft.
        var cost = CostOfMeeting(other) + 2 * (1 + Vec2.Dot(ahead, straight)) + 3 * MathF.Max(0, 1 - Length / LeastLength);
        var targetFeet = near[1].Body.y;
        foreach (var fighter in near)
        {
            if (!fighter.IsTarget && (!fighter.IsLarge || fighter.Body.y < targetFeet))
            {
                if (fighter.Body.Contains(End))
                    cost += CostOfWrongTarget;
                if (fighter.Body.Contains(head))
                    cost += CostOfWrongTarget / 4;
                if (!fighter.IsAttacker && fighter.Body.Contains(Start))
                    cost += CostOfWrongTarget / 4;
            }
            if (fighter.IsLarge)
                continue;
            for (var i = 1; i <= Samples; i++)
            {
                var distance = Vec2.Distance(At(i / (float)Samples), fighter.Face);
                cost += MathF.Max(0, 1.5f * (1 - distance / RadiusOfFace));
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
        float cost = Vec2.Distance(End, other.End) < BetweenHeads ? 1.2f : 0;
        for (var i = 1; i <= Samples; i++)
        {
            for (var j = 1; j <= Samples; j++)
            {
                if (MathTools.DistanceSq(At(i / (float)Samples), other.At(j / (float)Samples)) < Near * Near)
                    cost += 0.3f;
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
