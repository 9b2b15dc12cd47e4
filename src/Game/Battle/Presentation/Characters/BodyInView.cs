/// <summary>Which part of the picture a character's body takes.</summary>
public static class BodyInView
{
    /// <summary>Leaves out weapons and what else sticks out of a pose.</summary>
    private const float BodyOfPose = 0.68f;

    /// <summary>The point between the feet, which follows the sprite during a leap.</summary>
    public static Vec2 FeetOf(CharacterGo character) => character.Visuals.Sprite?.Transform.Position ?? character.Transform.Position;

    /// <summary>The same in all poses, so that what is aimed at it lies still.</summary>
    public static Vec2 MiddleOf(CharacterGo character) =>
        FeetOf(character) + new Vec2(0, 0.7f * character.SizeComponent.Body.InscribedCircleRadius());

    /// <summary>A place a little inside the body's rim, from the middle.</summary>
    /// <param name="direction">From the middle, of length 1.</param>
    public static Vec2 RimOf(CharacterGo character, Vec2 direction)
    {
        var middle = MiddleOf(character).y - FeetOf(character).y;
        // A sprite is narrower than the space that its character keeps free, and the pose's own width changes with each blow. Large ones lean
        // far to each side.
        var width = (AttackArrows.IsLarge(character) ? 0.36f : 0.5f) * character.SizeComponent.Body.InscribedCircleRadius();
        var height = direction.y > 0 ? 0.95f * Of(character).height - middle : 0.85f * middle;
        return new Vec2(direction.x * width, direction.y * height);
    }

    /// <summary>The trunk and the head in world units.</summary>
    public static Rect Of(CharacterGo character)
    {
        var feet = FeetOf(character);
        var radius = character.SizeComponent.Body.InscribedCircleRadius();
        float right = 0.6f * radius,
            left = -right,
            height = 2 * radius;
        if (character.Visuals.Sprite is { } drawer && Exists(drawer.Sprite))
        {
            var pose = drawer.Sprite.Bounds;
            var scale = drawer.Transform.WorldScale.x;
            (left, right) = (pose.xMin * scale * BodyOfPose, pose.xMax * scale * BodyOfPose);
            if (drawer.FlipX)
                (left, right) = (-right, -left);
            height = pose.yMax * scale * 0.9f;
            // A raised weapon is no part of the body.
            if (character.Def.ArcheType != ArcheType.Building)
                height = MathF.Min(height, MathF.Max(1.7f * radius, 1.5f * (right - left)));
        }
        return new Rect(feet.x + left, feet.y, right - left, height);
    }
}
