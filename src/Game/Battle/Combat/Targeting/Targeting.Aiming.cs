/*
 * Applies an aim filter to a character or point and produces the AimResult. GetManualAim serves
 * dragged aims, while the other public entry points take a target that has already been chosen;
 * all of them end in one of the two AimAt overloads. Both overloads share one routine that applies
 * the offset, the aim usage, the walls and the minimum range, in that order. The character
 * overload then decides whether the aim still reaches its character or has become a mere position.
 * Nothing is stored between calls.
 */
using static AimFilterDef;

// Turns a chosen character or point into an aim, by the rules of an aim filter.
public static partial class Targeting
{
    /// <summary>
    /// A negative range means no cap, while zero is a real cap.
    /// </summary>
    public static Vec2 ApplyManualAimRangeCap(CharacterGo source, AimFilterDef aimFilter, Vec2 worldPos) =>
        aimFilter.ManualAimRange >= 0 ? MathTools.CapAtDistFromSource(source.Position, worldPos, aimFilter.ManualAimRange) : worldPos;

    /// <summary>Pushes a point that is too close to the source's rim out to the minimum range.</summary>
    public static Vec2 CapAtMinRange(CharacterGo source, Vec2 target, AimFilterDef aimFilter)
    {
        // For a round body of radius 1 at the origin, a minimum range of 5 and a target at (3, 0),
        // the rim point is (1, 0) and the distance 2, so the result is (6, 0). A target at (0.5,
        // 0) inside the body ends at (6, 0) too.
        var rim = source.BodyShape.GetClosestPointOnRim(target, 0);
        var distance = Vec2.Distance(rim, target);
        if (distance > Vec2.MinLength && distance >= aimFilter.MinTargetRange)
            return target;
        // Measured from the centre, so that a point inside the body is pushed outwards and not through the character.
        return rim + (target - source.Position).Normalized * aimFilter.MinTargetRange;
    }

    /// <summary>The aim of a player who drags an ability to a point. It may snap to a character near the point.</summary>
    public static void GetManualAim(CharacterGo source, AbilityDef ability, Vec2 worldPos, ref AimResult aim, bool isSpecialAbility)
    {
        var aimFilter = ability.AimFilters ?? Default;
        var area = source.GetModifiedAbilityCatchAreaForAiming(ability, isSpecialAbility);
        // The maximum is applied before the minimum, so the minimum wins if they conflict. With a
        // cap of 4, a minimum of 5 and a round body of radius 1, a drag to distance 10 is first
        // cut to 4 and then pushed out to 6.
        var point = ApplyManualAimRangeCap(source, aimFilter, worldPos);
        if (aimFilter.MinTargetRange > 0)
            point = CapAtMinRange(source, point, aimFilter);

        // The search runs around the corrected point and not around the raw drag, so a character
        // near the finger but beyond the cap is not snapped to unless it is also near the capped
        // point.
        var snapped = ability.SnapToTarget()
            ? FindClosestNear(
                source,
                GetTargetingFilter<GetManualAimFilter>().SetData(ability, source),
                point,
                CombatMaths.TOUCH_RADIUS,
                true,
                SizeComponent.HitTest.HitArea
            )
            : null;
        if (snapped is null)
        {
            // The filter judges a plain aim at the chosen point, before usage, offset or walls
            // change it. Only if that passes is the real aim built.
            var probe = AimResult.Create(point, (point - source.Position).Normalized, CatchArea.None);
            aim = DoesPositionFulfilBinaryAimFilter(source, probe, area, aimFilter, true)
                ? AimAt(source, aimFilter, area, point)
                : AimResult.NoneResults;
            return;
        }

        aim = AimAt(source, aimFilter, area, snapped);
        // A wall or the aim usage can turn the snapped aim into a mere position. If a different
        // character stands there, the aim is rebuilt for that one; if it is the snapped one again,
        // there is nothing to gain.
        if (
            aim.Mode == AimResult.ModeType.Position
            && GetCharacterAtPosition(source, aimFilter, aim.Position, true, SizeComponent.HitTest.Shape) is { } other
            && other != snapped
        )
            aim = AimAt(source, aimFilter, area, other);
    }

    public static void GetAimForSpecificTarget(
        CharacterGo source,
        AbilityDef ability,
        CharacterGo? target,
        ref AimResult aim,
        bool isSpecialAbility
    ) =>
        GetAimForSpecificTarget(
            source,
            ability.AimFilters,
            source.GetModifiedAbilityCatchAreaForAiming(ability, isSpecialAbility),
            target,
            ref aim
        );

    /// <summary>
    /// Checks neither team nor detection range, so the caller must already have settled on the
    /// target. A null target gives the empty aim.
    /// </summary>
    public static void GetAimForSpecificTarget(
        CharacterGo source,
        AimFilterDef? aimFilters,
        CatchArea catchArea,
        CharacterGo? target,
        ref AimResult aim
    ) => aim = AimAt(source, aimFilters ?? Default, catchArea, target);

    public static void CreateAimResultWithAimFilterModifiers(
        CharacterGo source,
        AimFilterDef? aimFilter,
        CatchArea catchArea,
        CharacterGo? target,
        bool isManualAim,
        ref AimResult aimResult
    ) => aimResult = AimAt(source, aimFilter ?? Default, catchArea, target);

    public static void CreateAimResultWithAimFilterModifiers(
        CharacterGo source,
        AimFilterDef? aimFilter,
        CatchArea catchArea,
        Vec2 targetPos,
        bool isManualAim,
        ref AimResult aimResult
    ) => aimResult = AimAt(source, aimFilter ?? Default, catchArea, targetPos);

    /// <summary>
    /// With a maximum size of 10 and a target 4 away, a direction always reaches the full 10, while
    /// a scaled area stops at 4. With a target 15 away both end at 10.
    /// </summary>
    public static Vec2 CalcAimPosFromAimUsage(CharacterGo source, AimFilterDef aimFilter, CatchArea catchArea, Vec2 targetPos) =>
        aimFilter.AimUsage switch
        {
            AimUsageModifier.AsAimPosition => targetPos,
            AimUsageModifier.AsAimDirection => source.Position + DirectionTo(source, targetPos) * catchArea.GetMaxSize(),
            AimUsageModifier.ScaleCatchArea => MathTools.CapAtDistFromSource(source.Position, targetPos, catchArea.GetMaxSize()),
            _ => throw new ArgumentOutOfRangeException(nameof(aimFilter), aimFilter.AimUsage, "Unknown aim usage"),
        };

    public static Vec2 CalcAimPosFromLevelCollisionModifier(
        CharacterGo source,
        AimFilterDef aimFilter,
        Vec2 targetPos,
        ref bool hitCollision
    )
    {
        // Starting from the target means that the case without collision returns it unchanged.
        var result = targetPos;
        hitCollision = aimFilter.LevelCollisionFilter switch
        {
            LevelCollisionRestrictions.None => false,
            LevelCollisionRestrictions.All => TraceCollision(source, targetPos, false, ref result),
            LevelCollisionRestrictions.IgnoreStamped => TraceCollision(source, targetPos, true, ref result),
            _ => throw new ArgumentOutOfRangeException(nameof(aimFilter), aimFilter.LevelCollisionFilter, "Unknown collision restriction"),
        };
        return result;
    }

    /// <summary>Returns whether a wall is in the way. The result then lies in the last free cell, where the target lies in its own.</summary>
    public static bool TraceCollision(CharacterGo source, Vec2 targetPos, bool ignoreStampedCollision, ref Vec2 result)
    {
        var target = LevelGo.ToPathFinderTile(targetPos);
        var reached = LevelGo.ToPathFinderTile(source.Position);
        // Takes the start cell and writes back the cell the trace got to. Comparing that with the
        // target's cell is what tells a free line from a blocked one.
        source.LevelScene.Pathfinder.TraceLine(reached, target, true, ref reached, ignoreStampedCollision);
        result = reached == target ? targetPos : LevelGo.FromPathFinderTile(reached) + (targetPos - LevelGo.FromPathFinderTile(target));
        return reached != target;
    }

    private static AimResult AimAt(CharacterGo source, AimFilterDef aimFilter, in CatchArea catchArea, CharacterGo? target)
    {
        if (!Exists(target))
            return AimResult.NoneResults;
        var aim = CreateAimResultWithAimFilterModifiersShared(source, aimFilter, catchArea, target.Position, out var hitCollision);
        if (!aim.IsValid())
            return aim;

        // Only an aim used as a position can reach its character; as a direction or a size it
        // becomes a position aim even on open ground. A filter that must have a target rejects
        // both that and a blocked line.
        var reachesTarget = !hitCollision && aimFilter.AimUsage == AimUsageModifier.AsAimPosition;
        if (!reachesTarget && aimFilter.TargetRestrictions == AimTargetRestrictions.MustHaveTarget)
            return AimResult.NoneResults;
        // The character is passed along in position mode too, so the result still tells whom the
        // aim was meant for.
        return AimResult.Create(
            reachesTarget ? AimResult.ModeType.Character : AimResult.ModeType.Position,
            target,
            aim.Position,
            aim.Direction,
            aim.CustomCatchArea
        );
    }

    /// <summary>
    /// Ignores whether a wall was hit: a blocked point aim stays valid and simply ends at the
    /// shortened point.
    /// </summary>
    private static AimResult AimAt(CharacterGo source, AimFilterDef aimFilter, in CatchArea catchArea, Vec2 point) =>
        CreateAimResultWithAimFilterModifiersShared(source, aimFilter, catchArea, point, out _);

    private static AimResult CreateAimResultWithAimFilterModifiersShared(
        CharacterGo source,
        AimFilterDef aimFilter,
        in CatchArea catchArea,
        Vec2 point,
        out bool hitCollision
    )
    {
        // Taken from the original point, before the offset and walls move it, and kept as the
        // direction of the final aim.
        var direction = DirectionTo(source, point);
        if (aimFilter.OffsetInAimDirection != 0)
        {
            // A negative offset must not pull the point behind the source, so the distance has a
            // lower limit. For a point 10 away and an offset of -9, the distance of 1 is raised to
            // 2 if the inscribed radius is 2 and the minimum range is smaller.
            var distance = Vec2.Distance(source.Position, point) + aimFilter.OffsetInAimDirection;
            point =
                source.Position
                + direction * MathF.Max(distance, MathF.Max(aimFilter.MinTargetRange, source.BodyShape.InscribedCircleRadius()));
        }
        hitCollision = false;
        // Usage comes before the walls because it decides how far the effect extends: a direction
        // of length 10 towards a point 4 away has to be traced over all 10. The minimum range is
        // checked last, so a wall close to the source can make the aim invalid.
        point = CalcAimPosFromAimUsage(source, aimFilter, catchArea, point);
        point = CalcAimPosFromLevelCollisionModifier(source, aimFilter, point, ref hitCollision);
        if (aimFilter.AimInMinTargetRangeIsInvalid && IsPositionInMinAimRange(source, point, aimFilter))
            return AimResult.NoneResults;

        // Aimed as a direction or a size, the effect starts at the caster and its area ends at the point.
        return aimFilter.AimUsage == AimUsageModifier.AsAimPosition
            ? AimResult.Create(point, direction, CatchArea.None)
            : AimResult.Create(source.Position, direction, ScaleCatchArea(catchArea, Vec2.Distance(source.Position, point)));
    }

    /// <summary>
    /// A point practically on the source has no direction of its own, so the source's facing is
    /// used. The limit is a squared length and equals a distance of 0.00001.
    /// </summary>
    private static Vec2 DirectionTo(CharacterGo source, Vec2 point) => NormalizedOr(point - source.Position, 1e-10f, source.Forward);

    private static Vec2 NormalizedOr(Vec2 v, float minSqrLength, Vec2 fallback) => v.SqrLength > minSqrLength ? v / v.Length : fallback;
}
