/*
 * Finds the characters in a circle, on a line or in a catch area, either as a lazy sequence or by
 * filling the caller's list. The catch area versions that fill a list share one path:
 * CollectInCatchArea gathers by shape, then a second pass removes whoever the team, aim or target
 * filter refuses. The spell version adds exclusions, sorting and a cap on top of that. IsCandidate
 * is the common entry test for area searches, and lists are cleared before they are filled, so one
 * list can be reused between calls.
 */
using GameplayQuery;
using HitTest = SizeComponent.HitTest;

// Searches yield living characters in registry order. The lazy ones test a character only when the caller asks for the next.
public static partial class Targeting
{
    /// <summary>
    /// Nothing here leaves out the source, so a caller that does not want it in the result must
    /// filter it.
    /// </summary>
    public static IEnumerable<CharacterGo> GetCharactersInCircle(
        GameRegistry registry,
        CharacterGo source,
        float range,
        bool includeOnTargetPriority,
        HitTest hitTest
    ) =>
        Query
            .ActiveIn(registry)
            .Where(c =>
                IsCandidate(c, includeOnTargetPriority)
                && CombatMaths.IsWithinRange(source, c, range, hitTest, CombatMaths.SlackType.Neutral)
            );

    /// <summary>A range of 0 finds the characters whose shape covers the point.</summary>
    public static IEnumerable<CharacterGo> GetCharactersInCircle(
        GameRegistry registry,
        Vec2 sourcePos,
        float range,
        bool includeOnTargetPriority,
        HitTest hitTest
    ) => Query.ActiveIn(registry).Where(c => IsInCircle(c, sourcePos, range, includeOnTargetPriority, hitTest));

    /// <summary>Fills a list instead, without allocating, and only with the given teams.</summary>
    public static void GetCharactersInCircle(
        GameRegistry registry,
        Vec2 sourcePos,
        float range,
        bool includeOnTargetPriority,
        HitTest hitTest,
        CombatMaths.TeamId teamMask,
        List<CharacterGo> matches
    )
    {
        // Earlier contents are dropped, so results of several searches cannot be gathered in one
        // list.
        matches.Clear();
        foreach (var character in Query.ActiveIn(registry))
        {
            // The team mask is tested first, which spares the distance test for characters of
            // other teams.
            if (
                CombatMaths.IsTeamInMask(character.Team, teamMask)
                && IsInCircle(character, sourcePos, range, includeOnTargetPriority, hitTest)
            )
                matches.Add(character);
        }
    }

    /// <summary>
    /// A null validTargets searches all active characters in the scene; otherwise only that query's
    /// matches are considered. hitTest picks which of the character's shapes must meet the line.
    /// </summary>
    public static IEnumerable<CharacterGo> GetCharactersOnLine(
        ILevelScene scene,
        Vec2 linePos,
        Vec2 direction,
        float width,
        float length,
        bool includeOnTargetPriority,
        HitTest hitTest,
        Query? validTargets
    ) =>
        Among(scene, validTargets)
            .Where(c =>
                IsCandidate(c, includeOnTargetPriority) && c.ShapeFor(hitTest).IntersectsLineSegment(linePos, direction, width, length)
            );

    public static IEnumerable<CharacterGo> GetCharactersInCatchArea(
        ILevelScene scene,
        AimResult aimResult,
        CatchArea catchArea,
        bool includeOnTargetPriority,
        Query? validTargets
    )
    {
        // There is no area to search, so the aim's own character is the only possible result,
        // whatever its priority type. This branch is decided at the time of the call, while the
        // one below runs when the sequence is read.
        if (catchArea.AreaShape == CatchArea.Shape.AimTarget)
            return LivingTarget(aimResult) is { } target ? [target] : [];
        return Among(scene, validTargets)
            .Where(c => IsCandidate(c, includeOnTargetPriority) && DoesCatchAreaContainCharacter(c, aimResult, catchArea));
    }

    /// <summary>The characters in the aim's own catch area that may be aimed at.</summary>
    public static IEnumerable<CharacterGo> GetCharactersInCatchAreaForAim(
        CharacterGo source,
        AimResult aimResult,
        AimFilterDef aimFilter,
        AimAssistDef aimAssistRule,
        bool includeOnTargetPriority,
        Query? validTargets
    )
    {
        // Comparing with false lets a null query through: without validTargets the aimed character
        // is accepted, and with it the character must be in the set.
        if (aimResult.CustomCatchArea.AreaShape == CatchArea.Shape.AimTarget)
            return Exists(aimResult.Character) && validTargets?.Contains(aimResult.Character) != false ? [aimResult.Character] : [];
        // Still lazy: the shape is tested first, then the aim filter and the assist rule, one
        // character at a time.
        return GetCharactersInCatchArea(source.LevelScene, aimResult, aimResult.CustomCatchArea, includeOnTargetPriority, validTargets)
            .Where(c => MayAimAt(source, c, aimFilter, aimAssistRule));
    }

    public static void GetCharactersInCatchArea(
        CharacterGo source,
        TargetFilterDef? targetFilter,
        AimResult aimResult,
        CatchArea catchArea,
        bool includeOnTargetPriority,
        ref List<CharacterGo> matches
    )
    {
        targetFilter ??= TargetFilterDef.Default;
        CollectInCatchArea(source.LevelScene, aimResult, catchArea, includeOnTargetPriority, matches);
        // The source is passed on so that the filter's AffectsSelf can decide about it; the team
        // mask is seen from its side.
        KeepAffected(source, TeamMaskOf(source, targetFilter.TeamFilter), targetFilter, matches);
    }

    public static void GetCharactersInCatchArea(
        CharacterGo source,
        AimFilterDef aimFilter,
        AimResult aimResult,
        CatchArea catchArea,
        bool includeOnTargetPriority,
        ref List<CharacterGo> matches
    )
    {
        CollectInCatchArea(source.LevelScene, aimResult, catchArea, includeOnTargetPriority, matches);
        // Runs backwards because RemoveAt moves later items down; a forward loop would skip the
        // item after each removal. The order of the remaining items is kept.
        for (var i = matches.Count - 1; i >= 0; i--)
        {
            if (!DoesTargetFulfilBinaryAimFilter(source, matches[i], aimFilter))
                matches.RemoveAt(i);
        }
    }

    /// <summary>For areas that have no source character. Finds nobody without a level, a game mode or a filter.</summary>
    public static void GetCharactersInCatchArea(
        LevelGo? level,
        CombatMaths.TeamId sourceTeam,
        TargetFilterDef? targetFilter,
        AimResult aimResult,
        CatchArea catchArea,
        bool includeOnTargetPriority,
        ref List<CharacterGo> matches
    )
    {
        // Must come before the early return, or a reused list would still hold the targets of an
        // earlier search.
        matches.Clear();
        if (!Exists(level) || targetFilter is null || level.GameMode is not { } gameMode)
            return;
        CollectInCatchArea(level.LevelScene, aimResult, catchArea, includeOnTargetPriority, matches);
        // With a null source no target counts as self, so AffectsSelf plays no part and sourceTeam
        // alone sets the point of view.
        KeepAffected(null, gameMode.GetTeamMaskFromFilter(sourceTeam, targetFilter.TeamFilter), targetFilter, matches);
    }

    /// <summary>Also sorts the targets by the spell's rule and caps their number.</summary>
    public static void GetCharactersInCatchAreaForSpell(
        SpellDef spell,
        LevelGo? level,
        CombatMaths.TeamId sourceTeam,
        TargetFilterDef? targetFilter,
        AimResult aimResult,
        CatchArea catchArea,
        bool includeOnTargetPriority,
        ref List<CharacterGo> matches,
        ISet<CharacterGo>? exclusions
    )
    {
        // The order of these steps matters. Exclusions go before the cap so that they use up no
        // places, and sorting goes before it so that the cap keeps the first by rule. With five
        // found, one excluded and a cap of 3, four are sorted and the last is dropped.
        GetCharactersInCatchArea(level, sourceTeam, targetFilter, aimResult, catchArea, includeOnTargetPriority, ref matches);
        RemoveExcluded(matches, exclusions);
        SortTargetList(matches, new TargetSortingData(aimResult.Position, Vec2.Zero), spell.TargetFilter);
        Truncate(matches, spell.TargetCap);
    }

    public static bool HasCharactersInCatchArea(
        CharacterGo source,
        TargetFilterDef? targetFilter,
        AimResult aimResult,
        CatchArea catchArea,
        bool includeOnTargetPriority
    )
    {
        // The list is borrowed for this call only and is given up when the method returns, so it
        // must not be stored or handed out.
        using var scratch = CharacterLists.Take();
        var matches = scratch.V!;
        GetCharactersInCatchArea(source, targetFilter, aimResult, catchArea, includeOnTargetPriority, ref matches);
        return matches.Count > 0;
    }

    internal static void RemoveExcluded(List<CharacterGo> targets, ISet<CharacterGo>? exclusions)
    {
        // A null set ends the loop at once and leaves the list as it was.
        for (var i = targets.Count - 1; i >= 0 && exclusions is not null; i--)
        {
            if (exclusions.Contains(targets[i]))
                targets.RemoveAt(i);
        }
    }

    internal static void Truncate(List<CharacterGo> targets, int maxCount)
    {
        // A negative count means no cap, and 0 empties the list. Five targets with a cap of 3 lose
        // the two from index 3 on, so sort beforehand if it matters who stays.
        if (maxCount >= 0 && targets.Count > maxCount)
            targets.RemoveRange(maxCount, targets.Count - maxCount);
    }

    private static Query.Matches Among(ILevelScene scene, Query? validTargets) => validTargets?.Iterate() ?? Query.ActiveIn(scene.Registry);

    /// <summary>
    /// Characters with OnTarget priority are left out unless the caller asks for them; the dead are
    /// left out in either case.
    /// </summary>
    private static bool IsCandidate(CharacterGo character, bool includeOnTargetPriority) =>
        !character.IsDead() && (includeOnTargetPriority || character.PriorityType != CharacterDef.PriorityType.OnTarget);

    private static bool IsInCircle(CharacterGo character, Vec2 center, float range, bool includeOnTargetPriority, HitTest hitTest) =>
        IsCandidate(character, includeOnTargetPriority)
        && CombatMaths.IsWithinRange(character, center, range, hitTest, CombatMaths.SlackType.Neutral);

    /// <summary>
    /// Gives AimTarget areas the same protection against dead or missing characters that
    /// IsCandidate gives the others, but without the priority test.
    /// </summary>
    private static CharacterGo? LivingTarget(in AimResult aim) => Exists(aim.Character) && !aim.Character.IsDead() ? aim.Character : null;

    private static void CollectInCatchArea(
        ILevelScene scene,
        in AimResult aim,
        in CatchArea area,
        bool includeOnTargetPriority,
        List<CharacterGo> matches
    )
    {
        matches.Clear();
        // Returns early because the aimed character is known, which saves a walk through the
        // registry.
        if (area.AreaShape == CatchArea.Shape.AimTarget)
        {
            if (LivingTarget(aim) is { } target)
                matches.Add(target);
            return;
        }
        foreach (var character in Query.ActiveIn(scene.Registry))
        {
            if (IsCandidate(character, includeOnTargetPriority) && DoesCatchAreaContainCharacter(character, aim, area))
                matches.Add(character);
        }
    }

    /// <summary>
    /// Works on the list in place and keeps its order. It expects the shape test to be done already
    /// and checks only team, kind, health and whether a character can be targeted.
    /// </summary>
    private static void KeepAffected(
        CharacterGo? source,
        CombatMaths.TeamId teamMask,
        TargetFilterDef targetFilter,
        List<CharacterGo> matches
    )
    {
        for (var i = matches.Count - 1; i >= 0; i--)
        {
            if (!DoesTargetFulfilTargetFilter(source, teamMask, matches[i], targetFilter))
                matches.RemoveAt(i);
        }
    }
}
