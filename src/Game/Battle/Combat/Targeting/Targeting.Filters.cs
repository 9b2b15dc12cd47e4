/*
 * Decides whether a character, a position or a squad may be aimed at or affected. A finished aim
 * enters through ValidateAimResultAgainstBinaryFilters, which sends character aims to the
 * character test and other aims to the position test. The position test may in turn look for a
 * qualifying character inside the catch area, and both tests end in ValidateAimPathRestrictions,
 * which reads the level's pathfinder grid. Aim assist is a second layer of rules, and MayAimAt
 * demands that both layers agree. Refusals come back as false, while unknown restriction or shape
 * values throw.
 */
using GameplayQuery;
using static AimFilterDef;

// The yes-or-no tests that every search and aim rests on.
public static partial class Targeting
{
    /// <summary>
    /// The tests short-circuit, so the grid is read only for targets that passed the rest. When the
    /// source is its own target, CanAimAtSelf replaces the PriorityType test, but the team, kind,
    /// health and path tests still apply; the team filter must therefore include the source's own
    /// team for a self aim to succeed.
    /// </summary>
    public static bool DoesTargetFulfilBinaryAimFilter(CharacterGo source, CharacterGo target, AimFilterDef aimFilter) =>
        CombatMaths.IsTeamInMask(target.Team, TeamMaskOf(source, aimFilter.TeamFilter))
        && (target == source ? aimFilter.CanAimAtSelf : target.PriorityType != CharacterDef.PriorityType.None)
        && IsAllowedKind(target, aimFilter.CanAimAtCharacters, aimFilter.CanAimAtBuildings, aimFilter.CanAimAtElevated)
        && IsBelowHealth(target, aimFilter.BelowHealthFraction)
        && ValidateAimPathRestrictions(
            source.LevelGo,
            source.Position,
            target.Position,
            aimFilter.PathRestrictions,
            aimFilter.IgnoreStampedPath
        );

    /// <summary>
    /// Checks neither team nor path, which is why callers pair it with a filter test. With a null
    /// source no target counts as self, so CanAimAtSelf has no effect.
    /// </summary>
    public static bool DoesTargetFulfilBinaryAimAssist(CharacterGo? source, CharacterGo target, AimAssistDef constraints) =>
        (constraints.CanAimAtSelf || target != source)
        && IsAllowedKind(target, constraints.CanAimAtCharacters, constraints.CanAimAtBuildings, constraints.CanAimAtElevated)
        && (constraints.CanAimAtRemoteControlled || !target.RemoteControl.IsRemoteControlled)
        && IsBelowHealth(target, constraints.BelowHealthFraction);

    /// <summary>Unlike the aim tests, this one accepts a target at exactly the filter's health fraction.</summary>
    public static bool DoesTargetFulfilTargetFilter(
        CharacterGo? source,
        CombatMaths.TeamId teamMaskToInclude,
        CharacterGo? target,
        TargetFilterDef targetFilter
    ) =>
        Exists(target)
        && CombatMaths.IsTeamInMask(target.Team, teamMaskToInclude)
        && (target == source ? targetFilter.AffectsSelf : !target.SideEffectComponent.HasSideEffect(CombatMaths.SideEffectId.Untargetable))
        && IsAllowedKind(target, targetFilter.AffectsCharacters, targetFilter.AffectsBuildings, targetFilter.AffectsElevated)
        // Hit points can exceed the maximum after a bonus has ended.
        && MathF.Min(target.HealthNormalised, 1) <= targetFilter.BelowHealthFraction;

    /// <summary>
    /// A spell aim has no source character, hence the null. The spell's own rule is then tested at
    /// the target's position, not at the point the player aimed at.
    /// </summary>
    public static bool DoesTargetFulfilSpellBinaryAimAssist(CharacterGo target, SpellDef spell, AimAssistDef aimAssist, PlayerGo player) =>
        DoesTargetFulfilBinaryAimAssist(null, target, aimAssist) && DoesPositionFulfilSpellBinaryAimFilter(target.Position, spell, player);

    public static bool DoesPositionFulfilSpellBinaryAimFilter(Vec2 pos, SpellDef spell, PlayerGo player)
    {
        // Spells without this flag are accepted at any position, even one off the grid.
        if (!spell.OnlyOnHeroPathfinder)
            return true;
        var grid = player.LevelScene.Pathfinder;
        var cell = LevelGo.ToPathFinderTile(pos);
        // The coordinate check must come first, because the island lookup is meant for cells on
        // the grid.
        return grid.IsValidCoordinate(cell) && grid.IslandId(cell) == player.MainPathfinderIsland;
    }

    public static bool DoesPositionFulfilBinaryAimFilter(
        CharacterGo source,
        AimResult aimResult,
        CatchArea catchArea,
        AimFilterDef aimFilter,
        bool includeOnTargetPriority
    )
    {
        // MustHaveTarget is always false here because a bare position has no target; an aim at a
        // character is judged by DoesTargetFulfilBinaryAimFilter instead.
        // MustHaveTargetInCatchArea is met by a single qualifying character.
        var hasTargets = aimFilter.TargetRestrictions switch
        {
            AimTargetRestrictions.None => true,
            AimTargetRestrictions.MustHaveTarget => false,
            AimTargetRestrictions.MustHaveTargetInCatchArea => HasAnyCharacterInRange(
                source.LevelScene.Registry,
                source,
                aimResult,
                catchArea,
                aimFilter,
                includeOnTargetPriority
            ),
            _ => throw new ArgumentOutOfRangeException(nameof(aimFilter), aimFilter.TargetRestrictions, "Unknown target restriction"),
        };
        // This tests the aimed position itself. The search above has already applied the same
        // restrictions to each candidate's own position, so an area aim can fail on either.
        return hasTargets
            && ValidateAimPathRestrictions(
                source.LevelGo,
                source.Position,
                aimResult.Position,
                aimFilter.PathRestrictions,
                aimFilter.IgnoreStampedPath
            );
    }

    public static bool HasAnyCharacterInRange(
        GameRegistry registry,
        CharacterGo source,
        AimResult aimResult,
        CatchArea catchArea,
        AimFilterDef aimFilter,
        bool includeOnTargetPriority
    )
    {
        foreach (var character in Query.ActiveIn(registry))
        {
            // Ordered so that the shape test runs only for characters the filter accepts. The
            // first hit ends the loop, so the result says nothing about how many there are.
            if (
                IsCandidate(character, includeOnTargetPriority)
                && DoesTargetFulfilBinaryAimFilter(source, character, aimFilter)
                && DoesCatchAreaContainCharacter(character, aimResult, catchArea)
            )
                return true;
        }
        return false;
    }

    /// <summary>Paths are only approximated, by a circle of their length.</summary>
    public static bool DoesCatchAreaContainCharacter(CharacterGo c0, in AimResult aimResult, in CatchArea catchArea)
    {
        // AimTarget compares identity and ignores distance, so an aim without a character contains
        // nobody. The other shapes test the character's body, not its centre, so touching the edge
        // of the area can be enough.
        switch (catchArea.AreaShape)
        {
            case CatchArea.Shape.None:
                return false;
            case CatchArea.Shape.AimTarget:
                return c0 == aimResult.Character;
            case CatchArea.Shape.Circle:
                return c0.BodyShape.IntersectsCircle(aimResult.Position, catchArea.CircleRadius);
            case CatchArea.Shape.Line:
                return c0.BodyShape.IntersectsLineSegment(
                    aimResult.Position,
                    aimResult.Direction,
                    catchArea.LineWidth,
                    catchArea.LineLength
                );
            case CatchArea.Shape.Cone:
                return c0.BodyShape.IntersectsCone(
                    aimResult.Position,
                    aimResult.Direction,
                    catchArea.ConeAngle,
                    catchArea.ConeMinWidth,
                    catchArea.ConeLength
                );
            case CatchArea.Shape.Path or CatchArea.Shape.MultiplePaths:
                // Logged once for each character tested, so one search over a path area can write
                // many warnings.
                Log.Combat.Warning($"DoesCatchAreaContainCharacter: {catchArea.AreaShape} not implemented");
                return CombatMaths.IsWithinRange(c0, aimResult.Position, catchArea.GetMaxSize(), CombatMaths.SlackType.Neutral);
            default:
                throw new ArgumentOutOfRangeException(nameof(catchArea), catchArea.AreaShape, "Unknown catch area shape");
        }
    }

    public static bool ValidateAimResultAgainstBinaryFilters(
        CharacterGo source,
        AbilityDef ability,
        AimResult aimResult,
        bool isSpecialAbility,
        bool includeOnTargetPriority
    )
    {
        // Must stay ahead of the mode branch, which reads Character without a null check.
        if (!aimResult.IsValid())
            return false;
        var aimFilter = ability.AimFilters ?? Default;
        // A character aim is judged by its target alone; the catch area is worked out only for the
        // other modes.
        return aimResult.Mode == AimResult.ModeType.Character
            ? DoesTargetFulfilBinaryAimFilter(source, aimResult.Character!, aimFilter)
            : DoesPositionFulfilBinaryAimFilter(
                source,
                aimResult,
                source.GetModifiedAbilityCatchAreaForAiming(ability, isSpecialAbility),
                aimFilter,
                includeOnTargetPriority
            );
    }

    /// <summary>
    /// NotOnCollision looks only at the target cell, while OnSamePathfinder also needs a usable
    /// source cell.
    /// </summary>
    public static bool ValidateAimPathRestrictions(
        LevelGo levelGo,
        Vec2 sourcePosition,
        Vec2 targetPosition,
        AimPathRestrictions restrictions,
        bool ignoreStamped
    ) =>
        restrictions switch
        {
            AimPathRestrictions.None => true,
            AimPathRestrictions.NotOnCollision => IsPositionValid(levelGo, targetPosition, ignoreStamped),
            AimPathRestrictions.OnSamePathfinder => ValidateOnSamePathfinder(levelGo, sourcePosition, targetPosition, ignoreStamped),
            _ => throw new ArgumentOutOfRangeException(nameof(restrictions), restrictions, "Unknown path restriction"),
        };

    public static bool ValidateOnSamePathfinder(LevelGo levelGo, Vec2 sourcePosition, Vec2 targetPosition, bool ignoreStamped)
    {
        // Also ensures that the target cell is on the grid before its island is looked up below.
        if (!IsPositionValid(levelGo, targetPosition, ignoreStamped))
            return false;
        var grid = levelGo.PathFinder!;
        var source = LevelGo.ToPathFinderTile(sourcePosition);
        var target = LevelGo.ToPathFinderTile(targetPosition);
        // A stamped cell belongs to no island.
        var isStamped = grid.IsBlocked(target);
        // A negative island id means that the cell belongs to no island, so there is nothing to
        // match.
        if (!isStamped && grid.IslandId(target) < 0)
            return false;
        if (!grid.IsValidCoordinate(source))
        {
            Log.Combat.Warning("Targeting failed ValidateOnSamePathfinder because the source position was invalid. Maybe that's fine?");
            return false;
        }
        // A blocked target got past IsPositionValid only because it is stamped and ignoreStamped
        // is set. It has no island to compare, so it is accepted whichever island the source
        // stands on.
        if (isStamped)
            return true;
        // Source island 3 reaches target island 3 but not 4. A source with a negative id is
        // refused below, even if the target is open ground.
        if (grid.IslandId(source) >= 0)
            return grid.IslandId(source) == grid.IslandId(target);
        Log.Combat.Warning("Targeting failed ValidateOnSamePathfinder because the source position was blocked.");
        return false;
    }

    /// <summary>A stamped cell is blocked by a character, such as a tower, rather than by the map.</summary>
    public static bool IsPositionValid(LevelGo levelGo, Vec2 targetPos, bool ignoreStamped)
    {
        var grid = levelGo.PathFinder!;
        var cell = LevelGo.ToPathFinderTile(targetPos);
        // An open cell passes whatever ignoreStamped says. A blocked one passes only if it is
        // stamped and the caller ignores stamps, so cells blocked by the map are always refused.
        return grid.IsValidCoordinate(cell) && (!grid.IsBlocked(cell) || (ignoreStamped && grid.IsCellStamped(cell)));
    }

    /// <summary>
    /// True means that the target lies inside the minimum range. Zero or less turns the check off.
    /// Dividing by the slack moves the limit to MinTargetRange times EnteringSlack, measured from
    /// the source's rim.
    /// </summary>
    public static bool IsPositionInMinAimRange(CharacterGo source, Vec2 target, AimFilterDef aimFilter) =>
        aimFilter.MinTargetRange > 0 && source.BodyShape.GetDistanceToRim(target) / EnteringSlack < aimFilter.MinTargetRange;

    /// <summary>
    /// Only the team and the number of living heroes count here; the filter's kind, health and path
    /// rules are not applied to squads.
    /// </summary>
    public static bool DoesSquadFulfilBinaryAimFilter(CharacterGo source, HeroSquad squad, AimFilterDef aimFilter) =>
        CombatMaths.IsTeamInMask(squad.Team, TeamMaskOf(source, aimFilter.TeamFilter)) && squad.GetNumAliveHeroes() > 0;

    public static bool IsSquadInRange(
        CharacterGo source,
        HeroSquad squad,
        AimFilterDef aimFilter,
        CatchArea catchArea,
        float targetDetectRangeOrZero,
        bool useManualAimRange
    )
    {
        var range = DetectionRange(aimFilter, catchArea, targetDetectRangeOrZero, useManualAimRange);
        foreach (var entry in squad.Entries)
        {
            // Measured from shape to shape, so large bodies are in range sooner than their centres
            // suggest. One hero is enough, and a distance that equals the range after slack is
            // still outside.
            if (Exists(entry.Hero) && entry.Hero.BodyShape.GetDistanceToShape(source.BodyShape) * EnteringSlack < range)
                return true;
        }
        return false;
    }

    private static bool MayAimAt(CharacterGo source, CharacterGo target, AimFilterDef aimFilter, AimAssistDef rule) =>
        DoesTargetFulfilBinaryAimFilter(source, target, aimFilter) && DoesTargetFulfilBinaryAimAssist(source, target, rule);

    /// <summary>
    /// Each flag can only veto its own kind, so an elevated building needs both buildings and
    /// elevated to be true.
    /// </summary>
    private static bool IsAllowedKind(CharacterGo target, bool characters, bool buildings, bool elevated) =>
        (characters || target.ArcheType != ArcheType.Character)
        && (buildings || target.ArcheType != ArcheType.Building)
        && (elevated || !target.IsElevated);

    /// <summary>
    /// A fraction of 1 or more turns the test off; without that, a character at full health would
    /// fail 1 &lt; 1. Below that the limit is exclusive: at 0.5, a health of 0.49 passes and 0.5
    /// does not.
    /// </summary>
    private static bool IsBelowHealth(CharacterGo target, float fraction) => fraction >= 1 || target.HealthNormalised < fraction;
}
