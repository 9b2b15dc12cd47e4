/*
 * Works in two stages, both run by ProcessAimResult. ApplyRule picks a TargetUsage from the kind
 * of target and turns the aim into a position and a direction, or passes it on unmodified.
 * ApplyOffsets then shifts that position towards the source or towards the target, after which it
 * is clamped to the world's width. An aim that fails the first stage comes out as none and skips
 * the second.
 */
using TargetUsage = TargetProcessingDef.TargetUsage;

// Turns an aim into the position where its effect happens: at the target, in front of it or behind it.
public static partial class Targeting
{
    private const float WorldBoundsMargin = 5;
    /// <summary>
    /// Squared distances, so no root is needed: 1e-7 stands for about 0.0003 units. Any closer and
    /// the difference between two points is too small to give a dependable direction.
    /// </summary>
    private const float MinSqrDistance = 1e-7f;
    private const float MinSqrDistanceToRim = 1e-5f;

    public static void ProcessAimResult(
        CharacterGo source,
        TargetProcessingDef? processRules,
        AimResult aimResult,
        ref AimResult processedAim
    )
    {
        processRules ??= TargetProcessingDef.DefaultValue;
        processedAim = ApplyRule(source, processRules, aimResult);
        if (processedAim.IsNone())
            return;

        // Needs both aims: the original still tells whether a character was aimed at, while the
        // processed one may already have become a position.
        var position = ApplyOffsets(source, processRules, aimResult, processedAim);
        var collision = source.LevelGo.Collision;
        position.x = MathTools.Clamp(
            position.x,
            collision.WorldBoundsXMin + WorldBoundsMargin,
            collision.WorldBoundsXMax - WorldBoundsMargin
        );
        // Only reported; the position is still written to the result.
        if (!source.LevelScene.Pathfinder.IsValidCoordinate(LevelGo.ToPathFinderTile(position)))
            Log.Combat.Warning($"Target Processing produced a position outside of the world, SID {source.SyncedObjectId}");
        processedAim = processedAim.CopyWithPosition(position);
    }

    public static TargetUsage GetProcessRuleForTarget(CharacterGo source, TargetProcessingDef? processRules, CharacterGo? target)
    {
        processRules ??= TargetProcessingDef.DefaultValue;
        // The order matters: no target means the position rule, and the self test precedes the
        // kind test, so a giant aiming at itself gets the self rule.
        if (!Exists(target))
            return processRules.GetPositionRule();
        if (target == source)
            return processRules.GetSelfRule();
        return target.ArcheType switch
        {
            ArcheType.Character => target.SizeComponent.IsGiant() ? processRules.GetGiantRule() : processRules.GetCharacterRule(),
            ArcheType.Building => processRules.GetBuildingRule(),
            _ => TargetUsage.Unmodified,
        };
    }

    /// <summary>Moves the target position towards the source, unless that would take it there or beyond.</summary>
    public static Vec2 CalcNewPositionOffsetFromTargetTowardsSource(Vec2 sourcePos, Vec2 targetPos, float distance)
    {
        var gap = Vec2.Distance(sourcePos, targetPos);
        // With a gap of 10 and a distance of 3 the result lies 3 from the target and 7 from the
        // source; a distance of 10 or more returns the target position. A negative distance moves
        // away from the source. The gap test also prevents a division by zero.
        return gap <= 0 || distance >= gap ? targetPos : targetPos + (sourcePos - targetPos) / gap * distance;
    }

    private static AimResult ApplyRule(CharacterGo source, TargetProcessingDef rules, in AimResult aim)
    {
        if (aim.Mode is not (AimResult.ModeType.None or AimResult.ModeType.Character or AimResult.ModeType.Position))
        {
            Log.Combat.Error($"Invalid aim result for character SID {source.SyncedObjectId} of type {source.TypeId}");
            return AimResult.NoneResults;
        }
        if (!aim.IsValid())
            return AimResult.NoneResults;
        var target = aim.Mode == AimResult.ModeType.Character ? aim.Character : null;
        var rule = GetProcessRuleForTarget(source, rules, target);
        // Returned before anything is rebuilt, so an unmodified character aim stays in Character
        // mode.
        if (rule == TargetUsage.Unmodified)
            return aim;
        // Relies on the declared order of TargetUsage: a value added after PlaceMeBehind would be
        // rejected here.
        if (rule is < TargetUsage.Unmodified or > TargetUsage.PlaceMeBehind)
        {
            Log.Combat.Error($"Invalid target processing rule {rule} for character SID {source.SyncedObjectId} of type {source.TypeId}");
            return AimResult.NoneResults;
        }

        var (position, direction) =
            target is null ? ProcessRuleForAimResultPosition(rule, source, aim.Position)
            : target == source ? (ProcessRuleForAimResultSelf(rule, source), source.Forward)
            : ProcessRuleForAimResultCharacter(rule, source, target);
        // The mode becomes Position but the character is carried along, so later code can still
        // tell who was aimed at.
        return AimResult.Create(AimResult.ModeType.Position, aim.Character, position, direction, aim.CustomCatchArea);
    }

    /// <summary>
    /// The point 100 units away only selects a side: the closest rim point to it is the front or
    /// back of the body, provided the body is much smaller than that.
    /// </summary>
    private static Vec2 ProcessRuleForAimResultSelf(TargetUsage rule, CharacterGo source) =>
        rule switch
        {
            TargetUsage.AsPosition => source.Position,
            TargetUsage.PlaceMeBehind => source.BodyShape.GetClosestPointOnRim(source.Position - source.Forward * 100, 0),
            _ => source.BodyShape.GetClosestPointOnRim(source.Position + source.Forward * 100, 0),
        };

    private static (Vec2 Position, Vec2 Direction) ProcessRuleForAimResultCharacter(
        TargetUsage rule,
        CharacterGo source,
        CharacterGo target
    )
    {
        // The source's own size is passed to the rim lookups that place the source itself;
        // InFrontOf passes 0 because only the effect goes there.
        var radius = source.BodyShape.EnclosingCircleRadius();
        if (rule == TargetUsage.PlaceMeInFrontOf)
        {
            var front = target.BodyShape.GetClosestPointOnRim(source.Position, radius);
            return (front, NormalizedOr(target.Position - front, MinSqrDistanceToRim, source.Forward));
        }
        if (rule == TargetUsage.PlaceMeBehind)
        {
            var behind = target.BodyShape.GetFurthestPointOnRim(source.Position, radius);
            // The direction runs from the new place back to the target, so a source placed behind
            // faces the target. If the two nearly coincide, the target's forward is used.
            return (behind, NormalizedOr(target.Position - behind, MinSqrDistanceToRim, target.Forward));
        }
        var point = rule == TargetUsage.InFrontOf ? target.BodyShape.GetClosestPointOnRim(source.Position, 0) : target.Position;
        return (point, NormalizedOr(point - source.Position, MinSqrDistance, source.Forward));
    }

    private static (Vec2 Position, Vec2 Direction) ProcessRuleForAimResultPosition(TargetUsage rule, CharacterGo source, Vec2 point)
    {
        // With no usable direction there is no front or behind, so the point is kept and the
        // source's facing stands in.
        if (MathTools.DistanceSq(source.Position, point) <= MinSqrDistance)
            return (point, source.Forward);
        var direction = (point - source.Position).Normalized;
        var radius = source.BodyShape.EnclosingCircleRadius();
        // For a source at 0, a point at 10 and a radius of 1, in front gives 9 and behind gives
        // 11.
        return rule switch
        {
            TargetUsage.PlaceMeInFrontOf => (CalcNewPositionOffsetFromTargetTowardsSource(source.Position, point, radius), direction),
            TargetUsage.PlaceMeBehind => (point + direction * radius, direction),
            _ => (point, direction),
        };
    }

    private static Vec2 ApplyOffsets(CharacterGo source, TargetProcessingDef rules, in AimResult aim, in AimResult processed)
    {
        var position = processed.Position;
        // Taken before position can be replaced below, so it is the source's rim facing the
        // processed position.
        var ownRim = source.BodyShape.GetClosestPointOnRim(position, 0);
        // This offset wins: when it is set, the one towards the target is never applied.
        if (rules.DistanceOffsetTowardsSelf != 0)
        {
            // For a character aim the offset is measured from the target's near rim, which
            // replaces the position chosen by the rule.
            if (aim.Mode == AimResult.ModeType.Character)
                position = aim.Character!.BodyShape.GetClosestPointOnRim(source.Position, 0);
            return CalcNewPositionOffsetFromTargetTowardsSource(ownRim, position, rules.DistanceOffsetTowardsSelf);
        }
        // The end point is measured from the source's rim, not from the target, and the position
        // changes only through the ref argument.
        if (rules.DistanceOffsetTowardsTarget != 0)
            TraceCollision(source, ownRim + processed.Direction * rules.DistanceOffsetTowardsTarget, true, ref position);
        return position;
    }
}
