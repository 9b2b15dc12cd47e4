/// <summary>
/// The curve of an attack's arrow: from the attacker's side to the target's side or feet. It passes around both, so that it hides neither
/// face, and can be told from the arrow that points back.
/// </summary>
public readonly record struct AttackPath(Vec2 Start, Vec2 Control, Vec2 End)
{
    private const float Bend = 42,
        BendOfLength = 0.14f;

    /// <summary>Between two who stand close it takes a detour, so that one sees more than its head.</summary>
    private const float LeastBend = 125;

    /// <summary>It begins on the attacker, at the hips.</summary>
    private const float OverAttacker = 0.6f;

    private const int Samples = 6;

    /// <param name="side">1 bends to the right of the direction, -1 to the left.</param>
    public static AttackPath Between(CharacterGo attacker, CharacterGo target, int side)
    {
        Vec2 from = MiddleOf(attacker),
            to = MiddleOf(target),
            way = to - from;
        var right = new Vec2(way.y, -way.x).Normalized;
        var bend = MathF.Max(Bend + BendOfLength * way.Length, LeastBend - way.Length / 3);
        var control = (from + to) / 2 + right * (side * bend);
        return new AttackPath(Vec2.Lerp(from, RimOf(attacker, from, control), OverAttacker), control, RimOf(target, to, control));
    }

    /// <summary>A little too short for a strong bend.</summary>
    public float Length => (Vec2.Distance(Start, Control) + Vec2.Distance(Control, End) + Vec2.Distance(Start, End)) / 2;

    public Vec2 At(float t) => Start * ((1 - t) * (1 - t)) + Control * (2 * t * (1 - t)) + End * (t * t);

    public Vec2 DirectionAt(float t) => ((Control - Start) * (1 - t) + (End - Control) * t).Normalized;

    /// <summary>The unit vector to the left.</summary>
    public Vec2 SideAt(float t)
    {
        var ahead = DirectionAt(t);
        return new Vec2(-ahead.y, ahead.x);
    }

    /// <summary>Grows with the faces that the path would cover, and with its length.</summary>
    public float Cost(CharacterGo attacker)
    {
        const float Height = 62,
            Radius = 40;
        const float LengthOfOneFace = 90;
        var count = 0;
        foreach (var other in attacker.LevelScene.Registry.AllCharacters)
        {
            if (other.IsDead() || AttackArrows.IsLarge(other) || !other.Visuals.IsVisible)
                continue;
            var face = (Vec2)other.Transform.Position + new Vec2(0, Height);
            for (var i = 1; i <= Samples; i++)
            {
                if (MathTools.DistanceSq(At(i / (float)Samples), face) < Radius * Radius)
                    count++;
            }
        }
        return count + Length / LengthOfOneFace;
    }

    /// <summary>Between the hips. It follows the sprite, which is above the ground during a leap.</summary>
    private static Vec2 MiddleOf(CharacterGo character)
    {
        var ground = (Vec2)(character.Visuals.Sprite?.Transform.Position ?? character.Transform.Position);
        return ground + new Vec2(0, 0.5f * character.SizeComponent.Body.InscribedCircleRadius());
    }

    /// <summary>Where the path meets a character: never above its hips, and never below a large one, at whose feet others fight.</summary>
    private static Vec2 RimOf(CharacterGo character, Vec2 middle, Vec2 towards)
    {
        const float Highest = 0.15f;
        var radius = character.SizeComponent.Body.InscribedCircleRadius();
        var direction = (towards - middle).Normalized;
        var lowest = AttackArrows.IsLarge(character) ? -0.3f : -0.9f;
        if (direction.y > Highest || direction.y < lowest)
        {
            var y = Math.Clamp(direction.y, lowest, Highest);
            direction = new Vec2(MathF.CopySign(MathF.Sqrt(1 - y * y), direction.x), y);
        }
        return middle + new Vec2(direction.x * radius, direction.y * radius * 0.8f);
    }
}
