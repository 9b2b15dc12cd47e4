using Morrowen.Utils.Runtime.Extensions;

/// <summary>Which part of the picture a character's body takes, and who stands before it.</summary>
public static class BodyInView
{
    /// <summary>Characters in the same melee are drawn in an order that may change at any time.</summary>
    private const float SameDepth = 9;

    /// <summary>Leaves out weapons and what else sticks out of a pose.</summary>
    private const float BodyOfPose = 0.68f;

    private static readonly Vec2[] s_parts =
    [
        new(0.2f, 0.25f),
        new(0.8f, 0.25f),
        new(0.5f, 0.4f),
        new(0.2f, 0.6f),
        new(0.8f, 0.6f),
        new(0.35f, 0.85f),
        new(0.65f, 0.85f),
    ];

    /// <summary>The point between the feet, which follows the sprite during a leap.</summary>
    public static Vec2 FeetOf(CharacterGo character) => character.Visuals.Sprite?.Transform.Position ?? character.Transform.Position;

    /// <summary>A sprite is narrower than the space that its character keeps free.</summary>
    public static float HalfWidthOf(CharacterGo character) => 0.6f * character.SizeComponent.Body.InscribedCircleRadius();

    /// <summary>The trunk and the head in world units.</summary>
    public static Rect Of(CharacterGo character)
    {
        var feet = FeetOf(character);
        var radius = character.SizeComponent.Body.InscribedCircleRadius();
        float right = HalfWidthOf(character),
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

    /// <summary>Whoever is drawn over this place of the character's body, or null.</summary>
    public static CharacterGo? WhoHides(CharacterGo character, Vec2 place)
    {
        foreach (var other in character.LevelScene.Registry.AllCharacters)
        {
            if (IsBefore(other, character) && Of(other).Contains(place))
                return other;
        }
        return null;
    }

    /// <summary>The part of the body that others hide, from 0 to 1.</summary>
    public static float HiddenShareOf(CharacterGo character)
    {
        var body = Of(character);
        var hidden = 0;
        foreach (var other in character.LevelScene.Registry.AllCharacters)
        {
            if (!IsBefore(other, character))
                continue;
            var cover = Of(other);
            for (var i = 0; i < s_parts.Length; i++)
            {
                if (cover.Contains(body.Min + s_parts[i] * body.Size))
                    hidden |= 1 << i;
            }
        }
        return System.Numerics.BitOperations.PopCount((uint)hidden) / (float)s_parts.Length;
    }

    private static bool IsBefore(CharacterGo other, CharacterGo character) =>
        other != character && other.Position.y < character.Position.y - SameDepth && !other.IsDead() && other.Visuals.IsVisible;
}
